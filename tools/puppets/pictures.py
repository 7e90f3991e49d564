"""The pictures of a puppet's parts: which it needs, which its atlas has, and those that Blender has to render."""
import hashlib
import json
import os
import re
import shutil
import subprocess
import sys
import xml.etree.ElementTree as ElementTree
from dataclasses import dataclass
from pathlib import Path

from .description import Problem

ART = Path(__file__).resolve().parent.parent / "art"


@dataclass
class Picture:
    name: str
    place: tuple  # x, y, width, height in the atlas.
    pivot: tuple  # Where the joint is in it.

    @property
    def size(self):
        return self.place[2:]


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


class Atlas:
    """One picture with all parts, and a description that also tells what each was made of."""

    def __init__(self, path, draft=False):
        self.image, self.description, self.draft = path.with_suffix(".png"), path.with_suffix(".xml"), draft
        self.pictures = {}  # By mark.
        self.drafts = set()  # Rendered quickly: only good enough for other drafts.
        if self.description.is_file():
            for each in ElementTree.parse(self.description).getroot():
                mark = each.get("mark")
                if mark.endswith("~"):
                    mark = mark[:-1]
                    if not draft:
                        continue
                    self.drafts.add(mark)
                place = tuple(int(each.get(key)) for key in ("x", "y", "width", "height"))
                pivot = float(each.get("pivotX")), float(each.get("pivotY"))
                self.pictures[mark] = Picture(each.get("name"), place, pivot)

    def missing(self, figures):
        """[(mark, figure, part)]"""
        needed = {}
        for figure in figures:
            for part in figure.parts.values():
                if part.kind in ("picture", "shadow"):
                    needed.setdefault(mark_of(figure, part), (figure, part))
        self.unused = set(self.pictures) - set(needed)
        return [(mark, *needed[mark]) for mark in needed if mark not in self.pictures]

    def update(self, missing, work, threads):
        """Renders what is missing, and packs everything anew."""
        sys.path.insert(0, str(ART))
        from atlas import atlas
        from finish import finish
        from PIL import Image, ImageOps

        items = {}
        if self.pictures:
            page = Image.open(self.image).convert("RGBA")
            for mark, picture in self.pictures.items():
                if mark not in self.unused:
                    x, y, width, height = picture.place
                    items[picture.name] = self.item(page.crop((x, y, x + width, y + height)), picture.pivot, mark)
        for mark, (x, y) in render(missing, work, threads, 10 if self.draft else 32).items():
            image, box, _ = finish(str(work / f"{mark}.png"))
            image = ImageOps.expand(image, 1, (0, 0, 0, 0))  # Edges stay smooth when the part turns.
            figure, part = next(rest for each, *rest in missing if each == mark)
            name = base = f"{figure.output}/{figure.prefix}{part.name}"  # All atlases share one space of names.
            while name in items:
                name = f"{base}_{len(items)}"
            if self.draft:
                self.drafts.add(mark)
            items[name] = self.item(image, (round(x - box[0] + 1, 2), round(y - box[1] + 1, 2)), mark)
        self.image.parent.mkdir(parents=True, exist_ok=True)
        atlas(items, self.image.stem, str(self.image.parent))
        self.__init__(self.image, self.draft)

    def item(self, image, pivot, mark):
        more = {"pivotX": pivot[0], "pivotY": pivot[1], "mark": mark + "~" * (mark in self.drafts)}
        return image, (0, 0), image.size, more


def render(missing, work, threads, samples):
    """{mark: place of the pivot}"""
    if not missing:
        return {}
    if not shutil.which("blender"):
        raise Problem(None, f"{len(missing)} parts have to be rendered, which needs Blender: apt-get install --no-install-recommends blender")
    work.mkdir(parents=True, exist_ok=True)

    def written(figure, part, mark=""):
        lines = lambda block: [vars(line) for line in block]
        return {"name": part.name, "kind": part.kind, "picture": mark, "joint": part.joint, "at": part.at,
                "number": part.number, "file": part.line.file, "line": part.line.number,
                "shapes": [lines(block) for block in figure.shapes], "model": lines(part.model)}

    jobs = {}
    for mark, figure, part in missing:
        job = jobs.setdefault((figure.name, part.kind == "shadow" and part.name), {
            "view": figure.camera, "values": figure.values, "wanted": [],
            "parts": [written(figure, each) for each in casters(figure, part)]})
        job["wanted"].append(written(figure, part, mark))
    (work / "parts.json").write_text(json.dumps(list(jobs.values())))
    command = ["blender", "-b", "-noaudio", "-t", str(threads), "--python-exit-code", "1", "--python", str(ART / "parts.py")]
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
