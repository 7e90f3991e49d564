#include "zezuvuro/ui/action/TutorialHint.h"

#include "corvex/core/ScreenManager.h"
#include "corvex/ui/layout/LayoutUtil.h"
#include "corvex/ui/puppeteer/Puppet.h"
#include "corvex/ui/widget/ButtonBase.h"
#include "corvex/ui/widget/TextField.h"
#include "stage/Image.h"
#include "stage/Stage.h"
#include "zezuvuro/ui/flow/openScreen.h"
#include "zezuvuro/ui/hud/Hud.h"
#include "zezuvuro/ui/screen/growOpScreen/GrownPlant.h"
#include "zezuvuro/ui/screen/growOpScreen/GrowOpScreen.h"
#include "zezuvuro/ui/screen/growOpScreen/Plant.h"
#include "zezuvuro/ui/screen/growOpScreen/PlotPanel.h"
#include "zezuvuro/ui/screen/growOpScreen/tending/TendingTool.h"
#include "zezuvuro/ui/widget/fitInBox.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace zezuvuro {

namespace {

constexpr double FADE_IN_SECONDS = 0.25, FADE_OUT_SECONDS = 0.12;
constexpr double BOB_SECONDS = 0.7, BOB_POINTS = 24;
constexpr double RING_SECONDS = 1.4;
constexpr double DRAG_SECONDS = 2, SWEEP_SECONDS = 3.2;
/// Arrow and bubble keep their places until their target has moved this far.
constexpr double STEADY_POINTS = 30;

/// From 0 to 1 while `time` goes from `from` to `to`, gently at both ends.
double ease(double time, double from, double to)
{
    return (1 - std::cos(std::numbers::pi * std::clamp((time - from) / (to - from), 0.0, 1.0))) / 2;
}

Point between(Point from, Point to, double share)
{
    return {std::lerp(from.x, to.x, share), std::lerp(from.y, to.y, share)};
}

void place(DisplayObject& object, Point point)
{
    object.setX(point.x);
    object.setY(point.y);
}

Rectangle squareAround(Point middle, double side)
{
    return {middle.x - side / 2, middle.y - side / 2, side, side};
}

/// What is shown in a screen, but not what lies behind it: a card counts, the panel that it lies on does not.
void addContents(const Ref<DisplayObject>& object, HintSurroundings& around)
{
    constexpr double MAX_PICTURE_SIDE = 400;
    if (!object->visible() || object->alpha() == 0)
        return;
    const auto text = as<TextField>(object);
    const auto sprite = as<SpriteBase>(object);
    const auto container = as<Container>(object);
    const Rectangle area = text ? text->getBounds(object->stage()) : shownBounds(object, CountedParts::shown);
    if (as<ButtonBase>(object) || (text && !text->text().empty()))
        around.contents.push_back(area);
    else if (as<Puppet>(object) || (sprite && sprite->image() && std::max(area.width, area.height) < MAX_PICTURE_SIDE))
        around.pictures.push_back(area);
    if (container && !as<ButtonBase>(object) && !text && !as<Puppet>(object))
        for (int i = 0; i < container->numChildren(); ++i)
            addContents(container->getChildAt(i), around);
}

/// The room from the plant's tool down to the seed shelf, where both come and go, and the face of a ripe plant, which
/// is its upper half: no arrow may hide how it laughs.
void addPlant(HintSurroundings& around)
{
    constexpr double TOOL_HEIGHT = 220; // With some air above it.
    const Ref<GrowOpScreen> room = GrowOpScreen::current();
    const Ref<PlotPanel> panel = room ? room->currentPlot() : nullptr;
    if (!panel)
        return;
    const Ref<TendingTool> tool = panel->pot()->tendingTool();
    const double top = tool->localToGlobal({0, tool->pivotY()}).y - TOOL_HEIGHT; // Its foot stays while it pops up.
    around.contents.push_back({around.stage.x, top, around.stage.width, around.stage.bottom() - top});
    if (!panel->pot()->grownPlant())
        return;
    Rectangle face = shownBounds(panel->pot()->grownPlant(), CountedParts::shown);
    face.height /= 2;
    around.contents.push_back(face);
}

/// Makes the label as narrow as its number of lines allows, so that no single word is left for the last one.
void balanceLines(TextField& label)
{
    constexpr double STEP = 16;
    const double fullWidth = label.width(), fullHeight = label.height();
    label.setHeight(2 * fullHeight); // In a low box, letters would shrink rather than need another line.
    const double maxHeight = label.textBounds().height + label.fontSize() / 2;
    double width = fullWidth;
    while (width > fullWidth / 2) {
        label.setWidth(width - STEP);
        if (label.textBounds().height > maxHeight)
            break;
        width -= STEP;
    }
    label.setWidth(width);
    label.setHeight(fullHeight);
    label.setX(label.x() + (fullWidth - width) / 2);
}

} // namespace

