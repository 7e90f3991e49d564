"""Shows an animation as a strip of pictures, to judge how it moves."""
import functools

from PIL import Image, ImageDraw

GROUND = (174, 214, 130, 255)


@functools.cache
def image(file):
    return Image.open(file).convert("RGBA")


def draw(figure, pictures, seen, size, origin, zoom=1, ground=GROUND):
    shot = Image.new("RGBA", size, ground)
    for name, ((a, b, c, d, x, y), alpha, glow, _) in sorted(seen.items(), key=lambda item: item[1][3]):
        picture = pictures.get(name)
        if not picture or alpha <= 0:
            continue
        part = image(picture.file).copy()
        if alpha < 1:
            part.putalpha(part.getchannel("A").point(lambda value: int(value * alpha)))
        if glow:
            red, green, blue, solid = part.split()
            lit = [channel.point(lambda value: min(255, int(value + glow * 255))) for channel in (red, green, blue)]
            part = Image.merge("RGBA", (*lit, solid))
        a, b, c, d, x, y = (v * zoom for v in (a, b, c, d, x, y))
        x, y = x + origin[0], y + origin[1]
        x, y = x - a * picture.pivot[0] - c * picture.pivot[1], y - b * picture.pivot[0] - d * picture.pivot[1]
        area = a * d - b * c
        if abs(area) < 1e-4:
            continue
        back = (d / area, -c / area, (c * y - d * x) / area, -b / area, a / area, (b * x - a * y) / area)
        shot.alpha_composite(part.transform(size, Image.Transform.AFFINE, back, Image.Resampling.BICUBIC))
    return shot


def bounds(pictures, frames):
    """Around everything that is ever seen."""
    xs, ys = [0], [0]
    for seen in frames:
        for name, ((a, b, c, d, x, y), alpha, _, _) in seen.items():
            if name in pictures and alpha > 0:
                (px, py), (width, height) = pictures[name].pivot, pictures[name].size
                for u, v in ((-px, -py), (width - px, -py), (-px, height - py), (width - px, height - py)):
                    xs.append(a * u + c * v + x)
                    ys.append(b * u + d * v + y)
    return min(xs), min(ys), max(xs), max(ys)


def strip(figure, pictures, frames, path, every=0, most=560):
    """A picture of every few frames, and the whole in motion beside it."""
    left, top, right, bottom = bounds(pictures, frames)
    zoom = min(1, most / max(right - left, 1), most / max(bottom - top, 1))
    size = int((right - left) * zoom) + 12, int((bottom - top) * zoom) + 24
    origin = 6 - left * zoom, 6 - top * zoom
    every = every or max(1, round(len(frames) / 16))
    shown = range(0, len(frames), every)
    columns = min(len(shown), max(1, 1900 // size[0]))
    sheet = Image.new("RGBA", (columns * size[0], -(-len(shown) // columns) * size[1]), GROUND)
    for count, frame in enumerate(shown):
        shot = draw(figure, pictures, frames[frame], size, origin, zoom)
        pen = ImageDraw.Draw(shot)
        pen.line((0, origin[1], size[0], origin[1]), (140, 180, 100, 255))
        pen.text((4, size[1] - 14), str(frame), (74, 44, 63, 255))
        sheet.paste(shot, (count % columns * size[0], count // columns * size[1]))
    path.parent.mkdir(parents=True, exist_ok=True)
    sheet.convert("RGB").save(path.with_suffix(".png"))
    moving = [draw(figure, pictures, seen, size, origin, zoom).convert("RGB") for seen in frames[::2]]
    moving[0].save(path.with_suffix(".gif"), save_all=True, append_images=moving[1:], duration=66, loop=0)
    return path.with_suffix(".png")
