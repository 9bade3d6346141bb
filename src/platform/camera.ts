/** How the next picture is taken. One record for the whole app: whoever asks for a picture sets its `source` first. */
export const camera_options: PictureOptions = { source: 'camera', quality: 50, direction: 'rear' }

export interface PictureOptions {
  source: 'camera' | 'library'
  /** Of the JPEG file, from 0 to 100. */
  quality: number
  direction: 'rear' | 'front'
}
