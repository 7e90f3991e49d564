"""The inside of the grow room and of the production buildings."""
from svg import *

piece = Atlas("rooms")
tile = Atlas(TILES)
dice = random.Random(4)

piece(
    "room_beam",
    400,
    640,
    path("M152 10H248L380 620H20Z", down("FFFFFF/.75", "FFFFFF/.3@.5", "FFFFFF/0"), blur=6)
    + path("M178 10H222L290 620H110Z", down("FFFFFF/.4", "FFFFFF/0"), blur=12),
)
piece("room_shade", 200, 320, rect(0, 0, 200, 320, 0, radial("24143A/0@.5", "24143A/.55", at='r=".78" cy=".48"')))
piece(
    "work_spot",
    180,
    64,
    oval(90, 36, 86, 26, "8A5A3C")
    + oval(90, 29, 86, 26, down("FFF1D6", "EBCF97"))
    + oval(90, 29, 68, 18, "none", 3, "D9A066", dash="9 9"),
)

figure = Image.new("RGBA", load("worker").size, "#FFF")
figure.putalpha(load("worker").getchannel("A").point(lambda v: max(0, v - 170) * 3))
figure = figure.crop(figure.getchannel("A").getbbox())
save("rooms", "work_figure", figure)

PANE = "M24 232V96A76 76 0 0 1 176 96V232Z"
WINDOW = (
    path(PANE, "none", 40, "24143A", o=0.3, blur=3)
    + inside(
        path(PANE, "FFF"),
        rect(0, 0, 200, 240, 0, down("6FC3F5", "D9F3FF@.7", "FFF1D6"))
        + disc(138, 84, 40, radial("FFFFFF", "FFF3B0@.45", "FFF3B0/0"))
        + rect(34, 84, 62, 20, 10, "FFF")
        + disc(60, 84, 15, "FFF")
        + oval(40, 220, 110, 56, "A4D65E")
        + stand("mill", 146, 204, 84)
        + oval(160, 246, 130, 57, "7CC04E")
        + stand("pine", 62, 216, 56),
    )
    + line("M100 20V232M24 134H176", "F7DDB0", 8)
    + path(PANE, "none", 16, "F7DDB0")
    + rect(2, 228, 196, 20, 7, down("FFF1D6", "D9B27C"))
)
piece("room_window", 200, 252, WINDOW)

piece(
    "room_lamp",
    160,
    500,
    disc(80, 420, 78, radial("FFF3B0/.8", "FFE27A/.3@.5", "FFE27A/0"))
    + rect(77, -4, 6, 360, 2, "4A2C3F")
    + disc(80, 414, 20, radial("FFFFFF", "FFE27A"), 4)
    + path("M14 406A66 62 0 0 1 146 406Z", down("F79A3B", "D9642B"), 5)
    + path("M30 392A52 46 0 0 1 72 356", "none", 6, "FFE0A8", o=0.7)
    + rect(68, 332, 24, 18, 5, "7B4B32", 4),
)
piece(
    "room_oven",
    190,
    230,
    rect(70, 0, 50, 70, 0, across("B9B6C4", "77748C"))
    + path("M8 230V130A87 84 0 0 1 182 130V230Z", across("FFF1D6", "E0BB88"))
    + path(
        "M32 186V138A63 58 0 0 1 158 138V186Z",
        radial("FFE27A", "F2702E@.55", "5E2430", at='cy=".95" r=".85"'),
        9,
        "B8553A",
    )
    + stand("bread", 74, 184, 52)
    + stand("croissant", 122, 184, 48)
    + rect(0, 182, 190, 16, 6, down("B9B6C4", "77748C"))
    + "".join(disc(x, 216, 12, "EBCF97", 4, "8A5A3C") for x in (56, 82, 108, 134)),
)


# The wall and the floor of the grow room
def ledge(x, y, w):
    return (
        rect(x + 4, y + 12, w, 20, 6, "24143A", o=0.4, blur=6)
        + "".join(path(f"M{at} {y + 12}h14v34q-14 -6 -14 -34Z", "6E3F2A") for at in (x + 20, x + w - 36))
        + rect(x, y, w, 17, 5, down("EDBE85", "B97A47"))
    )


