"""Buttons, frames, rows, cells, badges, cards and bursts: what all screens are built from.
content/assets/layouts/kit/pieces.layout says where those that stretch are sliced."""
from svg import *

piece = Atlas("controls")
TIERS = dict(
    emerald=("7FEBC6", "25B58C", "17806A"),
    gold=COLORS["gold"],
    silver=("F4F7FC", "B8C3D6", "8590AB"),
    bronze=("F5B583", "CF7F47", "96522D"),
)

# Buttons
for color in "green", "purple", "orange", "blue", "red", "grey":
    for size, height in ("", 88), ("_big", 112):
        if size and color in ("red", "blue"):
            continue
        piece(f"button_{color}{size}", 88, height, button(88, height, color))
        if color != "grey":
            piece(f"button_{color}{size}_down", 88, height, button(88, height, color, 6))
BIN = (
    rect(31, 30, 26, 30, 5, "FFF", 8)
    + sign("M27 27H61M40 21H48", 6)
    + rect(31, 33, 26, 27, 5, "FFF")
    + line("M39.5 39V53M48.5 39V53", "A6342E", 4)
)
for suffix, sunk in ("", 0), ("_down", 6):
    piece("button_back" + suffix, 88, 88, button(88, 88, "blue", sunk, sign("M42 23L25 40L42 57M27 40H63", 10)))
    piece("button_trash" + suffix, 88, 88, button(88, 88, "red", sunk, BIN))
    piece(
        "button_put_away" + suffix,
        88,
        88,
        button(88, 88, "blue", sunk, sign("M44 17V43M32 33L44 45L56 33M24 44V61H64V44", 8)),
    )
piece(
    "button_trash_quiet",
    88,
    88,
    rect(12, 12, 64, 64, 20, "F3E2BF")
    + moved(
        "translate(8.8 11) scale(.8)",
        rect(29, 32, 30, 31, 6, "B0805A")
        + line("M26 25H62M39 18H49", "B0805A", 7)
        + line("M39 41V54M49 41V54", "F3E2BF", 4),
    ),
)
piece("button_next", 76, 76, knob(76, "blue", sign("M33 21L47 35L33 49", 9)))
piece("button_next_off", 76, 76, knob(76, "grey", line("M33 21L47 35L33 49", "7D7690", 9)))
piece(
    "button_plus",
    56,
    56,
    knob(56, "green", line("M28 15V37M17 26H39", "2F7F3C", 13) + line("M28 15V37M17 26H39", "FFF", 7)),
)
piece("button_minus", 56, 56, knob(56, "red", line("M17 26H39", "A6342E", 13) + line("M17 26H39", "FFF", 7)))
piece(
    "button_info",
    56,
    56,
    knob(56, "blue", line("M28 14v.1M28 26V38", "2A61A3", 13) + line("M28 14v.1M28 26V38", "FFF", 7.5)),
)
piece("switch_knob", 56, 56, knob(56, "green"))
piece("switch_back", 120, 64, rect(2, 2, 116, 60, 30, "6A4A5E", 4) + rect(18, 5, 84, 12, 6, "000", o=0.2))

# Frames
for color in "teal", "grey", "green", "blue", "purple", "orange":
    light, dark, lip = COLORS[color]
    tail = path("M78 30H4L28 66L4 102H78Z", lip, 4) + path("M44 86L78 102V80Z", INK, 4)
    piece(
        "ribbon_" + color,
        220,
        106,
        tail
        + moved("translate(220 0) scale(-1 1)", tail)
        + rect(44, 2, 132, 86, 16, lip, 4)
        + rect(47, 5, 126, 73, 13, down(light, dark))
        + rect(58, 10, 104, 14, 7, "FFF", o=0.3),
    )
