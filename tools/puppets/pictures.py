"""The pictures of a figure's parts. They lie one by one in a folder beside its description, and parts.json there tells
of which model each was made, and where its joint is."""
import hashlib
import json
import os
import re
import shutil
import struct
import subprocess
import sys
from dataclasses import dataclass
from pathlib import Path

from .description import Problem

ART = Path(__file__).resolve().parent.parent / "art"


@dataclass(frozen=True)
class Picture:
    file: Path
    mark: str  # Of the model that it shows.
    pivot: tuple  # Where the joint is in it.
    draft: bool = False  # Rendered quickly: good enough to see how it moves.

    @property
    def size(self):
        with self.file.open("rb") as file:
            return struct.unpack(">2I", file.read(24)[16:])


def mark_of(figure, part):
    """The same for parts that look the same."""
    if part.kind == "shadow":
        look = [(mark_of(figure, each), each.at) for each in casters(figure, part)]
    else:
        lines = [line.text for block in (*figure.shapes, part.model) for line in block]
        words = set(re.findall(r"\w+", "\n".join(lines)))
        used = {name: value for name, value in sorted(figure.values.items()) if name in words}
        indents = [line.indent - part.model[0].indent for line in part.model]
        look = [lines, indents, used, part.joint, part.number if "i" in words else 0]
    return hashlib.sha1(json.dumps([part.kind, figure.camera, look]).encode()).hexdigest()[:10]


def casters(figure, shadow):
    """The parts that cast a shadow: the whole figure, or, if the shadow is on an extra bone, what is on that bone."""

    def extra_root(part):
        return part if part.extra else extra_root(figure.parts[part.parent]) if part.parent else None

    pictures = [part for part in figure.parts.values() if part.kind == "picture" and not part.extra]
    root = extra_root(shadow)
    return [part for part in pictures if extra_root(part) is root] if root and root.kind == "bone" else pictures


def read(index):
    """{mark: picture}, as a parts.json lists them."""
    return {
        each["mark"]: Picture(index.with_name(f"{name}.png"), each["mark"], tuple(each["pivot"]), "draft" in each)
        for name, each in json.loads(index.read_text()).items()
    }


class Pictures:
    """Those that a figure needs, and those that it has."""

    def __init__(self, figure):
        self.figure = figure
        self.marks = {
            name: mark_of(figure, part) for name, part in figure.parts.items() if part.kind in ("picture", "shadow")
        }
        self.index = figure.folder / "parts.json"
        self.had = read(self.index) if self.index.is_file() else {}

    def missing(self, draft=True):
        """{mark: the first part that looks like that}"""
        parts = {}
        for name, mark in self.marks.items():
            if mark not in self.had or self.had[mark].draft > draft:
                parts.setdefault(mark, self.figure.parts[name])
        return parts

    def unused(self):
        return self.had.keys() - self.marks.values()

    def by_part(self):
        if missing := self.missing():
            names = ", ".join(part.name for part in missing.values())
            raise Problem(None, f"tools/puppet {self.figure.name} has to render what is new: {names}")
        return {name: self.had[mark] for name, mark in self.marks.items()}

    def update(self, rendered):
        """Leaves out what is not needed any more, and takes over what is: {mark: (image, pivot, whether it is a draft)}"""
        for mark in (*self.unused(), *rendered):
            if mark in self.had:
                self.had.pop(mark).file.unlink(missing_ok=True)
        names = {picture.file.stem for picture in self.had.values()}
        for mark, part in self.missing().items():
            image, pivot, draft = rendered[mark]
            name, count = part.name, 1
            while name in names:
                name, count = f"{part.name}_{count}", count + 1
            names.add(name)
            self.had[mark] = Picture(self.figure.folder / f"{name}.png", mark, pivot, draft)
            self.figure.folder.mkdir(exist_ok=True)
            image.save(self.had[mark].file, optimize=True)
        lines = []
        for picture in sorted(self.had.values(), key=lambda picture: picture.file):
            entry = {"mark": picture.mark, "pivot": picture.pivot} | ({"draft": True} if picture.draft else {})
            lines.append(f'"{picture.file.stem}": {json.dumps(entry)}')
        if lines:
            self.index.write_text("{\n" + ",\n".join(lines) + "\n}\n")
        elif self.index.is_file():
            shutil.rmtree(self.figure.folder)


