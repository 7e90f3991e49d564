"""The home map's sounds, and its small soft pictures: smoke, a cloud's shadow, the lines around land and footprints."""
from PIL import Image, ImageDraw
from sound import *


def save(name, alpha):
    """White, to be tinted."""
    if wanted(name):
        picture = Image.new("RGBA", alpha.size, (255, 255, 255, 0))
        picture.putalpha(alpha)
        picture.save(CONTENT / f"assets/textures/mobile/landscape/{name}.png", optimize=True)


def soft(name, width, height, blobs):
    """Blobs are (x, y, radius) in parts of the picture; in a wide picture they are flattened."""
    y, x = np.mgrid[0:height, 0:width]
    alpha = np.zeros((height, width))
    for at_x, at_y, radius in blobs:
        across = radius * width
        distance = np.hypot(
            (x - at_x * width) / across, (y - at_y * height) / (across * (0.62 if width > height else 1))
        )
        inside = np.clip((1 - distance) / 0.75, 0, 1)
        alpha = np.maximum(alpha, inside * inside * (3 - 2 * inside))
    save(name, Image.fromarray((alpha * 255).astype(np.uint8)))


def stroke(name, width, height, left, right):
    """A horizontal line with round ends."""
    fine = 8
    alpha = Image.new("L", (width * fine, height * fine))
    ImageDraw.Draw(alpha).rounded_rectangle(
        (left * fine, fine, right * fine, (height - 1) * fine), (height - 2) * fine // 2, 255
    )
    save(name, alpha.resize((width, height), Image.LANCZOS))


soft("puff", 64, 64, [(0.5, 0.5, 0.48)])
soft("cloud", 320, 176, [(0.28, 0.55, 0.25), (0.5, 0.42, 0.30), (0.72, 0.56, 0.25), (0.48, 0.62, 0.26)])
stroke("dash", 28, 8, 5, 23)  # Two to the side of a cell.

sound("pick_up", SOMETIMES, 0.3, lambda: mix((0, 1, glide(0.16, 420, 620, 880)), (0.02, 0.5, run("G5", MARIMBA, 0.1))))
sound(
    "put_down",
    SOMETIMES,
    0.4,
    lambda: mix(
        (0, 0.5, glide(0.14, 480, 240)),
        (0, 0.25, hiss(0.08, 900, 400) * curve(0.08, 1, 0)),
        (0.07, 0.7, run("G4", WOODBLOCK, 0.07)),
        (0.09, 0.6, run("C5+E5+G5", PIZZICATO, 0.1)),
    ),
)
sound(
    "new_land",
    FEAST,
    1.8,
    lambda: play(
        [
            note
            for who, loud in ((STRINGS, 110), (PIZZICATO, 90))
            for note in line("G4+B4 - D5+G5 - C5+E5+C6 - - - -", who, 0.13, loud, ring=0.4)
        ]
    ),
)
