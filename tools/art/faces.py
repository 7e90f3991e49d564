"""Faces, and those of the plants in all their moods."""
from iso import *


def bent(points, radius, color, end=None, **kw):
    """A soft tube along these points, with round ends. It gets as thin as `end`."""
    end = radius if end is None else end
    curve = bpy.data.curves.new("c", "CURVE")
    curve.dimensions, curve.bevel_depth, curve.bevel_resolution, curve.resolution_u = "3D", 1, 5, 10
    spline = curve.splines.new("NURBS")
    spline.points.add(len(points) - 1)
    for n, at in enumerate(points):
        spline.points[n].co, spline.points[n].radius = (*at, 1), radius + (end - radius) * n / (len(points) - 1)
    spline.order_u, spline.use_endpoint_u = 3, True
    path = bpy.data.objects.new("c", curve)
    shape = bpy.data.meshes.new_from_object(path)
    bpy.data.objects.remove(path)
    o = bpy.data.objects.new("m", shape)
    bpy.context.collection.objects.link(o)
    fin(o, color, bevel=0, **kw)
    ball(*points[0], radius, color, **kw)
    ball(*points[-1], end, color, **kw)


class Face:
    """Parts of a face on an egg: u and v go from -1 to 1 across and up. Everyone looks like a relative of the workers."""

    def __init__(self, at, radii, ink="black"):
        self.at, self.radii, self.ink = at, radii, ink

    def point(self, u, v, out=0):
        (x, y, z), (a, b, c) = self.at, self.radii
        return x + u * a, y - b * math.sqrt(max(0, 1 - u * u - v * v)) - out * a, z + v * c

    def spot(self, u, v, size, color, scale=(1, 0.5, 1), out=0, **kw):
        return ball(*self.point(u, v, out), size * self.radii[0], color, scale, **kw)

    def line(self, u, v, wide, bend, thick=0.035, color=None, lean=0, wave=0):
        """A stroke whose middle lies lower by `bend`; `lean` raises its right end."""
        strokes = (n / 8 - 1 for n in range(17))
        bent(
            [self.point(u + wide * t, v - bend * (1 - t * t) + lean * t + wave * math.sin(t * 6)) for t in strokes],
            thick * self.radii[0],
            color or self.ink,
        )

    def stroke(self, *points, thick=0.045, color=None):
        """A straight line from point to point, each u and v."""
        for (u, v), (to_u, to_v) in zip(points, points[1:]):
            bent(
                [self.point(u + (to_u - u) * n / 4, v + (to_v - v) * n / 4, 0.03) for n in range(5)],
                thick * self.radii[0],
                color or self.ink,
            )

    def eye(self, side, apart=0.36, v=0.1, size=0.24, look=(0, 0), lid=None, lean=0, pupil=0.56):
        """A white eye. A lid in the colour `lid` hides its upper half; `lean` makes it angry, or sad below 0."""
        self.spot(side * apart, v, size, "white", (1, 0.4, 1.15))
        self.spot(
            side * apart + look[0],
            v + look[1],
            size * pupil,
            "black",
            (1, 0.4, 1.1),
            0.07 + max(0, 0.56 - pupil) * size * 0.4,
        )
        self.spot(side * apart + look[0] - 0.06, v + look[1] + 0.08, size * 0.18, "white", (1, 0.5, 1), 0.15)
        if lid:
            o = self.spot(side * apart, v + size * 0.85, size * 1.2, lid, (1.05, 0.75, 0.72), 0.04)
            o.rotation_euler = 0, -side * lean, 0

    def eyes(self, apart=0.36, v=0.1, size=0.24, look=(0, 0), lid=None, lean=0, sizes=(1, 1), cross=0, pupil=0.56):
        """`cross` lets them squint at each other."""
        for side, k in (-1, sizes[0]), (1, sizes[1]):
            self.eye(side, apart, v, size * k, (look[0] - side * cross, look[1]), lid, lean, pupil)

    def dots(self, apart=0.36, v=0.06, size=0.17, sides=(-1, 1)):
        """The eyes of people."""
        for side in sides:
            self.spot(side * apart, v, size, "black", (1, 0.5, 1.2))
            self.spot(side * apart - 0.05, v + 0.08, size * 0.3, "white", (1, 0.5, 1), 0.08)

    def closed(self, apart=0.38, v=0.1, wide=0.16, bend=0.12, sides=(-1, 1), thick=0.045):
        """Asleep, or laughing with a `bend` below 0."""
        for side in sides:
            self.line(side * apart, v, wide, bend, thick)

    def squeezed(self, apart=0.38, v=0.1, size=0.16):
        """> <"""
        for side in -1, 1:
            self.stroke(
                (side * (apart + size), v + size),
                (side * (apart - size), v),
                (side * (apart + size), v - size),
                thick=0.05,
            )

    def mouth(self, v=-0.38, size=0.26, u=0, tall=0.95):
        """Wide open."""
        self.spot(u, v, size, "7A2438", (1.15, 0.35, tall))
        self.spot(u, v - size * 0.45 * tall, size * 0.62, "FF8B9B", (1.15, 0.35, 0.6 * tall), 0.1)

    def grin(self, u=0, v=-0.28, wide=0.34, tall=0.13):
        """A row of teeth."""
        self.spot(u, v, wide, "black", (1, 0.3, tall / wide * 1.35))
        self.spot(u, v, wide * 0.9, "white", (1, 0.3, tall / wide * 1.1), 0.05)

    def cheeks(self, apart=0.62, v=-0.2, size=0.14, color="F2907A"):
        for side in -1, 1:
            self.spot(side * apart, v, size, color, (1.2, 0.2, 0.8))

    def tear(self, u, v, size=0.13):
        self.spot(u, v, size, "sky", (0.8, 0.6, 1.4), 0.06, rough=0.1)


