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
    box(0, 0, 0, 2.2, 2.2, .1, 'sand', .05)
    for x, y in (.35, .9), (1.3, .9), (.35, 1.85), (1.3, 1.85):
        box(x, y, .1, .13, .13, 1.25, 'wood', .02)
    for y in .9, 1.85:
        box(.25, y - .01, 1.25, 1.3, .15, .13, 'darkwood', .02)
    for x in .35, 1.3:
        box(x - .01, .8, 1.37, .15, 1.3, .12, 'wood', .02)
    for row, bricks in enumerate((3, 2, 1)):
        for n in range(bricks):
            box(.5 + n * .27 + row * .135, .88, .1 + row * .17, .25, .17, .16, 'brick', .02)
    for n in range(3):
        box(1.65 + n % 2 * .05, .75, .1 + n * .1, .36, 1.25, .09, 'wood' if n % 2 else 'straw', .02)
    for x in .25, 1.25:
        box(x, .22, .1, .08, .08, .5, 'white', .015)
    for n in range(6):
        box(.15 + n * .21, .18, .38, .21, .05, .2, 'white' if n % 2 else 'red', .005)
    box(1.68, .16, .1, .36, .36, .05, 'orange', .015)
    cyl(1.86, .34, .15, .14, .42, 'orange', r2=.03)
    cyl(1.86, .34, .3, .105, .1, 'white', r2=.08)


def emerald_pot():
    pot('2FBF8A', '7CF0C0')
    for x, size in (-.15, .05), (0, .075), (.15, .05):
        ball(x, -.31 + abs(x) * .25, .22, size, 'D8FFF0', (1, .4, 1.25), rough=.1)


if __name__ == '__main__':
    icon_sprite('upgrades', 'buildingSiteIcon', building_site, MAP)
    icon_sprite('upgrades', 'jobBoardIcon', buildings.jobboard, MAP)
    icon_sprite('upgrades', 'EmeraldPotIcon', emerald_pot, (20, 0))
