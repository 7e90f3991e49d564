"""Icons that are modelled: plants, goods, buildings and what else fits in a square. Each fills its picture; nothing lies
on the ground."""
import os, sys
sys.path.insert(0, os.path.dirname(os.path.abspath(__file__)))
import buildings, faces, props, scenery
from faces import Face, bent
from iso import *
from props import pot


def blade(x, y, z, length, roll, color, wide=.34, tilt=-12):
    """A pointed leaf with a fold along its middle."""
    rows, points, faces = 12, [], []
    for n in range(rows + 1):
        t = n / rows
        half = wide * length * math.sin(math.pi * t ** .8) ** .8 + .004
        points += [(side * half, -.12 * length * (abs(side) * half / (wide * length)) ** 1.5 - .18 * length * t * t, t * length) for side in (-1, -.5, 0, .5, 1)]
    for n in range(rows):
        for k in range(4): faces.append((n * 5 + k, n * 5 + k + 1, n * 5 + k + 6, n * 5 + k + 5))
    o = mesh(points, faces, color, bevel=0)
    o.modifiers.new('s', 'SOLIDIFY').thickness = .045 * length
    o.location = x, y, z
    o.rotation_euler = math.radians(tilt), math.radians(roll), 0
    return o


def ring(x, y, z, inner, outer, height, color, seg=48, **kw):
    """A flat ring that lies on the ground."""
    points = [(x + r * math.cos(n * math.tau / seg), y + r * math.sin(n * math.tau / seg), z + h) for r, h in ((outer, 0), (outer, height), (inner, height), (inner, 0)) for n in range(seg)]
    faces = [(k * seg + n, k * seg + (n + 1) % seg, (k + 1) % 4 * seg + (n + 1) % seg, (k + 1) % 4 * seg + n) for k in range(4) for n in range(seg)]
    return mesh(points, faces, color, bevel=.012, **kw)


def coin(x, y, z, size, turn=0):
    """Upright; seen from the front."""
    for r, out, color in (1, 0, 'yellow'), (.78, .1, 'FFE08A'):
        o = cyl(0, 0, 0, size * r, size * .26, color, rot=(90, 0, turn), rough=.3, bevel=.02 * size)
        o.location = x, y - out * size, z
    clover(x, y - .25 * size, z, size * .54, 'F2A327', turn)


# ---- plants: what is harvested, with the plant's character. Its `mood` is one of those in faces.py, or None for no face.
def giggle_mint(mood='waits'):
    for roll, color in (-112, 'leaf'), (112, 'leaf'), (-88, 'green'), (88, 'green'), (-62, 'leaf'), (62, 'leaf'), (-36, 'green'), (36, 'green'), (-12, 'leaf'), (12, 'leaf'): blade(0, .3, .3, .86, roll, color, .3)
    for n in range(15):
        turn = n * math.tau / 15
        ball(.43 * math.cos(turn), .06, .46 + .49 * math.sin(turn), .14, 'C9EE8A' if n % 2 else 'lime', (1, .8, 1.2))
    ball(0, 0, .46, .46, 'lime', (1, .85, 1.1))
    if mood: faces.giggle_mint(mood)

def wheatever(mood='waits'):
    for side in -1, 1:   # A shrug
        bent([(side * .25, .05, .1), (side * .58, .03, .02), (side * .72, 0, .3)], .05, 'C4BE55')
        for roll in -28, 10, 48: blade(side * .72, 0, .27, .32, side * roll, 'D9CC68', .2)
    for roll in -34, -17, 0, 17, 34:
        o = cyl(0, 0, 0, .035, .5, 'E9C163', r2=.008, seg=8, bevel=0); o.location = .95 * math.sin(math.radians(roll)), .1, .25 + .95 * math.cos(math.radians(roll)); o.rotation_euler = 0, math.radians(roll), 0
    for row in range(6):
        for side in -1, 1:
            o = ball(side * (.33 - .035 * abs(row - 1.5)), .02, -.02 + .2 * row, .17, 'straw' if row % 2 else 'yellow', (.72, .8, 1.25)); o.rotation_euler = 0, side * .45, 0
    ball(0, .02, 1.18, .17, 'yellow', (.8, .8, 1.3))
    ball(0, 0, .46, .36, 'straw', (1, .85, 1.6))
    if mood: faces.wheatever(mood)

