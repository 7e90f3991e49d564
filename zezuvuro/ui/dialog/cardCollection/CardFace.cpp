#include "zezuvuro/ui/dialog/cardCollection/CardFace.h"

#include "corvex/ui/layout/LayoutUtil.h"
#include "corvex/ui/widget/TextField.h"
#include "zezuvuro/data/static/GizmoData.h"
#include "zezuvuro/ui/widget/AwardIcon.h"
#include "zezuvuro/ui/widget/figures/PuppetIcons.h"

namespace zezuvuro {

void CardFace::setupFromLayout(const Value& itemDescriptor)
{
    _cardColors = LayoutUtil::getArrayValue(itemDescriptor, "rarityCardColors");
    _textColors = LayoutUtil::getArrayValue(itemDescriptor, "rarityTextColors");
    SpriteBase::setupFromLayout(itemDescriptor);
}

void CardFace::setGizmo(const GizmoData& gizmo)
{
    const auto colorOf = [&](const Value& colors) {
        return LayoutUtil::readColor(toText(colors[std::min<std::size_t>(gizmo.rarity, colors.size() - 1)]));
    };
    requireLayoutItem<SpriteBase>("background")->setColor(colorOf(_cardColors));
    requireLayoutItem<GizmoIcon>("gizmoIcon")->setGizmo(gizmo);
    const auto rarity = requireLayoutItem<TextField>("rarityText");
    rarity->setTextId(concat({"RARITY_", gizmo.rarity}));
    rarity->setColor(colorOf(_textColors));
}

void CardInfoUpgradeRow::setupFromLayout(const Value& itemDescriptor)
{
    _currentEndX = LayoutUtil::getNumberValue(itemDescriptor, "currentEndX");
    SpriteBase::setupFromLayout(itemDescriptor);
}

void CardInfoUpgradeRow::setupWithData(const LevelDataStatChange& change)
{
    requireLayoutItem<AwardIcon>("icon")->showImage(change.icon);
    requireLayoutItem<TextField>("title")->setTextString(change.title);
    requireLayoutItem<TextField>("statsCellCurrent")->setTextString(change.valueCurrent);
    requireLayoutItem<TextField>("statsCellNext")->setTextString(change.valueNext);
}

void CardInfoUpgradeRow::reveal(double delaySeconds)
{
    const auto current = requireLayoutItem<SpriteBase>("statsCellCurrent");
    _currentMotion.play(
        current, {Motion::wait(delaySeconds), {1, "easeOut", {.position = Point{_currentEndX, current->y()}}}});
    _arrowMotion.play(requireLayoutItem<SpriteBase>("upgradeArrow"),
        {Motion::wait(delaySeconds + 0.4), {1, "easeOut", {.alpha = 1}}});
    _nextMotion.play(requireLayoutItem<SpriteBase>("statsCellNext"),
        {Motion::wait(delaySeconds + 0.4), {0.2, "easeOut", {.scale = 1.2, .alpha = 1}},
            {0.8, "easeOut", {.scale = 1}}});
}

void CardInfoUpgradeRow::fastForward()
{
    for (Motion* motion : {&_currentMotion, &_arrowMotion, &_nextMotion})
        motion->stop();
    getLayoutItem("statsCellCurrent")->setX(_currentEndX);
    getLayoutItem("upgradeArrow")->setAlpha(1);
    getLayoutItem("statsCellNext")->setAlpha(1);
    getLayoutItem("statsCellNext")->setScale(1);
}

} // namespace zezuvuro