def face(draw):
    """Marks what belongs to a face, so that it can be rendered alone: see scenes.only_face()."""

    def drawn(mood="waits"):
        before = set(bpy.context.scene.objects)
        draw(mood)
        for o in set(bpy.context.scene.objects) - before:
            o["face"] = True

    drawn.__name__ = draw.__name__
    return drawn


# ---- The plants. Each `waits` to be picked in its own way, now and then `glances` or `blinks`, is `watered`, and has been
# `picked`: then all its small heads are gone.


@face
def giggle_mint(mood="waits"):
    """Cannot stop laughing, but for one thing."""
    face = Face((0, 0, 0.46), (0.46, 0.39, 0.5))
    face.cheeks(0.66, -0.12)
    if mood == "picked":
        face.eyes(0.36, 0.14, 0.27, pupil=0.4)
        face.mouth(-0.36, 0.1, tall=1.2)
    elif mood == "watered":
        face.squeezed(0.4, 0.14, 0.17)
        face.mouth(-0.34, 0.4)
        face.tear(-0.78, 0.02), face.tear(0.78, 0.02)
    elif mood == "glances":
        face.closed(bend=-0.2, v=0.12, wide=0.17, sides=(-1,))
        face.eye(1, 0.38, 0.14, 0.2, (-0.04, 0))
        face.mouth(-0.32, 0.27, 0.06)
    else:
        face.closed(bend=-0.2, v=0.12, wide=0.17)
        face.mouth(-0.3 if mood == "blinks" else -0.32, 0.2 if mood == "blinks" else 0.33)


@face
def wheatever(mood="waits"):
    face = Face((0, 0, 0.5), (0.36, 0.31, 0.5))
    if mood == "picked":  # A yawn
        face.closed(0.4, 0.14, 0.19, 0.06)
        face.mouth(-0.32, 0.26, tall=1.35)
    elif mood == "watered":  # It could be worse.
        face.eyes(0.4, 0.16, 0.3, (0, -0.04), lid="E3AE48")
        face.line(0.04, -0.3, 0.26, 0.1, 0.05, lean=0.1)
        face.cheeks(0.7, -0.12, 0.15)
        face.tear(-0.16, 0.62), face.tear(0.5, 0.42, 0.1)
    elif mood == "glances":  # Rolls its eyes
        face.eyes(0.4, 0.16, 0.3, (0.05, 0.13))
        face.line(0, -0.3, 0.24, -0.05, 0.05, lean=-0.05)
    else:
        face.closed(0.4, 0.12, 0.22, 0.02) if mood == "blinks" else face.eyes(0.4, 0.16, 0.3, (0, -0.04), lid="E3AE48")
        face.line(0, -0.3, 0.26, 0, 0.05, lean=0.04)