def clumsy_clover(mood='waits'):
    lean = .32
    bent([(.04, .1, -.1), (.02, .1, -.6), (.14, .1, -.86), (.4, .1, -.92)], .065, '2E7F46', .055)
    for n in range(4):
        turn = math.pi / 4 + n * math.pi / 2 - lean
        out, across = Vector((math.cos(turn), 0, math.sin(turn))), Vector((-math.sin(turn), 0, math.cos(turn)))
        color = 'green' if n % 2 else '4CAF50'
        for side in -1, 1:
            o = ball(*(out * .5 + across * side * .135), .29, color, (1.2, .42, .72)); o.rotation_euler = 0, -turn - side * .3, 0
        for side in -1, 1: o = ball(*(out * .5 + across * side * .07 + Vector((0, -.115, 0))), .17, '8FD67A', (1, .12, .3)); o.rotation_euler = 0, -turn - side * .5, 0
    ball(0, -.08, 0, .33, 'green', (1, .65, 1))
    if mood: faces.clumsy_clover(mood)
    turn = math.pi / 4 - lean   # A plaster
    for wide, high, out, color in (.34, .13, 0, 'F7C9A0'), (.12, .12, .015, 'white'):
        o = box(-wide / 2, -.03, -high / 2, wide, .04, high, color, .02); o.location = .52 * math.cos(turn), -.17 - out, .52 * math.sin(turn); o.rotation_euler = 0, .6, 0

def bossy_basil(mood='waits'):
    for side in -1, 1:
        for roll, length, color in (112, .62, '2F7D3C'), (72, .78, '43A047'), (38, .8, '2F7D3C'): blade(side * .12, .2, .12, length, side * roll, color, .36)
    ball(0, 0, .48, .42, '66BF4F', (1, .7, 1.2))
    for side in -1, 1: blade(side * .1, -.02, .02, .5, side * 58, '43A047', .36, 10)
    if mood: faces.bossy_basil(mood)
    cyl(0, 0, .9, .25, .16, 'purple', r2=.3)
    for n in range(5):
        turn = n * math.tau / 5 - math.pi / 2
        cyl(.24 * math.cos(turn), .24 * math.sin(turn), 1.02, .1, .26, 'purple', r2=.01)
        ball(.25 * math.cos(turn), .25 * math.sin(turn), 1.29, .055, 'yellow', rough=.3)
    ball(0, -.29, .98, .05, 'yellow', rough=.3)

def bragflower(mood='waits'):
    cyl(0, .1, -.85, .06, .7, 'leaf')
    for side in -1, 1: blade(0, .05, -.78, .55, side * 62, 'green', .34)
    for layer, color in enumerate(('orange', 'yellow')):
        for n in range(13):
            turn = (n + layer / 2) * math.tau / 13
            o = ball(.52 * math.cos(turn), .1 - .08 * layer, .52 * math.sin(turn), .25, color, (1.1, .3, .55)); o.rotation_euler = 0, -turn, 0
    ball(0, -.02, 0, .42, '8A5635', (1, .5, 1))
    if mood: faces.bragflower(mood)

def night_lavender(mood='waits'):
    for side in -1, 1:
        for roll, color in (74, '5E8F86'), (48, '7FB09A'), (22, '9CCBAE'): blade(side * .04, .16, -.22, .62, side * roll, color, .15)
    for row in range(7):
        for n in range(9):
            turn, out = n * math.tau / 9 + row * .35, .36 - .03 * max(0, row - 2)
            if 0 < row < 5 and abs(math.cos(turn)) < .75 and math.sin(turn) < 0: continue   # Here is its face.
            ball(out * math.cos(turn), out * math.sin(turn) * .8, .02 + .15 * row, .115, 'purple' if (n + row) % 2 else 'B79BE8')
    ball(0, 0, .42, .33, 'B79BE8', (1, 1.12, 1.1))
    if mood: faces.night_lavender(mood)
    cyl(0, 0, .84, .38, .15, 'white', r2=.36, bevel=.06)   # Its nightcap
    bent([(0, 0, .98), (.06, 0, 1.22), (.3, -.02, 1.3), (.52, -.05, 1.05)], .33, 'navy', .07)
    for x, z in (-.14, 1.08), (.1, 1.2), (.2, 1.0): ball(x, -.33 + .1 * (z > 1.1), z, .04, 'yellow', emit=.3)
    ball(.54, -.06, .95, .12, 'white')

def diva_chilli(mood='waits'):
    bent([(0, 0, .55), (-.02, 0, .25), (.1, 0, -.05), (.36, 0, -.26), (.78, 0, -.3)], .46, 'red', .04, rough=.18)
    for n in range(6):
        turn = n * math.tau / 6 - .5
        o = ball(.25 * math.cos(turn), .25 * math.sin(turn), .92, .18, 'leaf', (1.4, .8, .5)); o.rotation_euler = 0, .5, turn
    bent([(0, 0, .92), (.02, 0, 1.12), (.16, 0, 1.22)], .08, 'green', .07)
    if mood: faces.diva_chilli(mood)
    for n in range(9):   # Pearls
        turn = math.pi * (1.04 + .115 * n)
        ball(.06 + .41 * math.cos(turn), .4 * math.sin(turn), .13 - .09 * math.sin(turn) ** 2, .07, 'white', rough=.15)

