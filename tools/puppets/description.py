"""Reads descriptions of puppets. content/puppets/README.md tells what they may say."""
import fnmatch
import functools
import math
import re
from dataclasses import dataclass, field, replace
from pathlib import Path

# Degrees from above and around; points for a unit.
VIEWS = {"person": (14, 28, 140), "room": (12, 0, 140), "map": (30, 45, 100 / math.sqrt(2))}


class Problem(Exception):
    """Something in a description that its author has to change."""

    def __init__(self, line, text):
        super().__init__(line, text)

    def __str__(self):
        line, text = self.args
        return f"{line.file}:{line.number}: {text}" if line else text


@dataclass(eq=False)
class Line:
    file: str
    number: int
    indent: int
    text: str


@dataclass(eq=False)
class Part:
    """Something that moves as one piece. Places are in the space of the model."""

    name: str
    line: Line
    kind: str = "picture"  # "node" is an empty place, "bone" only moves others, "shadow" is that of the whole figure.
    parent: str = ""
    joint: tuple = (0, 0, 0)  # About which it turns.
    at: tuple = (0, 0, 0)  # Where the model's origin lies.
    target: str = ""  # A limb reaches from its joint to that of this part.
    facing: tuple = ()  # Where something flat looks, so that it can be seen from other sides.
    thick: float = 0  # How much of its size, if it is not so flat.
    turned: float = 0  # Degrees, and how many times as large, for rows of the same model.
    sized: float = 1
    leaned: float = 0
    loose: float = 0  # How much it lags behind and swings.
    extra: bool = False  # Only seen in animations that name it.
    over: bool = False  # Lies on its parent, in the same place.
    number: int = 0  # Of a row of parts.
    among: str = ""  # The list of places in which the row stands.
    model: list = field(default_factory=list)

    @property
    def place(self):
        return tuple(a + b for a, b in zip(self.joint, self.at))


@dataclass(eq=False)
class Animation:
    name: str
    line: Line
    frames: int
    step: int  # Every how many frames something changes.
    lines: list


@dataclass(eq=False)
class Figure:
    name: str
    folder: Path = None  # Of the pictures of its parts.
    values: dict = field(default_factory=dict)
    shapes: list = field(default_factory=list)  # Blocks of lines.
    places: dict = field(default_factory=dict)  # Lists of (x, z).
    parts: dict = field(default_factory=dict)
    animations: dict = field(default_factory=dict)
    view: tuple = VIEWS["person"]
    output: str = ""  # Below the folder of the animations, without ".pup".
    prefix: str = ""
    sharp: float = 1  # Pixels of its pictures for each point.

    @property
    def camera(self):
        """The view in which its pictures are rendered."""
        return (*self.view[:2], self.view[2] * self.sharp) if self.sharp != 1 else self.view

    def name_of(self, animation):
        """What the game calls an animation. The one named "-" has the figure's prefix for its name."""
        return self.prefix.rstrip("_") if animation.name == "-" else self.prefix + animation.name


def number(text, line, names):
    """What an expression without blanks amounts to."""
    known = (
        {k: getattr(math, k) for k in ("sin", "cos", "pi", "sqrt")}
        | {"abs": abs, "int": int, "max": max, "min": min}
        | names
    )
    try:
        return float(eval(text, {"__builtins__": {}}, known))
    except Exception as error:
        raise Problem(line, f'"{text}" is no number: {error}') from None


def read_lines(path, shown):
    lines = []
    for count, raw in enumerate(path.read_text().splitlines(), 1):
        text = re.sub(r"(^|\s)#.*", "", raw).rstrip()
        if "\t" in raw:
            raise Problem(Line(shown, count, 0, ""), "Indent with blanks, not with tabs.")
        if text:
            lines.append(Line(shown, count, len(text) - len(text.lstrip()), text.strip()))
    return lines


@functools.cache
def paths(folder):
    """{name: the description}"""
    return {path.stem: path for path in sorted(folder.rglob("*.puppet"), key=lambda path: path.name)}


