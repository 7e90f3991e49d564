#pragma once

#include "corvex/ui/SpriteBase.h"

namespace zezuvuro {

using namespace corvex;

struct AwardData;
class GizmoCard;

/// One award of a chest with its amount: a card, a worker, or any other icon.
///
/// Items: "gizmoCard", "workerIcon", "award" (an AwardIcon), "amount".
class ChestPrize : public SpriteBase {
public:
    virtual void setup(const Ref<AwardData>& award);

    Ref<GizmoCard> card() const;
};

/// A cell of the summary, whose "button" opens the dialog about a card or a worker. Layout
/// "gachaChestSummaryAwardItem".
class GachaChestSummaryItemDisplay : public ChestPrize {
public:
    void setup(const Ref<AwardData>& award) override;
};

} // namespace zezuvuro
