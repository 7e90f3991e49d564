"""Faces, and those of the plants in all their moods."""
from iso import *


def bent(points, radius, color, end=None, **kw):
    """A soft tube along these points, with round ends. It gets as thin as `end`."""
    end = radius if end is None else end
    curve = bpy.data.curves.new('c', 'CURVE')
    curve.dimensions, curve.bevel_depth, curve.bevel_resolution, curve.resolution_u = '3D', 1, 5, 10
    spline = curve.splines.new('NURBS')
    spline.points.add(len(points) - 1)
    for n, at in enumerate(points):
        spline.points[n].co, spline.points[n].radius = (*at, 1), radius + (end - radius) * n / (len(points) - 1)
    spline.order_u, spline.use_endpoint_u = 3, True
    path = bpy.data.objects.new('c', curve)
    shape = bpy.data.meshes.new_from_object(path)
    bpy.data.objects.remove(path)
    o = bpy.data.objects.new('m', shape); bpy.context.collection.objects.link(o); fin(o, color, bevel=0, **kw)
    ball(*points[0], radius, color, **kw); ball(*points[-1], end, color, **kw)


class Face:
    """Parts of a face on an egg: u and v go from -1 to 1 across and up. Everyone looks like a relative of the workers."""
    def __init__(self, at, radii, ink='black'):
        self.at, self.radii, self.ink = at, radii, ink

    def point(self, u, v, out=0):
        (x, y, z), (a, b, c) = self.at, self.radii
        return x + u * a, y - b * math.sqrt(max(0, 1 - u * u - v * v)) - out * a, z + v * c

    def spot(self, u, v, size, color, scale=(1, .5, 1), out=0, **kw):
        return ball(*self.point(u, v, out), size * self.radii[0], color, scale, **kw)

    def line(self, u, v, wide, bend, thick=.035, color=None, lean=0, wave=0):
        """A stroke whose middle lies lower by `bend`; `lean` raises its right end."""
        strokes = (n / 8 - 1 for n in range(17))
        bent([self.point(u + wide * t, v - bend * (1 - t * t) + lean * t + wave * math.sin(t * 6)) for t in strokes], thick * self.radii[0], color or self.ink)

    def stroke(self, *points, thick=.045, color=None):
        """A straight line from point to point, each u and v."""
        for (u, v), (to_u, to_v) in zip(points, points[1:]):
            bent([self.point(u + (to_u - u) * n / 4, v + (to_v - v) * n / 4, .03) for n in range(5)], thick * self.radii[0], color or self.ink)

    def eye(self, side, apart=.36, v=.1, size=.24, look=(0, 0), lid=None, lean=0, pupil=.56):
        """A white eye. A lid in the colour `lid` hides its upper half; `lean` makes it angry, or sad below 0."""
        self.spot(side * apart, v, size, 'white', (1, .4, 1.15))
        self.spot(side * apart + look[0], v + look[1], size * pupil, 'black', (1, .4, 1.1), .07 + max(0, .56 - pupil) * size * .4)
        self.spot(side * apart + look[0] - .06, v + look[1] + .08, size * .18, 'white', (1, .5, 1), .15)
        if lid:
            o = self.spot(side * apart, v + size * .85, size * 1.2, lid, (1.05, .75, .72), .04)
            o.rotation_euler = 0, -side * lean, 0

    def eyes(self, apart=.36, v=.1, size=.24, look=(0, 0), lid=None, lean=0, sizes=(1, 1), cross=0, pupil=.56):
        """`cross` lets them squint at each other."""
        for side, k in (-1, sizes[0]), (1, sizes[1]): self.eye(side, apart, v, size * k, (look[0] - side * cross, look[1]), lid, lean, pupil)

    def dots(self, apart=.36, v=.06, size=.17, sides=(-1, 1)):
        """The eyes of people."""
        for side in sides:
            self.spot(side * apart, v, size, 'black', (1, .5, 1.2))
            self.spot(side * apart - .05, v + .08, size * .3, 'white', (1, .5, 1), .08)

    def closed(self, apart=.38, v=.1, wide=.16, bend=.12, sides=(-1, 1), thick=.045):
        """Asleep, or laughing with a `bend` below 0."""
        for side in sides: self.line(side * apart, v, wide, bend, thick)

    def squeezed(self, apart=.38, v=.1, size=.16):
        """> <"""
        for side in -1, 1: self.stroke((side * (apart + size), v + size), (side * (apart - size), v), (side * (apart + size), v - size), thick=.05)

    def mouth(self, v=-.38, size=.26, u=0, tall=.95):
        """Wide open."""
        self.spot(u, v, size, '7A2438', (1.15, .35, tall))
        self.spot(u, v - size * .45 * tall, size * .62, 'FF8B9B', (1.15, .35, .6 * tall), .1)

    def grin(self, u=0, v=-.28, wide=.34, tall=.13):
        """A row of teeth."""
        self.spot(u, v, wide, 'black', (1, .3, tall / wide * 1.35))
        self.spot(u, v, wide * .9, 'white', (1, .3, tall / wide * 1.1), .05)

    def cheeks(self, apart=.62, v=-.2, size=.14, color='F2907A'):
        for side in -1, 1: self.spot(side * apart, v, size, color, (1.2, .2, .8))

    def tear(self, u, v, size=.13):
        self.spot(u, v, size, 'sky', (.8, .6, 1.4), .06, rough=.1)


