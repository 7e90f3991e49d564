#pragma once

#include "zezuvuro/ui/dialog/rewards/RewardCardsDialog.h"

namespace zezuvuro {

struct PlantData;

/// Lists what a level unlocks, by name. Closing it leads on to the new plant, if that has a dialog of its own.
/// Layout "levelUpUnlocksDialog".
class LevelUpUnlocksDialog : public RewardCardsDialog {
public:
    static void open(int level);

private:
    void show(int level);
    void onConfirmClick() override;

    Ref<PlantData> _plantToAnnounce;
};

} // namespace zezuvuro
