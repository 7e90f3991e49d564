"""Turns a render into a sprite: half its size, with a soft violet shadow."""
import numpy as np
from PIL import Image


def finish(path, ss=2, size=None):
    a = np.asarray(Image.open(path).convert("RGBA")).astype(np.float32) / 255
    rgb, al = a[..., :3], a[..., 3]
    sh = rgb.max(-1) < 0.006  # shadow catcher pixels: black with partial alpha
    h, w = al.shape
    e = ss * 14
    X = np.minimum(np.arange(w), np.arange(w)[::-1]) / e
    Y = np.minimum(np.arange(h), np.arange(h)[::-1]) / e
    fade = np.clip(np.minimum(X[None], Y[:, None]), 0, 1)  # no hard cut at the picture's edge
    al = np.where(sh, np.clip((al - 0.10) / 0.90, 0, 1) * 0.62 * fade, al)
    rgb = np.where(sh[..., None], np.array([0.20, 0.13, 0.32]), rgb)
    p = np.dstack([rgb * al[..., None], al])
    H, W = h // ss, w // ss
    p = p[: H * ss, : W * ss].reshape(H, ss, W, ss, 4).mean((1, 3))
    o = p.copy()
    o[..., :3] = np.where(p[..., 3:] > 0, p[..., :3] / np.maximum(p[..., 3:], 1e-4), 0)
    im = Image.fromarray((np.clip(o, 0, 1) * 255 + 0.5).astype("uint8"))
    bb = im.getchannel("A").point(lambda v: 255 if v > 3 else 0).getbbox()
    return im.crop(bb), bb, (W, H)


def framed(path):
    """The finished picture at its full size."""
    image, box, size = finish(path)
    whole = Image.new("RGBA", size)
    whole.paste(image, box)
    return whole