def face(draw):
    """Marks what belongs to a face, so that it can be rendered alone: see scenes.only_face()."""
    def drawn(mood='waits'):
        before = set(bpy.context.scene.objects)
        draw(mood)
        for o in set(bpy.context.scene.objects) - before: o['face'] = True
    drawn.__name__ = draw.__name__
    return drawn


# ---- The plants. Each `waits` to be picked in its own way, now and then `glances` or `blinks`, is `watered`, and has been
# `picked`: then all its small heads are gone.

@face
def giggle_mint(mood='waits'):
    """Cannot stop laughing, but for one thing."""
    face = Face((0, 0, .46), (.46, .39, .5))
    face.cheeks(.66, -.12)
    if mood == 'picked':
        face.eyes(.36, .14, .27, pupil=.4)
        face.mouth(-.36, .1, tall=1.2)
    elif mood == 'watered':
        face.squeezed(.4, .14, .17)
        face.mouth(-.34, .4)
        face.tear(-.78, .02), face.tear(.78, .02)
    elif mood == 'glances':
        face.closed(bend=-.2, v=.12, wide=.17, sides=(-1,))
        face.eye(1, .38, .14, .2, (-.04, 0))
        face.mouth(-.32, .27, .06)
    else:
        face.closed(bend=-.2, v=.12, wide=.17)
        face.mouth(-.3 if mood == 'blinks' else -.32, .2 if mood == 'blinks' else .33)

@face
def wheatever(mood='waits'):
    face = Face((0, 0, .5), (.36, .31, .5))
    if mood == 'picked':   # A yawn
        face.closed(.4, .14, .19, .06)
        face.mouth(-.32, .26, tall=1.35)
    elif mood == 'watered':   # It could be worse.
        face.eyes(.4, .16, .3, (0, -.04), lid='E3AE48')
        face.line(.04, -.3, .26, .1, .05, lean=.1)
        face.cheeks(.7, -.12, .15)
        face.tear(-.16, .62), face.tear(.5, .42, .1)
    elif mood == 'glances':   # Rolls its eyes
        face.eyes(.4, .16, .3, (.05, .13))
        face.line(0, -.3, .24, -.05, .05, lean=-.05)
    else:
        face.closed(.4, .12, .22, .02) if mood == 'blinks' else face.eyes(.4, .16, .3, (0, -.04), lid='E3AE48')
        face.line(0, -.3, .26, 0, .05, lean=.04)

@face
def clumsy_clover(mood='waits'):
    face = Face((0, -.08, 0), (.33, .215, .33))
    if mood == 'picked':   # Has fallen on its nose
        for side in -1, 1:
            face.stroke((side * .42 - .17, .33), (side * .42 + .17, -.01)), face.stroke((side * .42 - .17, -.01), (side * .42 + .17, .33))
        face.line(0, -.42, .34, 0, .06, wave=.11)
    elif mood == 'watered':   # Catches drops
        face.eyes(.42, .16, .34, (0, .08), sizes=(1.15, .85), cross=.08)
        face.mouth(-.42, .24)
        face.spot(.02, -.62, .17, 'FF8B9B', (.9, .5, 1.2), .14)
    elif mood == 'glances':
        face.eyes(.42, .16, .34, (0, -.02), sizes=(.85, 1.15), cross=-.05)
        face.line(0, -.42, .34, 0, .055, wave=-.09)
    else:
        face.closed(.42, .12, .22, .05) if mood == 'blinks' else face.eyes(.42, .16, .34, (.06, .03), sizes=(1.15, .85))
        face.line(0, -.42, .34, 0, .055, wave=.09)

