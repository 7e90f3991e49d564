"""Land for sale: its sign on the map, and its picture in dialogs."""
from iso import *
from scenery import hedge, roundtree, spruce


def moved(model, x, y, z=0, scale=1):
    before = set(bpy.context.scene.objects)
    model()
    holder = bpy.data.objects.new('e', None)
    bpy.context.collection.objects.link(holder)
    holder.location, holder.scale = (x, y, z), (scale,) * 3
    for o in set(bpy.context.scene.objects) - before - {holder}:
        o.parent = holder


def sale_sign():
    """A coin on a board that faces the player."""
    before = set(bpy.context.scene.objects)
    for x in (-.42, .3):
        box(x, 0, 0, .12, .1, 1.3, 'darkwood', .025)
    box(-.58, -.08, .52, 1.16, .09, .74, 'wood', .04)
    box(-.5, -.11, .6, 1, .05, .58, 'cream', .025)
    cyl(0, -.13, .89, .24, .05, 'orange', rot=(90, 0, 0))
    cyl(0, -.16, .89, .18, .03, 'yellow', rot=(90, 0, 0))
    box(-.03, -.2, .78, .06, .04, .22, 'orange', .015)
    ball(-.44, -.14, .06, .13, 'green', lump=.03)
    ball(.46, -.1, .05, .1, 'leaf', lump=.03)
    holder = bpy.data.objects.new('e', None)
    bpy.context.collection.objects.link(holder)
    holder.location, holder.rotation_euler = (.5, .5, 0), (0, 0, math.radians(25))
    for o in set(bpy.context.scene.objects) - before - {holder}:
        o.parent = holder


def meadow():
    box(0, 0, -.34, 2.8, 2.8, .26, 'soil', .1)
    box(-.04, -.04, -.12, 2.88, 2.88, .14, 'grass', .06)
    moved(lambda: roundtree('6CC557', 'green'), -.05, .9, scale=.9)
    moved(spruce, 1.3, 1.9, scale=.9)
    moved(lambda: hedge('6CC557', 'red', 3), 1.9, 1.45, scale=.9)
    before = set(bpy.context.scene.objects)
    sale_sign()
    for o in set(bpy.context.scene.objects) - before:
        if not o.parent:
            o.location += Vector((1.15, .3, 0))


map_sprite('scenery', 'saleSign', sale_sign, 1, 1, 1.5)
icon_sprite('land', 'landForSale', meadow, MAP, size=280)
