"""The farm's sign as one sees it close up: name, population, and room for both. The game writes on it."""
from buildings import bush
from iso import *


def board():
    """1 unit is 100 points; the board is 6.3 wide, and the ground lies at 1.2."""
    for x in -2.35, 2.35:
        box(x - 0.22, -0.1, 1.3, 0.44, 0.3, 2, "darkwood", 0.06)
    for n, color in enumerate(("C98A55", "D29660", "C98A55", "D29660")):
        box(-3.15, -0.32, 2.72 + 0.935 * n, 6.3, 0.3, 0.925, color, 0.07)
    for x in -3.22, 3.02:
        box(x, -0.4, 2.66, 0.2, 0.43, 3.84, "wood", 0.08)
    for z in 2.6, 6.38:
        box(-3.26, -0.42, z, 6.52, 0.46, 0.2, "wood", 0.08)
    box(-2.86, -0.42, 4.74, 5.72, 0.14, 1.42, "FFF1D6", 0.12)
    for x in -2.86, 2.86:
        for z in 2.95, 4.3:
            ball(x, -0.36, z, 0.075, "metal", (1, 0.5, 1), rough=0.2)
    ball(0, 0.2, 1.22, 1, "7B4B32", (3.2, 1.05, 0.42))
    ball(0, 0.2, 1.42, 1, "8CC95A", (3.3, 1.1, 0.34))
    for x, y, r, color in (
        (-2.6, -0.2, 0.5, "leaf"),
        (-3.0, -0.35, 0.34, "green"),
        (-2.15, -0.5, 0.32, "6CC557"),
        (2.55, -0.2, 0.54, "green"),
        (2.98, -0.35, 0.34, "leaf"),
        (2.05, -0.5, 0.3, "6CC557"),
    ):
        ball(x, y, 1.62 + r * 0.55, r, color, lump=0.06)
    flower = 0
    for x, y in (
        (-2.45, -0.9),
        (-1.75, -0.95),
        (-2.95, -0.75),
        (1.7, -0.95),
        (2.4, -0.9),
        (2.95, -0.72),
        (-0.9, -1.0),
        (0.75, -1.0),
    ):
        color = ("white", "pink", "yellow", "purple")[flower % 4]
        flower += 1
        z = 1.72 + 0.1 * (flower % 2)
        cyl(x, y, 1.3, 0.025, z - 1.3, "green")
        for n in range(5):
            ball(x + 0.085 * math.sin(n * 1.257), y, z + 0.085 * math.cos(n * 1.257), 0.07, color, (1, 0.5, 1))
        ball(x, y - 0.03, z, 0.055, "orange" if color == "yellow" else "yellow", (1, 0.6, 1))
    for n in range(14):
        x = -2.7 + 0.42 * n
        for lean in -0.3, 0, 0.3:
            o = cyl(0, 0, 0, 0.03, 0.22, "A4D65E" if n % 2 else "6CC557", r2=0.004, seg=6, bevel=0)
            o.location, o.rotation_euler = (x + lean * 0.12, -0.95 + 0.12 * (n % 3), 1.6), (0, lean, 0)


if __name__ == "__main__":
    icon_sprite("workers", "population_board", board, (5, 0), 680, frame=(0, 0.02, 6.8))
