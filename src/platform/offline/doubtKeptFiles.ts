/** Call before somebody tries again to load code: for a while, the worker takes no file from this device that the server gives. */
export const doubtKeptFiles = () => navigator.serviceWorker?.controller?.postMessage('doubt')
