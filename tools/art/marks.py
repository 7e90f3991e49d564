"""Icons with an outline, which lie on buttons, bars and the world."""
from svg import *

piece = Atlas("marks")

FACETS = (
    ("M70 30H150L128 92H14Z", "8FF5E0"),
    ("M150 30H230L286 92H172Z", "3FD0BD"),
    ("M150 30L200 92H100Z", "D2FFF3"),
    ("M14 92H100L150 236Z", "45D6BE"),
    ("M100 92H200L150 236Z", "6FEBD2"),
    ("M200 92H286L150 236Z", "1E9C98"),
)
GEM = rasterise(
    300,
    260,
    path("M70 30H230L286 92L150 236L14 92Z", "2BB3A6", 20, "2BB3A6")
    + "".join(path(d, color, 3, color) for d, color in FACETS)
    + path(star(78, 72, 40, 8, 4), "FFF"),
)
COIN = rasterise(
    240,
    240,
    disc(120, 120, 118, "D9822B")
    + disc(120, 114, 112, down("FFEE9A", "FFB92E"))
    + disc(120, 114, 86, "D9822B")
    + oval(120, 118, 83, 81, down("EE9524", "FFB92E"))
    + clover(120, 123, 70, "C9701E")
    + clover(120, 116, 70, "FFF3B0")
    + line("M34 72Q50 36 88 22", "FFF", 10, o=0.85),
)
STORE = rasterise(
    300,
    280,
    rect(34, 90, 232, 176, 14, down("FFE9BF", "F7CF98"))
    + rect(180, 160, 62, 106, 12, "36A79A")
    + rect(56, 160, 104, 70, 12, down("7CC8F5", "D9F3FF"))
    + rect(22, 254, 256, 22, 10, "B97A47")
    + "".join(
        path(
            f"M{45 + n * 42} 30h42L{66 + n * 56} 112a28 28 0 0 1 -56 0Z",
            down(*(COLORS["red"][:2], ("FFFFFF", "FFF1D6"))[n % 2]),
        )
        for n in range(5)
    )
    + rect(36, 12, 228, 28, 12, "A6342E"),
)
VIDEO = rasterise(
    300,
    240,
    rect(10, 10, 280, 220, 56, "FFF")
    + rect(34, 34, 232, 172, 36, down(*COLORS["blue"][:2]))
    + path("M122 78L196 120L122 162Z", "FFF", 22, "FFF"),
)
NOTE = down("F9A8C6", "E2558D")
MUSIC = rasterise(
    280,
    300,
    path("M92 56L262 14V220H232V88L122 116V250H92Z", NOTE, 14, NOTE)
    + oval(72, 248, 57, 44, "E2558D")
    + oval(212, 218, 57, 44, "E2558D")
    + oval(58, 234, 18, 10, "FFF", o=0.5)
    + oval(198, 204, 18, 10, "FFF", o=0.5),
)
MEGAPHONE = rasterise(
    300,
    280,
    path("M96 196L116 262Q120 274 134 272L150 269Q162 266 159 253L144 190Z", "A6342E")
    + path("M62 104L214 32V226L62 180Z", down(*COLORS["red"][:2]))
    + path("M62 104L108 82V194L62 180Z", down("FFFFFF", "F3DCC0"))
    + rect(34, 98, 34, 88, 14, down(*COLORS["gold"][:2]))
    + oval(214, 129, 26, 98, "A6342E")
    + oval(217, 129, 15, 76, "5A1830")
    + line("M124 96L196 62", "FFF", 11, o=0.5)
    + line("M256 82L282 66M262 128H292M256 174L282 190", "FFB92E", 13),
)
PENCIL = rasterise(
    260,
    260,
    moved(
        "rotate(45 130 130)",
        rect(100, 2, 60, 40, 16, down("FFB3C8", "F06F98"))
        + rect(100, 32, 60, 24, 0, across("FFFFFF", "B9C4DC"))
        + rect(100, 56, 60, 130, 0, across("FFE27A", "FFC233@.34", "FFC233@.66", "E8962B"))
        + path("M100 186L130 252L160 186Q145 176 130 186Q115 176 100 186Z", "FFE3B8")
        + path("M119 228L130 252L141 228Z", INK),
    ),
)
FRIENDS = Image.new("RGBA", (310, 230))
for name, x in ("character_farmer_finn", 128), ("character_granny_olga", 0):
    figure = cropped(load(name))
    FRIENDS.alpha_composite(figure, (x, 230 - figure.height))

MARKS = dict(
    coin=COIN,
    gem=GEM,
    xp="xpLeaf",
    time=":stopwatch",
    lock="lock",
    karma="heart",
    trophy="trophy",
    stash="basket",
    gift="gift",
    store=STORE,
    phone="phone",
    home=":house-with-garden",
    video=VIDEO,
    water="water",
    guano="poop",
    harvest="scissors",
    mite="bug",
    wrench="wrench",
    hammer="hammer",
    crown="crown",
    sad=":slightly-frowning-face",
    content=":neutral-face",
    happy=":smiling-face-with-smiling-eyes",
    news=":newspaper",
    star="star",
    settings="gear",
    screen=":framed-picture",
    orders=":clipboard",
    van="VanIcon",
    friends=FRIENDS,
    mail=":love-letter",
    music=MUSIC,
    sound="speaker",
    language=":globe-with-meridians",
    help=":ring-buoy",
    broom="broom",
    like=":thumbs-up",
    photo=":camera",
    chat=":speech-balloon",
    place=":round-pushpin",
    dispensary="DispensaryLvl1Icon",
    plank="plank",
    gnome="DecorationIcon",
    pot="GoldenPotIcon",
    megaphone=MEGAPHONE,
    pencil=PENCIL,
    treat="cake",
)

if __name__ == "__main__":
    for name, source in MARKS.items():
        piece.sticker("mark_" + name, source)
    piece("mark_cards", 112, 112, stand("CardRare", 38, 98, 84, -16) + stand("CardLegendary", 70, 102, 90, 12))
    for name, mark in dict(CoinPriceIcon="coin", PremiumPriceIcon="gem", GuanoPriceIcon="guano").items():
        piece.sticker(name, MARKS[mark])
    Atlas("icons").sticker("RewardCoins", COIN, 128)
    Atlas("icons").sticker("RewardPremiumBucks", GEM, 128)
    Atlas("icons").sticker("RewardGuano", "poop", 128)
    Atlas("icons").sticker("RewardExperience", "xpLeaf", 128)
