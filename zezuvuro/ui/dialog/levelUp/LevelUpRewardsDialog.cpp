#include "zezuvuro/ui/dialog/levelUp/LevelUpRewardsDialog.h"

#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/static/PlayerLevelData.h"
#include "zezuvuro/ui/dialog/levelUp/afterLevelUp.h"
#include "zezuvuro/ui/dialog/levelUp/LevelUpUnlocksDialog.h"

namespace zezuvuro {

namespace {

void collectLevel(LevelUpRewardsDialog::Request request)
{
    if (!CoreEngine::playerInfo() || CoreEngine::isRestarting())
        return; // The saved player has not reached the level yet.
    CoreEngine::playerInfo()->giveLevelRewards(request.level);
    request.onCollected.callOnce();
}

} // namespace

void LevelUpRewardsDialog::open(Request request)
{
    openScreen<LevelUpRewardsDialog>("levelUpRewardsDialog", SCREEN_LAYER_CONFIRMATION,
        [request](LevelUpRewardsDialog& dialog) { dialog.show(request); },
        {.placement = OpenOptions::queue, .onFailed = unowned([request] { collectLevel(request); })});
}

void LevelUpRewardsDialog::show(const Request& request)
{
    requireLayoutItem<TextField>("levelText")->setTextString(numberToText(request.level));

    std::vector<Ref<RewardListItem>> cards;
    if (const Ref<PlayerLevelData> level = PlayerLevelData::getLevelDataForLevel(request.level))
        for (const Ref<AwardData>& reward : level->rewards())
            cards.push_back(RewardListItem::create(*reward));
    showCards(cards);
    sparkle(cards.size() < 2 ? "DialogSparklesSmall" : "DialogSparklesSmallRectangle", 0.5);
    _request = request; // Last: what fails before is collected without the dialog.
}

void LevelUpRewardsDialog::onConfirmClick()
{
    answer(method<&LevelUpRewardsDialog::collect>(this));
    if (CoreEngine::playerInfo()->hasUnlocksForLevel(_request.level))
        LevelUpUnlocksDialog::open(_request.level);
    else
        askForRatingAfterLevelUp();
}

void LevelUpRewardsDialog::collect()
{
    if (_request.level > 0 && !std::exchange(_isCollected, true))
        collectLevel(_request);
}

void LevelUpRewardsDialog::onDispose()
{
    collect();
    RewardCardsDialog::onDispose();
}

} // namespace zezuvuro
