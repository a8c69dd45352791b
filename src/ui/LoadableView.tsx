import type { ComponentProps, VNode } from 'preact'
import type { Loadable } from '../net/loadable'
import { failureKind, StatusView } from './StatusView'

interface Props<T> extends Pick<ComponentProps<typeof StatusView>, 'compact' | 'imageSize'> {
  of: Loadable<T>
  /** Draws what is known. */
  children: (value: T) => VNode | null
}

/** Draws what the server knows. Until then it says that it loads, or why it could not be loaded, with a way to try again. */
export function LoadableView<T>({ of, children, ...look }: Props<T>) {
  const { value } = of
  if (value !== null) return children(value)
  const { value: failure } = of.failure
  if (!failure) return <StatusView kind="loading" {...look} />
  return <StatusView kind={failureKind(failure)} text={failure.errorMessage || undefined} onTap={of.load} {...look} />
}
