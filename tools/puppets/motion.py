"""Turns the animations of a description into where each part is in each frame."""
import fnmatch
import math
import re

from .description import Problem, number


def matrix(a=1.0, b=0.0, c=0.0, d=1.0, x=0.0, y=0.0):
    """x' = a x + c y + tx, y' = b x + d y + ty, as the game has it."""
    return (a, b, c, d, x, y)


def then(first, next):
    a, b, c, d, x, y = first
    A, B, C, D, X, Y = next
    return (A * a + C * b, B * a + D * b, A * c + C * d, B * c + D * d, A * x + C * y + X, B * x + D * y + Y)


def inverse(a, b, c, d, *_):
    area = a * d - b * c
    return matrix(d / area, -b / area, -c / area, a / area)


def turned(degrees):
    turn = math.radians(degrees)
    return matrix(math.cos(turn), math.sin(turn), -math.sin(turn), math.cos(turn))


def bounce(t):
    for end, middle, height in ((4, 0, 0), (8, 6, 0.75), (10, 9, 0.9375), (11, 10.5, 0.984375)):
        if t * 11 <= end:
            return 7.5625 * (t - middle / 11) ** 2 + height


EASINGS = {
    "linear": lambda t: t,
    "smooth": lambda t: t * t * (3 - 2 * t),
    "in": lambda t: t * t,
    "out": lambda t: 1 - (1 - t) ** 2,
    "windup": lambda t: t * t * (2.7 * t - 1.7),
    "overshoot": lambda t: 1 + (t - 1) ** 2 * (2.7 * (t - 1) + 1.7),
    "wobble": lambda t: 1 if t == 1 else 1 + 2 ** (-6 * t) * math.sin((t * 8 - 0.75) * math.tau / 3),
    "bounce": bounce,
    "step": lambda t: 0 if t < 1 else 1,
}
# What a channel is without any line, and how several lines for it come together.
CHANNELS = {
    "x": 0,
    "y": 0,
    "turn": 0,
    "lean": 0,
    "roll": 0,
    "spin": 0,
    "squash": 0,
    "glow": 0,
    "layer": 0,
    "scale": 1,
    "wide": 1,
    "tall": 1,
    "alpha": 1,
}


class Track:
    """One channel of one part, from "0:0 in 6:-20 bounce 20:0" or "sine 4 every 30 from 10"."""

    def __init__(self, words, line, names, delay, length):
        self.delay, self.length = delay, length
        self.keys = []
        self.wave = None
        if words and words[0] == "sine":
            given = [number(word, line, names) for word in words[1:] if word not in ("every", "from")]
            if len(given) not in (2, 3) or given[1] <= 0:
                raise Problem(line, "sine SIZE every FRAMES, and perhaps from FRAME")
            self.wave = (*given, 0)[:3]
            return
        if words[-2:-1] == ["from"]:
            self.delay += number(words[-1], line, names)
            words = words[:-2]
        if words[-2:-1] == ["every"]:
            self.length = number(words[-1], line, names)
            words = words[:-2]
        easing = "smooth"
        for word in words:
            if word in EASINGS:
                easing = word
                continue
            key = word.split(":")
            if len(key) != 2:
                raise Problem(line, f'"{word}" is neither FRAME:VALUE nor a way to get there ({", ".join(EASINGS)}).')
            frame, value = (number(text, line, names) for text in key)
            if self.keys and frame <= self.keys[-1][0]:
                raise Problem(line, f"Frame {frame:g} comes after {self.keys[-1][0]:g}.")
            self.keys.append((frame, value, easing))
            easing = "smooth"
        if not self.keys:
            raise Problem(line, "Nothing is said about when.")

    def at(self, frame):
        if self.wave:
            size, period, start = self.wave
            return size * math.sin((frame - start - self.delay) / period * math.tau)
        frame -= self.delay
        if self.length:
            frame %= self.length
        before = self.keys[0]
        if frame <= before[0]:
            return before[1]
        for key in self.keys[1:]:
            if frame < key[0]:
                return before[1] + (key[1] - before[1]) * EASINGS[key[2]]((frame - before[0]) / (key[0] - before[0]))
            before = key
        return before[1]


