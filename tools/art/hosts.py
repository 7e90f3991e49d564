"""Who looks over the top of a dialog: the farmer in his moods, and the raccoon that has been at the cable. Like the
customers they stand on the lower edge of their pictures. dialogs.py packs them."""
import os, sys
sys.path.insert(0, os.path.dirname(os.path.abspath(__file__)))
import buildings
from iso import *
from icons import FRONT, Face, bent, picture
from portraits import HEAD, brows, person

SIZE, FRAME = 260, (0, .36, 1.3)
SKIN, SHIRT = 'FFCFA3', 'teal'


def worker():
    face = person(SKIN, SHIRT, 'darkwood')
    for side in -1, 1:
        box(side * .17 - .04, -.27, .3, .08, .07, .36, 'navy', .02); ball(side * .17, -.3, .54, .03, 'yellow')
    box(-.21, -.29, .3, .42, .08, .2, 'navy', .03)
    return face

def straw_hat(tilt=0):
    for z, r, r2, height, color in (0, .46, None, .045, 'straw'), (.02, .28, .23, .2, 'straw'), (.04, .285, .27, .06, 'red'):
        o = cyl(0, 0, 0, r, height, color, r2=r2)
        up = z + height / 2
        o.location, o.rotation_euler = (up * math.sin(tilt), .02, 1.17 + up * math.cos(tilt)), (-.12, tilt, 0)

def arm(side, hand, color=SHIRT, skin=SKIN):
    bent([(side * .33, -.03, .5), (side * .52, -.08, .55), hand], .085, color, .07)
    ball(hand[0], hand[1] - .02, hand[2] + .05, .09, skin)


def farmer():
    face = worker(); straw_hat(-.08)
    face.dots(); brows(face, 'darkwood', .4); face.line(0, -.36, .34, .22, color='maroon')
    arm(1, (.52, -.14, .82))
    for n in range(4): ball(.45 + .045 * n, -.16, .97 - .012 * (n - 1.5) ** 2, .03, SKIN, (1, 1, 1.7))

def oops():
    face = worker(); straw_hat(.2)
    face.eyes(.37, .08, .23); brows(face, 'darkwood', .5, .07); face.mouth(-.52, .15)
    for side in -1, 1: arm(side, (side * .27, -.22, .76))
    ball(-.4, -.2, 1.02, .045, '7CC8F5', rough=.15); cyl(-.4, -.2, 1.04, .04, .08, '7CC8F5', r2=.002, bevel=0, rough=.15)

def builder():
    face = worker()
    face.dots(); brows(face, 'darkwood', .36, .04); face.line(0, -.38, .3, .17, color='maroon')
    ball(0, .02, 1.17, .31, 'yellow', (1.04, 1, .72), rough=.3); cyl(0, -.05, 1.13, .37, .04, 'yellow', rough=.3)
    ball(0, .02, 1.19, .32, 'orange', (.2, 1, .72), rough=.3)
    arm(1, (.5, -.18, .68))
    cyl(.5, -.22, .6, .03, .48, 'wood'); box(.38, -.28, 1.03, .25, .12, .13, 'slate', .03, rough=.3)

def parcel():
    face = worker(); straw_hat(-.1)
    face.closed(bend=-.12); face.mouth(-.42, .22)
    box(-.27, -.62, .36, .54, .3, .3, 'D9A066', .02); box(-.29, -.64, .62, .58, .34, .08, 'E6B77F', .02)
    box(-.045, -.65, .36, .09, .36, .35, 'red', .01)
    for side in -1, 1: ball(side * .07, -.52, .74, .06, 'red', (1.3, .7, .7)); ball(side * .31, -.5, .54, .09, SKIN)

def sweeper():
    face = worker(); straw_hat(.06)
    face.dots(); brows(face, 'darkwood', .42, .04); face.line(0, -.42, .22, .1, color='maroon')
    arm(-1, (-.48, -.2, .6))
    cyl(-.5, -.26, .3, .026, .72, 'wood'); cyl(-.5, -.26, .98, .06, .3, 'straw', r2=.14); cyl(-.5, -.26, 1, .075, .05, 'red')

def sleepy():
    face = worker()
    face.closed(); face.mouth(-.48, .16)
    bent([(0, .02, 1.16), (.02, .02, 1.42), (.3, 0, 1.46), (.43, -.06, 1.2)], .25, 'blue', .05); ball(.45, -.08, 1.13, .08, 'white')
    for n in range(20): ball(.28 * math.cos(n * .314), .02 + .27 * math.sin(n * .314), 1.17, .065, 'white')
    arm(-1, (-.2, -.32, .68))

def raccoon():
    ball(0, .02, .42, .34, 'stone', (1, .75, 1.05)); ball(0, -.1, .42, .22, 'white', (1, .8, 1.1))
    ball(*HEAD[0], .33, 'stone', (1.12, .9, .92))
    for side in -1, 1:
        ball(side * .26, .02, 1.26, .11, 'slate', (1, .6, 1.1)); ball(side * .26, -.04, 1.26, .065, 'pink', (1, .5, 1.1))
        ball(side * .15, -.2, 1.01, .14, 'black', (1.2, .7, .85)); ball(side * .29, -.1, .88, .11, 'white', (1.2, .8, .75))
        arm(side, (side * .4, -.28, .66), 'stone', 'black')
        bent([(side * .62, -.25, .3), (side * .52, -.34, .55), (side * .38, -.36, .76), (side * .16, -.38, .74)], .035, 'orange')
        for n in -1, 0, 1: bent([(side * .16, -.38, .74), (side * .11, -.39, .74 + n * .01), (side * .06, -.39, .74 + n * .045)], .01, ('red', 'yellow', 'blue')[n])
    Face((0, 0, .98), (.36, .31, .3)).eyes(.4, .1, .19, look=(.05, .05))
    ball(0, -.26, .89, .12, 'white', (1.15, .9, .75)); ball(0, -.375, .92, .042, 'black', (1.2, 1, .85))
    for side in -1, 1: box(side * .022 - .018, -.37, .8, .036, .02, .05, 'white', .008)


ALL = farmer, oops, builder, parcel, sweeper, sleepy, raccoon
if __name__ == '__main__':
    for model in ALL:
        if sprites.wanted(model.__name__):
            reset()
            model()
            picture('hosts/' + model.__name__, FRONT, SIZE, frame=FRAME)   # For dialogs.py
