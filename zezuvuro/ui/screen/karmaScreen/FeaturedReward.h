#pragma once

#include "corvex/ui/SpriteBase.h"

namespace zezuvuro {

using namespace corvex;

struct AwardData;

/// The main prize of a tier, a slacker or a gizmo's card, with what it makes and how often.
///
/// Layout "karmaFeaturedReward". Items: "worker", "card", "cardAwardAmount", "featureItemName",
/// "featureItemDescription", "featureItemType", "starContainer" with "star1" to "star5", and "featureItemOutputInfo"
/// with "outputDisplay", "itemOutputAmount" and "itemTimer".
class FeaturedReward : public SpriteBase {
public:
    /// Returns false, and shows nothing new, for any other kind of reward and for an unknown slacker or card.
    bool show(const AwardData& reward);

private:
    bool showWorker(const AwardData& reward);
    bool showCard(const AwardData& reward);
    void showFigure(bool isWorker);
    void showOutput(const Ref<AwardData>& output, int seconds);
};

} // namespace zezuvuro