@face
def clumsy_clover(mood="waits"):
    face = Face((0, -0.08, 0), (0.33, 0.215, 0.33))
    if mood == "picked":  # Has fallen on its nose
        for side in -1, 1:
            face.stroke((side * 0.42 - 0.17, 0.33), (side * 0.42 + 0.17, -0.01)), face.stroke(
                (side * 0.42 - 0.17, -0.01), (side * 0.42 + 0.17, 0.33)
            )
        face.line(0, -0.42, 0.34, 0, 0.06, wave=0.11)
    elif mood == "watered":  # Catches drops
        face.eyes(0.42, 0.16, 0.34, (0, 0.08), sizes=(1.15, 0.85), cross=0.08)
        face.mouth(-0.42, 0.24)
        face.spot(0.02, -0.62, 0.17, "FF8B9B", (0.9, 0.5, 1.2), 0.14)
    elif mood == "glances":
        face.eyes(0.42, 0.16, 0.34, (0, -0.02), sizes=(0.85, 1.15), cross=-0.05)
        face.line(0, -0.42, 0.34, 0, 0.055, wave=-0.09)
    else:
        face.closed(0.42, 0.12, 0.22, 0.05) if mood == "blinks" else face.eyes(
            0.42, 0.16, 0.34, (0.06, 0.03), sizes=(1.15, 0.85)
        )
        face.line(0, -0.42, 0.34, 0, 0.055, wave=0.09)


@face
def bossy_basil(mood="waits"):
    face = Face((0, 0, 0.48), (0.42, 0.3, 0.5))
    if mood == "watered":  # Forgets to be bossy
        face.closed(bend=-0.2, v=0.14, wide=0.18)
        face.line(0, -0.28, 0.34, 0.24, 0.055)
        face.cheeks(0.66, -0.1, 0.17)
        face.tear(0.5, 0.5, 0.12), face.tear(-0.42, 0.56, 0.1), face.tear(0.7, -0.36, 0.1)
    elif mood == "picked":  # Nobody is left to boss around.
        face.eyes(0.36, 0.1, 0.3, (0, -0.1), lid="2F7D3C", lean=-0.5)
        face.line(0, -0.5, 0.22, -0.14, 0.055)
        face.tear(0.42, -0.3)
    elif mood == "glances":  # "You there, straighten up!"
        face.eyes(0.36, 0.12, 0.27, (0.1, -0.08), lid="2F7D3C", lean=0.5)
        face.line(0.04, -0.42, 0.24, -0.12, 0.06, lean=0.03)
    else:
        if mood == "blinks":
            for side in -1, 1:
                face.line(side * 0.36, 0.1, 0.2, 0.03, 0.055, lean=side * 0.09)
        else:
            face.eyes(0.36, 0.12, 0.27, (0, -0.02), lid="2F7D3C", lean=0.5)
        face.mouth(-0.42, 0.27)


@face
def bragflower(mood="waits"):
    cream, shade = "FFF1D6", "6B3F28"
    face = Face((0, -0.02, 0), (0.42, 0.21, 0.42))
    face.cheeks(0.7, -0.14, 0.12, "D9764A")
    if mood == "picked":  # Who will look at it now?
        face.eyes(0.36, 0.16, 0.31, pupil=0.4)
        face.mouth(-0.42, 0.15, tall=1.2)
    elif mood == "watered":  # After the training
        for side in -1, 1:
            face.line(side * 0.36, 0.16, 0.19, -0.16, 0.055, cream)
        face.grin(0, -0.3, 0.38, 0.17)
    elif mood == "glances":  # A wink
        face.eye(-1, 0.36, 0.18, 0.27, (0.08, -0.02), shade, 0.2)
        face.line(0.36, 0.16, 0.2, -0.1, 0.055, cream, lean=-0.06)
        face.grin(0.06, -0.28, 0.32, 0.13)
    else:
        if mood == "blinks":
            for side in -1, 1:
                face.line(side * 0.36, 0.14, 0.19, 0.06, 0.05, cream)
        else:
            face.eyes(0.36, 0.18, 0.27, (0.08, -0.02), lid=shade, lean=0.2)
        face.line(0.04, -0.26, 0.34, 0.16, 0.05, cream, lean=0.07)


