"""The pictures and puppets that tools/pack serves: an atlas for each folder of content/sprites, the puppets of
content/puppets with an atlas for each, and every picture also at half its size. PNGs are stored so that the game decodes
them quickly.

What is made is kept in the user's cache under a checksum of its sources, so all working trees share it, and a pack
without new pictures takes no time.
"""
import hashlib, json, os, shutil, struct, subprocess, sys, tempfile, time, zlib
from concurrent.futures import ProcessPoolExecutor
from pathlib import Path

from puppets import description

tools = Path(__file__).resolve().parent
content = tools.parent / "content"
puppets = content / "puppets"
cache = Path(os.environ.get("XDG_CACHE_HOME") or Path.home() / ".cache") / "zezuvuro/textures"
RECIPE = Path(__file__).resolve(), tools / "halfsize.py", tools / "art/atlas.py"
PUPPET_RECIPE = *RECIPE, *sorted((tools / "puppets").glob("*.py"))
SETS = "mobile", "mobileSD"
DAYS_KEPT = 14


def allFiles():
    """{"textures/mobile/icons.png": where that file is, "textures/mobileSD/icons.png": …, "animations/shared/van.pup": …}"""
    loose = content / "assets/textures/mobile"
    files = {Path("textures/mobile", path.relative_to(loose)): path for path in loose.rglob("*") if path.is_file()}
    atlases = sorted(folder for folder in (content / "sprites").iterdir() if any(folder.glob("*.png")))
    requireUniqueNames(atlases)

    jobs = []  # What to make, the cache entry that holds it, and where each folder of that belongs.
    for output, figures in description.outputs(puppets).items():
        sources = {source for each in figures.values() for source in each}
        sources |= {part for name in figures for part in description.paths(puppets)[name].with_suffix("").glob("*.*")}
        folders = texturesIn("puppets") | {"puppet": Path("animations/shared", output).parent}
        jobs.append((puppets / f"{output}.pup", entryOf(Path(output).name, sources, PUPPET_RECIPE), folders))
    for folder in atlases:
        jobs.append((folder, entryOf(folder.name, [*folder.glob("*.png"), *folder.glob("atlas.json")]), texturesIn("")))
    for picture in (path for path in files.values() if path.suffix in (".png", ".jpg")):
        sources = [path for path in (picture, picture.with_suffix(".xml")) if path.is_file()]
        jobs.append((picture, entryOf(picture.name, sources), texturesIn(picture.parent.relative_to(loose))))

    if missing := [path for source, entry, _ in jobs if not entry.is_dir() for path in (source, entry)]:
        cache.mkdir(parents=True, exist_ok=True)
        if subprocess.run([sys.executable, "-B", __file__, *missing]).returncode:
            sys.exit("The pictures and puppets cannot be made.")
    for _, entry, folders in jobs:
        os.utime(entry)
        files |= {folders[path.parent.name] / path.name: path for path in entry.glob("*/*")}
    if missing:
        removeUnusedEntries()
    return files


def texturesIn(folder):
    return {pictureSet: Path("textures", pictureSet, folder) for pictureSet in SETS}


def requireUniqueNames(atlases):
    """The game finds a sprite by its name alone."""
    seen = {}
    for sprite in (path for folder in atlases for path in folder.glob("*.png")):
        if seen.setdefault(sprite.name, sprite) != sprite:
            sys.exit(f"{sprite}: the atlas {seen[sprite.name].parent.name} has a sprite of that name as well.")


def entryOf(name, sources, recipe=RECIPE):
    checksum = hashlib.sha1()
    for path in (*recipe, *sorted(sources)):
        checksum.update(path.name.encode() + hashlib.sha1(path.read_bytes()).digest())
    return cache / f"{name}-{checksum.hexdigest()[:16]}"


def removeUnusedEntries():
    for entry in cache.iterdir():
        try:
            if entry.stat().st_mtime < time.time() - DAYS_KEPT * 24 * 3600:
                shutil.rmtree(entry)
        except FileNotFoundError:
            pass  # Another pack has just renamed or removed it.