piece(
    "footer",
    48,
    120,
    rect(0, 0, 48, 16, 0, down("332152/0", "332152/.35"))
    + rect(0, 16, 48, 104, 0, INK)
    + rect(0, 21, 48, 99, 0, "EDBE85")
    + rect(0, 28, 48, 92, 0, down("D9A066", "C58A52")),
)
piece("page", 120, 120, rect(2.5, 2.5, 115, 115, 30, "E6C48F", 5) + rect(5, 5, 110, 101, 27, "FFF4DB"))
piece("soft_shadow", 160, 160, rect(28, 28, 104, 104, 36, "24143A", o=0.55, blur=12))
piece(
    "tab_on",
    96,
    96,
    path("M2.5 96V28Q2.5 2.5 28 2.5H68Q93.5 2.5 93.5 28V96", down("FFFFFF", "FFF4DB@.6", "FFF4DB"), 5)
    + rect(5, 88, 86, 8, 0, "FFF4DB"),
)
piece(
    "tab_off",
    96,
    96,
    path("M2.5 93.5V38Q2.5 14.5 26 14.5H70Q93.5 14.5 93.5 38V93.5Z", down("E2AE72", "C58A52@.7", "9A6238"), 5)
    + line("M22 22H74", "F5D3A0", 4),
)
piece(
    "inset",
    96,
    96,
    rect(0, 0, 96, 96, 24, "FFFDF4") + rect(0, 0, 96, 93, 24, "D6B27C") + rect(0, 6, 96, 87, 23, "F0D9AB"),
)
piece(
    "inset_dark",
    96,
    96,
    rect(0, 0, 96, 96, 24, "3A1F35", o=0.42)
    + path("M0 24Q0 0 24 0H72Q96 0 96 24V30Q96 7 72 7H24Q0 7 0 30Z", "3A1F35", o=0.3),
)
piece(
    "name_plate",
    96,
    52,
    rect(2, 2, 92, 48, 14, "7B4B32", 4)
    + rect(4, 4, 88, 38, 12, down("CF925A", "B97A47"))
    + disc(15, 24, 3.5, "7B4B32")
    + disc(81, 24, 3.5, "7B4B32"),
)
piece(
    "shelf",
    120,
    84,
    rect(10, 44, 100, 26, 8, "24143A", o=0.4, blur=6)
    + path("M16 2H104L118 26H2Z", down("C58A52", "F0C48D"), 4)
    + rect(2, 24, 116, 30, 7, down("D9A066", "A5683C"), 4)
    + line("M10 30H110", "F5D3A0", 3)
    + disc(18, 41, 3.5, "7B4B32")
    + disc(102, 41, 3.5, "7B4B32"),
)
piece(
    "board_frame",
    140,
    140,
    path("M31 31H109V109H31Z", "none", 14, "3A1F35", o=0.22)
    + rect(15, 15, 110, 110, 18, "none", 29)
    + rect(15, 15, 110, 110, 18, "none", 20, "A5683C")
    + rect(15, 13, 110, 110, 18, "none", 14, "D9A066")
    + "".join(disc(x, y, 4.5, "7B4B32") for x in (20, 120) for y in (19, 119)),
)
piece("rule", 48, 6, rect(0, 2, 48, 4, 2, "FFF") + rect(0, 0, 48, 4, 2, "DDBE8C"))


# Rows and cells
def tile(face, lip, edge, width=3):
    return rect(2, 2, 92, 92, 22, lip, width, edge) + rect(
        2 + width / 2, 2 + width / 2, 92 - width, 85 - width, 20.5, face
    )


LOOKS = dict(
    row=(down("FFFFFF", "FFFBEF@.3", "FFFBEF"), "EBD2A4", "C39A68"),
    row_done=(down("F4FFE0", "E1F7BB@.3", "E1F7BB"), "A4D65E", "4F9E45"),
    row_mine=(down("FFF9D6", "FFEB9E@.3", "FFEB9E"), "FFC843", "D9822B", 4),
    row_event=(down("F8F0FF", "E9D9FF@.3", "E9D9FF"), "C6A3F0", "8F6AC8"),
    row_locked=("E2D9D3", "C9BDBB", "A99BA0"),
    cell=(down("FFFFFF", "FFF3D8"), "EBD2A4", "C39A68"),
    cell_missing=(down("FFF3EE", "FFD3C7"), "FFA08E", "E5533D"),
    cell_locked=(down("D5CDD6", "C2B9C8"), "A79DB3", "8A809A"),
    cell_selected=(down("FFFBDD", "FFE27A"), "FFB92E", INK, 4),
)
for name, look in LOOKS.items():
    piece(name, 96, 96, tile(*look))
