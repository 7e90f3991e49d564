"""Land for sale: its sign on the map, and its picture in dialogs."""
from buildings import bush
from icons import coin
from iso import *
from scenery import hedge, roundtree, spruce


def moved(model, x, y, z=0, scale=1):
    before = set(bpy.context.scene.objects)
    model()
    holder = bpy.data.objects.new("e", None)
    bpy.context.collection.objects.link(holder)
    holder.location, holder.scale = (x, y, z), (scale,) * 3
    for o in set(bpy.context.scene.objects) - before - {holder}:
        o.parent = holder


def sale_sign():
    """A coin on a board that faces the player."""
    before = set(bpy.context.scene.objects)
    for x in (-0.42, 0.3):
        box(x, 0, 0, 0.12, 0.1, 1.3, "darkwood", 0.025)
    box(-0.58, -0.08, 0.52, 1.16, 0.09, 0.74, "wood", 0.04)
    box(-0.5, -0.11, 0.6, 1, 0.05, 0.58, "cream", 0.025)
    coin(0.01, -0.14, 0.91, 0.25)
    bush(-0.42, -0.16, 0.4)
    bush(0.42, -0.14, 0.3)
    holder = bpy.data.objects.new("e", None)
    bpy.context.collection.objects.link(holder)
    holder.location, holder.rotation_euler = (0.5, 0.5, 0), (0, 0, math.radians(25))
    for o in set(bpy.context.scene.objects) - before - {holder}:
        o.parent = holder


def meadow():
    box(0, 0, -0.34, 2.8, 2.8, 0.26, "soil", 0.1)
    box(-0.04, -0.04, -0.12, 2.88, 2.88, 0.14, "grass", 0.06)
    moved(lambda: roundtree("6CC557", "green"), -0.05, 0.9, scale=0.9)
    moved(spruce, 1.3, 1.9, scale=0.9)
    moved(lambda: hedge("6CC557", "red", 3), 1.9, 1.45, scale=0.9)
    before = set(bpy.context.scene.objects)
    sale_sign()
    for o in set(bpy.context.scene.objects) - before:
        if not o.parent:
            o.location += Vector((1.15, 0.3, 0))


map_sprite("scenery", "saleSign", sale_sign, 1, 1, 1.5)
icon_sprite("land", "landForSale", meadow, MAP, size=280)
