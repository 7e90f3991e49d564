#include "zezuvuro/ui/dialog/levelUp/LevelUpUnlocksDialog.h"

#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/static/GizmoData.h"
#include "zezuvuro/data/static/ItemData.h"
#include "zezuvuro/data/static/PlantData.h"
#include "zezuvuro/ui/dialog/levelUp/afterLevelUp.h"
#include "zezuvuro/ui/dialog/levelUp/PlantUnlockDialog.h"
#include "zezuvuro/ui/flow/ScreenBlock.h"

namespace zezuvuro {

namespace {

bool isListed(const Ref<IUnlockData>& unlock)
{
    if (const auto item = as<ItemData>(unlock))
        return item->showInLevelUpUnlocks;
    const auto gizmo = as<GizmoData>(unlock);
    return !gizmo || !gizmo->hidden;
}

const char* sparklesFor(std::size_t cardCount)
{
    if (cardCount < 2)
        return "DialogSparklesSmallSquare";
    return cardCount < 4 ? "DialogSparklesSmall" : "DialogSparklesSmallRectangle";
}

} // namespace

void LevelUpUnlocksDialog::open(int level)
{
    openScreen<LevelUpUnlocksDialog>("levelUpUnlocksDialog", SCREEN_LAYER_CONFIRMATION,
        [level](LevelUpUnlocksDialog& dialog) { dialog.show(level); });
}

void LevelUpUnlocksDialog::show(int level)
{
    std::vector<Ref<IUnlockData>> unlocks = CoreEngine::playerInfo()->getUnlocksForLevel(level);
    std::ranges::stable_sort(unlocks, {}, [](const auto& unlock) { return unlock->translatedUnlockName(); });

    std::vector<Ref<RewardListItem>> cards;
    for (const Ref<IUnlockData>& unlock : unlocks) {
        if (const auto plant = as<PlantData>(unlock); plant && plant->showUnlockDialog)
            _plantToAnnounce = plant;
        if (isListed(unlock))
            cards.push_back(RewardListItem::create(*unlock));
    }
    showCards(cards);
    sparkle(sparklesFor(cards.size()), 0);
}

void LevelUpUnlocksDialog::onConfirmClick()
{
    _screenBlock = blockScreen();
    RewardCardsDialog::onConfirmClick();
}

void LevelUpUnlocksDialog::onOutComplete(Then then)
{
    RewardCardsDialog::onOutComplete(then);
    const Ref<Hold> block = std::exchange(_screenBlock, nullptr);
    if (!block || !CoreEngine::isPlaying())
        return;
    if (_plantToAnnounce)
        PlantUnlockDialog::open(_plantToAnnounce);
    else
        makeOfferAfterUnlocks();
}

} // namespace zezuvuro