class Motion:
    """One animation, read: what its lines say about each part."""

    def __init__(self, figure, animation):
        self.figure, self.animation = figure, animation
        self.tracks = {}
        self.markers = []
        self.loop = None
        # One that goes round begins where it ends. Others have a beginning of their own.
        self.once = any(line.text.split()[0] in ("once", "loop") for line in animation.lines)
        self.shown = {name for name, part in figure.parts.items() if not self.is_extra(part)}
        for line in animation.lines:
            self.read(line)

    def is_extra(self, part):
        return part.extra or (part.parent and self.is_extra(self.figure.parts[part.parent]))

    def read(self, line):
        first, *words = line.text.split()
        if line.text == "once":
            return
        if first == "mark" and len(words) == 2:
            self.markers.append((int(self.frame(words[0], line)), words[1]))
        elif first == "loop" and len(words) == 2:
            self.loop = tuple(int(self.frame(word, line)) for word in words)
        elif first in ("only", "with", "without") and words:
            named = {child for word in words for name in self.names(word, line) for child in self.below(name)}
            self.shown = {"only": self.shown & named, "with": self.shown | named, "without": self.shown - named}[first]
        elif len(words) >= 2 and words[0] == "like":
            self.copy(first, words[1:], line)
        elif words and words[0] in CHANNELS:
            self.add(first, words[0], words[1:], line)
        else:
            raise Problem(line, f'This is said of a part like "{first} turn 0:0 10:5"; it may {", ".join(CHANNELS)}.')

    def frame(self, text, line):
        frame = number(text, line, {})
        if not 0 <= frame < self.animation.frames:
            raise Problem(line, f"The animation has {self.animation.frames} frames, from 0 on.")
        return frame

    def names(self, pattern, line):
        names = fnmatch.filter(self.figure.parts, pattern)
        if not names:
            raise Problem(line, f'There is no part "{pattern}".')
        return names

    def below(self, name):
        return [name] + [
            each for child, part in self.figure.parts.items() if part.parent == name for each in self.below(child)
        ]

    def add(self, pattern, channel, words, line):
        each = 0
        if len(words) > 2 and words[-2] == "each":
            each = number(words[-1], line, {})
            words = words[:-2]
        numbers = {k: v for k, v in self.figure.values.items() if isinstance(v, float)}
        for count, name in enumerate(self.names(pattern, line)):
            names = numbers | {"i": self.figure.parts[name].number}
            length = 0 if self.once else self.animation.frames
            self.tracks.setdefault(name, {}).setdefault(channel, []).append(
                (Track(words, line, names, count * each, length), 1)
            )

    def copy(self, name, words, line):
        """legR like legL +12 mirror"""
        self.names(name, line)
        source, *more = words
        self.names(source, line)
        for channel, track, sign in [
            (channel, *each) for channel, tracks in self.tracks.get(source, {}).items() for each in tracks
        ]:
            copied = Track.__new__(Track)
            copied.__dict__.update(track.__dict__)
            for word in more:
                if re.fullmatch(r"[+-]\d+(\.\d+)?", word):
                    copied.delay += float(word)
                elif word == "mirror":
                    sign = -sign if channel in ("x", "turn", "lean") else sign
                else:
                    raise Problem(line, f'"{word}" is neither "+FRAMES" nor "mirror".')
            self.tracks.setdefault(name, {}).setdefault(channel, []).append((copied, sign))

    def values(self, name, frame):
        """{channel: what it is in this frame}"""
        values = dict(CHANNELS)
        for channel, tracks in self.tracks.get(name, {}).items():
            for track, sign in tracks:
                values[channel] = (
                    values[channel] * track.at(frame) if CHANNELS[channel] else values[channel] + sign * track.at(frame)
                )
        return values


