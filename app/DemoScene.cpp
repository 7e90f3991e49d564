#include "app/DemoScene.h"

#include "base/Json.h"
#include "device/Image.h"
#include "stage/DragDrop.h"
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
constexpr Color ink = 0x4A2C3F;

struct Placement {
    const char* name;
    double row, column;
};
constexpr Placement placements[] = {{"bakery", 7, 3}, {"dispensary", 10.4, 3}, {"growop", .9, 2.4},
    {"storage", 7.2, -1}, {"mill", 11, -1}, {"garage", 11.2, -5.8}, {"workshop", 3.6, -2.2}, {"dairy", 5, 9.6},
    {"pasture", 1.2, 9.6}, {"trailer", -5, 9.8}, {"busstop", -1.2, 9.4}, {"jobboard", -1.6, 4.6}, {"van", 4.5, 3.4},
    {"lamp", 6.1, 6}, {"lamp", .2, 6}, {"lamp", 9.1, 9}, {"flowers", 9, 9.9}, {"gnome", -.2, 3.8}, {"bench", 9.1, 6},
    {"tree", 3.9, 1}, {"pine", 10.2, 1.6}, {"apple", 10.3, -.2}, {"tree", 7, -2.6}, {"pine", 8.2, -3},
    {"rock", 6.2, -3.5}, {"pine", 14.3, -1}, {"pine", -2.4, 12.2}, {"rock", -1.3, 12.8}, {"apple", 1, 13.4},
    {"tree", 2.6, 13.5}, {"stump", 4.2, 13.4}, {"chest", 8.2, 11}, {"pine", 5.3, 13.5}, {"weeds", -5.2, 14.7},
    {"crate", 5.6, 6.2}, {"flowers", -3, 8.9}, {"tree", 6.3, 13.4}, {"pine", -6.4, 11.3}};

const char* groundAt(int row, int column)
{
    const bool isPath = column == 7 || column == 8 || ((row == 4 || row == 5) && column < 7);
    const bool isSoil = (column == 14 || column == 15) && row >= 0 && row <= 2;
    if (isPath || isSoil)
        return isPath ? "tpath" : "tsoil";
    return (row * 7 + column * 3 + 100) % 5 == 2 ? "tgrass" : "tgrass0";
}

} // namespace

DemoScene::DemoScene(device::Device& device, Ref<Display> display) : _device(device), _display(std::move(display)) {}

void DemoScene::onConstruct()
{
    for (const char* atlas : {"map", "growroom", "icons", "ui"})
        loadAtlas(atlas);
    _font = loadFont("font");
    _plainFont = loadFont("plain");
    _anchors = parseJson(_device.resources->read(textures + "map.anchors.json"));
    for (const char* sound : {"tap", "coin", "harvest", "levelup"}) {
        const std::string file = concat({"assets/sounds/", sound, ".mp3"});
        _sounds[sound] = make<device::Sound>(_device.resources->read(file), file);
    }
    makeMap();
    makeWorker();
    makeControls();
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

void DemoScene::makeMap()
{
    _map = make<Container>();
    addChild(_map);
    const Rectangle seen{-600, -500, 2000, 2280};
    for (int row = -30; row < 40; ++row)
        for (int column = -30; column < 40; ++column)
            if (const Ref<Image> cell = place(groundAt(row, column), row, column);
                seen.contains(Point{cell->x(), cell->y()}))
                _map->addChild(cell);
    // What stands farther down the screen is in front.
    std::vector<Placement> standing(std::begin(placements), std::end(placements));
    std::ranges::stable_sort(standing, {}, [&](const Placement& one) {
        const Value anchor = _anchors[one.name];
        return one.column + anchor["columns"].number() / 2 - one.row - anchor["rows"].number() / 2;
    });
    for (const Placement& one : standing) {
        const Ref<Image> building = place(one.name, one.row, one.column);
        building->setName(one.name);
        _map->addChild(building);
        if (_anchors[one.name]["columns"].number() > 1)
            takeWorkers(*building);
    }
    _map->listen(TouchEvent::touched, method<&DemoScene::onMapTouch>(this));
}

Ref<Image> DemoScene::place(const std::string& name, double row, double column) const
{
    const Value anchor = _anchors[name];
    auto image = make<Image>(picture(name));
    image->setPivotX(image->width() / 2); // It bounces about its foot.
    image->setPivotY(image->height() * 0.8);
    image->setX((row + column) * 50 - 150 - anchor["x"].number() + image->pivotX());
    image->setY((column - row) * 25 + 620 - anchor["y"].number() + image->pivotY());
    return image;
}

void DemoScene::onMapTouch(Event& event)
{
    constexpr double tapDistance = 12;

    const Ref<Touch> touch = static_cast<TouchEvent&>(event).touch(*_map);
    if (!touch)
        return;
    const Point moved = touch->stagePosition() - _touchStart;
    if (touch->phase() == TouchPhase::began) {
        _touchStart = touch->stagePosition();
        _mapStart = {_map->x(), _map->y()};
        _isDragged = false;
    } else if (touch->phase() == TouchPhase::moved && (_isDragged || moved.length() > tapDistance)) {
        _isDragged = true;
        _map->setX(std::clamp(_mapStart.x + moved.x, -500.0, 500.0));
        _map->setY(std::clamp(_mapStart.y + moved.y, -400.0, 400.0));
    } else if (touch->phase() == TouchPhase::ended && !_isDragged && !touch->isCancelled()) {
        const Ref<DisplayObject> tapped = touch->target();
        if (tapped && !tapped->name().empty()) {
            bounce(*tapped);
            play("tap");
        }
    }
}

void DemoScene::takeWorkers(DisplayObject& building)
{
    const auto light = [raw = &building](Color color) { raw->setAddColor(color); };
    building.listen(DragEvent::dragEnter, {&building, [light](Event& event) {
                                               static_cast<DragEvent&>(event).accept();
                                               light(0x303020);
                                           }});
    building.listen(DragEvent::dragExit, {&building, [light] { light(0); }});
    building.listen(DragEvent::dragDrop, {this, [this, light, raw = &building] {
                                              light(0);
                                              bounce(*raw);
                                              earn(25, raw->localToGlobal({raw->pivotX(), 0}));
                                          }});
}

void DemoScene::makeWorker()
{
    auto worker = make<Container>();
    const Ref<Image> figure = add(worker, "worker", 0, 0, 90);
    const Ref<Image> bubble = add(worker, "bubble", 45, -107);
    worker->setX(330);
    worker->setY(585);
    worker->addChild(makeText("Hi boss!", _plainFont, 36, ink, {bubble->x() + 10, bubble->y() + 8, 200, 80}));
    _map->addChild(worker);
    figure->listen(TouchEvent::touched,
        {this, [this, worker, figure](Event& event) {
             const Ref<Touch> touch = static_cast<TouchEvent&>(event).touch(*figure, TouchPhase::began);
             if (!touch)
                 return;
             const Point hold = touch->position(worker);
             stage()->dragDrop()->start(worker, touch, Value::record({{"worker", 1}}), worker, {-hold.x, -hold.y});
         }});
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

void DemoScene::bounce(DisplayObject& object)
{
    object.setScale(0.92);
    auto tween = make<Tween>(&object, 0.4, "easeOutBack");
    tween->scaleTo(1);
    _display->frameClock()->add(own(tween));
}

void DemoScene::play(const std::string& sound)
{
    _device.sound->play(_sounds[sound]);
}
