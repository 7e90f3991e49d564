#include "zezuvuro/ui/screen/growOpScreen/tending/DraggableTendingToolIcon.h"

#include "corvex/ui/layout/LayoutUtil.h"
#include "stage/Tween.h"
#include "zezuvuro/ui/widget/MarkedText.h"

#include <algorithm>
#include <numbers>

namespace zezuvuro {

namespace {

constexpr std::pair<ToolId, std::string_view> ICONS[] = {{TOOL_WATER, "waterTool"}, {TOOL_GUANO, "guanoTool"},
    {TOOL_HARVEST, "harvestTool"}, {TOOL_SPIDER_MITE, "spiderMiteTool"}, {TOOL_HELP, "helpTool"},
    {TOOL_MYSTERY_SEED, "mysterySeedTool"}};

constexpr double SNIP_SECONDS = 0.14;
constexpr double OPEN_BLADE_RADIANS = 0.36;

constexpr double BAG_RADIANS = -2.4;  // Its mouth points down.
constexpr double LIFT_SECONDS = 0.17; // The rain of the plants' animations begins then,
constexpr double POUR_SECONDS = 0.5;  // and its last drop leaves so much later.
constexpr double FLIGHT_SECONDS = 0.25;

} // namespace

void DraggableTendingToolIcon::setupFromLayout(const Value& itemDescriptor)
{
    _originY = LayoutUtil::getNumberValue(itemDescriptor, "rotatingToolOriginY");
    _distance = LayoutUtil::getNumberValue(itemDescriptor, "rotatingToolDistance");
    _maxRotation = LayoutUtil::getNumberValue(itemDescriptor, "rotatingToolMaxRotation") * std::numbers::pi / 180;
    _pouringPlace = LayoutUtil::getPointValue(itemDescriptor, "pouringPlace");
    SpriteBase::setupFromLayout(itemDescriptor);
}

void DraggableTendingToolIcon::setup(ToolId tool)
{
    _tool = tool;
    _picture = nullptr;
    for (const auto& [each, id] : ICONS) {
        const auto picture = requireLayoutItem<SpriteBase>(id);
        picture->setVisible(each == (tool == TOOL_ACCEPT_HELP ? TOOL_HELP : tool));
        if (picture->visible())
            _picture = picture;
    }
    requireLayoutItem<SpriteBase>("speechBubble")->setVisible(false);
    advance(0);
}

void DraggableTendingToolIcon::showSpeechBubble(const std::string& text, Color textColor)
{
    requireLayoutItem<SpriteBase>("speechBubble")->setVisible(true);
    const auto label = requireLayoutItem<MarkedText>("speechBubble.text");
    if (label->text() != text)
        label->setText(text);
    label->setColor(textColor);
}

Rectangle DraggableTendingToolIcon::harvestArea(const Space& space) const
{
    return requireLayoutItem<DisplayObject>("harvestTool.harvestQuad")->getBounds(space);
}

void DraggableTendingToolIcon::advance(double seconds)
{
    _secondsSinceSnip += seconds;
    if (_tool == TOOL_HARVEST) {
        const double opening = OPEN_BLADE_RADIANS * std::min(1.0, _secondsSinceSnip / SNIP_SECONDS);
        _picture->requireLayoutItem<SpriteBase>("shears.leftBlade")->setRotation(-opening);
        _picture->requireLayoutItem<SpriteBase>("shears.rightBlade")->setRotation(opening);
    } else if (_picture && _tool != TOOL_GUANO && _tool != TOOL_MYSTERY_SEED && _distance > 0) {
        _picture->setRotation(_maxRotation * std::clamp((y() - _originY) / _distance, 0.0, 1.0));
    }
}

void DraggableTendingToolIcon::flyHome(Point home, bool isDropped)
{
    const bool isCan = _tool == TOOL_WATER || _tool == TOOL_HELP || _tool == TOOL_ACCEPT_HELP;
    std::vector<Motion::Step> steps;
    if (isDropped && (isCan || _tool == TOOL_GUANO)) {
        const auto tilt = make<Tween>(_picture, LIFT_SECONDS, "easeOut");
        tilt->turnTo(isCan ? _maxRotation : BAG_RADIANS);
        addAnimatable(tilt);
        steps = {{LIFT_SECONDS, "easeOut", {.position = _pouringPlace}}, Motion::wait(POUR_SECONDS)};
    }
    steps.push_back({FLIGHT_SECONDS, "easeIn", {.scale = 0.1, .position = home}});
    _flight.play(this, steps, {this, [this] { removeFromParent(Then::dispose); }});
}

} // namespace zezuvuro