def isOutlined(folder):
    options = folder / "atlas.json"
    return options.is_file() and json.loads(options.read_text())["outlined"]


def makeAtlas(folder, target):
    from art.atlas import MAX_SIDE, atlas, trimmed

    sprites = {path.stem: trimmed(path) for path in folder.glob("*.png")}
    size = atlas(sprites, folder.name, target, outlined=isOutlined(folder))
    if max(size) > MAX_SIDE:
        sys.exit(f"{folder}: these sprites do not fit into {MAX_SIDE} x {MAX_SIDE} pixels. Split the folder.")
    return target / f"{folder.name}.png"


def makePuppet(output, work):
    """The file that the game reads, and its atlas, if it shows any pictures."""
    from art.atlas import MAX_SIDE, atlas
    from puppets.writer import compiled
    from PIL import Image

    name, figures = Path(output).name, description.outputs(puppets)[output]
    data, pictures = compiled(output, [description.read(puppets, each) for each in figures])
    (work / "puppet").mkdir()
    (work / "puppet" / f"{name}.pup").write_bytes(data)
    if not pictures:
        return None
    images = {key: Image.open(picture.file).convert("RGBA") for key, picture in pictures.items()}
    parts = {key: (image, (0, 0), image.size) for key, image in images.items()}
    outlined = any(isOutlined(description.paths(puppets)[figure].with_suffix("")) for figure in figures)
    size = atlas(parts, f"{name}_parts", work / "mobile", outlined=outlined)
    if max(size) > MAX_SIDE:
        sys.exit(
            f"{output}: the parts do not fit into {MAX_SIDE} x {MAX_SIDE} pixels. Give some figures a file of their own."
        )
    return work / f"mobile/{name}_parts.png"


def storeForSpeed(path):
    """Writes the PNG anew, each row as its difference to the one above. Such rows take the game half the time of those
    that PNG writers prefer, for files that are 3 % larger."""
    from PIL import Image, ImageChops

    picture = Image.open(path).convert("RGBA")
    above = Image.new("RGBA", picture.size)
    above.paste(picture, (0, 1))
    differences, length = ImageChops.subtract_modulo(picture, above).tobytes(), picture.width * 4
    rows = b"".join(b"\2" + differences[start : start + length] for start in range(0, len(differences), length))

    def chunk(name, content):
        return struct.pack(">I", len(content)) + name + content + struct.pack(">I", zlib.crc32(name + content))

    path.write_bytes(
        b"\x89PNG\r\n\x1a\n"
        + chunk(b"IHDR", struct.pack(">2I5B", *picture.size, 8, 6, 0, 0, 0))
        + chunk(b"IDAT", zlib.compress(rows, 9))
        + chunk(b"IEND", b"")
    )


def make(source, entry):
    """An entry appears whole or not at all: several packs may run side by side."""
    import halfsize

    with tempfile.TemporaryDirectory(dir=cache) as folder:
        work = Path(folder, "entry")
        for pictureSet in SETS:
            (work / pictureSet).mkdir(parents=True)
        if source.suffix == ".pup":
            picture = makePuppet(str(source.relative_to(puppets).with_suffix("")), work)
        else:
            picture = makeAtlas(source, work / "mobile") if source.is_dir() else source
        if picture:
            halfsize.make(picture, work / "mobileSD" / picture.name)
        if source.suffix == ".png":
            shutil.copy(source, work / "mobile")
        for png in work.rglob("*.png"):
            storeForSpeed(png)
        # Else a power cut leaves empty files in an entry that looks finished.
        subprocess.run(["sync", *work.glob("*/*")], check=True)
        try:
            work.rename(entry)
        except OSError:
            if not entry.is_dir():
                raise


def main():
    paths = [Path(argument) for argument in sys.argv[1:]]
    try:
        with ProcessPoolExecutor(4) as pool:
            list(pool.map(make, paths[::2], paths[1::2]))
    except description.Problem as problem:
        sys.exit(str(problem))


if __name__ == "__main__":
    main()
