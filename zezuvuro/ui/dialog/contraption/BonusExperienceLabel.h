#pragma once

#include "corvex/ui/SpriteBase.h"

namespace zezuvuro {

using namespace corvex;

/// The pill that shows how much experience a worker adds. It is centred on its origin and as wide as its text needs.
///
/// Layout "bonusExperienceLabel". Items: the strips "bonusBg" and "bonusOverlay", and the MarkedText "label".
/// Key "padding", on both sides of the text.
class BonusExperienceLabel : public SpriteBase {
public:
    void setupFromLayout(const Value& itemDescriptor) override;
    void setBonus(int experience);
    void setPulsing(bool isPulsing);

private:
    double _padding = 0;
    Ref<Animatable> _pulse;
};

} // namespace zezuvuro
