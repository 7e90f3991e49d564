#include "zezuvuro/ui/dialog/levelUp/LevelUpRewardsDialog.h"

#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/static/PlayerLevelData.h"
#include "zezuvuro/ui/dialog/levelUp/afterLevelUp.h"
#include "zezuvuro/ui/dialog/levelUp/LevelUpUnlocksDialog.h"

namespace zezuvuro {

void LevelUpRewardsDialog::open(Request request)
{
    openScreen<LevelUpRewardsDialog>("levelUpRewardsDialog", SCREEN_LAYER_CONFIRMATION,
        [request](LevelUpRewardsDialog& dialog) { dialog.show(request); },
        {.placement = OpenOptions::queue, .onFailed = request.onFailed});
}

void LevelUpRewardsDialog::show(const Request& request)
{
    _level = request.level;
    _confirmCallback = request.onCollected;
    requireLayoutItem<TextField>("levelText")->setTextString(numberToText(_level));

    std::vector<Ref<RewardListItem>> cards;
    if (const Ref<PlayerLevelData> level = PlayerLevelData::getLevelDataForLevel(_level))
        for (const Ref<AwardData>& reward : level->rewards())
            cards.push_back(RewardListItem::create(*reward));
    showCards(cards);
    sparkle(cards.size() < 2 ? "DialogSparklesSmall" : "DialogSparklesSmallRectangle", 0.5);
}

void LevelUpRewardsDialog::onConfirmClick()
{
    answer(method<&LevelUpRewardsDialog::collect>(this));
    if (CoreEngine::playerInfo()->hasUnlocksForLevel(_level))
        LevelUpUnlocksDialog::open(_level);
    else
        askForRatingAfterLevelUp();
}

void LevelUpRewardsDialog::collect()
{
    CoreEngine::playerInfo()->giveLevelRewards(_level);
    _confirmCallback.callOnce();
}

} // namespace zezuvuro
