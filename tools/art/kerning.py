"""kerning.py FONT.ttf: adds the older table of how close two letters may stand, made from the newer one (GPOS), which FreeType does not read"""
import sys
from fontTools.ttLib import TTFont, newTable
from fontTools.ttLib.tables._k_e_r_n import KernTable_format_0
from PIL import ImageFont

font = TTFont(sys.argv[1])
names, ruler = font.getBestCmap(), ImageFont.truetype(sys.argv[1], font["head"].unitsPerEm)
letters = {chr(code): name for code, name in names.items() if 32 < code < 256 or 0x2013 <= code <= 0x2026}


def width(text):
    return ruler.getlength(text, features=["-liga"])


pairs = {(letters[a], letters[b]): round(width(a + b) - width(a) - width(b)) for a in letters for b in letters}
table = KernTable_format_0()
table.version, table.coverage, table.apple = 0, 1, False
table.kernTable = {pair: distance for pair, distance in pairs.items() if abs(distance) >= 5}
font["kern"] = newTable("kern")
font["kern"].version, font["kern"].kernTables = 0, [table]
font.save(sys.argv[1])
