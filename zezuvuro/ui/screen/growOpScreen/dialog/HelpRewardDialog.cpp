#include "zezuvuro/ui/screen/growOpScreen/dialog/HelpRewardDialog.h"

#include "base/Text.h"
#include "corvex/core/ScreenManager.h"
#include "corvex/ui/widget/ButtonBase.h"
#include "corvex/ui/widget/TextButtonBase.h"
#include "corvex/ui/widget/TextField.h"
#include "zezuvuro/data/serialization/growOp/PendingSpiderMiteRewardData.h"
#include "zezuvuro/data/static/AwardableData.h"
#include "zezuvuro/data/static/AwardData.h"
#include "zezuvuro/data/static/TweakableData.h"
#include "zezuvuro/ui/flow/KitScreen.h"
#include "zezuvuro/ui/flow/offerMoreRoom.h"
#include "zezuvuro/ui/flow/openScreen.h"
#include "zezuvuro/ui/widget/AwardIcon.h"

namespace zezuvuro {

namespace {

constexpr const char* LAYOUT = "helpRewardDialog";

} // namespace

void HelpRewardDialog::open(const Ref<PendingSpiderMiteRewardData>& reward, State state)
{
    openScreen<HelpRewardDialog>(LAYOUT, ScreenManager::SCREEN_LAYER_DIALOG,
        [=](HelpRewardDialog& dialog) { dialog.setupReward(reward, state); });
}

void HelpRewardDialog::openNoRoom(const Ref<PendingSpiderMiteRewardData>& reward, Callback<> onDiscard)
{
    const Callback<> upgrade = unowned([store = reward->awardData->type()] { makeMoreRoom(store); });
    openScreen<HelpRewardDialog>(LAYOUT, ScreenManager::SCREEN_LAYER_DIALOG, [=](HelpRewardDialog& dialog) {
        dialog.setupReward(reward, STATE_NO_ROOM);
        dialog.onTap("upgradeButton", {&dialog, [&dialog, upgrade] { dialog.answer(upgrade); }});
        dialog.onTap("denyButton", {&dialog, [&dialog, onDiscard] { dialog.answer(onDiscard); }});
    });
}

void HelpRewardDialog::setupReward(const Ref<PendingSpiderMiteRewardData>& reward, State state)
{
    const std::string_view kind = state == STATE_HELP_PLANT ? "HELP" : state == STATE_VISIT ? "VISIT" : "NOROOM";
    requireLayoutItem<TextField>("title")->setTextId(concat({"HELP_FRIEND_TITLE_", kind}));
    requireLayoutItem<TextField>("subTitle")
        ->setTextId(concat({"HELP_FRIEND_SUBTITLE_", kind}),
            Value::record({{"friendAmount", TweakableData::getMaxFriendActions()}}));
    for (const std::string_view id : {"closeButton", "upgradeButton", "denyButton"})
        requireLayoutItem<ButtonBase>(id)->setVisible(state == STATE_NO_ROOM);
    _confirmButton->setVisible(state != STATE_NO_ROOM);

    const auto icon = requireLayoutItem<AwardIcon>("icon");
    if (!reward) {
        requireLayoutItem<TextButtonBase>("confirmButton")->setTextId("OK");
        return icon->showImage("mark_karma");
    }
    const AwardData& award = *reward->awardData;
    icon->show(award);
    _contentText->setTextId("HELP_FRIEND_REWARD",
        Value::record({{"amount", award.quantity()},
            {"name", AwardableData::getNounForAward(award.type(), award.item, award.quantity())}}));
}

} // namespace zezuvuro
