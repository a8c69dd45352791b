import type { Layout } from './readLayout'

// The shaders put together what stands side by side in a frame of the video: its colours and its alpha.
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

// A frame comes as an RGB picture (form 0) or as YUV: in three planes (1, I420), or with U and V in one (2, NV12).
// The colours are multiplied with their alpha already. Clamped to it, blurred edges do not glow where nothing is.
const JOIN = `
precision mediump float;
uniform sampler2D first, second, third;
uniform int form;
uniform vec4 matrix;
varying vec2 colorAt, densityAt;
vec3 colorOf(vec2 at) {
  vec4 light = texture2D(first, at);
  if (form == 0) return light.rgb;
  vec2 color = texture2D(second, at).ra;
  if (form == 1) color.y = texture2D(third, at).r;
  color -= 0.5;
  return 1.164 * (light.r - 0.0625) + vec3(matrix.x * color.y, dot(matrix.yz, color), matrix.w * color.x);
}
void main() {
  float density = clamp(colorOf(densityAt).g * 1.04 - 0.02, 0.0, 1.0);
  gl_FragColor = vec4(clamp(colorOf(colorAt), 0.0, density), density);
}`

const BT601 = [1.596, -0.392, -0.813, 2.017]
const BT709 = [1.793, -0.213, -0.533, 2.112]

/** Draws video frames with transparency: each frame holds the colours and, beside them, the alpha. */
export class FrameJoiner {
  private gl: WebGLRenderingContext
  private program: WebGLProgram
  /** Used again for each frame, since new memory for each would pile up. */
  private planes = new Uint8Array()

  constructor(private canvas: HTMLCanvasElement | OffscreenCanvas) {
    const gl = canvas.getContext('webgl', { antialias: false, depth: false }) as WebGLRenderingContext | null
    if (!gl) throw new Error('no WebGL')
    this.gl = gl
    this.program = gl.createProgram()!
    this.shade(gl.VERTEX_SHADER, CORNERS)
    this.shade(gl.FRAGMENT_SHADER, JOIN)
    gl.bindAttribLocation(this.program, 0, 'corner')
    gl.linkProgram(this.program)
    gl.useProgram(this.program)
    gl.bindBuffer(gl.ARRAY_BUFFER, gl.createBuffer())
    gl.bufferData(gl.ARRAY_BUFFER, new Float32Array([0, 0, 1, 0, 0, 1, 1, 1]), gl.STATIC_DRAW)
    gl.enableVertexAttribArray(0)
    gl.vertexAttribPointer(0, 2, gl.FLOAT, false, 0, 0)
    gl.pixelStorei(gl.UNPACK_ALIGNMENT, 1)
    for (const [at, name] of ['first', 'second', 'third'].entries()) {
      gl.uniform1i(this.place(name), at)
      gl.activeTexture(gl.TEXTURE0 + at)
      gl.bindTexture(gl.TEXTURE_2D, gl.createTexture())
      gl.texParameteri(gl.TEXTURE_2D, gl.TEXTURE_MIN_FILTER, gl.LINEAR)
      for (const side of [gl.TEXTURE_WRAP_S, gl.TEXTURE_WRAP_T]) gl.texParameteri(gl.TEXTURE_2D, side, gl.CLAMP_TO_EDGE)
    }
  }

  private shade(kind: number, code: string) {
    const shader = this.gl.createShader(kind)!
    this.gl.shaderSource(shader, code)
    this.gl.compileShader(shader)
    this.gl.attachShader(this.program, shader)
  }

  private place = (name: string) => this.gl.getUniformLocation(this.program, name)

  begin({ w, h, videoW, videoH, rgbFrame, aFrame }: Layout) {
    const { gl, canvas } = this
    canvas.width = w
    canvas.height = h
    gl.viewport(0, 0, w, h)
    for (const [name, [x, y, width, height]] of Object.entries({ colors: rgbFrame, density: aFrame })) {
      gl.uniform4f(this.place(name), x / videoW, y / videoH, width / videoW, height / videoH)
    }
  }

  /** For browsers that give no access to the planes. Much slower than `drawFrame`. */
  drawPicture(frame: TexImageSource | VideoFrame) {
    const { gl } = this
    gl.activeTexture(gl.TEXTURE0)
    gl.texImage2D(gl.TEXTURE_2D, 0, gl.RGBA, gl.RGBA, gl.UNSIGNED_BYTE, frame as TexImageSource)
    this.draw(0)
  }

  async drawFrame(frame: VideoFrame) {
    const { format, visibleRect, colorSpace } = frame
    if (format !== 'I420' && format !== 'NV12') return this.drawPicture(frame)
    const { gl } = this
    const [width, height] = [visibleRect!.width, visibleRect!.height]
    const [halfWidth, halfHeight] = [Math.ceil(width / 2), Math.ceil(height / 2)]
    const [size, halfSize] = [width * height, halfWidth * halfHeight]
    const isPaired = format === 'NV12'
    if (this.planes.length < size + 2 * halfSize) this.planes = new Uint8Array(size + 2 * halfSize)
    const layout = [
      { offset: 0, stride: width },
      { offset: size, stride: isPaired ? 2 * halfWidth : halfWidth },
      ...(isPaired ? [] : [{ offset: size + halfSize, stride: halfWidth }]),
    ]
    await frame.copyTo(this.planes, { layout })
    const fill = (at: number, kind: number, wide: number, high: number) => {
      gl.activeTexture(gl.TEXTURE0 + at)
      const plane = this.planes.subarray(layout[at]!.offset)
      gl.texImage2D(gl.TEXTURE_2D, 0, kind, wide, high, 0, kind, gl.UNSIGNED_BYTE, plane)
    }
    fill(0, gl.LUMINANCE, width, height)
    fill(1, isPaired ? gl.LUMINANCE_ALPHA : gl.LUMINANCE, halfWidth, halfHeight)
    if (!isPaired) fill(2, gl.LUMINANCE, halfWidth, halfHeight)
    gl.uniform4fv(this.place('matrix'), colorSpace.matrix === 'bt709' ? BT709 : BT601)
    this.draw(isPaired ? 2 : 1)
  }

  private draw(form: number) {
    this.gl.uniform1i(this.place('form'), form)
    this.gl.drawArrays(this.gl.TRIANGLE_STRIP, 0, 4)
  }

  clear() {
    this.gl.clear(this.gl.COLOR_BUFFER_BIT)
  }
}
