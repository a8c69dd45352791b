import type { Layout } from './readLayout'

const CORNERS = `
attribute vec2 corner;
uniform vec4 colors, density;
varying vec2 colorAt, densityAt;
void main() {
  vec2 part = vec2(corner.x, 1.0 - corner.y);
  colorAt = colors.xy + part * colors.zw;
  densityAt = density.xy + part * density.zw;
  gl_Position = vec4(corner * 2.0 - 1.0, 0.0, 1.0);
}`

// The colours are dark already where they are thin. What the video blurred must not shine where nothing is.
const JOIN = `
precision mediump float;
uniform sampler2D frame;
varying vec2 colorAt, densityAt;
void main() {
  float density = clamp(texture2D(frame, densityAt).g * 1.04 - 0.02, 0.0, 1.0);
  gl_FragColor = vec4(min(texture2D(frame, colorAt).rgb, density), density);
}`

/** Puts colours and density together, and draws what comes out. */
export class FrameJoiner {
  private gl: WebGLRenderingContext
  private program: WebGLProgram

  constructor(private canvas: HTMLCanvasElement) {
    const gl = canvas.getContext('webgl', { antialias: false, depth: false })
    if (!gl) throw new Error('no WebGL')
    this.gl = gl
    this.program = this.build()
    gl.bindBuffer(gl.ARRAY_BUFFER, gl.createBuffer())
    gl.bufferData(gl.ARRAY_BUFFER, new Float32Array([0, 0, 1, 0, 0, 1, 1, 1]), gl.STATIC_DRAW)
    gl.enableVertexAttribArray(0)
    gl.vertexAttribPointer(0, 2, gl.FLOAT, false, 0, 0)
    gl.bindTexture(gl.TEXTURE_2D, gl.createTexture())
    for (const side of [gl.TEXTURE_WRAP_S, gl.TEXTURE_WRAP_T]) gl.texParameteri(gl.TEXTURE_2D, side, gl.CLAMP_TO_EDGE)
    gl.texParameteri(gl.TEXTURE_2D, gl.TEXTURE_MIN_FILTER, gl.LINEAR)
  }

  private build() {
    const { gl } = this
    const program = gl.createProgram()!
    for (const [kind, code] of [
      [gl.VERTEX_SHADER, CORNERS],
      [gl.FRAGMENT_SHADER, JOIN],
    ] as const) {
      const shader = gl.createShader(kind)!
      gl.shaderSource(shader, code)
      gl.compileShader(shader)
      gl.attachShader(program, shader)
    }
    gl.bindAttribLocation(program, 0, 'corner')
    gl.linkProgram(program)
    gl.useProgram(program)
    return program
  }

  begin({ w, h, videoW, videoH, rgbFrame, aFrame }: Layout) {
    const { gl, canvas } = this
    canvas.width = w
    canvas.height = h
    gl.viewport(0, 0, w, h)
    for (const [name, [x, y, width, height]] of Object.entries({ colors: rgbFrame, density: aFrame })) {
      const place = gl.getUniformLocation(this.program, name)
      gl.uniform4f(place, x / videoW, y / videoH, width / videoW, height / videoH)
    }
  }

  draw(frame: TexImageSource) {
    const { gl } = this
    gl.texImage2D(gl.TEXTURE_2D, 0, gl.RGBA, gl.RGBA, gl.UNSIGNED_BYTE, frame)
    gl.drawArrays(gl.TRIANGLE_STRIP, 0, 4)
  }

  clear() {
    this.gl.clear(this.gl.COLOR_BUFFER_BIT)
  }
}