@face
def bossy_basil(mood='waits'):
    face = Face((0, 0, .48), (.42, .3, .5))
    if mood == 'watered':   # Forgets to be bossy
        face.closed(bend=-.2, v=.14, wide=.18)
        face.line(0, -.28, .34, .24, .055)
        face.cheeks(.66, -.1, .17)
        face.tear(.5, .5, .12), face.tear(-.42, .56, .1), face.tear(.7, -.36, .1)
    elif mood == 'picked':   # Nobody is left to boss around.
        face.eyes(.36, .1, .3, (0, -.1), lid='2F7D3C', lean=-.5)
        face.line(0, -.5, .22, -.14, .055)
        face.tear(.42, -.3)
    elif mood == 'glances':   # "You there, straighten up!"
        face.eyes(.36, .12, .27, (.1, -.08), lid='2F7D3C', lean=.5)
        face.line(.04, -.42, .24, -.12, .06, lean=.03)
    else:
        if mood == 'blinks':
            for side in -1, 1: face.line(side * .36, .1, .2, .03, .055, lean=side * .09)
        else:
            face.eyes(.36, .12, .27, (0, -.02), lid='2F7D3C', lean=.5)
        face.mouth(-.42, .27)

@face
def bragflower(mood='waits'):
    cream, shade = 'FFF1D6', '6B3F28'
    face = Face((0, -.02, 0), (.42, .21, .42))
    face.cheeks(.7, -.14, .12, 'D9764A')
    if mood == 'picked':   # Who will look at it now?
        face.eyes(.36, .16, .31, pupil=.4)
        face.mouth(-.42, .15, tall=1.2)
    elif mood == 'watered':   # After the training
        for side in -1, 1: face.line(side * .36, .16, .19, -.16, .055, cream)
        face.grin(0, -.3, .38, .17)
    elif mood == 'glances':   # A wink
        face.eye(-1, .36, .18, .27, (.08, -.02), shade, .2)
        face.line(.36, .16, .2, -.1, .055, cream, lean=-.06)
        face.grin(.06, -.28, .32, .13)
    else:
        if mood == 'blinks':
            for side in -1, 1: face.line(side * .36, .14, .19, .06, .05, cream)
        else:
            face.eyes(.36, .18, .27, (.08, -.02), lid=shade, lean=.2)
        face.line(.04, -.26, .34, .16, .05, cream, lean=.07)

@face
def night_lavender(mood='waits'):
    face = Face((0, 0, .42), (.33, .38, .37))
    face.cheeks(.7, -.2, .15, 'F29AC0')
    if mood == 'picked':   # Wide awake
        face.eyes(.4, .14, .34, pupil=.36)
        face.mouth(-.46, .13)
    elif mood == 'watered':   # "I was asleep."
        face.closed(.4, .12, .2, .1, sides=(-1,))
        face.eye(1, .4, .14, .29, (-.06, -.04), '8F6AC8', .35)
        face.line(0, -.4, .2, -.1, .055, lean=.05)
        face.tear(-.3, .62, .12)
    else:
        face.closed(.4, .12, .2, .16)
        face.spot(0, -.34, {'glances': .2, 'blinks': .08}.get(mood, .13), '5B2F6E', (1, .4, 1.2))
        if mood == 'glances': face.spot(.34, -.24, .24, 'D9F3FF', (1, .8, 1.05), .2, rough=.05)   # It breathes out.

