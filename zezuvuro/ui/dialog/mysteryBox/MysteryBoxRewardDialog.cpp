#include "zezuvuro/ui/dialog/mysteryBox/MysteryBoxRewardDialog.h"

#include "zezuvuro/core/dialogs/DialogUtil.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/serialization/rewards/RewardRoute.h"
#include "zezuvuro/data/static/AwardableData.h"
#include "zezuvuro/data/static/AwardData.h"
#include "zezuvuro/rules/grantBoxPrize.h"
#include "zezuvuro/ui/dialog/rewards/celebration.h"
#include "zezuvuro/ui/hud/FloatingRewards.h"
#include "zezuvuro/ui/hud/Hud.h"
#include "zezuvuro/ui/widget/AwardIcon.h"
#include "zezuvuro/ui/widget/CelebrationBurst.h"
#include "zezuvuro/ui/widget/figures/MysteryBoxSprite.h"

namespace zezuvuro {

ScreenHandle MysteryBoxRewardDialog::open(Request request)
{
    return openScreen<MysteryBoxRewardDialog>("mysteryBoxRewardDialog", SCREEN_LAYER_CONFIRMATION,
        [request](MysteryBoxRewardDialog& dialog) { dialog.setup(request); });
}

void MysteryBoxRewardDialog::showNoPrizeNotice()
{
    DialogUtil::instance()->oneButtonConfirmation(
        {.title = "DIALOG_FATAL_ERROR_TITLE", .message = "DIALOG_NO_MYSTERY_BOX_REWARD_CONTENT", .button = "Close"});
}

void MysteryBoxRewardDialog::init()
{
    Dialog::init();
    _result = requireLayoutItem<SpriteBase>("result");
    onTap("skipButton", method<&MysteryBoxRewardDialog::onSkipButtonPressed>(this));
    onBackKey(method<&MysteryBoxRewardDialog::onSkipButtonPressed>(this));
}

void MysteryBoxRewardDialog::setup(const Request& request)
{
    _request = request;
    _crate = make<MysteryBoxSprite>(request.boxId);
    requireLayoutItem<SpriteBase>("puppetContainer")->addChild(_crate);
    requireLayoutItem<TextField>("title")->setTextString(
        AwardableData::getNameForAward("mysteryBox", request.boxId, 1));
    setupReward();
    delayCall(0, method<&MysteryBoxRewardDialog::awardPrize>(this));
}

void MysteryBoxRewardDialog::setupReward()
{
    const AwardData& award = *_request.award;
    const auto display = requireLayoutItem<SpriteBase>("rewardDisplay");
    showAsPrize(*display->requireLayoutItem<AwardIcon>("rewardIcon"), award);
    display->requireLayoutItem<TextField>("rewardCount")->setTextString(timesText(award.quantity()));
    _result->requireLayoutItem<TextField>("prizeName")->setTextString(award.simpleName());
    display->removeFromParent();
    _crate->setupReward(display);
}

void MysteryBoxRewardDialog::awardPrize()
{
    const Ref<AwardData> award = _request.award;
    const RewardRoute route = routeReward(*award, RewardRoad::boxOpening);
    _counterHold = Hud::holdCounter(award->item);
    if (!grantBoxPrize(award, _request.boxId, route.toGiftBox, std::move(_request.afterAward)))
        return answer(unowned(showNoPrizeNotice));
    if (route.overflows)
        DialogUtil::instance()->showGiftBoxOverflowDialog(award->type());
    _crate->view()->restart(award->isJackpot ? MysteryBoxSprite::ANIM_GIFT_JACKPOT : MysteryBoxSprite::ANIM_GIFT);
    playEffect(RewardSounds::crateOpen);
    delayCall(0.7, {this, [this] { requireLayoutItem<CelebrationBurst>("burst")->throwConfetti(); }});
}

bool MysteryBoxRewardDialog::isCrateOpen() const
{
    if (_crate->view()->animation() == MysteryBoxSprite::ANIM_ICON)
        return false; // Nothing is granted yet.
    const Ref<Puppet> puppet = _crate->puppet();
    return puppet ? puppet->frame() >= puppet->loopStart() : _crate->view()->hasFailed();
}

void MysteryBoxRewardDialog::onUpdateAfterChildren(double millis)
{
    Dialog::onUpdateAfterChildren(millis);
    if (_crate && !_result->visible() && isCrateOpen())
        _result->setVisible(true);
}

void MysteryBoxRewardDialog::onSkipButtonPressed()
{
    if (isCrateOpen())
        return onCloseClick();
    if (const Ref<Puppet> puppet = _crate->puppet()) {
        puppet->setFrame(puppet->loopStart());
        delayCall(0.3, {this, [this] { playSparkles(*requireLayoutItem<PuppetView>("sparklePuppetContainer")); }});
    }
}

void MysteryBoxRewardDialog::onCloseClick()
{
    flyReward(flightOf(*_request.award, stageCenter()));
    dismiss();
}

void MysteryBoxRewardDialog::onDispose()
{
    _request = {};
    _counterHold = nullptr;
    Dialog::onDispose();
}

} // namespace zezuvuro