piece("stage", 96, 96, rect(0, 0, 96, 96, 18, "C8C8C8") + rect(0, 5, 96, 91, 18, down("F0F0F0", "FFFFFF")))
piece("cell_glow", 140, 140, rect(14, 14, 112, 112, 32, "FFD23F", blur=6) + rect(15, 15, 110, 110, 29, "FFF"))
piece("cell_empty", 96, 96, rect(3, 3, 90, 90, 22, "FFF", o=0.25) + rect(3, 3, 90, 90, 22, "none", 5, "FFF", o=0.85))
for name, color in dict(
    count=("6A4A5E", "5A3A4F"), count_missing=COLORS["red"][:2], count_enough=("7BCB52", "43A043")
).items():
    piece(name, 60, 40, rect(2, 2, 56, 36, 18, down(*color), 4))
piece("pill", 72, 48, rect(2, 2, 68, 44, 22, "5A3A4F", 4) + rect(14, 5, 44, 10, 5, "000", o=0.18))
piece("pill_light", 72, 48, rect(0, 0, 72, 48, 24, "D6B27C") + rect(0, 4, 72, 44, 22, "F0D9AB"))
piece(
    "tag",
    80,
    44,
    path("M10 2H78L68 22L78 42H10Q2 42 2 34V10Q2 2 10 2Z", down(*COLORS["red"][:2]), 4)
    + line("M11 9H64", "FFF", 4, o=0.4),
)
for color in "blue", "purple", "red":
    piece(
        "bar_" + color,
        48,
        24,
        rect(0, 0, 48, 24, 12, down(*COLORS[color][:2])) + rect(9.6, 3.8, 28.8, 5.8, 2.9, "FFF", o=0.5),
    )
piece("disc", 104, 104, disc(52, 52, 49.5, "E6C48F", 5) + disc(52, 49.5, 47, down("FFFFFF", "FFE9BE")))
piece("page_dot", 24, 24, disc(12, 12, 10, "FFF", 4))


# Badges and bubbles
def badge(color, mark):
    return disc(26, 26, 23, "FFF", 4) + disc(26, 26, 17.5, down(*COLORS[color][:2])) + mark


piece("badge", 60, 52, rect(3, 3, 54, 46, 23, "FFF", 4) + rect(8.5, 8.5, 43, 35, 17.5, down(*COLORS["red"][:2])))
piece("badge_alert", 52, 52, badge("red", line("M26 16V27M26 36v.1", "FFF", 6.5)))
piece(
    "badge_done",
    52,
    52,
    badge("green", line("M17 27L24 33L35 19", "2F7F3C", 9) + line("M17 27L24 33L35 19", "FFF", 5.5)),
)
piece(
    "badge_upgrade",
    56,
    60,
    path("M28 4L52 30H39V55H17V30H4Z", down(*COLORS["green"][:2]), 5) + line("M27 14L17 25", "FFF", 4, o=0.6),
)
piece("badge_off", 72, 72, sign("M12 60L60 12", 9, "E5533D"))
piece("speech", 120, 120, rect(2.5, 2.5, 115, 115, 30, "DCD3EA", 5) + rect(5, 5, 110, 102, 27, "FFF"))
piece(
    "speech_tail",
    56,
    44,
    path("M5 12.5L28 40L51 12.5Z", "DCD3EA", 5)
    + path("M0 0H56V10H49.5L28 35.5L6.5 10H0Z", "DCD3EA")
    + path("M4 0H52L28 27Z", "FFF"),
)
piece("speech_tail_side", 36, 56, path("M29.5 5L4 28L29.5 51Z", "FFF", 5) + path("M36 4L8 28L36 52Z", "FFF"))
piece("speech_tail_up", 56, 36, path("M5 29.5L28 4L51 29.5Z", "FFF", 5) + path("M4 36L28 8L52 36Z", "FFF"))
piece("tooltip", 96, 96, rect(2, 2, 92, 92, 22, INK, 4, "FFF1D6"))
piece("tooltip_tail", 44, 28, path("M3 4L22 25L41 4Z", INK, 4, "FFF1D6") + path("M0 0H44V2H40L22 22L4 2H0Z", INK))
DROP = "M64 145L45 121.5A60 60 0 1 1 83 121.5Z"
for name, face, lip in ("bubble_plain", down("FFFFFF", "F4EEFA"), "DCD3EA"), (
    "bubble_ready",
    radial("FFFFFF@.35", "FFE27A"),
    "FFB92E",
):
    piece(name, 128, 150, path(DROP, lip, 5) + disc(64, 62, 53, face) + line("M26 44Q34 24 54 19", "FFF", 6))

