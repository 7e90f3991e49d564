#include "app/DemoScene.h"

#include "device/Image.h"
#include "stage/Filter.h"
#include "stage/FrameClock.h"
#include "stage/Image.h"
#include "stage/text/BitmapFont.h"
#include "stage/text/Label.h"
#include "stage/TextureAtlas.h"
#include "stage/Tween.h"

#include <cmath>

using namespace stage;

namespace {

const std::string textures = "assets/textures/mobile/";

} // namespace

DemoScene::DemoScene(device::Device& device, Ref<Display> display) : _device(device), _display(std::move(display)) {}

void DemoScene::onConstruct()
{
    for (const char* atlas : {"growroom", "icons", "ui"})
        loadAtlas(atlas);
    _font = loadFont("font");
    for (const char* sound : {"tap", "coin", "harvest", "levelup"}) {
        const std::string file = concat({"assets/sounds/", sound, ".mp3"});
        _sounds[sound] = make<device::Sound>(_device.resources->read(file), file);
    }
    makeControls();
    FarmMap::open(
        {this, [this](const Ref<FarmMap>& map) { map->setOnTileTapped(method<&DemoScene::onTileTapped>(this)); }});
}

void DemoScene::loadAtlas(const std::string& name)
{
    const std::string file = textures + name + ".png";
    auto texture = make<Texture>(device::decodeImage(_device.resources->read(file), file));
    const TextureAtlas atlas(texture, _device.resources->read(textures + name + ".xml"));
    for (const std::string& part : atlas.getNames())
        _pictures[name == "icons" ? "icon " + part : part] = atlas.getTexture(part);
}

Ref<BitmapFont> DemoScene::loadFont(const std::string& name)
{
    const std::string file = textures + "ui/" + name + ".png";
    auto texture = make<Texture>(device::decodeImage(_device.resources->read(file), file));
    return make<BitmapFont>(texture, _device.resources->read(textures + "ui/" + name + ".xml"));
}

Ref<Texture> DemoScene::picture(const std::string& name) const
{
    const auto found = _pictures.find(name);
    if (found == _pictures.end())
        throw Error("There is no picture \"", name, "\".");
    return found->second;
}

Ref<Image> DemoScene::add(const Ref<Container>& parent, const std::string& name, double x, double y, double width)
{
    auto image = make<Image>(picture(name));
    if (width > 0)
        image->setScale(width / image->width());
    image->setX(x);
    image->setY(y);
    parent->addChild(image);
    return image;
}

void DemoScene::onTileTapped(corvex::IsometricTile& tile, Point where)
{
    const bool isBuilding = tile.isoBounds().width > 1 && tile.tileData()->testIntersection();
    if (isBuilding)
        earn(25, where);
    else
        play("tap");
}

Ref<Label> DemoScene::makeText(
    const std::string& text, const Ref<BitmapFont>& font, double size, Color color, const Rectangle& box) const
{
    auto label = make<Label>(box.width, box.height, text, font, size, color);
    label->setX(box.x);
    label->setY(box.y);
    return label;
}

void DemoScene::makeControls()
{
    add(this, "icon star", 10, 6, 110);
    addChild(makeText("7", _font, 44, white, {10, 14, 110, 90}));
    _coinText = addCounter("coin", 150, 190, numberOfCoins());
    addCounter("gem", 375, 150, "35");

    const Ref<Container> settings = addButton("btn_blue", 710, 14, 76, 76);
    add(settings, "icon gear", 13, 8, 50);
    const char* const buttons[][2] = {
        {"btn_red", "icon cart"}, {"btn_blue", "icon map"}, {"btn_blue", "icon trophy"}, {"btn_blue", "icon phone"}};
    double x = 18;
    for (const auto& [color, icon] : buttons) {
        add(addButton(color, x, 1148, 116, 116), icon, 19, 12, 78);
        x += 130;
    }

    const Ref<Container> visit = addButton("btn_green", 552, 1156, 230, 100);
    visit->addChild(makeText("Visit", _font, 44, white, {0, 0, 230, 88}));
    auto glow = make<GlowFilter>(0xFFF6A0, 1.5, 4);
    visit->setFilter(glow);
    auto pulse = make<Tween>(glow, 0.9, "easeInOut");
    pulse->animate<&GlowFilter::blur, &GlowFilter::setBlur>(34);
    pulse->setRepeat(Tween::Repeat::backAndForth);
    _display->frameClock()->add(own(pulse));
}

Ref<Container> DemoScene::addButton(const std::string& color, double x, double y, double width, double height)
{
    auto button = make<Container>();
    const Ref<Image> face = add(button, color, 0, 0);
    face->setScaleGrid(Rectangle{26, 26, face->width() - 52, face->height() - 52});
    face->setWidth(width);
    face->setHeight(height);
    button->alignPivot();
    button->setX(x + width / 2);
    button->setY(y + height / 2);
    button->setUsesHandCursor(true);
    button->listen(TouchEvent::touched,
        {this, [this, raw = button.get()](Event& event) {
             const Ref<Touch> touch = static_cast<TouchEvent&>(event).touch(*raw);
             if (touch && touch->phase() == TouchPhase::began)
                 play("tap");
             raw->setScale(
                 touch && touch->phase() != TouchPhase::ended && touch->phase() != TouchPhase::hover ? 0.92 : 1);
         }});
    addChild(button);
    return button;
}

Ref<Label> DemoScene::addCounter(const std::string& icon, double x, double width, const std::string& text)
{
    const Ref<Image> back = add(this, "bar_back", x + 20, 22);
    back->setScaleGrid(Rectangle{17, 17, back->width() - 34, 2});
    back->setWidth(width);
    back->setHeight(44);
    add(this, icon, x, 14, 60);
    const Ref<Label> label = makeText(text, _font, 40, white, {x + 56, 20, width - 40, 44});
    addChild(label);
    return label;
}

std::string DemoScene::numberOfCoins() const
{
    return concat({_coins / 1000, ",", std::to_string(1000 + _coins % 1000).substr(1)});
}

void DemoScene::earn(int coins, Point from)
{
    _coins += coins;
    _coinText->setText(numberOfCoins());
    play("coin");

    const Ref<Label> text = makeText(concat({"+", coins}), _font, 44, 0xFFE078, {from.x - 60, from.y - 60, 120, 60});
    addChild(text);
    auto rise = make<Tween>(text, 1, "easeOut");
    rise->moveTo(text->x(), text->y() - 110);
    rise->fadeTo(0);
    rise->setOnComplete({text, [raw = text.get()] { raw->removeFromParent(Then::dispose); }});
    _display->frameClock()->add(own(rise));
}

void DemoScene::play(const std::string& sound)
{
    _device.sound->play(_sounds[sound]);
}