@face
def night_lavender(mood="waits"):
    face = Face((0, 0, 0.42), (0.33, 0.38, 0.37))
    face.cheeks(0.7, -0.2, 0.15, "F29AC0")
    if mood == "picked":  # Wide awake
        face.eyes(0.4, 0.14, 0.34, pupil=0.36)
        face.mouth(-0.46, 0.13)
    elif mood == "watered":  # "I was asleep."
        face.closed(0.4, 0.12, 0.2, 0.1, sides=(-1,))
        face.eye(1, 0.4, 0.14, 0.29, (-0.06, -0.04), "8F6AC8", 0.35)
        face.line(0, -0.4, 0.2, -0.1, 0.055, lean=0.05)
        face.tear(-0.3, 0.62, 0.12)
    else:
        face.closed(0.4, 0.12, 0.2, 0.16)
        face.spot(0, -0.34, {"glances": 0.2, "blinks": 0.08}.get(mood, 0.13), "5B2F6E", (1, 0.4, 1.2))
        if mood == "glances":
            face.spot(0.34, -0.24, 0.24, "D9F3FF", (1, 0.8, 1.05), 0.2, rough=0.05)  # It breathes out.


@face
def diva_chilli(mood="waits"):
    face = Face((0, 0, 0.55), (0.46, 0.46, 0.46))

    def lashes(side, v=0, turn=1):
        for n in range(3):
            face.line(
                side * (0.6 + 0.07 * n), 0.32 - 0.12 * n + v, 0.07, 0, 0.035, lean=side * turn * (0.07 - 0.02 * n)
            )

    def lips(v=-0.34, size=1):
        for u in -0.1, 0.1:
            face.spot(u * size, v, 0.13 * size, "A3123C", (1, 0.6, 0.75))
        face.spot(0, v - 0.11 * size, 0.15 * size, "C2184B", (1.3, 0.6, 0.6))

    face.spot(0.42, -0.36, 0.04, "black")
    if mood == "watered":  # Her make-up!
        face.eyes(0.38, 0.12, 0.28, (0, 0.06), pupil=0.45)
        for side in -1, 1:
            lashes(side, -0.04)
            for u, low in (0.3, -0.3), (0.44, -0.5):
                face.line(side * u, (low - 0.12) / 2, 0.001, 0, 0.03), face.stroke(
                    (side * u, -0.12), (side * (u + 0.03), low), thick=0.05, color="4A3050"
                )
        face.spot(0, -0.44, 0.23, "C2184B", (1, 0.45, 1.1))
        face.spot(0, -0.44, 0.16, "5B1030", (1, 0.5, 1.1), 0.07)
    elif mood == "picked":  # The last act
        for side in -1, 1:
            face.line(side * 0.38, 0.12, 0.2, 0.13, 0.05), lashes(side, -0.2, -1), face.tear(side * 0.46, -0.1, 0.12)
        face.spot(0, -0.44, 0.2, "C2184B", (1.2, 0.45, 0.9))
        face.spot(0, -0.45, 0.14, "5B1030", (1.2, 0.5, 0.9), 0.07)
    elif mood == "glances":  # A kiss
        face.eye(-1, 0.38, 0.12, 0.25, (0.08, 0), "8F6AC8")
        lashes(-1)
        face.line(0.38, 0.1, 0.2, 0.13, 0.05)
        lashes(1, -0.2, -1)
        lips(-0.34, 0.72)
    else:
        if mood == "blinks":
            for side in -1, 1:
                face.spot(side * 0.38, 0.13, 0.25, "8F6AC8", (1, 0.4, 1)), face.line(
                    side * 0.38, 0.04, 0.22, 0.12, 0.04
                ), lashes(side, -0.16, -0.6)
        else:
            face.eyes(0.38, 0.12, 0.25, (0.05, 0.03), lid="8F6AC8")
            for side in -1, 1:
                lashes(side)
        lips()