# HUD
for name, color in ("hud_tile", "blue"), ("hud_tile_gold", "gold"):
    light, dark, lip = COLORS[color]
    piece(
        name,
        104,
        108,
        rect(4, 10, 96, 97, 32, "24143A", o=0.25)
        + rect(2, 2, 100, 99, 32, "E6C48F", 4)
        + rect(4, 4, 96, 88, 30, down("FFFFFF", "FFF1D6"))
        + rect(11, 11, 82, 75, 24, lip)
        + rect(11, 15, 82, 71, 24, down(dark, light)),
    )
piece(
    "hud_counter",
    96,
    64,
    rect(3, 8, 90, 55, 27, "24143A", o=0.25)
    + rect(2, 2, 92, 56, 28, "E6C48F", 4)
    + rect(4, 4, 88, 46, 23, down("FFFFFF", "FFF1D6")),
)
LEVEL = star(68, 72, 54, 33)
piece("level_back", 136, 136, path(LEVEL, INK, 26) + path(LEVEL, "FFF", 17, "FFF") + path(LEVEL, "B9772F", 7, "B9772F"))
piece(
    "level_fill",
    136,
    136,
    path(LEVEL, "FFCB45", 7, "FFCB45") + inside(path(LEVEL, "FFF"), oval(68, 46, 60, 34, "FFE68C")),
)
for name, (a, b, c) in dict(star_on=COLORS["gold"], star_off=("BFB3BC", "A497A8", "A497A8")).items():
    piece(
        name,
        72,
        72,
        path(star(36, 39, 28, 16), INK, 14)
        + path(star(36, 39, 28, 16), c, 6, c)
        + path(star(36, 37, 26, 15), down(a, b), 4, down(a, b)),
    )
piece("portrait_back", 104, 104, rect(4, 4, 96, 96, 24, down("FFFFFF", "CFCFCF")))
piece("portrait_frame", 104, 104, rect(7, 7, 90, 90, 22, "none", 13) + rect(7.5, 7.5, 89, 89, 21.5, "none", 6, "FFF"))
for tier, (light, dark, lip) in TIERS.items():
    piece("rank_" + tier, 80, 80, path(star(40, 40, 37, 31, 12), down(light, dark), 4) + disc(40, 40, 25, dark, 3, lip))
    piece(
        "bag_" + tier,
        112,
        96,
        sign("M38 34Q38 8 56 8T74 34", 5, "B97A47")
        + rect(4, 28, 104, 63, 28, lip, 5)
        + rect(6.5, 30.5, 99, 50, 24, down(light, dark))
        + rect(30, 28, 11, 63, 2, "B97A47", 3)
        + rect(71, 28, 11, 63, 2, "B97A47", 3)
        + path(star(56, 59, 11, 5.5), "FFF", 2, "FFF")
        + line("M14 50Q16 40 24 38", "FFF", 4, o=0.6),
    )


# Order notes
def note(top, bottom, fold, pin, edge=0):
    sheet = "M22 22H198Q206 22 206 30V164L174 196H22Q14 196 14 188V30Q14 22 22 22Z"
    return (
        (
            path(sheet, "FFD23F", 20, "FFD23F", blur=3) + path(sheet, "FFF", 16, "FFF")
            if edge
            else moved("translate(5 8)", path(sheet, "3A1F35", o=0.4, blur=3))
        )
        + path(sheet, down(top, bottom), 4)
        + path("M206 164H182Q174 164 174 172V196Z", fold, 4)
        + oval(115, 33, 14, 9, "3A1F35", o=0.25)
        + disc(110, 21, 14, down(*COLORS[pin][:2]), 4)
        + disc(106, 16, 4, "FFF", o=0.7)
    )


