#include "zezuvuro/ui/widget/tooltips/TooltipOrigin.h"

#include "corvex/ui/layout/LayoutUtil.h"
#include "stage/Touch.h"
#include "zezuvuro/ui/widget/tooltips/ZeTooltipManager.h"

namespace zezuvuro {

namespace {

/// A finger that has moved so far was scrolling, not tapping.
constexpr double DRAG_DISTANCE = 50;

} // namespace

void TooltipOrigin::setupFromLayout(const Value& itemDescriptor)
{
    const std::string titleId = LayoutUtil::getStringValue(itemDescriptor, "titleLocId");
    const std::string bodyId = LayoutUtil::getStringValue(itemDescriptor, "bodyLocId");
    if (!titleId.empty() && !bodyId.empty())
        _dataSource = make<TooltipDataSourceLocalizationIds>(bodyId, titleId);
    _enabled = LayoutUtil::getBooleanValue(itemDescriptor, "enabled", true);
    QuadSprite::setupFromLayout(itemDescriptor);
}

void TooltipOrigin::init()
{
    QuadSprite::init();
    if (parent())
        parent()->listen(TouchEvent::touched, method<&TooltipOrigin::onParentTouched>(this));
}

void TooltipOrigin::onParentTouched(Event& event)
{
    const auto& touches = static_cast<TouchEvent&>(event);
    const Ref<Touch> touch = stage() ? touches.touch(*parent()) : nullptr;
    if (touch && touch->phase() == TouchPhase::began)
        _pressedAt = touch->stagePosition();
    const bool isTap = touch && touch->phase() == TouchPhase::ended && !touch->isCancelled()
        && touch->stagePosition().distanceTo(_pressedAt) < DRAG_DISTANCE;
    if (isTap && _enabled && _dataSource)
        ZeTooltipManager::instance()->showTooltip(this, *_dataSource, touches);
}

} // namespace zezuvuro