@face
def piggybank_sage(mood="waits"):
    face = Face((0, 0, 0.42), (0.49, 0.41, 0.44))
    face.cheeks(0.72, -0.04, 0.11, "F0709A")
    if mood == "picked":  # Broke
        face.eyes(0.42, 0.22, 0.2, (0, -0.03), pupil=0.5)
        for side in -1, 1:
            face.line(side * 0.42, 0.56, 0.13, 0, 0.04, "A3456B", lean=-side * 0.07)
        face.line(0, -0.68, 0.18, -0.1, 0.04, "A3456B")
        face.tear(0.56, -0.02, 0.1)
        return
    if mood == "watered":
        face.closed(0.42, 0.2, 0.14, -0.16)  # Rain is all it needs.
    elif mood == "blinks":
        face.closed(0.42, 0.18, 0.12, 0.04)
    elif mood == "glances":
        face.eyes(0.42, 0.24, 0.18, (0, 0.08), pupil=0.62)  # Is the coin still there?
    else:
        face.dots(0.42, 0.2, 0.13)
    face.line(
        0,
        -0.56,
        0.2 if mood in ("waits", "blinks") else 0.26,
        0.08 if mood in ("waits", "blinks") else 0.13,
        0.04,
        "A3456B",
    )


@face
def mystery_seed(mood="waits"):
    face = Face((0, 0, 0.32), (0.46, 0.46, 0.46))
    face.cheeks(0.72, -0.16, 0.14, "F48FB1")
    if mood == "picked":  # "That was me?"
        face.eyes(0.38, 0.18, 0.3, (0, 0.02), pupil=0.62)
        face.mouth(-0.34, 0.26)
    elif mood == "watered":
        face.closed(0.38, 0.16, 0.17, -0.17)
        face.mouth(-0.34, 0.14)
        face.tear(-0.3, 0.6, 0.1), face.tear(0.5, 0.48, 0.09)
    elif mood == "glances":  # Does anybody know?
        face.eyes(0.38, 0.16, 0.28, (-0.06, 0.05), sizes=(0.9, 1.15))
        face.line(-0.05, -0.36, 0.2, -0.04, 0.06, wave=-0.08)
    else:
        face.closed(0.38, 0.12, 0.18, 0.04) if mood == "blinks" else face.eyes(
            0.38, 0.16, 0.28, (0.04, 0.03), sizes=(1.15, 0.9)
        )
        face.line(0.05, -0.36, 0.2, 0, 0.06, wave=0.1)


@face
def disco_fern(mood="waits"):
    """Its sunglasses are half of its face."""
    face = Face((0, 0, 0.4), (0.5, 0.5, 0.5))

    def glasses(z=0.47, lean=0, glint=False):
        turn = math.radians(lean)
        for side in -1, 1:
            x, up = side * 0.18 * math.cos(turn), z + side * 0.18 * math.sin(turn)
            o = cyl(0, 0, 0, 0.16, 0.05, "E0408A", rot=(90, 0, 0), bevel=0.02)
            o.location = x, -0.46 - 0.3 * (z - 0.47) ** 2, up
            o = cyl(0, 0, 0, 0.125, 0.06, "3B2250", rot=(90, 0, 0), rough=0.1)
            o.location = x, -0.475, up
            ball(x - 0.05, -0.51, up + 0.05, 0.045 if glint else 0.025, "white")
            if glint:
                bent([(x - 0.06, -0.52, up - 0.08), (x + 0.07, -0.52, up + 0.07)], 0.018, "white")
        o = box(-0.06, 0, 0, 0.12, 0.03, 0.04, "E0408A", 0.01)
        o.location = 0, -0.48, z
        o.rotation_euler = 0, -turn, 0

    if mood == "picked":  # The party is over.
        face.eyes(0.38, 0.16, 0.24, (0, -0.04))
        glasses(0.3, -24)
        face.line(0, -0.56, 0.16, -0.08, 0.05)
    elif mood == "watered":
        face.closed(0.36, 0.12, 0.19, -0.19, thick=0.075)
        glasses(0.7)
        face.grin(0, -0.3, 0.32, 0.14)
    elif mood == "glances":  # Over the rims
        face.eyes(0.36, 0.28, 0.25, (0, -0.02))
        glasses(0.37)
        face.line(0, -0.5, 0.22, 0.1, 0.05, lean=0.04)
    else:
        glasses(glint=mood == "blinks")
        face.line(0, -0.32, 0.28, 0.14, 0.06)


