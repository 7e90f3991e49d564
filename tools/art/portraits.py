"""The customers, down to the waist: they stand on the lower edge of their pictures. All have the same size."""
import os, random, sys
sys.path.insert(0, os.path.dirname(os.path.abspath(__file__)))
import buildings
from iso import *
from icons import Face, FRONT, bent, blade, picture, ring, star

SIZE, FRAME = 240, (0, .36, 1.3)   # The frame: the middle, its lower edge, its height
HEAD = (0, 0, .98), (.3, .276, .285)


def person(skin, shirt, hair=None, nose='E89F73', long=False):
    """Head and shoulders, like those of the workers. What is on the head comes from the caller."""
    ball(0, .02, .4, .37, shirt, (1, .72, 1.02))
    for side in -1, 1:
        ball(side * .36, 0, .4, .13, shirt, (.9, 1, 1.8))
        ball(side * .29, 0, .97, .06, skin)
    cyl(0, 0, .68, .1, .12, skin)
    ball(*HEAD[0], .3, skin, (1, .92, .95))
    if hair:
        ball(0, .05, 1.02, .31, hair, (1, .95, .95))
        if long: ball(0, .12, .86, .33, hair, (1.05, .7, 1.15))
    if nose: ball(0, -.29, .93, .045, nose)
    face = Face(*HEAD)
    face.cheeks(.62, -.22, .15)
    return face

def brows(face, color, v=.38, lean=0, wide=.14, thick=.05):
    for side in -1, 1: face.line(side * .37, v, wide, -.04, thick, color, lean=-side * lean)

def moustache(color, size=1, droop=.5):
    for side in -1, 1:
        for n in range(3): ball(side * (.04 + .055 * n) * size, -.29 + .02 * n, .885 - .016 * n * n * droop, (.05 - .009 * n) * size, color, (1.2, .7, .9))

def beard(color, length=.2):
    for n in range(9):
        turn = math.pi * (n / 8 - .5) * 1.25
        ball(.23 * math.sin(turn), -.13 - .06 * math.cos(turn), .84 - length * .7 * math.cos(turn) ** 2, .105, color, (1, .9, 1.1))
    ball(0, -.16, .82 - length * .4, .17, color, (1.2, .7, 1))

def glasses(face, color, size=.24, lens=None, apart=.37):
    for side in -1, 1:
        x, y, z = face.point(side * apart, .06, .12)
        if lens:
            o = cyl(0, 0, 0, size * .3, .02, lens, rot=(90, 0, 0), rough=.1); o.location = x, y, z
            ball(x - .02, y - .015, z + .025, .014, 'white')
        o = ring(0, 0, 0, size * .3, size * .3 + .018, .025, color); o.location = x, y + .01, z; o.rotation_euler = math.pi / 2, 0, 0
    box(-.045, face.point(0, .06, .12)[1] + .02, z, .09, .02, .018, color, .005)

def lapels(color, shirt='white', tie=None):
    """A jacket over a shirt."""
    for side in -1, 1:
        o = box(-.05, -.02, -.17, .1, .04, .34, color, .015); o.location = side * .11, -.25, .55; o.rotation_euler = -.28, side * .42, 0
    ball(0, -.1, .55, .16, shirt, (.7, 1, 1.1))
    if tie: ball(0, -.27, .6, .035, tie, (1.1, .8, .9)); ball(0, -.285, .47, .04, tie, (.9, .5, 2.4))


def granny_olga():
    face = person('F7CBA4', 'F48FB1', 'E9E6F2')
    face.dots(.37, .06, .14); glasses(face, 'purple'); face.line(0, -.38, .26, .14)
    ball(0, .08, 1.36, .15, 'E9E6F2', (1.1, 1, .9))
    for side in -1, 1:
        for n in range(4): ball(side * (.1 + .07 * n), -.17 + .045 * n, 1.22 - .035 * n * n * .6, .085, 'white' if n % 2 else 'E9E6F2')
        o = cyl(0, 0, 0, .014, .5, 'wood'); o.location = side * .02, .02, 1.4; o.rotation_euler = 0, side * 1.0, 0; ball(side * .24, .02, 1.54, .03, 'red')
    for n in range(9):   # Her shawl
        turn = math.pi * n / 8
        ball(.3 * math.cos(turn), -.2 * math.sin(turn), .62 - .1 * math.sin(turn), .075, 'purple' if n % 2 else 'A98ADB')
    ball(0, -.29, .5, .045, 'yellow')

