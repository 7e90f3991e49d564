"""The sign on the map with the farm's name and population. It faces the camera, so that the game can write on it."""
from iso import *


def town_sign():
    def facing(x, y, z, *size_and_color):
        part = box(x, y, z, *size_and_color)
        part.rotation_euler = (0, 0, math.radians(45))
        part.location = (1.5, 1.5, 0)

    for x in -1.38, 1.2:
        facing(x, 0.02, 0, 0.18, 0.16, 2.45, "darkwood", 0.04)
    facing(-1.86, -0.1, 0.5, 3.72, 0.14, 1.85, "wood", 0.06)
    facing(-1.74, -0.14, 1.2, 3.48, 0.08, 1.04, "cream", 0.04)
    for x, y, size, color in (
        (0.5, 0.5, 0.24, "leaf"),
        (0.78, 0.5, 0.15, "green"),
        (2.5, 2.32, 0.24, "green"),
        (2.38, 2.02, 0.14, "leaf"),
    ):
        ball(x, y, size * 0.7, size, color, lump=0.05)


map_sprite("scenery", "townSign", town_sign, columns=3, rows=3, height=2.4)
