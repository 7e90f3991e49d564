"""An icon for each level of the grow room's machines, drawn from their puppets. Run tools/puppet first."""
import sys
from sprites import CONTENT, PROJECT, Image, cropped, fitted, save

sys.path.insert(0, str(PROJECT / "tools"))
from puppets.description import read
from puppets.look import draw
from puppets.motion import Motion, Stage
from puppets.pictures import Pictures


def icon(name, description, animation, top=0):
    """`top`: so many points of cord are left out."""
    figure = read(CONTENT / "puppets", description)
    pictures = Pictures(figure).by_part()
    frame = Stage(figure, Motion(figure, figure.animations[animation]), pictures).frames()[0]
    shot = cropped(draw(figure, pictures, frame, (800, 800), (400, 400), ground=(0, 0, 0, 0)))
    shot, whole = fitted(cropped(shot.crop((0, top, *shot.size))), 118), Image.new("RGBA", (128, 128))
    whole.alpha_composite(shot, ((128 - shot.width) // 2, (128 - shot.height) // 2))
    save("upgrades", name, whole)


for level in range(1, 7):
    icon(f"GrowLight{level}Icon", "growLights", f"Light{level}On", top=56)
    icon(f"Generator{level}Icon", "generators", f"Generator{level}Idle")
for level in range(1, 6):
    icon(f"WaterPump{level}Icon", f"waterPump{level}", "Fill70")