def outputs(folder):
    """{the file that figures make together: {the name of each: the descriptions that it is written in}}"""
    texts = {name: path.read_text() for name, path in paths(folder).items()}
    likes = {name: re.findall(r"^like\s+(\w+)", text, re.M) for name, text in texts.items()}

    def chain(name, known=()):
        return {paths(folder)[name]}.union(
            *(chain(other, (*known, name)) for other in likes[name] if other in likes and other not in known)
        )

    made = {}
    for name, text in texts.items():
        for output in re.findall(r"^file\s+(\S+)", text, re.M)[-1:]:
            made.setdefault(output, {})[name] = chain(name)
    return made


def read(folder, name, asked_by=None, chain=()):
    """The figure of one description, with all that it takes over from others."""
    path = paths(folder).get(name)
    if not path:
        raise Problem(asked_by, f'There is no description "{name}".')
    if name in chain:
        raise Problem(asked_by, f'"{name}" cannot be like itself.')
    figure = Figure(name, path.with_suffix(""))
    lines = read_lines(path, str(path.relative_to(folder.parent)))
    while lines:
        line = lines.pop(0)
        if line.indent:
            raise Problem(line, "This line belongs to nothing: it is indented.")
        block = []
        while lines and lines[0].indent:
            block.append(lines.pop(0))
        words = line.text.split()
        if words[0] == "like":
            if len(words) != 2:
                raise Problem(line, "like NAME")
            figure = replace(
                read(folder, words[1], line, (*chain, name)), name=name, folder=figure.folder, output="", prefix=""
            )
        elif words[0] == "file":
            if len(words) not in (2, 4) or (len(words) == 4 and words[2] != "as"):
                raise Problem(line, "file PATH, or file PATH as PREFIX")
            figure.output, figure.prefix = (
                words[1],
                "" if len(words) == 2 else words[3][:-1] if words[3].endswith("*") else words[3] + "_",
            )
        elif words[0] == "sharp" and len(words) == 2:
            figure.sharp = number(words[1], line, {})
        elif words[0] == "view":
            if len(words) not in (2, 3) or words[1] not in VIEWS:
                raise Problem(line, f"view {' or '.join(VIEWS)}, and perhaps how many times as large")
            above, around, scale = VIEWS[words[1]]
            figure.view = (above, around, scale * (number(words[2], line, {}) if len(words) == 3 else 1))
        elif words[0] == "shapes":
            figure.shapes = [*figure.shapes, block]
        elif words[0] == "places" and len(words) == 2:
            figure.places = {
                **figure.places,
                words[1]: [place(text, each) for each in block for text in each.text.split()],
            }
        elif words[0] in ("part", "node", "bone", "shadow"):
            add_parts(figure, line, words, block)
        elif words[0] == "no" and len(words) == 2:
            if words[1] not in figure.parts and words[1] not in figure.animations:
                raise Problem(line, f'There is no part or animation "{words[1]}".')
            figure.parts.pop(words[1], None)
            figure.animations.pop(words[1], None)
        elif words[0] == "animation" and len(words) == 4 and words[2] == "like":
            if words[3] not in figure.animations:
                raise Problem(line, f'There is no animation "{words[3]}".')
            first = figure.animations[words[3]]
            figure.animations[words[1]] = replace(first, name=words[1], line=line, lines=[*first.lines, *block])
        elif words[0] == "more" and len(words) == 2:
            names = fnmatch.filter(figure.animations, words[1])
            if not names:
                raise Problem(line, f'There is no animation "{words[1]}".')
            for each in names:
                figure.animations[each] = replace(
                    figure.animations[each], lines=[*figure.animations[each].lines, *block]
                )
        elif words[0] == "animation":
            if len(words) not in (3, 5) or (len(words) == 5 and words[3] != "every"):
                raise Problem(
                    line, "animation NAME FRAMES, animation NAME FRAMES every FRAMES, or animation NAME like NAME"
                )
            frames = int(number(words[2], line, {}))
            if not 0 < frames < 65535:
                raise Problem(line, "An animation has at least one frame.")
            figure.animations[words[1]] = Animation(
                words[1], line, frames, int(number(words[4], line, {})) if len(words) == 5 else 1, block
            )
        elif len(words) == 3 and words[1] == "=":
            figure.values[words[0]] = value(words[2])
        else:
            raise Problem(line, f'Nothing begins with "{words[0]}".')
    for part in figure.parts.values():
        for other in (part.parent, part.target):
            if other and other not in figure.parts:
                raise Problem(part.line, f'There is no part "{other}".')
        if part.over:  # That one may have come to stand elsewhere in this description.
            base = figure.parts[part.parent]
            figure.parts = {**figure.parts, part.name: replace(part, joint=base.joint, at=base.at)}
        elif part.among in figure.places:
            places = figure.places[part.among]
            if not 0 < part.number <= len(places):
                raise Problem(part.line, f'"{part.among}" has {len(places)} places, and none for "{part.name}".')
            x, z = places[part.number - 1]
            figure.parts = {**figure.parts, part.name: replace(part, at=(x, part.at[1], z))}
        elif part.among and figure.output:
            raise Problem(part.line, f'There are no places "{part.among}".')
    return figure