@face
def humble_orchid(mood="waits"):
    face = Face((0, -0.1, 0.02), (0.34, 0.23, 0.33))
    face.cheeks(0.68, -0.3, 0.27 if mood in ("watered", "glances") else 0.2, "F06A8F")
    if mood == "picked":  # Glad to have been of use
        face.eyes(0.4, 0.1, 0.32, (0, 0.03), pupil=0.66)
        face.line(0, -0.34, 0.24, 0.16, 0.06, "A3456B")
        face.tear(0.62, -0.06, 0.12)
    elif mood == "watered":
        face.closed(0.4, 0.08, 0.2, -0.2, thick=0.06)
        face.line(0, -0.38, 0.18, 0.1, 0.055, "A3456B")
    elif mood == "glances":  # Is somebody looking?
        face.eyes(0.4, 0.08, 0.27, (0.06, 0.06))
        face.line(0, -0.4, 0.1, 0.06, 0.05, "A3456B")
    else:
        face.closed(0.4, 0.04, 0.2, 0.1, thick=0.055) if mood == "blinks" else face.eyes(
            0.4, 0.08, 0.27, (0.02, -0.1), lid="FBDDE8", lean=-0.4
        )
        face.line(0, -0.4, 0.13, 0.05, 0.05, "A3456B")


@face
def coin_cactus(mood="waits"):
    face = Face((0, -0.02, 0.55), (0.34, 0.34, 0.36))
    if mood == "picked":  # Empty pockets
        face.eyes(0.38, 0.14, 0.27, (0, -0.09), lid="3FA56B", lean=-0.5)
        face.line(0, -0.4, 0.2, -0.12, 0.05)
        face.tear(-0.44, -0.22, 0.12)
    elif mood == "watered":  # A cactus can only hold so much.
        face.eyes(0.38, 0.2, 0.28, (0, 0), cross=0.05, pupil=0.42)
        for side in -1, 1:
            face.spot(side * 0.5, -0.34, 0.32, "5CBF7F", (1, 0.8, 0.95))
        face.line(0, -0.34, 0.09, -0.05, 0.055)
    elif mood == "glances":  # Counts its coins
        face.eyes(0.38, 0.14, 0.28, (0.04, 0.09))
        face.mouth(-0.32, 0.2)
        face.cheeks(0.7, -0.16, 0.13)
    else:
        face.closed(0.38, 0.12, 0.18, 0.05) if mood == "blinks" else face.eyes(0.38, 0.14, 0.26)
        face.line(0, -0.28, 0.24, 0.16, 0.05)
        face.cheeks(0.7, -0.16, 0.13)


@face
def gemranium(mood="waits"):
    face = Face((0, -0.3, 0.24), (0.42, 0.5, 0.36))
    if mood == "picked":  # Robbed!
        face.eyes(0.36, 0.1, 0.28, (0, -0.02), lid="5CBBD0", lean=0.6, pupil=0.45)
        face.mouth(-0.4, 0.2)
    elif mood == "watered":  # Polished
        for side in -1, 1:
            face.spot(side * 0.36, 0.1, 0.26, "black", (1, 0.4, 1.1))
            for turn in 0, 0.5:
                face.stroke(
                    (side * 0.36 - 0.19 * math.cos(turn * math.pi), 0.1 - 0.2 * math.sin(turn * math.pi)),
                    (side * 0.36 + 0.19 * math.cos(turn * math.pi), 0.1 + 0.2 * math.sin(turn * math.pi)),
                    thick=0.04,
                    color="white",
                )
        face.line(0, -0.3, 0.24, 0.14, 0.055)
    elif mood == "glances":  # Down its nose
        face.eyes(0.36, 0.1, 0.26, (-0.06, -0.06), lid="5CBBD0", lean=-0.15)
        face.line(0, -0.36, 0.2, -0.06, 0.05, lean=0.08)
    else:
        face.closed(0.36, 0.06, 0.2, 0.06) if mood == "blinks" else face.eyes(0.36, 0.1, 0.26, (0, 0.04), lid="5CBBD0")
        face.line(0, -0.34, 0.26, 0.14, 0.05, lean=0.05)