def update(folder, figures, work, threads, draft):
    """Renders what these figures lack and no other has."""
    pictures = [Pictures(figure) for figure in figures]
    missing = {}
    for each in pictures:
        for mark, part in each.missing(draft).items():
            missing.setdefault(mark, (each.figure, part))
    if not missing and not any(each.unused() for each in pictures):
        return
    from PIL import Image, ImageOps

    sys.path.insert(0, str(ART))
    from finish import finish

    rendered = {}
    for other in (picture for index in folder.rglob("parts.json") for picture in read(index).values()):
        if other.mark in missing and not other.draft:
            rendered[other.mark] = Image.open(other.file).copy(), other.pivot, False
            del missing[other.mark]
    for mark, (x, y) in render(missing, work, threads, 10 if draft else 32).items():
        image, box, _ = finish(str(work / f"{mark}.png"))
        image = ImageOps.expand(image, 1, (0, 0, 0, 0))  # Edges stay smooth when the part turns.
        rendered[mark] = image, (round(x - box[0] + 1, 2), round(y - box[1] + 1, 2)), draft
    for each in pictures:
        own = {mark: rendered[mark] for mark in each.missing(draft)}
        if own or each.unused():
            each.update(own)


def render(missing, work, threads, samples):
    """{mark: place of the pivot}"""
    if not missing:
        return {}
    if not shutil.which("blender"):
        raise Problem(
            None,
            f"{len(missing)} parts have to be rendered, which needs Blender: apt-get install --no-install-recommends blender",
        )
    work.mkdir(parents=True, exist_ok=True)

    def written(figure, part, mark=""):
        lines = lambda block: [vars(line) for line in block]
        return {
            "name": part.name,
            "kind": part.kind,
            "picture": mark,
            "joint": part.joint,
            "at": part.at,
            "number": part.number,
            "file": part.line.file,
            "line": part.line.number,
            "shapes": [lines(block) for block in figure.shapes],
            "model": lines(part.model),
        }

    jobs = {}
    for mark, (figure, part) in missing.items():
        job = jobs.setdefault(
            (figure.name, part.kind == "shadow" and part.name),
            {
                "view": figure.camera,
                "values": figure.values,
                "wanted": [],
                "parts": [written(figure, each) for each in casters(figure, part)],
            },
        )
        job["wanted"].append(written(figure, part, mark))
    (work / "parts.json").write_text(json.dumps(list(jobs.values())))
    command = [
        "blender",
        "-b",
        "-noaudio",
        "-t",
        str(threads),
        "--python-exit-code",
        "1",
        "--python",
        str(ART / "parts.py"),
    ]
    # Blender takes its modules from the first Python on the path, and this one is known to have PIL.
    path = os.pathsep.join((os.path.dirname(sys.executable), os.environ["PATH"]))
    environment = os.environ | {"OUT": str(work), "SPP": str(samples), "PATH": path, "PYTHONDONTWRITEBYTECODE": "1"}
    log, done = [], 0
    process = subprocess.Popen(command, env=environment, text=True, stdout=subprocess.PIPE, stderr=subprocess.STDOUT)
    for line in process.stdout:
        log.append(line)
        if line.startswith("PROBLEM "):
            raise Problem(None, line[8:].strip())
        if line.startswith("RENDERED "):
            done += 1
            print(f"\rrendered {done} of {len(missing)} parts", end="" if done < len(missing) else "\n", flush=True)
    if process.wait():
        raise Problem(None, "Blender failed:\n" + "".join(log[-20:]))
    return json.loads((work / "pivots.json").read_text())
