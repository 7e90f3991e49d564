#pragma once

#include "zezuvuro/ui/dialog/rewards/RewardCardsDialog.h"

namespace zezuvuro {

struct PlantData;

/// Lists what a level unlocks, by name. When it has left, the new plant follows, if that has a dialog of its own.
/// Layout "levelUpUnlocksDialog".
class LevelUpUnlocksDialog : public RewardCardsDialog {
public:
    static void open(int level);

    void onOutComplete(Then then) override;

private:
    void show(int level);
    void onConfirmClick() override;

    Ref<PlantData> _plantToAnnounce;
    Ref<Hold> _screenBlock; // From the tap until what follows is open.
};

} // namespace zezuvuro
