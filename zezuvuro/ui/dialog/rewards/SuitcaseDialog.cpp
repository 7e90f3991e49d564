#include "zezuvuro/ui/dialog/rewards/SuitcaseDialog.h"

#include "corvex/ui/layout/LayoutUtil.h"
#include "corvex/ui/widget/TextButtonBase.h"
#include "stage/Stage.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/static/AwardData.h"
#include "zezuvuro/rules/giveRewards.h"
#include "zezuvuro/rules/RewardDelivery.h"
#include "zezuvuro/ui/dialog/rewards/celebration.h"
#include "zezuvuro/ui/hud/FloatingRewards.h"
#include "zezuvuro/ui/widget/CelebrationBurst.h"
#include "zezuvuro/ui/widget/PuppetView.h"

namespace zezuvuro {

namespace {

constexpr double SECONDS_BETWEEN_FLIGHTS = 0.1;
constexpr double SECONDS_AFTER_LANDING = 1.3;

} // namespace

void SuitcaseDialog::open(const PopupDialogs::Gift& gift)
{
    openScreen<SuitcaseDialog>("suitcaseDialog", SCREEN_LAYER_CONFIRMATION,
        [gift](SuitcaseDialog& dialog) { dialog.setRewards(gift); },
        {.onFailed = unowned([gift] { RewardDelivery::ofGift(gift)->give(); })});
}

std::vector<int> SuitcaseDialog::splitIntoFlights(int quantity)
{
    const int part = std::max(1, quantity / 10);
    std::vector<int> amounts;
    for (int left = quantity; left > 0; left -= part)
        amounts.push_back(std::min(part, left));
    return amounts;
}

void SuitcaseDialog::setupFromLayout(const Value& itemDescriptor)
{
    _dropHeight = LayoutUtil::getNumberValue(itemDescriptor, "dropHeight");
    Dialog::setupFromLayout(itemDescriptor);
}

void SuitcaseDialog::init()
{
    Dialog::init();
    _suitcase = requireLayoutItem<SpriteBase>("suitcaseContainer");
    _confirmButton->setEnabled(false);
}

void SuitcaseDialog::setRewards(PopupDialogs::Gift gift)
{
    _onClose = std::exchange(gift.onClose, {});
    _delivery = RewardDelivery::ofGift(gift);
    if (!gift.title.empty())
        requireLayoutItem<TextField>("title")->setTextId(gift.title);
    _contentText->setTextId(gift.message);
    requireLayoutItem<TextButtonBase>("confirmButton")->setTextId(gift.button);
    delayCall(1, method<&SuitcaseDialog::dropIn>(this));
}

void SuitcaseDialog::dropIn()
{
    const Point place = _suitcase->position();
    _suitcase->setY(place.y - _dropHeight);
    _suitcase->setVisible(true);
    _motion.play(_suitcase, {{1, "easeOutBounce", {.position = place}}},
        method<&SuitcaseDialog::onSuitcaseDropInComplete>(this));
    playEffect(RewardSounds::caseDrop);
}

void SuitcaseDialog::onSuitcaseDropInComplete()
{
    _confirmButton->setEnabled(true);
    onBackKey(method<&SuitcaseDialog::onConfirmClick>(this));
}

void SuitcaseDialog::onConfirmClick()
{
    if (!_confirmButton->enabled())
        return;
    _confirmButton->setEnabled(false);
    _motion.play(_suitcase, {{0.3, "easeIn", {.scale = 0.8}}}, method<&SuitcaseDialog::onSuitcaseOpen>(this));
}

void SuitcaseDialog::onSuitcaseOpen()
{
    _suitcase->getLayoutItem("closed")->setVisible(false);
    _suitcase->getLayoutItem("open")->setVisible(true);
    _motion.play(_suitcase, {{0.6, "easeOutElastic", {.scale = 1}}});
    playSparkles(*requireLayoutItem<PuppetView>("rays.sparkles"));
    requireLayoutItem<CelebrationBurst>("rays")->throwConfetti();
    playEffect(RewardSounds::sparkle);
    delayCall(0.2, method<&SuitcaseDialog::sendRewardUp>(this));
}

void SuitcaseDialog::sendRewardUp()
{
    _flyingRewards = 1; // Stands for this loop: without a HUD, a flight lands at once.
    _delivery->giveBy(method<&SuitcaseDialog::give>(this));
    onFloatingRewardHit();
}

void SuitcaseDialog::give(const Ref<AwardData>& award)
{
    const Point from = _suitcase->getBounds(stage()).center();
    if (award->item != PlayerInfo::CURRENCY_ZIZAZUVI) {
        giveReward(award, RewardRoad::rewardList,
            {.source = _delivery->source(), .subSource = _delivery->subSource(), .from = from});
        return;
    }
    double delay = 0;
    for (const int amount : splitIntoFlights(award->quantity())) {
        ++_flyingRewards;
        flyReward({.from = from,
            .type = award->type(),
            .item = award->item,
            .amount = amount,
            .onLanded = method<&SuitcaseDialog::onFloatingRewardHit>(this),
            .delaySeconds = std::exchange(delay, delay + SECONDS_BETWEEN_FLIGHTS)});
    }
    CoreEngine::playerInfo()->addCurrency(
        award->item, award->quantity(), {.source = _delivery->source(), .subSource = _delivery->subSource()});
}

void SuitcaseDialog::onFloatingRewardHit()
{
    if (--_flyingRewards == 0 && !isDisposed())
        delayCall(SECONDS_AFTER_LANDING, method<&SuitcaseDialog::closeSuitcaseDialog>(this));
}

void SuitcaseDialog::closeSuitcaseDialog()
{
    answer(std::move(_onClose));
}

void SuitcaseDialog::onDispose()
{
    _delivery = nullptr;
    Dialog::onDispose();
}

} // namespace zezuvuro
