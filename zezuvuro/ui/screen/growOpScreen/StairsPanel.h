#pragma once

#include "zezuvuro/ui/screen/growOpScreen/BasePanel.h"

namespace zezuvuro {

class Raccoon;
class RaccoonQuestCharacter;

/// The first panel of the strip, where the raccoon lives. Layout "stairsPanel", with the item "raccoon".
class StairsPanel : public BasePanel {
public:
    void init() override;

    /// The quest giver behind the door. Null once the raccoon works for the player, and on a friend's farm.
    Ref<RaccoonQuestCharacter> raccoon() const;
    /// True if the own raccoon is idle and the player has what he asks for.
    static bool canSendAway();

    /// Only until the player has had a look.
    bool hasActionReady() const override;
    void activate() override;
    void deactivate() override;
    void refresh() override;
    void onUpdateAfterChildren(double millis) override;

private:
    Ref<Raccoon> _raccoon;
    Ref<RaccoonQuestCharacter> _questCharacter;
};

} // namespace zezuvuro