def piggybank_sage(mood='waits'):
    for side in -1, 1:
        for roll, length, color in (104, .72, '6F9A86'), (72, .82, '8FB89E'), (42, .82, 'AFD2B4'): blade(side * .1, .25, .1, length, side * roll, color, .24)
    ball(0, 0, .42, .46, 'pink', (1.06, .9, .95))
    for side in -1, 1:
        o = ball(side * .33, -.05, .8, .15, 'pink', (1, .5, 1.2)); o.rotation_euler = 0, side * .5, 0
        o = ball(side * .33, -.11, .79, .09, 'E8699A', (1, .4, 1.2)); o.rotation_euler = 0, side * .5, 0
        ball(side * .22, -.2, 0, .12, 'E57FA3', (1, 1, .9))
    if mood: faces.piggybank_sage(mood)
    ball(0, -.4, .38, .17, 'F7B6CB', (1.2, .6, .9))
    for side in -1, 1: ball(side * .07, -.5, .39, .035, 'A3456B', (1, .5, 1.4))
    coin(0, 0, 1.0, .24)
    box(-.17, -.1, .8, .34, .2, .06, 'A3456B', .02)

def mystery_seed():
    bent([(0, .02, .8), (0, .02, 1.0)], .045, 'green')
    for side in -1, 1: blade(0, 0, .98, .46, side * 62, 'lime' if side < 0 else 'green', .36)
    bent([(0, 0, .3), (0, 0, .56), (0, 0, .84)], .46, '7560B0', .12)
    for x, z, size in (-.3, .5, .05), (.32, .08, .06), (-.26, .0, .04), (.27, .55, .035): ball(x, -.36, z, size, 'C9B4F5')
    o = text('?', 0, -.52, .33, .78, 'yellow', font=buildings.FONT, depth=.05); o.data.bevel_depth = .02
    for x, z, size in (-.48, .74, .11), (.46, .78, .08), (-.5, 1.24, .07): star(x, 0, z, size, 'yellow')

def disco_fern(mood='waits'):
    for side in -1, 1:
        for roll, color in (100, '2A6B5E'), (62, '2F9C78'), (24, '4FC795'):
            turn = math.radians(roll * side)
            along, across = Vector((math.sin(turn), 0, math.cos(turn))), Vector((math.cos(turn), 0, -math.sin(turn)))
            for n in range(8):
                for leaning in -1, 1:
                    size = .15 - .013 * n
                    at = Vector((0, .25, .34)) + along * (.3 + .065 * n) + across * leaning * size * .75
                    o = ball(*at, size, color, (.36, .25, 1)); o.rotation_euler = 0, turn + leaning * .95, 0
    tints, r = ('metal', 'sky', 'white', 'C9B4F5', 'metal', 'pink', '9FD8F5', 'FFE08A'), props.R(4)
    ball(0, 0, .4, .43, 'slate')
    for row in range(-5, 6):
        up = row * math.pi / 12.5
        count = max(4, round(24 * math.cos(up)))
        for n in range(count):
            turn = n * math.tau / count + .1
            if math.sin(turn) > .2: continue
            o = box(-.01, -.046, -.046, .03, .092, .092, r.choice(tints), .01, rough=.12)
            o.location = .43 * math.cos(turn) * math.cos(up), .43 * math.sin(turn) * math.cos(up), .4 + .43 * math.sin(up); o.rotation_euler = 0, -up, turn
    if mood: faces.disco_fern(mood)

def humble_orchid(mood='waits'):
    bent([(-.1, .1, -1.05), (-.42, .1, -.5), (-.38, .1, .3), (0, .1, .62)], .04, '3B8050')
    for roll, length in (-68, .7), (58, .75), (12, .5): blade(-.1, .12, -1.1, length, roll, '55A566', .2)
    for turn, out, size, color, y in (0, .42, .3, 'FBDDE8', .06), (2.2, .42, .3, 'FBDDE8', .06), (4.08, .42, .3, 'FBDDE8', .06), (1.2, .42, .36, 'F7B3CC', 0), (5.08, .42, .36, 'F7B3CC', 0):
        o = ball(out * math.sin(turn), y, out * math.cos(turn), size, color, (.88, .28, 1.1)); o.rotation_euler = 0, turn, 0
    ball(0, -.1, .02, .34, 'white', (1, .68, .97))
    if mood: faces.humble_orchid(mood)
    for side in -1, 1: ball(side * .09, -.18, -.36, .14, 'purple', (1, .6, 1.1))
    ball(0, -.28, -.32, .06, 'yellow')