def baker_bruno():
    face = person('F2B98A', 'white', 'darkwood')
    face.dots(.36, .1); brows(face, 'darkwood', .42); moustache('darkwood', 1.45); face.line(0, -.6, .15, .08)
    cyl(0, .02, 1.14, .29, .2, 'white', bevel=.03); ball(0, .02, 1.44, .27, 'white', (1, 1, .6))
    for n in range(8): ball(.25 * math.cos(n * .785), .02 + .25 * math.sin(n * .785), 1.41, .15, 'white')
    ring(0, 0, .64, .1, .2, .08, 'red'); ball(0, -.22, .62, .05, 'red'); ball(-.05, -.25, .55, .045, 'red', (.8, .5, 1.4)); ball(.05, -.25, .55, .045, 'red', (.8, .5, 1.4))
    for x, z in (-.1, .5), (.1, .5), (-.1, .4), (.1, .4): ball(x, -.27, z, .022, 'slate')
    ball(.2, -.24, .5, .05, 'FFF1D6', (1, .4, .8))

def farmer_finn():
    face = person('F7C9A0', 'red', 'F08A3C')
    face.dots(); brows(face, 'D9692A', .38); face.line(0, -.36, .36, .2)
    for side in -1, 1:
        for u, v in (.5, -.1), (.62, -.02), (.64, -.18): face.spot(side * u, v, .03, 'D98A5A', (1, .4, 1))
        box(side * .17 - .04, -.27, .3, .08, .07, .36, 'blue', .02); ball(side * .17, -.3, .54, .03, 'yellow')
        for n in range(3): ball(side * (.12 + .08 * n), -.2 + .05 * n, 1.14 - .02 * n, .07, 'F08A3C')
    box(-.21, -.29, .3, .42, .08, .2, 'blue', .03)
    cyl(0, 0, 1.14, .48, .045, 'straw'); cyl(0, 0, 1.16, .28, .2, 'straw', r2=.23); cyl(0, 0, 1.18, .285, .06, 'leaf', r2=.27)
    bent([(.08, -.28, .86), (.2, -.38, .88), (.33, -.42, .95)], .012, 'C4BE55')
    for n in range(4): ball(.3 + .035 * n, -.42, .93 + .025 * n, .028, 'yellow', (1.2, .8, .8))

def chef_carlotta():
    face = person('E0A070', 'white', '3A2430', long=True)
    face.dots(.37, .06, .17); brows(face, '3A2430', .4, .1, .15, .05)
    for side in -1, 1:
        for n in range(2): face.line(side * (.56 + .05 * n), .2 - .1 * n, .06, 0, .03, lean=side * .05)
        ball(side * .31, -.05, .86, .035, 'yellow'); ball(side * .31, -.05, .79, .05, 'yellow', rough=.3)
        ball(side * .3, -.06, .66, .13, '3A2430')
    face.mouth(-.42, .2); face.line(0, -.27, .2, -.05, .045, 'C2184B'); face.line(0, -.55, .2, .1, .05, 'C2184B')
    cyl(.03, .03, 1.16, .27, .13, 'red', bevel=.03); o = ball(.1, .03, 1.36, .3, 'white', (1.1, 1, .6)); o.rotation_euler = 0, .2, 0
    for n in range(8): ball(.09 + .25 * math.cos(n * .785), .03 + .25 * math.sin(n * .785), 1.31, .12, 'white')
    for n in range(9): turn = math.pi * n / 8; ball(.22 * math.cos(turn), -.2 * math.sin(turn), .64 - .03 * math.sin(turn), .06, 'red')
    for x in -.11, .11:
        for z in .5, .4: ball(x, -.27, z, .025, 'red')

def mayor_mumble():
    face = person('F2B98A', '4A4668', 'C9C6D6')
    face.dots(.36, .08, .14); brows(face, 'white', .4, -.04, .17, .07)
    lapels('5E5A80', 'white', 'red'); moustache('white', 1.75, 1.1)
    for side in -1, 1:
        for n in range(4): ball(side * (.28 - .012 * n * n), -.08 - .02 * n, .95 - .055 * n, .08, 'white' if n % 2 else 'C9C6D6')
    x, y, z = face.point(.36, .08, .12); o = ring(0, 0, 0, .07, .09, .025, 'yellow'); o.location = x, y, z; o.rotation_euler = math.pi / 2, 0, 0
    bent([(x + .07, y, z - .04), (x + .12, y + .08, .75), (.2, -.27, .62)], .009, 'yellow')
    cyl(0, .02, 1.15, .38, .045, '3A3650'); cyl(0, .02, 1.18, .24, .32, '3A3650', r2=.27); cyl(0, .02, 1.19, .246, .07, 'red', r2=.25)
    for n in range(11): turn = math.pi * n / 10; ball(.3 * math.cos(turn), -.29 * math.sin(turn) ** .5, .62 - .2 * math.sin(turn), .04, 'yellow', rough=.25)
    ball(0, -.33, .4, .075, 'yellow', (1, .5, 1), rough=.25)

