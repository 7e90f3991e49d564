#include "zezuvuro/ui/dialog/contraption/BonusExperienceLabel.h"

#include "corvex/ui/layout/LayoutUtil.h"
#include "stage/Tween.h"
#include "zezuvuro/ui/widget/MarkedText.h"

namespace zezuvuro {

namespace {

constexpr double pulseAlpha = 0.8;
constexpr double pulseSeconds = 0.7;

} // namespace

void BonusExperienceLabel::setupFromLayout(const Value& itemDescriptor)
{
    _padding = LayoutUtil::getNumberValue(itemDescriptor, "padding");
    SpriteBase::setupFromLayout(itemDescriptor);
}

void BonusExperienceLabel::setBonus(int experience)
{
    const auto label = requireLayoutItem<MarkedText>("label");
    label->setTextId("YIELD_INCREASE_TEXT", Value::record({{"amount", experience}}));
    const double width = label->lineWidth() + 2 * _padding;
    for (const char* id : {"bonusBg", "bonusOverlay"}) {
        const auto strip = requireLayoutItem<SpriteBase>(id);
        strip->setWidth(width);
        strip->setX(-width / 2);
    }
}

void BonusExperienceLabel::setPulsing(bool isPulsing)
{
    if (_pulse)
        std::exchange(_pulse, nullptr)->dispose();
    const auto overlay = requireLayoutItem<SpriteBase>("bonusOverlay");
    overlay->setAlpha(0);
    if (!isPulsing)
        return;
    const auto pulse = make<Tween>(overlay, pulseSeconds, "easeOut");
    pulse->fadeTo(pulseAlpha);
    pulse->setRepeat(Tween::Repeat::backAndForth);
    addAnimatable(pulse);
    _pulse = pulse;
}

} // namespace zezuvuro