piece("note", 220, 212, note("FFFFFF", "FFF1D6", "E6C48F", "red"))
piece("note_selected", 220, 212, note("FFFBDD", "FFE27A", "FFB92E", "red", 1))
piece("note_event", 220, 212, note("F8F0FF", "D9C0FA", "B38FE3", "gold"))
piece("note_event_selected", 220, 212, note("F8F0FF", "D9C0FA", "B38FE3", "gold", 1))
piece("note_waiting", 220, 212, note("E4DEE2", "C9C0CC", "A79DB3", "grey"))
piece(
    "note_more",
    220,
    212,
    rect(17, 24, 186, 170, 16, "3A1F35", o=0.25) + rect(17, 24, 186, 170, 16, "none", 5, "FFF1D6", dash="14 13"),
)

# Cards: the face is grey, to be tinted by rarity; the film lies over it.
FACE = rect(2.5, 2.5, 171, 235, 20, "FFF")
piece(
    "card_face",
    176,
    240,
    rect(2.5, 2.5, 171, 235, 20, down("F2F2F2", "C4C4C4")) + inside(FACE, rays(88, 104, 200, 12, "FFF", o=0.5)),
)
piece(
    "card_face_diamond",
    176,
    240,
    rect(2.5, 2.5, 171, 235, 20, down("F2F2F2", "CFCFCF"))
    + inside(
        FACE,
        "".join(
            path(f"M{x * 44 + 22} {y * 60}l22 30l-22 30l-22 -30Z", "FFF", o=0.7) for x in range(4) for y in range(4)
        ),
    ),
)
piece(
    "card_film",
    176,
    240,
    oval(88, 108, 78, 78, radial("FFFFFF/.75", "FFFFFF/0"))
    + path("M8 44V24Q8 8 24 8H152Q168 8 168 24V44Z", "3A1F35", o=0.22)
    + rect(7, 7, 162, 226, 16, "none", 6, "FFF")
    + rect(2.5, 2.5, 171, 235, 20, "none", 5),
)

# Bursts
piece(
    "burst_rays",
    512,
    512,
    rays(
        256,
        256,
        256,
        14,
        radial("FFFFFF/.9@.1", "FFFFFF/0", at='gradientUnits="userSpaceOnUse" cx="256" cy="256" r="250"'),
    )
    + disc(256, 256, 36, radial("FFFFFF", "FFFFFF/.9@.4", "FFFFFF/0")),
)
piece("burst_glow", 192, 192, disc(96, 96, 96, radial("FFFFFF", "FFFFFF/.5@.4", "FFFFFF/.12@.75", "FFFFFF/0")))
piece(
    "burst_sparkle",
    64,
    64,
    disc(32, 32, 22, radial("FFFFFF/.7", "FFFFFF/0"))
    + path("M32 1Q35 29 63 32Q35 35 32 63Q29 35 1 32Q29 29 32 1Z", "FFF"),
)
piece("confetti_strip", 24, 14, rect(0, 0, 24, 14, 3, "FFF"))
piece("confetti_dot", 16, 16, disc(8, 8, 8, "FFF"))


def ribbon(front, back):
    """Short and wide, and hardly bent: no letter."""
    return path("M30 9Q40 16 50 8L54 17Q41 27 27 18Z", back) + path("M2 13Q16 -3 33 9L28 19Q16 10 6 23Z", front)


piece("confetti_ribbon", 56, 26, ribbon("FFF", "C2BCD2"))
dice = random.Random(4)
piece(
    "burst_confetti",
    490,
    380,
    "".join(
        moved(
            f"translate({245 + r * 225 * math.cos(n * 2.4):.0f} {190 + r * 170 * math.sin(n * 2.4):.0f}) rotate({dice.randrange(180)})",
            (
                rect(-7, -4, 14, 8, 2, color),
                disc(0, 0, 4.5, color),
                moved("scale(.5) translate(-28 -12)", ribbon(color, back)),
            )[n % 3],
        )
        for n in range(24)
        for r, (color, back) in [
            (
                dice.uniform(0.55, 1),
                dice.choice(
                    (
                        ("FFCB45", "C99A2E"),
                        ("F48FB1", "C26F8C"),
                        ("7CC8F5", "5E9BC9"),
                        ("9BE05B", "76AE42"),
                        ("B98AF0", "8C66BC"),
                        ("FF8C7A", "C96B5C"),
                    )
                ),
            )
        ]
    ),
)
