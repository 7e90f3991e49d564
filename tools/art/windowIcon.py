"""The icon of the game's window, content/embedded/icon.png: Giggle Mint on a badge."""
from svg import *
from sprites import CONTENT

SIZE = 128
badge = (
    rect(4, 4, 120, 120, 30, "2F7F3C", 6)
    + rect(8, 8, 112, 104, 25, down("FFE27A", "FFB92E"))
    + inside(rect(8, 8, 112, 104, 25, "FFF"), rays(64, 70, 110, 12, "FFF", o=0.3))
)
rasterise(SIZE, SIZE, badge + stand("giggle_mint", 64, 117, 108)).save(CONTENT / "embedded/icon.png", optimize=True)