def coin_cactus(mood='waits'):
    bent([(0, 0, .2), (0, 0, .85)], .34, '3FA56B')
    for n in -2, -1, 1, 2: bent([(.15 * n, -.31 + .05 * abs(n), .15), (.13 * n, -.31 + .05 * abs(n), .9)], .035, '5CBF7F')
    bent([(-.3, 0, .38), (-.62, 0, .4), (-.64, 0, .72)], .13, '3FA56B', .12)
    bent([(.3, 0, .24), (.6, 0, .28), (.62, 0, .5)], .13, '3FA56B', .12)
    ball(0, -.02, .55, .33, '4DB37A', (1, 1, 1.05))
    if mood: faces.coin_cactus(mood)
    for x, z in (-.3, 1.0), (.3, 1.0), (-.28, .1), (.28, .08), (-.7, .42), (.68, .3), (0, .06): ball(x, -.2, z, .018, 'white', (1, 1, 2))
    coin(0, -.02, 1.36, .2); coin(-.64, -.04, 1.0, .18); coin(.62, -.04, .78, .18)

def gem(x, y, z, size, color='teal', top='5CCBBD'):
    for low, high, r, r2, shade in (-.6, .18, .04, .56, color), (.18, .52, .56, .32, top):
        o = cyl(0, 0, 0, size * r, size * (high - low), shade, r2=size * r2, seg=8, bevel=.01 * size, smooth=False, rough=.08); o.location = x, y, z + size * (low + high) / 2; o.rotation_euler = 0, 0, .39

def gemranium():
    bent([(0, .1, -.9), (0, .1, -.2)], .05, '2E7A52')
    for x, z, size, color in (-.5, -.62, .34, '46A062'), (.52, -.55, .36, '2E7A52'), (.08, -.72, .26, '70BF70'):
        for n in range(7): ball(x + size * .55 * math.cos(n * .9), 0, z + size * .5 * math.sin(n * .9), size * .5, color, (1, .3, 1))
        ball(x, -.03, z, size * .5, color, (1, .3, 1))
        blade(x, -.2, z - size * .4, size * .9, 0, color, .2, 0)
    for n in range(10):
        turn = n * math.tau / 10
        ball(.44 * math.cos(turn), .08, .18 + .42 * math.sin(turn), .2, 'F0557A' if n % 2 else 'pink', (1, .5, 1))
    for x, z, size in (-.3, .36, .5), (.3, .36, .5), (-.3, -.06, .5), (.3, -.06, .5): gem(x, -.12, z, size, '8F6AC8' if x * z > 0 else '4A9BE0', 'C6A3F0' if x * z > 0 else '9FD8F5')
    gem(0, -.34, .2, .82)
    ball(-.14, -.72, .36, .04, 'white', emit=.6)


# ---- goods and materials
def sack(color, tie, neck=None):
    ball(0, 0, .42, .45, color, (1, .85, 1), lump=.05)
    cyl(0, 0, .02, .4, .2, color, r2=.44, bevel=.08)
    ring(0, 0, .82, .1, .2, .09, tie); cyl(0, 0, .78, .17, .14, tie)
    cyl(0, 0, .88, .13, .2, neck or color, r2=.3)

def flour():
    sack('FFF6E3', 'brick')
    ball(0, 0, 1.08, .25, 'white', (1, 1, .45), lump=.04)
    for side in -1, 1:
        for n in range(3): o = ball(side * .085, -.41 + .015 * n, .32 + .13 * n, .075, 'F2B63C', (.62, .4, 1.15)); o.rotation_euler = 0, side * .5, 0
    ball(0, -.37, .72, .07, 'F2B63C', (.62, .4, 1.2)); cyl(0, -.41, .16, .018, .5, 'F2B63C')
    for x, y, size in (.42, -.35, .14), (.58, -.2, .09), (-.5, -.3, .08): ball(x, y, .02, size, 'white', (1.2, 1, .6))

def raccoon_sack():
    bent([(.3, .2, .1), (.75, .1, .12), (.82, .1, .55)], .13, 'stone', .1)   # Somebody is still in there.
    for at in (.62, .1, .13), (.82, .1, .34), (.82, .1, .56): ball(*at, .135, 'black')
    sack('B0834F', 'red', 'C99B63')
    o = box(-.15, -.04, -.13, .3, .05, .26, 'E0B877', .02); o.location = -.12, -.37, .36; o.rotation_euler = .05, .2, -.25
    for x, z in (-.26, .28), (-.02, .24), (-.24, .48), (.0, .45): ball(x, -.43, z, .022, 'darkwood')
    coin(.05, .02, 1.12, .16, 15); coin(-.14, .08, 1.1, .14, -20)

