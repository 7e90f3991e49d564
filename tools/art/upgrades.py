"""Pictures that only the upgrade and speed-up dialogs show.
blender -b -noaudio --python upgrades.py -- [NAME…]"""
import os, sys

sys.path.insert(0, os.path.dirname(os.path.abspath(__file__)))
import buildings
from icons import MAP, icon_sprite
from iso import *
from props import pot


def building_site():
    """Stands for every building that is not built yet."""
    box(0, 0, 0, 2.2, 2.2, 0.1, "sand", 0.05)
    for x, y in (0.35, 0.9), (1.3, 0.9), (0.35, 1.85), (1.3, 1.85):
        box(x, y, 0.1, 0.13, 0.13, 1.25, "wood", 0.02)
    for y in 0.9, 1.85:
        box(0.25, y - 0.01, 1.25, 1.3, 0.15, 0.13, "darkwood", 0.02)
    for x in 0.35, 1.3:
        box(x - 0.01, 0.8, 1.37, 0.15, 1.3, 0.12, "wood", 0.02)
    for row, bricks in enumerate((3, 2, 1)):
        for n in range(bricks):
            box(0.5 + n * 0.27 + row * 0.135, 0.88, 0.1 + row * 0.17, 0.25, 0.17, 0.16, "brick", 0.02)
    for n in range(3):
        box(1.65 + n % 2 * 0.05, 0.75, 0.1 + n * 0.1, 0.36, 1.25, 0.09, "wood" if n % 2 else "straw", 0.02)
    for x in 0.25, 1.25:
        box(x, 0.22, 0.1, 0.08, 0.08, 0.5, "white", 0.015)
    for n in range(6):
        box(0.15 + n * 0.21, 0.18, 0.38, 0.21, 0.05, 0.2, "white" if n % 2 else "red", 0.005)
    box(1.68, 0.16, 0.1, 0.36, 0.36, 0.05, "orange", 0.015)
    cyl(1.86, 0.34, 0.15, 0.14, 0.42, "orange", r2=0.03)
    cyl(1.86, 0.34, 0.3, 0.105, 0.1, "white", r2=0.08)


def emerald_pot():
    pot("2FBF8A", "7CF0C0")
    for x, size in (-0.15, 0.05), (0, 0.075), (0.15, 0.05):
        ball(x, -0.31 + abs(x) * 0.25, 0.22, size, "D8FFF0", (1, 0.4, 1.25), rough=0.1)


if __name__ == "__main__":
    icon_sprite("upgrades", "buildingSiteIcon", building_site, MAP)
    icon_sprite("upgrades", "jobBoardIcon", buildings.jobboard, MAP)
    icon_sprite("upgrades", "EmeraldPotIcon", emerald_pot, (20, 0))
