"""The furniture of mill, bakery and dairy, and the letter of a worker who has left."""
from svg import *

piece = Atlas("production")
tile = Atlas(TILES)
WOOD, STONE = down("D9A066", "A8683C"), across("D5D2DE", "8E8AA3")
STEEL = across("9FAABD", "F4F8FF@.3", "CDD5E0@.6", "8793AA")


def cog(x, y, r, teeth):
    tooth = rect(x - r * 0.13, y - r, r * 0.26, r * 0.3, 4, "A8683C")
    spoke = rect(x - r * 0.07, y - r * 0.7, r * 0.14, r * 1.4, 2, "B97A47")
    turned = lambda shape, count, whole: "".join(
        moved(f"rotate({n * whole / count} {x} {y})", shape) for n in range(count)
    )
    return (
        turned(tooth, teeth, 360)
        + turned(spoke, 3, 180)
        + disc(x, y, r * 0.69, "none", r * 0.24, "D9A066")
        + disc(x, y, r * 0.2, STONE)
        + disc(x, y, r * 0.08, "5E5A73")
    )


def drum(x, top, rx, height, side, lid):
    ry = rx * 0.2
    return oval(x, top + height, rx, ry, side) + rect(x - rx, top, 2 * rx, height, 0, side) + oval(x, top, rx, ry, lid)


def ledge(*goods):
    return (
        rect(8, 76, 144, 18, 6, "24143A", o=0.35, blur=3)
        + "".join(path(f"M{x} 78h12v30q-12 -6 -12 -30Z", "6E3F2A") for x in (24, 124))
        + "".join(stand(good, x, 70, 62) for good, x in zip(goods, (44, 116)))
        + rect(2, 66, 156, 16, 5, WOOD)
    )


piece("mill_cog", 150, 150, cog(75, 75, 74, 10))
piece(
    "mill_stones",
    180,
    220,
    rect(82, 0, 16, 130, 0, across("B97A47", "7B4B32"))
    + "".join(rect(x, 170, 16, 50, 3, "7B4B32") for x in (20, 144))
    + drum(90, 150, 86, 24, across("D9A066", "8A5A3C"), "FFF8E8")
    + drum(90, 118, 68, 30, STONE, "E4E2EC")
    + oval(90, 118, 16, 4, "5E5A73")
    + stand("wheat", 72, 44, 48, -20)
    + stand("wheat", 106, 44, 48, 10)
    + path("M40 34H140L104 96H76Z", WOOD)
    + rect(34, 28, 112, 14, 5, "E8B87E")
    + line("M90 98V116", "FFCB45", 7, dash="1 8")
    + oval(90, 216, 44, 9, "FFF8E8"),
)
piece("mill_sacks", 150, 110, stand("flour", 100, 108, 86) + stand("flour", 48, 110, 104))
piece("mill_ledge", 160, 112, ledge("cow_muesli", "flower_oil"))

piece("bakery_ledge", 160, 112, ledge("bread", "cake"))

piece(
    "dairy_vat",
    180,
    240,
    line("M150 0V54Q150 72 132 72H112", "8793AA", 18)  # From the floor above.
    + line("M148 0V54Q148 70 132 70H112", "E6ECF7", 7)
    + rect(96, 58, 22, 34, 6, "4A9BE0")
    + "".join(rect(x, 206, 14, 34, 3, "77748C") for x in (28, 138))
    + drum(90, 124, 82, 86, STEEL, "E6ECF7")
    + oval(90, 125, 72, 12, "FFFDF6")
    + rect(102, 90, 10, 36, 5, "FFFDF6")
    + line("M10 148Q90 178 170 148", "4A9BE0", 9)
    + disc(90, 192, 19, "FFF", 5, "3B5A8C")
    + line("M90 192l9 -9", "E5533D", 4),
)
churn = (
    rect(22, 0, 36, 12, 5, "4A9BE0")
    + path("M26 10H54V24L72 42V104Q40 114 8 104V42L26 24Z", STEEL)
    + line("M10 56Q40 66 70 56", "4A9BE0", 7)
)
piece("dairy_churns", 150, 112, moved("translate(72 20) scale(.84)", churn) + moved("translate(4 2)", churn))
piece("dairy_ledge", 160, 112, ledge("cheese", "butter"))
tile(
    "tile_glazed",
    128,
    128,
    rect(0, 0, 128, 128, 0, "9DBFDD")
    + "".join(
        rect(x + 2, y + 2, 60, 60, 7, "EAF4FD" if x == y else "BFE0F7") + rect(x + 9, y + 7, 26, 5, 2, "FFF", o=0.6)
        for x in (0, 64)
        for y in (0, 64)
    ),
)

Atlas("map")("timer_disc", 74, 74, disc(37, 37, 34, down("FFFFFF", "FFE9BE"), 5))

letter = Atlas("letter")


def airmail(width, height):
    stripes = "".join(
        path(f"M{x} 0h36l{-height} {height}h-36Z", ("E5533D", "4A9BE0")[n % 2])
        for n, x in enumerate(range(0, width + height + 72, 72))
    )
    sheet = rect(4, 4, width - 8, height - 8, 20, "FFF8E8")
    return (
        sheet
        + inside(sheet, stripes)
        + rect(20, 20, width - 40, height - 40, 10, down("FFFBF0", "FFF1D6"))
        + rect(4, 4, width - 8, height - 8, 20, "none", 5)
    )


letter(
    "letter_envelope",
    440,
    290,
    airmail(440, 290)
    + line("M24 266L170 140M416 266L270 140", "E0BB88", 4)
    + path("M22 22H418L220 180Z", down("FFFBF0", "F7DDB0"), 4, "D9A066")
    + disc(220, 170, 36, radial("FF8C7A", "C93F30"), 4)
    + leaf(220, 192, 0, 46, "FFD9C9"),
)
letter(
    "letter_sheet",
    680,
    860,
    airmail(680, 860)
    + rect(478, 44, 156, 172, 4, "FFF", 9, "D9B27C", dash="1 15")
    + rect(490, 56, 132, 148, 4, down("A9DDF5", "D9F3FF")),
)

from sound import hiss, mix, run, sound, PIZZICATO, SOMETIMES  # Late, since both modules have a line().

sound(
    "letter",
    SOMETIMES,
    0.8,
    lambda: mix(
        (0, 1, hiss(0.16, 1800, 5200)), (0.2, 0.7, hiss(0.2, 5200, 2400)), (0.42, 0.8, run("G5", PIZZICATO, 0.1, 0.3))
    ),
)