def cow_muesli():
    r = props.R(3)
    cyl(0, 0, 0, .25, .08, 'white'); cyl(0, 0, .06, .3, .42, 'white', r2=.62, bevel=.04)
    for turn, up, size in (-2.2, .3, .15), (-1.45, .22, .12), (-.8, .34, .14), (-1.2, .42, .07), (-2.7, .2, .1):
        out = .3 + .32 * (up - .06) / .42
        o = ball(out * math.cos(turn), out * math.sin(turn), up, size, 'black', (.18, 1.1, .8)); o.rotation_euler = 0, .65, turn
    cyl(0, 0, .44, .54, .05, 'FFF6E3')
    for n in range(46):
        turn, out = r.uniform(0, math.tau), .5 * math.sqrt(r.random())
        ball(out * math.cos(turn), out * math.sin(turn), .5 + .12 * (1 - out / .5), r.uniform(.06, .09), r.choice(('straw', 'wood', 'E3AE48', 'red', 'D98E4A')), (1, 1, .6))
    o = cyl(0, 0, 0, .035, .8, 'metal', rough=.2); o.location = .42, .1, .84; o.rotation_euler = 0, .6, 0
    ball(.68, .1, 1.2, .07, 'metal', rough=.2)

def ice_cream():
    cyl(0, 0, -.95, .03, .95, 'E3A75B', r2=.36, bevel=.01)
    for n in range(4):
        for side in -1, 1: bent([(side * (-.3 + .2 * n), -.3 + .13 * abs(n - 1.5), -.08), (side * (-.3 + .2 * n) * .2 + .06 * side, -.13, -.62)], .012, 'B97A47')
    cyl(0, 0, -.06, .4, .12, 'F0BE78')
    for z, size in (.16, .42), (.42, .34), (.66, .25), (.86, .15): ball(0, 0, z, size, 'B79BE8', (1, 1, .6))
    bent([(0, 0, .9), (.03, 0, 1.06), (.1, 0, 1.1)], .09, 'B79BE8', .03)
    for x, z in (-.2, .2), (.14, .1), (.22, .42), (-.08, .46), (-.14, .68), (.08, .7): ball(x, -.42 + .28 * z, z, .035, 'purple' if x > 0 else 'white')

def bottle(glass, cap, label):
    cyl(0, 0, 0, .34, .72, glass, bevel=.07, rough=.12); ball(0, 0, .7, .34, glass, (1, 1, .62), rough=.12)
    cyl(0, 0, .8, .14, .34, glass, r2=.12, rough=.12); cyl(0, 0, 1.1, .16, .2, cap, bevel=.03)
    cyl(0, 0, .16, .35, .46, label, bevel=.01)
    bent([(-.2, -.29, .74), (-.12, -.24, .86)], .03, 'white')

def flower_oil():
    bottle('F7C13A', 'wood', 'FFF6E3')
    for n in range(9): o = ball(.12 * math.cos(n * .698), -.38, .39 + .12 * math.sin(n * .698), .07, 'yellow' if n % 2 else 'orange', (1.2, .3, .8)); o.rotation_euler = 0, -n * .698, 0
    ball(0, -.4, .39, .085, 'darkwood', (1, .4, 1))

def drama_sauce():
    bottle('D9302F', 'green', 'FFE08A')
    for z, size, color in (.36, .14, 'red'), (.34, .085, 'orange'), (.32, .045, 'yellow'): bent([(0, -.36 - .1 * (.14 - size), z), (.02, -.36 - .1 * (.14 - size), z + size * 1.6)], size, color, .01)

def plank():
    for n, (x, color) in enumerate(((.08, 'wood'), (-.05, 'C98A55'), (.04, 'DDA066'))):
        box(x, 0, .2 * n, 1.7, .5, .17, color, .03)
        for y in .12, .3: box(x + .05, y, .2 * n + .165, 1.5 - .3 * (y > .2), .02, .012, 'A2683A', .004)
        for k in .12, 1.55: ball(x + k, .25, .2 * n + .17, .045, 'slate', (1, 1, .5))

def nail():
    o = cyl(0, 0, 0, .3, .12, 'metal', rough=.25, bevel=.04); o.location = -.55, 0, .62; o.rotation_euler = 0, -.8, 0
    bent([(-.5, 0, .58), (-.1, 0, .2), (.3, 0, .1), (.26, 0, -.5)], .13, 'A9B4C6', .12, rough=.25)
    o = cyl(0, 0, 0, .12, .3, 'A9B4C6', r2=.005, rough=.25, bevel=0); o.location = .255, 0, -.64; o.rotation_euler = math.pi, 0, 0

