"""Writes the files that the game reads, as corvex/data/puppet does it."""
import struct

from .motion import Motion, Stage
from .pictures import Pictures

KINDS = {"picture": 0, "shadow": 0, "node": 4}


def text(value):
    data = value.encode()
    return struct.pack(">H", len(data)) + data


def key_of(figure, part):
    """Places have the same keys for all figures of a file: the game asks for them."""
    return part.name if part.kind == "node" else figure.prefix + part.name


def keyframes(frames, name):
    """What changes from frame to frame, rounded so that rest is rest."""
    last = None
    for frame, seen in enumerate(frames):
        if name not in seen or seen[name][1] <= 0.002:
            state = None
        else:
            (a, b, c, d, x, y), alpha, glow, layer = seen[name]
            light = max(0, min(255, round(glow * 255)))
            state = (
                *(round(v, 3) + 0.0 for v in (a, b, c, d)),
                round(x, 1) + 0.0,
                round(y, 1) + 0.0,
                max(0, min(255, round(alpha * 255))),
                light,
                layer,
            )
        if frame == 0 or state != last:
            yield frame, state
        last = state


def animation_record(figure, motion, frames):
    data = text(figure.name_of(motion.animation))
    start, end = motion.loop or (0, len(frames) - 1)
    data += struct.pack(">HHHB", len(frames), start, end, len(motion.markers))
    for frame, word in sorted(motion.markers):
        data += struct.pack(">H", frame) + text(word)
    tracks = []
    for name, part in figure.parts.items():
        if any(name in seen for seen in frames):
            keys = b""
            count = 0
            for frame, state in keyframes(frames, name):
                count += 1
                *matrix, alpha, light, layer = state or (1, 0, 0, 1, 0, 0, 0, 0, 0)
                keys += struct.pack(
                    ">HHB6f8BH", frame, layer, state is None, *matrix, alpha, 255, 255, 255, 0, light, light, light, 0
                )
            tracks.append(text(key_of(figure, part)) + struct.pack(">H", count) + keys)
    return data + struct.pack(">H", len(tracks)) + b"".join(tracks)


def compiled(output, figures):
    """The file that these figures share, and its pictures: {name in the atlas: picture}"""
    animations, components, names = [], {}, {}
    for figure in figures:
        pictures = Pictures(figure).by_part()
        for picture in pictures.values():  # What looks the same for several figures is there once.
            names.setdefault(picture.mark, (f"{output}/{figure.prefix}{picture.file.stem}", picture))
        for name, part in figure.parts.items():
            if part.kind != "bone":
                components[key_of(figure, part)] = part, names[pictures[name].mark] if name in pictures else None
        for animation in figure.animations.values():
            motion = Motion(figure, animation)
            animations.append(animation_record(figure, motion, Stage(figure, motion, pictures).frames()))
    name = output.split("/")[-1]
    textures = [f"assets/textures/<platform>/puppets/{name}_parts{kind}" for kind in (".xml", ".png") if names]
    return puppet_file(name, textures, animations, components), dict(names.values())


def puppet_file(key, textures, animations, components):
    """components: {key: (part, (name in the atlas, picture))}"""
    data = b"\0" + text("crvAnimV1") + text(key) + struct.pack(">H", len(animations)) + b"".join(animations) + b"\0"
    data += b"\0" + text("crvCompsV1") + text(key) + struct.pack(">B", len(textures)) + b"".join(map(text, textures))
    data += struct.pack(">H", len(components))
    for key, (part, shown) in components.items():
        data += text(key) + struct.pack(">B", KINDS[part.kind])
        if shown:
            name, picture = shown
            data += text(name) + struct.pack(">2f", *(at / size for at, size in zip(picture.pivot, picture.size)))
    data += struct.pack(">H", len(components))
    return data + b"".join(text(name) + text(name) for name in components)
