"""The icons of quest conditions that are no item, plant or building."""
from svg import *

icon = Atlas('conditions')

for name, emoji in dict(QuestIcon='scroll', HarvestTool='scissors', SpiderMiteTool='spider', GizmoIcon='gear', TrashIcon='wastebasket',
                        HappinessMeterSmile='smiling-face-with-smiling-eyes', Raccoon='raccoon', SlackerIcon='sleeping-face',
                        ButtonBoot='hiking-boot', ResupplyButton='toolbox', DeruvadazeButton='newspaper', televisionIcon='television',
                        RedOrovButton='green-book').items():
    icon.emoji(name, emoji)

for name, sprite in dict(CoinsPack1='pack_coins1', PremiumbucksPack1='pack_gems1', WaterTool='can', MysteryBox='crate', van4Icon='VanIcon',
                         StorageButton='StorageLvl1Icon', GarageIcon='garage').items():
    icon(name, 128, 128, stand(sprite, 64, 124, 120))


def signpost(picture):
    return (rect(57, 70, 14, 54, 5, '7B4B32') + rect(10, 8, 108, 82, 14, down('CF925A', 'B97A47'))
            + rect(18, 16, 92, 66, 9, 'FFF1D6') + stand(picture, 64, 78, 58))


def trophy(light, dark):
    handles = line('M34 26H16Q12 62 42 64M94 26H112Q116 62 86 64', dark, 9)
    cup = path('M30 12H98V44Q98 80 64 82Q30 80 30 44Z', across(light, dark)) + rect(38, 20, 9, 36, 4, 'FFF', o=.45)
    foot = rect(56, 78, 16, 24, 3, dark) + rect(36, 100, 56, 20, 6, '7B4B32') + rect(50, 106, 28, 8, 3, light)
    return handles + foot + cup + path(star(66, 44, 18, 8), 'FFF', o=.85)


icon('SeedPacket', 128, 128, rect(22, 6, 84, 116, 10, down('F7DDB0', 'EBCF97')) + rect(22, 6, 84, 22, 10, 'F79A3B')
     + disc(64, 74, 34, 'FFF1D6') + stand('seedling', 64, 100, 54))
icon('GuanoTool', 128, 128, path('M34 12Q64 22 94 12L90 32Q116 70 106 112Q64 126 22 112Q12 70 38 32Z', down('EBCF97', 'CF925A'))
     + line('M38 32Q64 40 90 32', '7B4B32', 6) + stand('poop', 64, 108, 58))
icon('HitchSignIcon', 128, 128, signpost(':thumbs-up'))
icon('PopSignLgIcon', 128, 128, signpost(':busts-in-silhouette'))
icon('LandIcon', 128, 128, path('M4 84L64 114L124 84V94L64 124L4 94Z', '8A5A3C') + path('M64 54L124 84L64 114L4 84Z', '8CC95A')
     + stand('pine', 44, 90, 78) + stand(':triangular-flag', 90, 92, 52))
for tier, colors in dict(Bronze=('F0A868', 'B5683A'), Silver=('EEF2F7', '9DA6B8'), Gold=('FFE07A', 'F0A02B'), Emerald=('7FE3B0', '1F9E6E')).items():
    icon(f'Trophy{tier}_Icon', 128, 128, trophy(*colors))
