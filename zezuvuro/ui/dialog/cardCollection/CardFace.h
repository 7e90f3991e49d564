#pragma once

#include "corvex/ui/SpriteBase.h"
#include "zezuvuro/ui/widget/Motion.h"

#include <vector>

namespace zezuvuro {

using namespace corvex;

struct GizmoData;
struct LevelDataStatChange;

/// A gizmo's picture on the colour of its rarity, for the dialogs about its card.
///
/// Items: "background", "gizmoIcon", "rarityText". Keys: "rarityCardColors" and "rarityTextColors", by rarity.
class CardFace : public SpriteBase {
public:
    void setupFromLayout(const Value& itemDescriptor) override;

    void setGizmo(const GizmoData& gizmo);

private:
    Value _cardColors;
    Value _textColors;
};

/// One thing that a card's next level changes. Layout "statUpgradeRow", or "statUpgradeRowAnimated", which starts with
/// the current value alone.
///
/// Items: "icon" (an AwardIcon), "title", "statsCellCurrent", "upgradeArrow", "statsCellNext". Key: "currentEndX".
class CardInfoUpgradeRow : public SpriteBase {
public:
    static constexpr double REVEAL_SECONDS = 1.4;

    void setupFromLayout(const Value& itemDescriptor) override;

    void setupWithData(const LevelDataStatChange& change);
    /// Slides the current value aside, and lets the next one appear.
    void reveal(double delaySeconds);
    void fastForward();

private:
    double _currentEndX = 0;
    Motion _currentMotion, _arrowMotion, _nextMotion;
};

} // namespace zezuvuro