Rectangle shownBounds(const Ref<DisplayObject>& object, CountedParts parts)
{
    const auto container = as<Container>(object);
    if (!container)
        return object->getBounds(object->stage());
    const auto puppet = as<Puppet>(object);
    const Ref<DisplayObject> shadow = puppet ? puppet->getComponent("ground") : nullptr; // It falls to one side.
    Rectangle all;
    for (int i = 0; i < container->numChildren(); ++i)
        if (const Ref<DisplayObject> child = container->getChildAt(i); child != shadow && child->visible()
            && child->countsForBounds() && (parts == CountedParts::shown || puppet || child->touchable()))
            if (const Rectangle part = shownBounds(child, parts); !part.isEmpty())
                all = all.isEmpty() ? part : all.united(part);
    return all;
}

bool TutorialHint::isAnyOnScreen()
{
    const Ref<ScreenBase> effects = ScreenManager::instance()->getCurrentScreen(SCREEN_LAYER_EFFECTS);
    for (int i = 0; effects && i < effects->numChildren(); ++i)
        if (const auto hint = as<TutorialHint>(effects->getChildAt(i)); hint && !hint->_isLeaving)
            return true;
    return false;
}

void TutorialHint::setupFromLayout(const Value& itemDescriptor)
{
    _bubbleTop = LayoutUtil::getNumberValue(itemDescriptor, "bubbleTop");
    _bubbleBottom = LayoutUtil::getNumberValue(itemDescriptor, "bubbleBottom");
    SpriteBase::setupFromLayout(itemDescriptor);
}

void TutorialHint::init()
{
    SpriteBase::init();
    _shade = requireLayoutItem<Spotlight>("shade");
    _shadeAlpha = _shade->alpha();
    _ring = requireLayoutItem<SpriteBase>("ring");
    _arrow = requireLayoutItem<SpriteBase>("arrow");
    _hand = requireLayoutItem<SpriteBase>("hand");
    _cargo = requireLayoutItem<SpriteBase>("cargo");
    _bubble = requireLayoutItem<SpriteBase>("bubble");
    const auto speaker = _bubble->requireLayoutItem<SpriteBase>("speaker");
    _speakerBox = {speaker->x(), speaker->y(), speaker->width(), speaker->height()};
    _bubbleSize = {_bubble->width(), _bubble->height()};
    const auto label = _bubble->requireLayoutItem<TextField>("dialogLabel");
    _labelBox = {label->x(), label->y(), label->width(), label->height()};
}

void TutorialHint::hide(double seconds)
{
    _presence = std::max(0.0, _presence - seconds / FADE_OUT_SECONDS);
    setAlpha(ease(_presence, 0, 1));
    if (_presence > 0)
        return;
    setVisible(false);
    _seconds = 0;
    if (_arrangedFor)
        _lastBubbleY = _bubble->y();
    _arrangedFor.reset();
}

void TutorialHint::leave()
{
    _isLeaving = true;
    _picture = {};
    if (!visible())
        return removeFromParent(Then::dispose);
    _fade.play(this, {{FADE_OUT_SECONDS, "linear", {.alpha = 0}}}, {this, [this] { removeFromParent(Then::dispose); }});
}

void TutorialHint::show(const Picture& picture, double seconds)
{
    if (picture.text != _picture.text) {
        hide(seconds);
        if (_presence > 0)
            return;
        setText(picture);
        _pointing = 0;
    }
    _picture = picture;
    _seconds += seconds;
    _presence = std::min(1.0, _presence + seconds / FADE_IN_SECONDS);
    _bubble->setVisible(!picture.text.empty());
    const bool isDragging = _arrangedFor && picture.gesture == Gesture::none;
    if (!isDragging && hasMoved()) {
        const Point before = _bubble->position();
        const bool isFirstPlace = !_arrangedFor;
        arrange();
        if (!isFirstPlace && _bubble->position().distanceTo(before) > STEADY_POINTS)
            _presence = 0; // It fades in anew, rather than jump.
    }
    setVisible(true);
    setAlpha(ease(_presence, 0, 1));
    showPointer(seconds);
}