def doctor_doze():
    face = person('C98A5E', 'white', '3A3344', 'B5744A')
    face.eyes(.36, .08, .2, (0, -.07), lid='B5744A'); brows(face, '3A3344', .46, .1)
    for side in -1, 1: face.line(side * .36, -.12, .14, .05, .022, 'A8683F')
    face.spot(0, -.42, .13, '7A2438', (1, .4, 1.25))
    lapels('EDEAF5', 'sky')
    bent([(-.2, -.12, .7), (-.19, -.33, .5), (0, -.36, .38), (.19, -.33, .5), (.2, -.12, .7)], .022, 'slate'); ball(0, -.37, .42, .05, 'metal', (1, .6, 1), rough=.2)
    ring(0, .03, 1.14, .28, .315, .06, 'navy')   # The mirror of a doctor who looks at nothing
    o = cyl(0, 0, 0, .1, .03, 'metal', rough=.1); o.location = .1, -.31, 1.19; o.rotation_euler = 1.35, 0, 0; o = cyl(0, 0, 0, .03, .04, 'slate'); o.location = .1, -.32, 1.19; o.rotation_euler = 1.35, 0, 0
    for x, z in (-.2, 1.3), (-.05, 1.36), (.12, 1.33), (.24, 1.24): ball(x, .05, z, .1, '3A3344')
    for x, z, size in (.4, 1.17, .032), (.49, 1.3, .045), (.57, 1.47, .06):   # He sleeps most of the time.
        bent([(x - size, -.1, z + size), (x + size, -.1, z + size)], size * .26, 'blue'); bent([(x + size, -.1, z + size), (x - size, -.1, z - size)], size * .26, 'blue'); bent([(x - size, -.1, z - size), (x + size, -.1, z - size)], size * .26, 'blue')

def dj_turnip():
    ball(0, .02, .4, .37, '3B3A55', (1, .72, 1.02))
    for side in -1, 1: ball(side * .36, 0, .4, .13, '3B3A55', (.9, 1, 1.8))
    box(-.13, -.29, .42, .26, .04, .05, 'lime', .01); box(-.13, -.3, .5, .17, .04, .05, 'pink', .01)
    ball(0, 0, .95, .35, 'FFF6EC', (1, .92, .9)); ball(0, .01, 1.06, .342, 'B25FA8', (1, .93, .72)); cyl(0, 0, .56, .03, .14, 'FFF6EC', r2=.12)
    for roll, length in (-52, .36), (-18, .42), (18, .42), (52, .36): blade(0, .05, 1.25, length, roll, 'green' if abs(roll) > 20 else 'leaf', .28)
    face = Face((0, 0, .97), (.35, .32, .32))
    for side in -1, 1:   # Star-shaped glasses
        x, y, z = face.point(side * .36, .08, .1); star(x, y, z, .14, 'yellow', .3); star(x, y - .022, z, .095, '3B2250', .3)
        ball(side * .36, 0, 1.0, .13, 'lime', (.55, 1, 1)); ball(side * .4, 0, 1.0, .09, '3A3344', (.6, 1, 1))
    box(-.06, -.35, 1.0, .12, .03, .03, 'yellow', .01)
    bent([(-.38, 0, 1.0), (-.4, .02, 1.36), (0, .02, 1.47), (.4, .02, 1.36), (.38, 0, 1.0)], .035, '3A3344')
    face.line(.04, -.36, .32, .14, .045, '7A2438', lean=.05); face.cheeks(.68, -.2, .13, 'F29AC0')

