"""The icons that come from the emoji set as they are."""
from svg import Atlas

SAME_NAME = """bread egg croissant star key trophy hammer wrench gear fire scissors bucket basket broom mushroom crown
               backpack magnet butterfly seedling plus butter pizza""".split()
RENAMED = dict(
    cheese="cheese-wedge",
    milk="glass-of-milk",
    honey="honey-pot",
    heart="red-heart",
    lock="locked",
    gift="wrapped-gift",
    water="droplet",
    power="high-voltage",
    clock="alarm-clock",
    clover="four-leaf-clover",
    phone="mobile-phone",
    mail="envelope",
    cart="shopping-cart",
    medal="sports-medal",
    bug="beetle",
    bee="honeybee",
    poop="pile-of-poo",
    map="world-map",
    chart="chart-increasing",
    speaker="speaker-high-volume",
    magnifier="magnifying-glass-tilted-left",
    check="check-mark-button",
    cross="cross-mark",
    camera="movie-camera",
    cake="birthday-cake",
    good_idea="light-bulb",
    GuanoRewardIcon="pile-of-poo",
    StashIcon="basket",
)

for name, emoji in ({name: name for name in SAME_NAME} | RENAMED).items():
    Atlas("icons").emoji(name, emoji)