def duct_tape():
    ring(0, 0, 0, .34, .62, .42, 'A4AEBD', rough=.3); ring(0, 0, -.01, .29, .36, .44, 'D9A066'); ring(0, 0, .415, .44, .5, .01, 'C6CFDB')
    box(.1, -.64, .012, .72, .035, .4, 'C6CFDB', .008, rough=.3)

def brick():
    for x, y, z, color in (0, 0, 0, 'brick'), (.66, 0, 0, 'C9673C'), (.3, 0, .31, 'E5855A'):
        box(x, y, z, .63, .42, .29, color, .045)
    for x in .44, .615, .79: cyl(x, .21, .596, .06, .012, '8F4326', bevel=0)

def copper_pipe():
    def collar(x, z, upright): o = cyl(0, 0, 0, .2, .14, 'F0A06A', rough=.2, bevel=.03); o.location = x, 0, z; o.rotation_euler = 0, 0 if upright else math.pi / 2, 0
    o = cyl(0, 0, 0, .15, .7, 'D9774A', rough=.2); o.location = 0, 0, .3
    o = cyl(0, 0, 0, .15, .7, 'D9774A', rough=.2, rot=(0, 90, 0)); o.location = .62, 0, .92
    bent([(0, 0, .6), (.03, 0, .76), (.12, 0, .88), (.3, 0, .92)], .15, 'D9774A', rough=.2)
    collar(0, .56, True); collar(.34, .92, False); collar(0, -.02, True); collar(.94, .92, False)

def wheat():
    """A sheaf that one still knows when it is small."""
    for turn, up, wide in (-26, -.12, .15), (26, -.12, .15), (0, .1, .19):
        lean = math.radians(turn)
        along, across = Vector((math.sin(lean), 0, math.cos(lean))), Vector((math.cos(lean), 0, -math.sin(lean)))
        depth = .1 if turn else -.06
        bent([(0, depth, -.95), tuple(along * .1 + Vector((0, depth, 0))), tuple(along * .6 + Vector((0, depth, 0)))], .055, 'D9A03A')
        for row in range(4):
            for side in -1, 1:
                at = along * (.42 + up + .2 * row) + across * side * wide * (1 - .13 * row)
                o = ball(at.x, depth - .04, at.z, .155, 'FFCB45' if row % 2 else 'F7B733', (.78, .8, 1.3)); o.rotation_euler = 0, lean + side * .45, 0
        at = along * (1.26 + up); o = ball(at.x, depth - .04, at.z, .14, 'FFCB45', (.75, .8, 1.35)); o.rotation_euler = 0, lean, 0
    for side in -1, 1: bent([(side * .03, 0, -.2), (side * .2, 0, -.6), (side * .34, 0, -1.0)], .06, 'D9A03A', .04)
    blade(.02, .12, -.5, .75, 64, 'green', .16); blade(-.02, .12, -.5, .75, -64, 'leaf', .16)
    cyl(0, 0, -.34, .17, .16, 'red', bevel=.04)

def star(x, y, z, size, color, depth=.35):
    """Upright and round at its points."""
    points, faces = [], []
    for out in -1, 1:
        for n in range(10):
            turn, r = math.pi / 2 + n * math.pi / 5, size * (1 if n % 2 == 0 else .55)
            points.append((x + r * math.cos(turn), y + out * size * depth / 2, z + r * math.sin(turn)))
    points += [(x, y - size * depth, z), (x, y + size * depth, z)]
    for n in range(10):
        m = (n + 1) % 10
        faces += [(n, m, 20), (10 + m, 10 + n, 21), (m, n, 10 + n, 10 + m)]
    o = mesh(points, faces, color, bevel=0)
    b = o.modifiers.new('b', 'BEVEL'); b.width, b.segments = size * .1, 4
    return o

def xpLeaf():
    star(0, 0, 0, .8, 'yellow', .3)
    clover(0, -.32, -.02, .32, 'leaf')


# ---- equipment and vehicles
def light(level):
    props.light(level)
    for o in [o for o in bpy.context.scene.objects if o.type == 'MESH' and o.location.z > 1.2]: o.location.z -= .24; o.scale = 4, 4, .5

def wheel(x, y, r=.17, wide=.12, hub='metal'):
    cyl(x, y, r, r, wide, 'black', rot=(90, 0, 0), bevel=.03); cyl(x, y - .02, r, r * .5, wide, hub, rot=(90, 0, 0))