def inspector_itch():
    face = person('F7D0B0', 'B59A6A', '6B4A35')
    face.eyes(.36, .06, .19, (.09, 0), lid='F7D0B0', lean=.25); brows(face, '4A3326', .36, -.1, .16, .045)
    moustache('4A3326', .8, 0); face.line(.04, -.5, .14, -.04, lean=.03)
    for u, v in (-.6, .2), (-.7, -.05), (.3, -.62): face.spot(u, v, .055, 'E5533D', (1, .4, 1))   # Mosquitoes love him.
    lapels('9C8253', 'white', '3B5A8C')
    for side in -1, 1: o = box(-.09, -.03, -.08, .18, .06, .2, 'C9AE7C', .02); o.location = side * .2, -.17, .7; o.rotation_euler = -.2, side * .5, 0
    cyl(0, .01, 1.13, .42, .04, '8A7048'); cyl(0, .01, 1.15, .27, .24, '8A7048', r2=.22, bevel=.06); cyl(0, .01, 1.16, .275, .06, '4A3326', r2=.265)
    o = ring(0, 0, 0, .1, .125, .03, 'yellow'); o.location = .36, -.4, .72; o.rotation_euler = math.pi / 2, 0, 0
    o = cyl(0, 0, 0, .1, .015, 'C9EEFC', rough=.05); o.location = .36, -.4, .72; o.rotation_euler = math.pi / 2, 0, 0
    bent([(.36, -.41, .6), (.36, -.41, .42)], .025, 'darkwood'); ball(.37, -.36, .46, .08, 'F7D0B0'); ball(.33, -.45, .76, .016, 'white')

def captain_crumb():
    face = person('E8A577', 'navy', '8A4B2A')
    beard('8A4B2A', .22); face.dots(.37, .12, .15); brows(face, '8A4B2A', .42, .02, .17, .07); moustache('9C5832', 1.5, .8)
    r = random.Random(5)
    for n in range(9): ball(r.uniform(-.16, .16), -.34, r.uniform(.6, .8), .018, 'FFE08A', (1.2, 1, 1))
    cyl(0, .02, 1.13, .3, .1, 'navy'); ball(0, .03, 1.28, .36, 'white', (1.02, 1, .34)); o = ball(0, -.22, 1.12, .22, '2A2A40', (1, .8, .16)); o.rotation_euler = .3, 0, 0
    ring(0, .02, 1.17, .29, .312, .035, 'yellow', rough=.25); star(0, -.34, 1.28, .075, 'yellow')
    for side in -1, 1:
        ball(side * .35, -.02, .62, .1, 'yellow', (1.1, 1, .45), rough=.3)
        for z in .5, .4: ball(side * .14, -.26, z, .028, 'yellow', rough=.25)

def zodav():
    """The neighbour, who has everything and is in no hurry."""
    face = person('B87A50', 'A4D65E', '5A3A2A', 'A0663E', long=True)
    beard('5A3A2A', .12); glasses(face, 'yellow', .27, 'F48FB1'); brows(face, '5A3A2A', .46, .05)
    ball(0, .04, 1.15, .32, 'teal', (1, .98, .66)); ring(0, .02, 1.1, .29, .335, .09, '2C8A7F'); ball(0, .04, 1.4, .09, 'yellow')
    bent([(-.11, -.31, .86), (0, -.34, .8), (.11, -.31, .86)], .016, 'FFB3A0')
    clover(0, -.31, .49, .1, 'leaf')

def voriz():
    """Presents what is only there for a short time."""
    face = person('F7C9A0', 'purple', 'F0559A', long=True)
    face.dots(.37, .08, .17); brows(face, 'C2387A', .44, .05); face.mouth(-.4, .24)
    for side in -1, 1:
        for n in range(3): face.line(side * (.56 + .05 * n), .24 - .09 * n, .05, 0, .028, lean=side * .05)
        ball(side * .31, 0, .74, .13, 'F0559A'); ball(side * .35, .0, .62, .1, 'FF7DB4')
        star(side * .31, -.1, .86, .06, 'yellow')
    for x, y, z, size in (-.2, -.12, 1.2, .15), (0, -.13, 1.27, .17), (.2, -.08, 1.22, .16), (.08, .02, 1.4, .16): ball(x, y, z, size, 'F0559A' if x else 'FF7DB4')
    star(-.2, -.27, 1.27, .1, 'yellow')
    lapels('A98ADB', 'FFF1D6', 'yellow')
    for x, z in (-.26, .5), (.27, .52), (-.2, .42), (.2, .4), (-.3, .4): ball(x, -.22, z, .02, 'yellow', emit=.3)
    bent([(.32, -.36, .4), (.3, -.42, .62)], .03, '3A3344'); ball(.3, -.43, .68, .065, 'metal', rough=.25); ball(.33, -.36, .46, .08, 'F7C9A0')


ALL = granny_olga, baker_bruno, farmer_finn, chef_carlotta, mayor_mumble, doctor_doze, dj_turnip, inspector_itch, captain_crumb, zodav, voriz
if __name__ == '__main__':
    for model in ALL: icon_sprite('characters', 'character_' + model.__name__, model, FRONT, SIZE, frame=FRAME)