def ivy(x, y, length):
    return line(f"M{x} {y}q8 {length / 4} 0 {length / 2}t0 {length / 2}", "2F7F3C", 3) + "".join(
        leaf(x, y + n * 17, 180 + (-1) ** n * 52, 36 - n * 1.2, ("5DB84A", "3E9B4F", "7CC850")[n % 3])
        for n in range(length // 17)
    )


def bricks(width, top, bottom, tones):
    stones = ""
    for row, y in enumerate(range(top, bottom, 44)):
        for x in range(0, width, 90):
            tone = dice.choice(tones)
            for at in x + row % 2 * 45, x + row % 2 * 45 - width:
                stones += rect(at + 2, y + 2, 86, 40, 8, tone) + rect(at + 8, y + 4, 74, 4, 2, "FFF", o=0.08)
    return stones


lamps = ""
for x in 0, 360:
    lamps += line(f"M{x} 150Q{x + 180} 290 {x + 360} 150", "3A2438", 3)
    for n in range(1, 8):
        t = n / 8
        at, y, color = x + 360 * t, 162 + 280 * t * (1 - t), ("FFE27A", "FFB3C8", "BFF5D8")[n % 3]
        lamps += (
            disc(at, y + 4, 30, radial(color + "/.6", color + "/0"))
            + rect(at - 4, y - 13, 8, 9, 2, "3A2438")
            + oval(at, y + 4, 8, 10, radial("FFFFFF", color))
        )
masonry = (
    rect(0, 0, 720, 1060, 0, "7A4148")
    + bricks(720, 100, 720, ("A85C50", "B26554", "9E5650", "AC6258", "B86E58"))
    + rect(0, 100, 720, 620, 0, down("2E1A45/.62", "2E1A45/.14@.5", "2E1A45/.1"))
)
panelling = (
    "".join(
        rect(x, 700, 60, 360, 0, ("2F7F7C", "2B7676")[x // 60 % 2]) + rect(x, 700, 4, 360, 0, "1F5560")
        for x in range(0, 720, 60)
    )
    + rect(0, 716, 720, 30, 0, down("24143A/.4", "24143A/0"))
    + rect(0, 692, 720, 26, 0, down("F7DDB0", "C9A070"))
    + rect(0, 900, 720, 160, 0, down("24143A/.75", "24143A/.45"))
)
window = moved("translate(90 286) scale(.9)", WINDOW) + stand(":potted-plant", 122, 494, 62)
shelves = (
    ledge(452, 378, 176)
    + stand("honey", 486, 380, 58)
    + stand("flower_oil", 538, 380, 76)
    + stand(":radio", 592, 380, 64)
    + ledge(452, 500, 176)
    + stand(":books", 490, 502, 62)
    + stand("seedling", 548, 502, 52)
    + stand("DecorationIcon", 600, 502, 74)
    + ivy(462, 392, 86)
)
ceiling = (
    rect(0, 0, 720, 124, 0, down("3E2434", "5E3A30"))
    + line("M0 36H720M0 74H720", "331E2E", 3)
    + rect(0, 140, 720, 34, 0, down("24143A/.5", "24143A/0"))
    + rect(0, 108, 720, 40, 0, down("A5683C", "7B4B32"))
    + rect(0, 108, 720, 4, 0, "C58A52")
)
vines = ivy(84, 150, 136) + ivy(112, 150, 70) + ivy(640, 150, 120) + ivy(254, 150, 54)
tile("room_wall", 720, 1060, masonry + panelling + window + shelves + ceiling + lamps + vines)

# What a tall stage shows above that wall: the boards go on, with windows to the sky
SKYLIGHT = "M26 8H194L212 128H8Z"
skylight = (
    path(SKYLIGHT, "none", 30, "24143A", o=0.4, blur=4)
    + inside(
        path(SKYLIGHT, "FFF"),
        rect(0, 0, 220, 140, 0, down("6FC3F5", "D9F3FF"))
        + rect(36, 64, 84, 24, 12, "FFF")
        + disc(74, 62, 20, "FFF")
        + disc(98, 66, 13, "FFF")
        + path("M150 -10L90 150H120L180 -10Z", "FFF", o=0.35)
        + leaf(206, 10, 215, 60, "3E9B4F")
        + leaf(214, 34, 250, 52, "5DB84A"),
    )
    + line("M82 8L74 128M138 8L146 128", "F7DDB0", 7)
    + path(SKYLIGHT, "none", 12, "F7DDB0")
)
tile(
    "room_roof",
    720,
    304,
    rect(0, 0, 720, 304, 0, down("24143A", "3E2434"))
    + line("".join(f"M0 {y}H720" for y in range(0, 304, 38)), "1C0F2A", 3)
    + "".join(moved(f"translate({x - 110} 150)", skylight) for x in (180, 540)),
)

boards, y = "", 220
for row, height in enumerate((26, 32, 40, 50, 62, 76)):
    boards += (
        rect(0, y, 720, height, 0, down(*(("B97A47", "A96C40"), ("C2854F", "B07343"))[row % 2]))
        + rect(0, y, 720, 3, 0, "7B4B32")
        + "".join(rect((x + row * 137) % 720, y, 3, height, 0, "7B4B32") for x in (20, 380))
    )
    y += height


def prop(name, x, y, size):
    return oval(x + 8, y - 4, size * 0.5, size * 0.1, "24143A", o=0.45, blur=3) + stand(name, x, y, size)


tile(
    "room_floor",
    720,
    440,
    boards
    + rect(0, 220, 720, 110, 0, down("24143A/.62", "24143A/0"))
    + prop("flour", 126, 256, 88)
    + prop("bucket", 228, 258, 76)
    + prop("basket", 492, 256, 80)
    + prop("raccoon_sack", 602, 260, 92)
    + rect(0, 150, 720, 130, 0, down("24143A/.55", "24143A/.25@.8", "24143A/0"))
    + "".join(
        oval(x + 10, 294, 40, 9, "24143A", o=0.45, blur=3)
        + rect(x - 20, 140, 40, 156, 7, across("B97A47", "7B4B32"))
        + rect(x - 20, 140, 40, 44, 0, down("24143A/.6", "24143A/0"))
        for x in (180, 540)
    )
    + rect(0, 0, 720, 96, 0, down("B98150", "E8B97E"))
    + line("M0 24H720M0 56H720", "A5683C", 2.5, o=0.7)
    + rect(0, 92, 720, 62, 0, down("C58A52", "96592F"))
    + rect(0, 90, 720, 6, 0, "F7D9A8")
    + "".join(disc(x + n, 124, 4.5, "6E3F2A") for x in (180, 540) for n in (-10, 10)),
)


# It lies on the boards that only a tall stage shows.
def diamond(x, y, w, h, *style):
    return path(f"M{x} {y - h}L{x + w} {y}L{x} {y + h}L{x - w} {y}Z", *style)


tile(
    "room_rug",
    360,
    120,
    rect(-20, 10, 400, 108, 0, "24143A", o=0.4, blur=4)
    + rect(0, 6, 360, 104, 0, down("9E3B3F", "C4524A"))
    + "".join(
        rect(0, y, 360, height, 0, color)
        for y, height, color in ((6, 8, "F2C98A"), (17, 4, "F7DDB0"), (94, 4, "F7DDB0"), (101, 9, "F2C98A"))
    )
    + "".join(
        diamond(x, 58, 46, 27, "F7DDB0")
        + diamond(x, 58, 34, 19, "2F8C86")
        + diamond(x, 58, 14, 8, "FFCB45")
        + diamond(x + 60, 58, 9, 6, "FFCB45")
        for x in (60, 180, 300, -60)
    ),
)
tile(
    "tile_bricks",
    360,
    176,
    rect(0, 0, 360, 176, 0, "9A5548") + bricks(360, 0, 176, ("C9714F", "D27C56", "C06A4E", "CC7858")),
)
