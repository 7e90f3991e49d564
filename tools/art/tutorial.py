"""What tutorials point with."""
from svg import *

piece = Atlas("tutorial")

piece.sticker("tutorial_hand", ":backhand-index-pointing-up-light", 168, 5)
ARROW = "M44 10H92Q100 10 100 18V72H120Q132 72 124 82L75 142Q68 150 61 142L12 82Q4 72 16 72H36V18Q36 10 44 10Z"
piece(
    "tutorial_arrow",
    136,
    160,
    path(ARROW, INK, 18)
    + path(ARROW, "FFF", 9, "FFF")
    + path(ARROW, down("FFE27A", "F79A3B"))
    + line("M48 22V66", "FFF", 8, o=0.6),
)
piece("tutorial_ring", 160, 160, disc(80, 80, 72, "none", 6, "FFF", o=0.55) + disc(80, 80, 48, "none", 9, "FFF"))
piece("tutorial_spotlight", 256, 256, rect(0, 0, 256, 256, 0, radial("2A1458/0@.72", "2A1458/.72@.98", "2A1458/.72")))
