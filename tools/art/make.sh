#!/bin/sh
# make.sh: builds the whole pack into build/ (run in an empty work folder; needs the packages named in the notes)
set -e
K=$(cd "$(dirname "$0")" && pwd); N=node_modules; mkdir -p build/render build/font build/atlas
export SPP=${SPP:-96} OUT="$PWD/build/render" TFONT="$PWD/$N/@expo-google-fonts/fredoka/700Bold/Fredoka_700Bold.ttf"
SF=${SF:-/usr/share/sounds/sf3/FluidR3Mono_GM.sf3}
PY=${PY:-/usr/bin/python3}          # Debian's own, which sees python3-pil and python3-numpy
blender -b -noaudio --python-exit-code 1 --python "$K/buildings.py" -- $ONLY > build/render.log
blender -b -noaudio --python-exit-code 1 --python "$K/props.py" -- $ONLY >> build/render.log
OUT="$OUT/scenery" blender -b -noaudio --python-exit-code 1 --python "$K/scenery.py" -- $ONLY >> build/render.log
OUT="$OUT/icons" blender -b -noaudio --python-exit-code 1 --python "$K/icons.py" -- $ONLY >> build/render.log
OUT="$OUT/characters" blender -b -noaudio --python-exit-code 1 --python "$K/portraits.py" -- $ONLY >> build/render.log
OUT="$OUT/hosts" blender -b -noaudio --python-exit-code 1 --python "$K/hosts.py" -- $ONLY >> build/render.log
$PY "$K/dialogs.py" build/render/hosts build/atlas
OUT="$OUT/title" blender -b -noaudio --python-exit-code 1 --python "$K/title.py" -- >> build/render.log  # for embedded.py
$PY "$K/ui.py" build/ui
node "$K/icons.mjs" $N/@iconify-json/fluent-emoji/icons.json 192 build/icons $(cat "$K/icons.txt")
for f in build/icons/*.svg; do rsvg-convert "$f" -o "${f%.svg}.png"; done
$PY "$K/bmfont.py" "$TFONT" font 44 4 build/font
$PY "$K/bmfont.py" "$TFONT" plain 36 0 build/font
$PY "$K/sound.py" "$SF" build/sounds
$PY "$K/finish.py" map build/atlas build/render bakery dairy mill pasture garage busstop dispensary workshop storage jobboard trailer growop \
  van pine tree apple rock stump weeds flowers lamp fountain gnome bench crate chest chestopen tgrass0 tgrass tpath tsoil twater
$PY "$K/anchors.py" build/atlas/map.xml > build/atlas/map.anchors.json
$PY "$K/finish.py" scenery build/atlas build/render/scenery $(cd build/render/scenery && ls | sed 's/\.png$//')
$PY "$K/anchors.py" build/atlas/scenery.xml > build/atlas/scenery.anchors.json
$PY "$K/ground.py" "$K/../../content" build/atlas  # with the sprites that the content has
P=build/render/icons/plain G=build/render/icons/goods I=build/icons
$PY "$K/badges.py" build/render/icons/upgrades \
  bakeryLvl1Icon=$P/bakery.png+$I/bread.png bakeryLvl2Icon=$P/bakery.png+$I/croissant.png bakeryLvl3Icon=$P/bakery.png+$I/pizza.png bakeryLvl4Icon=$P/bakery.png+$I/cake.png \
  millLvl1Icon=$P/mill.png+$G/flour.png millLvl2Icon=$P/mill.png+$G/cow_muesli.png millLvl3Icon=$P/mill.png+$G/flower_oil.png millLvl4Icon=$P/mill.png+$G/drama_sauce.png \
  dairyLvl1Icon=$P/dairy.png+$I/butter.png dairyLvl2Icon=$P/dairy.png+$I/cheese.png dairyLvl3Icon=$P/dairy.png+$G/ice_cream.png \
  pastureLvl1Icon=$P/pasture.png+$I/milk.png pastureLvl2Icon=$P/pasture.png+$I/egg.png pastureLvl3Icon=$P/pasture.png+$I/honey.png
$PY "$K/atlas.py" icons build/atlas 128 $I/*.png $G/*.png
$PY "$K/atlas.py" upgrades build/atlas 128 build/render/icons/upgrades/*.png
$PY "$K/atlas.py" characters build/atlas 240 build/render/characters/*.png
$PY "$K/atlas.py" ui build/atlas 0 build/ui/*.png
$PY "$K/hud.py" build/hud
$PY "$K/atlas.py" hud build/atlas 0 build/hud/*.png
$PY "$K/finish.py" growroom build/atlas build/render plant0 plant1 plant2 plant3 plant4 plant5 potgem light1 light2 pump generator can worker worker2 raccoon coin gem