/// When the player has answered, it fades where it was.
void TutorialHint::showPointer(double seconds)
{
    const bool isWanted = _picture.gesture != Gesture::none;
    if (isWanted) {
        if (_picture.cargo != _pointer.cargo)
            setCargo(_picture.cargo);
        _pointer = _picture;
        _pointing = std::min(1.0, _pointing + seconds / FADE_OUT_SECONDS);
    } else {
        _pointing = std::max(0.0, _pointing - seconds / FADE_OUT_SECONDS);
    }
    const bool isTap = _pointing > 0 && _pointer.gesture == Gesture::tap, isDrag = _pointing > 0 && !isTap;
    _shade->setVisible(isTap && _pointer.isShaded);
    _shade->setAlpha(_shadeAlpha * _pointing);
    _ring->setVisible(isTap || isDrag);
    _arrow->setVisible(isTap);
    _arrow->setAlpha(_pointing);
    _hand->setVisible(isDrag);
    _cargo->setVisible(isDrag);

    const double ripple = std::fmod(_seconds / RING_SECONDS, 1);
    place(*_ring, _pointer.area.center());
    _ring->setScale(std::lerp(0.45, 0.9, ripple));
    _ring->setAlpha(_pointing * (1 - ripple * ripple));
    if (isTap) {
        _shade->lightUp(_pointer.area);
        showTap();
    } else if (isDrag) {
        showDrag();
    }
}

void TutorialHint::setText(const Picture& picture)
{
    const auto label = _bubble->requireLayoutItem<TextField>("dialogLabel");
    label->setX(_labelBox.x);
    label->setWidth(_labelBox.width);
    label->setTextString(picture.text);
    balanceLines(*label);
    const auto speaker = _bubble->requireLayoutItem<SpriteBase>("speaker");
    speaker->setVisible(!picture.speaker.empty());
    if (speaker->visible()) {
        speaker->setImage(picture.speaker);
        fitInBox(speaker, _speakerBox, 1);
        // People stand on the lower edge. Plants are smaller, and float beside the text.
        speaker->setY(
            std::min(_labelBox.center().y, _speakerBox.bottom() - speaker->height() / 2) - speaker->height() / 2);
    }
}

void TutorialHint::setCargo(const Ref<Texture>& texture)
{
    constexpr double SIDE = 130;
    constexpr Point middle{0, -24}; // The hand leaves half of it in view.
    _cargo->removeChildren(0, -1, Then::dispose);
    if (texture)
        fitInBox(_cargo->addChild(make<Image>(texture)), squareAround(middle, SIDE));
}

bool TutorialHint::hasMoved() const
{
    return !_arrangedFor || _arrangedFor->center().distanceTo(_picture.area.center()) > STEADY_POINTS;
}

void TutorialHint::arrange()
{
    HintSurroundings around{.stage = ScreenManager::instance()->bounds(),
        .target = _picture.area,
        .goal = _picture.goal,
        .contents = _picture.signs};
    if (_picture.gesture == Gesture::drag) // It leads to the middle of a large place.
        around.goal = squareAround(_picture.goal.center(), 200);
    const Ref<ScreenBase> top = topScreen();
    const bool isFarmOnTop = !top || top->layerName() == ScreenManager::SCREEN_LAYER_GAME;
    if (const Ref<ScreenBase> screen = isFarmOnTop ? Ref<ScreenBase>(Hud::current()) : top)
        addContents(screen, around);
    if (isFarmOnTop)
        addPlant(around);
    _arrowSide = placeArrow(around).side;
    place(*_bubble, placeBubble(around, _bubbleSize, _bubbleTop, around.stage.height - _bubbleBottom, _lastBubbleY));
    _arrangedFor = _picture.area;
}

void TutorialHint::showTap()
{
    const ArrowPlace arrow = arrowFrom(_arrowSide, _pointer.area);
    const double bob = BOB_POINTS * (1 - std::cos(std::numbers::pi * _seconds / BOB_SECONDS)) / 2;
    _arrow->setRotation(arrow.rotation);
    place(*_arrow, arrow.tip + Point{std::sin(arrow.rotation), -std::cos(arrow.rotation)} * bob);
}

/// The hand comes in, presses, moves, lets go and fades.
void TutorialHint::showDrag()
{
    const bool isSweep = _pointer.gesture == Gesture::sweep;
    const double time = std::fmod(_seconds / (isSweep ? SWEEP_SECONDS : DRAG_SECONDS), 1);
    Point goal = _pointer.goal.center();
    if (isSweep)
        goal.x += _pointer.goal.width * 0.35 * std::sin(4 * std::numbers::pi * ease(time, 0.35, 0.9));
    place(*_hand, between(_pointer.area.center(), goal, ease(time, 0.2, isSweep ? 0.45 : 0.75)));
    _hand->setScale(1 - 0.15 * (ease(time, 0.08, 0.2) - ease(time, 0.82, 0.92)));
    _hand->setAlpha(_pointing * (ease(time, 0, 0.08) - ease(time, 0.9, 1)));
    _cargo->setPosition(_hand->position());
    _cargo->setAlpha(0.65 * _pointing * (ease(time, 0.12, 0.2) - ease(time, 0.82, 0.9)));
}

} // namespace zezuvuro
