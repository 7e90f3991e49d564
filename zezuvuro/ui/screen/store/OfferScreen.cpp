#include "zezuvuro/ui/screen/store/OfferScreen.h"

#include "device/Ads.h"
#include "device/Device.h"
#include "device/SocialPlatform.h"
#include "zezuvuro/core/ads/VideoAdManager.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/dialogs/DialogUtil.h"
#include "zezuvuro/core/dialogs/PopupDialogs.h"
#include "zezuvuro/core/social/SocialManager.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/static/positiveTunable.h"
#include "zezuvuro/ui/dialog/rewards/RewardDialog.h"
#include "zezuvuro/ui/widget/FlowGroup.h"

#include <algorithm>

namespace zezuvuro {

namespace {

/// In zizazuvi.
int videoReward()
{
    return positiveTunable("offerScreenAdReward", 1);
}

/// Does not need the screen: it may be closed by the time of the credit.
void credit(const Value& rewards, const char* subSource)
{
    RewardDialog::openCredit({.title = "OFFER_REWARD_TITLE",
        .message = "OFFER_REWARD_CONTENT",
        .rewards = rewards,
        .source = "altrev",
        .subSource = subSource});
}

void showOffers(device::OfferView& view, const char* subSource)
{
    view.show(unowned([subSource](const Value& rewards) { credit(rewards, subSource); }));
}

/// By their layout ids, and whether each can be taken now.
std::vector<std::pair<const char*, bool>> allOffers()
{
    const device::Device& device = Runtime::current().device();
    return {{"video", VideoAdManager::instance()->isAdAvailable(VideoAdManager::PLACEMENT_OFFER_SCREEN)},
        {"survey", device.surveys->isAvailable()}, {"offerWall", device.offerWall->isAvailable()},
        {"social",
            device.social->isLoginSupported() && !SocialManager::instance()->checkAuth()
                && !CoreEngine::playerInfo()->facebookIncentPaid}};
}

} // namespace

void OfferScreen::open()
{
    openScreen<OfferScreen>("offerScreen", SCREEN_LAYER_SCREENS);
}

bool OfferScreen::mayHaveOffers()
{
    return Runtime::current().device().system->isPhone()
        || std::ranges::any_of(allOffers(), &std::pair<const char*, bool>::second);
}

void OfferScreen::init()
{
    FullScreen::init();
    device::Device& device = Runtime::current().device();
    onTap("offers.video.button", method<&OfferScreen::playVideo>(this));
    onTap("offers.survey.button", {this, [&device] { showOffers(*device.surveys, "pollfish"); }});
    onTap("offers.offerWall.button", {this, [&device] { showOffers(*device.offerWall, "ironSource"); }});
    onTap("offers.social.button", method<&OfferScreen::logIn>(this));
    showReward("video", videoReward());
    showReward("social", TweakableData::getTweakableAsInt("socialConnectIncentRewardAmount"));

    VideoAdManager::instance()->listen(VideoAdManager::AD_AVAILABLE, method<&OfferScreen::showAvailableOffers>(this));
    device.surveys->availableChanged.listen(method<&OfferScreen::showAvailableOffers>(this));
    device.offerWall->availableChanged.listen(method<&OfferScreen::showAvailableOffers>(this));
    showAvailableOffers();
}

void OfferScreen::showAvailableOffers()
{
    if (isDisposed())
        return;
    const auto list = requireLayoutItem<FlowGroup>("offers");
    for (const auto& [id, isAvailable] : allOffers())
        list->requireLayoutItem<DisplayObject>(id)->setVisible(isAvailable);
    list->arrange();
    requireLayoutItem<DisplayObject>("none")->setVisible(!list->visible());
    requireLayoutItem<DisplayObject>("tip")->setVisible(list->visible());
}

void OfferScreen::showReward(const std::string& offer, int zizazuvi)
{
    const auto reward = requireLayoutItem<SpriteBase>(concat({"offers.", offer, ".reward"}));
    reward->requireLayoutItem<TextField>("amount")->setTextString(concat({"+", zizazuvi}));
    reward->setVisible(zizazuvi > 0);
}

void OfferScreen::playVideo()
{
    const auto onWatched = [screen = WeakRef<OfferScreen>(this)] {
        credit(Value::list({Value::record({{"type", "currency"}, {"item", "zizazuvi"}, {"quantity", videoReward()}})}),
            "offerScreen");
        if (screen)
            screen->showAvailableOffers();
    };
    VideoAdManager::instance()->playAd(
        unowned(onWatched), method<&OfferScreen::showAvailableOffers>(this), VideoAdManager::PLACEMENT_OFFER_SCREEN);
}

void OfferScreen::logIn()
{
    SocialManager::instance()->login(method<&OfferScreen::showAvailableOffers>(this),
        [] { DialogUtil::instance()->errorDialog("FACEBOOK_LOGIN_ERROR"); });
}

} // namespace zezuvuro