@face
def diva_chilli(mood='waits'):
    face = Face((0, 0, .55), (.46, .46, .46))
    def lashes(side, v=0, turn=1):
        for n in range(3): face.line(side * (.6 + .07 * n), .32 - .12 * n + v, .07, 0, .035, lean=side * turn * (.07 - .02 * n))
    def lips(v=-.34, size=1):
        for u in -.1, .1: face.spot(u * size, v, .13 * size, 'A3123C', (1, .6, .75))
        face.spot(0, v - .11 * size, .15 * size, 'C2184B', (1.3, .6, .6))
    face.spot(.42, -.36, .04, 'black')
    if mood == 'watered':   # Her make-up!
        face.eyes(.38, .12, .28, (0, .06), pupil=.45)
        for side in -1, 1:
            lashes(side, -.04)
            for u, low in (.3, -.3), (.44, -.5): face.line(side * u, (low - .12) / 2, .001, 0, .03), face.stroke((side * u, -.12), (side * (u + .03), low), thick=.05, color='4A3050')
        face.spot(0, -.44, .23, 'C2184B', (1, .45, 1.1)); face.spot(0, -.44, .16, '5B1030', (1, .5, 1.1), .07)
    elif mood == 'picked':   # The last act
        for side in -1, 1: face.line(side * .38, .12, .2, .13, .05), lashes(side, -.2, -1), face.tear(side * .46, -.1, .12)
        face.spot(0, -.44, .2, 'C2184B', (1.2, .45, .9)); face.spot(0, -.45, .14, '5B1030', (1.2, .5, .9), .07)
    elif mood == 'glances':   # A kiss
        face.eye(-1, .38, .12, .25, (.08, 0), '8F6AC8'); lashes(-1)
        face.line(.38, .1, .2, .13, .05); lashes(1, -.2, -1)
        lips(-.34, .72)
    else:
        if mood == 'blinks':
            for side in -1, 1: face.spot(side * .38, .13, .25, '8F6AC8', (1, .4, 1)), face.line(side * .38, .04, .22, .12, .04), lashes(side, -.16, -.6)
        else:
            face.eyes(.38, .12, .25, (.05, .03), lid='8F6AC8')
            for side in -1, 1: lashes(side)
        lips()

@face
def piggybank_sage(mood='waits'):
    face = Face((0, 0, .42), (.49, .41, .44))
    face.cheeks(.72, -.04, .11, 'F0709A')
    if mood == 'picked':   # Broke
        face.eyes(.42, .22, .2, (0, -.03), pupil=.5)
        for side in -1, 1: face.line(side * .42, .56, .13, 0, .04, 'A3456B', lean=-side * .07)
        face.line(0, -.68, .18, -.1, .04, 'A3456B')
        face.tear(.56, -.02, .1)
        return
    if mood == 'watered': face.closed(.42, .2, .14, -.16)   # Rain is all it needs.
    elif mood == 'blinks': face.closed(.42, .18, .12, .04)
    elif mood == 'glances': face.eyes(.42, .24, .18, (0, .08), pupil=.62)   # Is the coin still there?
    else: face.dots(.42, .2, .13)
    face.line(0, -.56, .2 if mood in ('waits', 'blinks') else .26, .08 if mood in ('waits', 'blinks') else .13, .04, 'A3456B')

@face
def mystery_seed(mood='waits'):
    face = Face((0, 0, .32), (.46, .46, .46))
    face.cheeks(.72, -.16, .14, 'F48FB1')
    if mood == 'picked':   # "That was me?"
        face.eyes(.38, .18, .3, (0, .02), pupil=.62)
        face.mouth(-.34, .26)
    elif mood == 'watered':
        face.closed(.38, .16, .17, -.17)
        face.mouth(-.34, .14)
        face.tear(-.3, .6, .1), face.tear(.5, .48, .09)
    elif mood == 'glances':   # Does anybody know?
        face.eyes(.38, .16, .28, (-.06, .05), sizes=(.9, 1.15))
        face.line(-.05, -.36, .2, -.04, .06, wave=-.08)
    else:
        face.closed(.38, .12, .18, .04) if mood == 'blinks' else face.eyes(.38, .16, .28, (.04, .03), sizes=(1.15, .9))
        face.line(.05, -.36, .2, 0, .06, wave=.1)

