"""Where art scripts find sprites and leave theirs: content/sprites/ATLAS/NAME.png."""
import os, subprocess, sys
from fnmatch import fnmatchcase
from pathlib import Path
from PIL import Image

PROJECT = Path(__file__).resolve().parents[2]
CONTENT = PROJECT / "content"
TILES = "tiles"  # In place of an atlas: a picture that repeats is a file of its own.
NEWS = "news"  # So is one that the backend names.


def wanted(name):
    """True if the command line names it, or names nothing."""
    patterns = sys.argv[sys.argv.index("--") + 1 :] if "--" in sys.argv else []
    return not patterns or any(fnmatchcase(name, pattern) for pattern in patterns)


def save(atlas, name, image):
    """Leaves a file with the same pixels alone, so that git sees only real changes."""
    if not wanted(name):
        return
    path = CONTENT / ("assets/textures/mobile" if atlas in (TILES, NEWS) else "sprites") / atlas / f"{name}.png"
    if path.is_file() and same(Image.open(path), image):
        return
    path.parent.mkdir(parents=True, exist_ok=True)
    image.save(path, optimize=True)
    print(path.relative_to(PROJECT), flush=True)


def same(one, other):
    return one.size == other.size and one.convert("RGBA").convert("RGBa").tobytes() == other.convert("RGBa").tobytes()


def load(name):
    """A finished sprite, of whichever atlas."""
    for path in CONTENT.glob(f"sprites/*/{name}.png"):
        return Image.open(path).convert("RGBA")
    sys.exit(f'There is no sprite "{name}".')


def cropped(image):
    return image.crop(image.getchannel("A").getbbox())


def fitted(image, size):
    """With a longer side of that size."""
    return image.resize([round(side * size / max(image.size)) for side in image.size], Image.LANCZOS)


def from_package(package, version, file):
    """A file of an npm package, which is installed into the user's cache at its first use."""
    cache = Path(os.environ.get("XDG_CACHE_HOME") or Path.home() / ".cache") / "zezuvuro"
    path = cache / "node_modules" / package / file
    if not path.is_file():
        subprocess.run(["npm", "install", "--ignore-scripts", "--prefix", cache, f"{package}@{version}"], check=True)
    return path


def bold_font():
    return str(from_package("@expo-google-fonts/fredoka", "0.4.1", "700Bold/Fredoka_700Bold.ttf"))