class Stage:
    """Puts the parts in their places, frame by frame."""

    def __init__(self, figure, motion, pictures):
        self.figure, self.motion, self.pictures = figure, motion, pictures
        self.rest = {name: project(figure.view, part.place) for name, part in figure.parts.items()}
        self.order = {name: count for count, name in enumerate(figure.parts)}
        self.base = {name: self.standing(part) for name, part in figure.parts.items()}
        self.swings = {name: [0.0, 0.0, None] for name, part in figure.parts.items() if part.loose}

    def frames(self):
        """For each frame the parts that are seen: {name: (matrix, alpha, glow, layer)}"""
        count = self.motion.animation.frames
        if self.swings and not self.motion.once:
            for frame in range(2 * count):  # Until what swings has found into the loop.
                self.pose(frame % count)
        frames = [self.pose(frame) for frame in range(count)]
        step = self.motion.animation.step
        return [frames[frame - frame % step] for frame in range(count)]

    def pose(self, frame):
        self.placed = {}
        self.now = frame
        for name in self.figure.parts:
            self.place(name)
        seen = {}
        for name, (world, alpha, glow, layer) in self.placed.items():
            if name in self.motion.shown and self.figure.parts[name].kind != "bone":
                if self.figure.sharp != 1 and self.figure.parts[name].kind != "node":
                    world = then(matrix(1 / self.figure.sharp, 0, 0, 1 / self.figure.sharp), world)
                seen[name] = (world, alpha, glow, max(10 * self.order[name] + round(10 * layer), 0))
        return seen

    def standing(self, part):
        """How a part is placed at rest, about its joint, and where that is from its parent's."""
        around = self.rest[part.parent] if part.parent else (0, 0)
        own = matrix(part.sized, 0, -math.tan(math.radians(part.leaned)) * part.sized, part.sized)
        return then(own, turned(part.turned)), *(a - b for a, b in zip(self.rest[part.name], around))

    def place(self, name):
        if name in self.placed:
            return self.placed[name]
        part = self.figure.parts[name]
        around, alpha, glow, layer = self.place(part.parent) if part.parent else (matrix(), 1, 0, 0)
        say = self.motion.values(name, self.now)
        own, x, y = self.base[name]
        joint = (x + say["x"], y + say["y"])
        if part.target:
            own = self.reach(part, joint, around)
        if say["roll"]:
            own = then(own, self.rolled(say["roll"]))
        wide = say["scale"] * say["wide"] * (1 + say["squash"] * 0.6)
        tall = say["scale"] * say["tall"] * (1 - say["squash"])
        if wide != 1 or tall != 1 or say["lean"]:
            own = then(own, matrix(wide, 0, math.tan(math.radians(-say["lean"])) * tall, tall))
        if turn := say["turn"] + (self.swing(part, joint, around) if part.loose else 0):
            own = then(own, turned(turn))
        if say["spin"]:
            own, joint, isSeen = self.spun(part, own, joint, say["spin"])
            alpha *= isSeen
        own = *own[:4], own[4] + joint[0], own[5] + joint[1]
        self.placed[name] = (then(own, around), alpha * say["alpha"], glow + say["glow"], layer + say["layer"])
        return self.placed[name]

    def rolled(self, degrees):
        """Turns what stands along the model's x, like a wheel: seen from the side it stays an ellipse."""
        upright = matrix(*project(self.figure.view, (1, 0, 0)), *project(self.figure.view, (0, 0, -1)))
        return then(then(inverse(*upright), turned(degrees)), upright)

    def spun(self, part, own, joint, degrees):
        """Carries a part around the upright axis of the one that it is on. Something flat turns with it, and is not seen
        from behind. Of something thick, the picture is stretched to where most of it would be."""
        cosine, sine = math.cos(math.radians(degrees)), math.sin(math.radians(degrees))

        def seen(x, y, z, cosine=1, sine=0):
            return project(self.figure.view, (x * cosine - y * sine, x * sine + y * cosine, z))

        axis = self.figure.parts[part.parent].place if part.parent else (0, 0, 0)
        arm = [a - b for a, b in zip(part.place, axis)]
        joint = tuple(at + now - before for at, now, before in zip(joint, seen(*arm, cosine, sine), seen(*arm)))
        if not part.facing:
            return own, joint, True
        size = math.hypot(*part.facing)
        normal = [length / size for length in part.facing]
        axes = ((1, 0, 0), 1), ((0, 1, 0), 1), ((0, 0, 1), 1), (normal, part.thick**2 - 1)

        def spread(*turn):
            return matrix(
                *(
                    sum(weight * seen(*axis)[k] * seen(*axis, *turn)[j] for axis, weight in axes)
                    for k in (0, 1)
                    for j in (0, 1)
                )
            )

        turn = then(inverse(*spread()), spread(cosine, sine))
        return then(own, turn), joint, turn[0] * turn[3] > turn[1] * turn[2]

    def reach(self, part, joint, around):
        """Turns and stretches a limb so that its end stays at its target."""
        target = self.place(part.target)[0]
        a, b, c, d, x, y = around
        size = a * d - b * c or 1
        dx, dy = target[4] - x, target[5] - y
        now = ((d * dx - c * dy) / size - joint[0], (a * dy - b * dx) / size - joint[1])
        rest = [a - b for a, b in zip(self.rest[part.target], self.rest[part.name])]
        length = math.hypot(*rest) or 1
        stretch = math.hypot(*now) / length
        upright = turned(-math.degrees(math.atan2(rest[1], rest[0])))
        longer = then(upright, matrix(stretch, 0, 0, 1 / math.sqrt(max(stretch, 0.25))))
        return then(longer, turned(math.degrees(math.atan2(now[1], now[0]))))

    def swing(self, part, joint, around):
        """A spring at the joint: what hangs or stands there lags behind, swings over, and settles."""
        state = self.swings[part.name]
        place = then(matrix(x=joint[0], y=joint[1]), around)
        angle = math.degrees(math.atan2(around[1], around[0]))
        last = state[2] or (place, angle, 0, 0, 0)
        speed = (place[4] - last[0][4], place[5] - last[0][5], angle - last[1])
        push = [now - before for now, before in zip(speed, last[2:])] if state[2] else (0, 0, 0)
        state[2] = (place, angle, *speed)
        hangs = -1 if self.stands(part) else 1
        stiff = 0.34 - 0.22 * min(part.loose, 1)  # Of the way back, in each frame.
        force = hangs * push[0] * 2.2 * part.loose - push[2] * part.loose * 0.9
        state[1] = (state[1] + force - state[0] * stiff * 0.6) * (0.80 + 0.1 * min(part.loose, 1))
        state[0] = max(-50, min(50, state[0] + state[1]))
        return state[0]

    def stands(self, part):
        """Whether most of it is above its joint."""
        picture = self.pictures.get(part.name)
        return picture is not None and picture.pivot[1] > picture.size[1] / 2


def project(view, place):
    """Where a point of the model is seen, in points; the model's origin is at 0, 0."""
    above, around, scale = view
    up, turn = math.radians(above), math.radians(around)
    x, y, z = place
    right = x * math.cos(turn) + y * math.sin(turn)
    raised = (-x * math.sin(turn) + y * math.cos(turn)) * math.sin(up) + z * math.cos(up)
    return (right * scale, -raised * scale)