def scooter():
    wheel(.2, .35, .2); wheel(1.3, .35, .2)
    box(.35, .22, .2, .75, .26, .1, 'red', .04); box(.05, .17, .34, .55, .36, .28, 'red', .12); box(.08, .2, .6, .52, .3, .1, 'darkwood', .05)
    bent([(1.3, .35, .42), (1.12, .35, .75), (1.02, .35, 1.05)], .05, 'metal'); o = box(-.04, -.19, -.3, .08, .38, .62, 'red', .04); o.location = 1.08, .35, .6; o.rotation_euler = 0, -.32, 0
    bent([(1.0, .05, 1.04), (1.02, .35, 1.08), (1.0, .65, 1.04)], .035, 'black'); ball(1.14, .35, .96, .11, 'FFE9A0', (.8, 1, 1), emit=.4)
    box(-.12, .14, .72, .42, .42, .36, 'wood', .03); box(-.13, .32, .72, .44, .06, .37, 'yellow', .01)

def iceCreamTruck():
    props.van('pink', 'cream', marked=False)
    box(.35, .13, .58, .7, .06, .28, 'sky', .02, rough=.1); awning(.3, .17, .98, .8, .24, .1, 'pink', 'white', 6)
    cyl(.7, .5, .98, .05, .45, 'E3A75B', r2=.21)
    for z, size, color in (1.5, .27, 'pink'), (1.78, .22, 'white'), (1.98, .14, 'B79BE8'): ball(.7, .5, z, size, color, (1, 1, .8))
    ball(.7, .5, 2.14, .07, 'red')

def lambo():
    wheel(1.75, .12, .19, .16, 'yellow'); wheel(1.75, .88, .19, .16, 'yellow')
    profile = (.1, .2), (2.15, .2), (2.2, .3), (1.6, .5), (1.15, .74), (.65, .76), (.1, .58)
    for low, high, shape, color, inset in (.12, .88, profile, 'orange', 0), (.2, .8, ((.72, .6), (1.62, .5), (1.2, .8), (.72, .82)), '3B3A55', 0):
        count = len(shape)
        points = [(x, y, z) for y in (low, high) for x, z in shape]
        faces = [tuple(range(count)), tuple(range(2 * count - 1, count - 1, -1))] + [(n, n + count, (n + 1) % count + count, (n + 1) % count) for n in range(count)]
        mesh(points, faces, color, bevel=.04, rough=.15)
    for y in .02, .98: wheel(.5, y, .34, .24, 'yellow')   # It does know what a field is.
    for y in .2, .74: box(.02, y, .6, .06, .06, .24, 'black', .01)
    box(-.08, .05, .82, .3, .9, .05, 'black', .02)
    for y in .24, .76: ball(2.08, y, .36, .07, 'FFF1C0', (1, 1.2, .6), emit=.5)


# ---- buildings that grow
def dispensary(level):
    if level == 0:   # It has seen better days.
        buildings.pad(3, 3); box(.35, .6, .07, 2.3, 2.0, 1.45, 'B9C7A0'); box(.28, .53, 1.5, 2.44, 2.14, .16, 'stone'); box(1.25, .55, .07, .5, .06, .9, 'darkwood', .01)
        for x, turn in (.42, .12), (1.2, -.3), (1.85, -.1):
            for k in 0, 1: o = box(-.35, -.03, -.06, .72, .06, .13, 'wood' if k else 'C98A55', .01); o.location = x + .34, .54 - .03 * k, .62 + .2 * k; o.rotation_euler = 0, turn * (1 - 2 * k), 0
        for y in .95, 1.75: box(2.63, y, .5, .06, .5, .5, 'slate', .01); box(2.68, y - .06, .68, .04, .62, .12, 'wood', .01)
        scenery.tuft(.3, .3, 2.4); scenery.tuft(2.6, .25, 2); scenery.tuft(2.85, 1.7, 2); return
    buildings.dispensary()
    if level > 1:
        box(.75, 1.0, 1.66, 1.5, 1.3, .75, 'lime'); box(.68, .93, 2.4, 1.64, 1.44, .12, 'cream'); window(1.0, 1.0, 1.85, .45, .4); window(1.6, 1.0, 1.85, .45, .4); window(2.25, 1.3, 1.85, .6, .4, 'r')
        for o in bpy.context.scene.objects:   # The sign moves up.
            if o.type == 'MESH' and 1.1 < o.location.y < 1.25 and o.location.z > 2: o.location.z += .85
        box(1.46, 1.2, 2.5, .08, .08, .4, 'metal')
    if level > 2:
        for x, y in (.36, .62), (2.56, .62), (2.56, 2.5): cyl(x, y, 1.6, .035, 1.0, 'white'); ball(x, y, 2.64, .07, 'yellow', rough=.2); box(x, y - .01, 2.22, .42, .03, .3, 'yellow', .01)
        box(.3, .5, 1.47, 2.4, .05, .08, 'yellow', .02, rough=.2); box(2.66, .55, 1.47, .05, 2.1, .08, 'yellow', .02, rough=.2); box(.66, .9, 2.38, 1.68, .05, .08, 'yellow', .02, rough=.2)