@face
def disco_fern(mood='waits'):
    """Its sunglasses are half of its face."""
    face = Face((0, 0, .4), (.5, .5, .5))
    def glasses(z=.47, lean=0, glint=False):
        turn = math.radians(lean)
        for side in -1, 1:
            x, up = side * .18 * math.cos(turn), z + side * .18 * math.sin(turn)
            o = cyl(0, 0, 0, .16, .05, 'E0408A', rot=(90, 0, 0), bevel=.02); o.location = x, -.46 - .3 * (z - .47) ** 2, up
            o = cyl(0, 0, 0, .125, .06, '3B2250', rot=(90, 0, 0), rough=.1); o.location = x, -.475, up
            ball(x - .05, -.51, up + .05, .045 if glint else .025, 'white')
            if glint: bent([(x - .06, -.52, up - .08), (x + .07, -.52, up + .07)], .018, 'white')
        o = box(-.06, 0, 0, .12, .03, .04, 'E0408A', .01); o.location = 0, -.48, z; o.rotation_euler = 0, -turn, 0
    if mood == 'picked':   # The party is over.
        face.eyes(.38, .16, .24, (0, -.04))
        glasses(.3, -24)
        face.line(0, -.56, .16, -.08, .05)
    elif mood == 'watered':
        face.closed(.36, .12, .19, -.19, thick=.075)
        glasses(.7)
        face.grin(0, -.3, .32, .14)
    elif mood == 'glances':   # Over the rims
        face.eyes(.36, .28, .25, (0, -.02))
        glasses(.37)
        face.line(0, -.5, .22, .1, .05, lean=.04)
    else:
        glasses(glint=mood == 'blinks')
        face.line(0, -.32, .28, .14, .06)

@face
def humble_orchid(mood='waits'):
    face = Face((0, -.1, .02), (.34, .23, .33))
    face.cheeks(.68, -.3, .27 if mood in ('watered', 'glances') else .2, 'F06A8F')
    if mood == 'picked':   # Glad to have been of use
        face.eyes(.4, .1, .32, (0, .03), pupil=.66)
        face.line(0, -.34, .24, .16, .06, 'A3456B')
        face.tear(.62, -.06, .12)
    elif mood == 'watered':
        face.closed(.4, .08, .2, -.2, thick=.06)
        face.line(0, -.38, .18, .1, .055, 'A3456B')
    elif mood == 'glances':   # Is somebody looking?
        face.eyes(.4, .08, .27, (.06, .06))
        face.line(0, -.4, .1, .06, .05, 'A3456B')
    else:
        face.closed(.4, .04, .2, .1, thick=.055) if mood == 'blinks' else face.eyes(.4, .08, .27, (.02, -.1), lid='FBDDE8', lean=-.4)
        face.line(0, -.4, .13, .05, .05, 'A3456B')

@face
def coin_cactus(mood='waits'):
    face = Face((0, -.02, .55), (.34, .34, .36))
    if mood == 'picked':   # Empty pockets
        face.eyes(.38, .14, .27, (0, -.09), lid='3FA56B', lean=-.5)
        face.line(0, -.4, .2, -.12, .05)
        face.tear(-.44, -.22, .12)
    elif mood == 'watered':   # A cactus can only hold so much.
        face.eyes(.38, .2, .28, (0, 0), cross=.05, pupil=.42)
        for side in -1, 1: face.spot(side * .5, -.34, .32, '5CBF7F', (1, .8, .95))
        face.line(0, -.34, .09, -.05, .055)
    elif mood == 'glances':   # Counts its coins
        face.eyes(.38, .14, .28, (.04, .09))
        face.mouth(-.32, .2)
        face.cheeks(.7, -.16, .13)
    else:
        face.closed(.38, .12, .18, .05) if mood == 'blinks' else face.eyes(.38, .14, .26)
        face.line(0, -.28, .24, .16, .05)
        face.cheeks(.7, -.16, .13)

@face
def gemranium(mood='waits'):
    face = Face((0, -.3, .24), (.42, .5, .36))
    if mood == 'picked':   # Robbed!
        face.eyes(.36, .1, .28, (0, -.02), lid='5CBBD0', lean=.6, pupil=.45)
        face.mouth(-.4, .2)
    elif mood == 'watered':   # Polished
        for side in -1, 1:
            face.spot(side * .36, .1, .26, 'black', (1, .4, 1.1))
            for turn in 0, .5: face.stroke((side * .36 - .19 * math.cos(turn * math.pi), .1 - .2 * math.sin(turn * math.pi)), (side * .36 + .19 * math.cos(turn * math.pi), .1 + .2 * math.sin(turn * math.pi)), thick=.04, color='white')
        face.line(0, -.3, .24, .14, .055)
    elif mood == 'glances':   # Down its nose
        face.eyes(.36, .1, .26, (-.06, -.06), lid='5CBBD0', lean=-.15)
        face.line(0, -.36, .2, -.06, .05, lean=.08)
    else:
        face.closed(.36, .06, .2, .06) if mood == 'blinks' else face.eyes(.36, .1, .26, (0, .04), lid='5CBBD0')
        face.line(0, -.34, .26, .14, .05, lean=.05)
