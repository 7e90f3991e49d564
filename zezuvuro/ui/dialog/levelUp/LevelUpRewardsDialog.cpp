#include "zezuvuro/ui/dialog/levelUp/LevelUpRewardsDialog.h"

#include "corvex/core/assets/AssetManager.h"
#include "corvex/core/LayoutManager.h"
#include "corvex/core/ScreenManager.h"
#include "corvex/ui/widget/ButtonBase.h"
#include "corvex/ui/widget/TextField.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/static/PlayerLevelData.h"
#include "zezuvuro/event/Events.h"

namespace zezuvuro {

namespace {

constexpr double widthOfReward = 136;
constexpr double widthOfList = 560;

Ref<SpriteBase> makeListItem(const AwardData& reward)
{
    const auto item = as<SpriteBase>(LayoutManager::instance()->createLayout("rewardListItem"));
    if (AssetManager::instance()->hasTexture(reward.icon()))
        item->requireLayoutItem<SpriteBase>("icon")->setImage(reward.icon());
    item->requireLayoutItem<TextField>("amountText")
        ->setTextId("DIALOG_REWARD_ITEM_AMOUNT", Value::record({{"amount", reward.quantity()}}));
    item->requireLayoutItem<TextField>("rewardText")->setTextString(reward.simpleName());
    return item;
}

} // namespace

void LevelUpRewardsDialog::init()
{
    ScreenBase::init();
    requireLayoutItem<ButtonBase>("confirmButton")
        ->listen(ButtonBase::triggered, method<&LevelUpRewardsDialog::close>(this));
    globalEvents()->listen(Events::BACK_PRESSED, method<&LevelUpRewardsDialog::onBackKey>(this));
}

void LevelUpRewardsDialog::onDispose()
{
    _onClose = {};
    ScreenBase::onDispose();
}

void LevelUpRewardsDialog::setLevel(int level, Callback<> onClose)
{
    _level = level;
    _onClose = std::move(onClose);
    requireLayoutItem<TextField>("levelText")->setTextString(numberToText(level));
    displayRewards();
}

void LevelUpRewardsDialog::displayRewards()
{
    const Ref<PlayerLevelData> data = PlayerLevelData::getLevelDataForLevel(_level);
    const std::vector<Ref<AwardData>> rewards = data ? data->rewards() : std::vector<Ref<AwardData>>();
    const Ref<SpriteBase> list = requireLayoutItem<SpriteBase>("rewardsList");
    const double width = widthOfReward * static_cast<double>(rewards.size());
    double x = (widthOfReward - width) / 2;
    for (const Ref<AwardData>& reward : rewards) {
        list->addChild(makeListItem(*reward))->setX(x);
        x += widthOfReward;
    }
    list->setScale(widthOfList / std::max(width, widthOfList));
}

void LevelUpRewardsDialog::onBackKey()
{
    if (revealed()) // Not while it waits behind another dialog: the player would never see it.
        close();
}

void LevelUpRewardsDialog::close()
{
    Callback<> onClose = std::exchange(_onClose, {});
    if (!onClose)
        return;
    CoreEngine::playerInfo()->giveLevelRewards(_level);
    onClose();
    ScreenManager::instance()->popScreen(layerName(), this);
}

} // namespace zezuvuro