def storage(level):
    buildings.storage()
    for n in range(level - 1):
        x, y = 2.85, 2.3 - .95 * n
        cyl(x, y, .02, .42, 1.75 + .35 * (1 - n), 'metal', rough=.3); ball(x, y, 1.77 + .35 * (1 - n), .43, 'red', (1, 1, .7))
        for z in .5, 1.1: cyl(x, y, z, .435, .07, 'slate')


def raccoonHead():
    props.worker('stone', skin='stone', pants='stone', raccoon=True)
    for o in [o for o in bpy.context.scene.objects if o.type == 'MESH' and o.location.z < .8]: bpy.data.objects.remove(o)

def weeds():
    """Bad hair."""
    r = props.R(6)
    for n in range(21):
        out = r.uniform(-1, 1)
        blade(.3 * out, r.uniform(-.15, .15), 0, r.uniform(.55, .95) - .15 * abs(out), 48 * out + r.uniform(-14, 14), ('green', 'leaf', '6CC557')[n % 3], .1, r.uniform(-25, 15))
    ball(0, 0, 0, .4, 'leaf', (1, .7, .3), lump=.05)


PLANTS = giggle_mint, wheatever, clumsy_clover, bossy_basil, bragflower, night_lavender, diva_chilli, piggybank_sage, mystery_seed, disco_fern, humble_orchid, coin_cactus, gemranium
OBSTACLES = dict(bush2='bush2', bush3='bush3', oak1='stump', oak2='oak2', oak3='oak3', pine1='pine', pine2='pine2', pine3='pine3', rock1='rock', rock2='rock2', rock3='rock3')

# One table for each atlas: how an icon is made, and from where it is seen.
ICONS = {f.__name__: (f, FRONT) for f in (*PLANTS, nail, copper_pipe, wheat, xpLeaf)}
ICONS |= {f.__name__: (f, ABOVE) for f in (flour, raccoon_sack, cow_muesli, ice_cream, flower_oil, drama_sauce, duct_tape)}
ICONS |= dict(plank=(plank, MAP), brick=(brick, MAP), WorkerRaccoon=(raccoonHead, FRONT))
UPGRADES = dict(
    Decoration=(props.gnome, (12, 20)), Pot=(pot, (20, 0)), GoldenPot=(props.goldenPot, (20, 0)),
    Van=(props.van, MAP), Scooter=(scooter, MAP), IceCreamTruck=(iceCreamTruck, MAP), Lambo=(lambo, MAP), BusStop=(buildings.busstop, MAP),
    **{f'DispensaryLvl{level}': (lambda level=level: dispensary(level), MAP) for level in range(4)},
    **{f'StorageLvl{level}': (lambda level=level: storage(level), MAP) for level in (1, 2, 3)},
    bush1=(weeds, FRONT), **{name: ((scenery.T.get(model) or props.I[model])[0], MAP) for name, model in OBSTACLES.items()})
# What a building makes on each of its levels
PRODUCTS = dict(bakery='bread croissant pizza cake', mill='flour cow_muesli flower_oil drama_sauce',
                dairy='butter cheese ice_cream', pasture='milk egg honey')


def level_icons(building):
    """The building, with its newest product in the lower right corner. Dialogs show it large."""
    names = {f'{building}Lvl{level}Icon': product for level, product in enumerate(PRODUCTS[building].split(), 1)}
    if not any(map(sprites.wanted, names)):
        return
    reset()
    getattr(buildings, building)()
    picture(building, MAP)
    for name, product in names.items():
        whole = Image.new('RGBA', (192, 192))
        whole.alpha_composite(sprites.fitted(Image.open(f'{OUT}/{building}.png'), 176))
        whole.alpha_composite(sprites.fitted(sprites.load(product), 88), (104, 104))
        sprites.save('upgrades', name, whole)


if __name__ == '__main__':
    for name, (model, view) in ICONS.items():
        icon_sprite('icons', name, model, view)
    for name, (model, view) in UPGRADES.items():
        icon_sprite('upgrades', name + 'Icon', model, view)
    for building in PRODUCTS:
        level_icons(building)
