"""The icons of quest conditions that are no item, plant or building."""
from marks import FRIENDS
from svg import *

icon = Atlas("conditions")


def centred(name):
    """Without its shadow on the ground."""
    picture = load(name)
    solid = picture.crop(picture.getchannel("A").point(lambda alpha: 255 * (alpha > 110)).getbbox())
    return stand(solid, 64, 64 + 60 * solid.height / max(solid.size), 120)


for name, emoji in dict(
    QuestIcon="scroll",
    HarvestTool="scissors",
    SpiderMiteTool="spider",
    GizmoIcon="gear",
    TrashIcon="wastebasket",
    HappinessMeterSmile="smiling-face-with-smiling-eyes",
    Raccoon="raccoon",
    SlackerIcon="sleeping-face",
    ButtonBoot="hiking-boot",
    ResupplyButton="toolbox",
    DeruvadazeButton="newspaper",
    televisionIcon="television",
    RedOrovButton="green-book",
).items():
    icon.emoji(name, emoji)

for name, sprite in dict(
    CoinsPack1="pack_coins1",
    PremiumbucksPack1="pack_gems1",
    WaterTool="can",
    MysteryBox="crate",
    van4Icon="VanIcon",
    StorageButton="StorageLvl1Icon",
    GarageIcon="garage",
).items():
    icon(name, 128, 128, centred(sprite))


def signpost(picture):
    return (
        rect(57, 70, 14, 54, 5, "7B4B32")
        + rect(10, 8, 108, 82, 14, down("CF925A", "B97A47"))
        + rect(18, 16, 92, 66, 9, "FFF1D6")
        + stand(picture, 64, 78, 58)
    )


icon(
    "SeedPacket",
    128,
    128,
    rect(22, 6, 84, 116, 10, down("F7DDB0", "EBCF97"))
    + rect(22, 6, 84, 22, 10, "F79A3B")
    + disc(64, 74, 34, "FFF1D6")
    + stand("seedling", 64, 100, 54),
)
icon(
    "GuanoTool",
    128,
    128,
    path("M34 12Q64 22 94 12L90 32Q116 70 106 112Q64 126 22 112Q12 70 38 32Z", down("EBCF97", "CF925A"))
    + line("M38 32Q64 40 90 32", "7B4B32", 6)
    + stand("poop", 64, 108, 58),
)
icon("HitchSignIcon", 128, 128, signpost(":thumbs-up"))
icon("PopSignLgIcon", 128, 128, signpost(FRIENDS))
icon(
    "LandIcon",
    128,
    128,
    path("M4 84L64 114L124 84V94L64 124L4 94Z", "8A5A3C")
    + path("M64 54L124 84L64 114L4 84Z", "8CC95A")
    + stand("pine", 44, 90, 78)
    + stand(":triangular-flag", 90, 92, 52),
)