def place(text, line):
    """X:Z"""
    x, colon, z = text.partition(":")
    if not colon:
        raise Problem(line, f'"{text}" is no place: X:Z')
    return number(x, line, {}), number(z, line, {})


def value(text):
    try:
        return float(text)
    except ValueError:
        return text


def add_parts(figure, line, words, block):
    """part NAME, or part NAME[1-30] for a row of them, in which expressions know their number as i."""
    if len(words) < 2:
        raise Problem(line, f"{words[0]} NAME")
    row = re.fullmatch(r"([A-Za-z_]\w*)(?:\[(\d+)-(\d+)\])?", words[1])
    if not row:
        raise Problem(line, f'"{words[1]}" is no name.')
    numbers = [0]
    if row[2]:
        first, last = int(row[2]), int(row[3])
        numbers = range(first, last + 1) if first <= last else range(first, last - 1, -1)
    made = {}
    for i in numbers:
        part = Part(row[1] + (str(i) if row[2] else ""), line, number=i, model=block)
        part.kind = {"part": "picture"}.get(words[0], words[0])
        names = {k: v for k, v in figure.values.items() if isinstance(v, float)} | {"i": i}
        rest = words[2:]
        under = ""

        def take(count):
            if len(rest) < count:
                raise Problem(line, f'"{word}" needs {count} more.')
            return [rest.pop(0) for _ in range(count)]

        while rest:
            word = rest.pop(0)
            if word == "on":
                name, _, which = take(1)[0].partition("[")
                part.parent = name + (str(int(number(which.rstrip("]"), line, names))) if which else "")
            elif word == "joint":
                part.joint = tuple(number(text, line, names) for text in take(3))
            elif word == "facing":
                part.facing = tuple(number(text, line, names) for text in take(3))
            elif word == "at":
                part.at = tuple(number(text, line, names) for text in take(3))
            elif word == "to":
                (part.target,) = take(1)
            elif word in ("loose", "turned", "sized", "leaned", "thick"):
                setattr(part, word, number(take(1)[0], line, names))
            elif word == "among":
                (part.among,) = take(1)
            elif word == "under":
                (under,) = take(1)
            elif word == "extra":
                part.extra = True
            elif word == "over":
                part.parent, part.over = take(1)[0], True
            else:
                raise Problem(line, f'"{word}" is nothing that a part has.')
        if under and under not in figure.parts:
            raise Problem(line, f'There is no part "{under}".')
        made[part.name] = part
    if words[0] == "part" and not block:
        raise Problem(line, "A part needs its model: indented lines below it.")
    if not under:
        figure.parts = {**figure.parts, **made}  # One that is there already keeps its place.
        return
    parts = {}
    for name, part in figure.parts.items():
        if name == under:
            parts |= made
        if name not in made:
            parts[name] = part
    figure.parts = parts


def read_all(folder):
    return [read(folder, name) for name in paths(folder)]
