"""The flags and the little scene of the settings, and the pictures of the news."""
from svg import *

piece = Atlas("settings")
cloth = rect(8, 22, 96, 68, 12, "FFF")


def flag(name, stripes):
    piece(
        name,
        112,
        112,
        inside(cloth, stripes + rect(8, 22, 96, 14, 0, "FFF", o=0.22)) + rect(8, 22, 96, 68, 12, "none", 5),
    )


crossed, upright = "M8 22L104 90M104 22L8 90", "M56 22V90M8 56H104"
flag(
    "en",
    rect(0, 0, 112, 112, 0, "3B5A8C")
    + line(crossed, "FFF", 15)
    + line(crossed, "E5533D", 6)
    + line(upright, "FFF", 23)
    + line(upright, "E5533D", 13),
)
flag("de", rect(0, 22, 112, 23, 0, "3A3344") + rect(0, 45, 112, 23, 0, "E5533D") + rect(0, 68, 112, 23, 0, "FFCB45"))


def meadow(width, height, things):
    """Sky, hills and grass in a rounded frame, with `things` on them: (sprite, x, y, size)."""
    horizon = height * 0.56
    land = (
        rect(0, 0, width, height, 0, down("7CC8F5", "D9F3FF@.6"))
        + disc(width - 96, 62, 58, "FFF6C4", o=0.6, blur=12)
        + disc(width - 96, 62, 34, "FFE27A")
        + "".join(
            oval(x + dx, y + dy, r * 1.4, r, "FFF", o=0.95)
            for x, y in ((96, 62), (width * 0.56, 44))
            for dx, dy, r in ((-32, 8, 15), (0, 0, 22), (34, 9, 14))
        )
        + oval(width * 0.2, horizon + 70, width * 0.45, 112, "7DBE6A")
        + oval(width * 0.85, horizon + 80, width * 0.45, 112, "6FB463")
        + oval(width / 2, height + 40, width * 0.9, height - horizon + 30, down("A4D65E", "8CC95A@.6"))
    )
    return inside(rect(0, 0, width, height, 26, "FFF"), land + "".join(stand(*thing) for thing in things))


piece(
    "settings_scene",
    640,
    400,
    meadow(
        640,
        400,
        [
            ("pine", 60, 290, 150),
            ("mill", 220, 340, 270),
            ("growop", 470, 340, 250),
            ("van", 350, 390, 130),
            ("gnome", 96, 376, 70),
        ],
    ),
)

page = Atlas(NEWS)
for name, things in dict(
    news_farm=[("tree", 70, 240, 140), ("mill", 210, 290, 240), ("bakery", 460, 280, 220), ("van", 330, 332, 130)],
    news_moving=[
        ("tree", 90, 250, 160),
        ("fountain", 480, 280, 170),
        ("bench", 160, 320, 120),
        ("gnome", 310, 316, 190),
        ("tutorial_hand", 384, 336, 120),
    ],
    news_neighbour=[("trailer", 130, 270, 200), ("jobboard", 510, 270, 170), ("character_zodav", 316, 340, 280)],
    news_mail=[
        ("pine", 80, 250, 160),
        ("storage", 490, 270, 200),
        (":open-mailbox-with-raised-flag", 270, 320, 220),
        (":love-letter", 400, 150, 96, 14),
    ],
).items():
    page(name, 612, 340, meadow(612, 340, things))
