#include "zezuvuro/core/ads/VideoAdManager.h"

#include "corvex/analytics/AnalyticsManager.h"
#include "corvex/core/AudioManager.h"
#include "corvex/core/GameLoop.h"
#include "corvex/Corvex.h"
#include "device/Ads.h"
#include "device/Device.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/static/TweakableData.h"
#include "zezuvuro/event/Events.h"

namespace zezuvuro {

namespace {

constexpr int defaultOfferScreenCap = 5;

bool isCapped(std::string_view placement)
{
    if (placement != VideoAdManager::PLACEMENT_OFFER_SCREEN)
        return false;
    const int cap = TweakableData::getTweakableAsInt("offerScreenAdCap");
    return CoreEngine::playerInfo()->videoAdViews >= (cap != 0 ? cap : defaultOfferScreenCap);
}

} // namespace

/// One call of playAd(). Keeps the game muted until it is disposed.
class VideoAdManager::Video : public Object {
public:
    Video()
    {
        for (const std::string& name : Corvex::properties().soundGroups)
            if (const Ref<SoundGroup> group = AudioManager::instance()->getSoundGroup(name); !group->mute()) {
                group->setMute(true);
                _mutedGroups.push_back(group);
            }
    }

    std::string placement;
    Callback<> onComplete;
    Callback<> onClosed;

protected:
    void onDispose() override
    {
        for (const Ref<SoundGroup>& group : _mutedGroups)
            group->setMute(false);
        onComplete = onClosed = nullptr;
        Object::onDispose();
    }

private:
    std::vector<Ref<SoundGroup>> _mutedGroups; // Without those that the player has switched off.
};

void VideoAdManager::onConstruct()
{
    const std::string& environment = Corvex::platformProperties().environment;
    if (environment != "debug" && environment != "dev")
        addProvider(Runtime::current().device().rewardedVideo);
}

void VideoAdManager::onDispose()
{
    if (_running)
        end(Ref(_running));
    _providers.clear();
    EventDispatcher::onDispose();
}

void VideoAdManager::addProvider(const Ref<device::RewardedVideo>& provider)
{
    _providers.push_back(provider);
    provider->readyChanged.listen(method<&VideoAdManager::announceAvailability>(this));
    announceAvailability();
}

Ref<device::RewardedVideo> VideoAdManager::readyProvider() const
{
    const auto found = std::ranges::find_if(_providers, [](const auto& provider) { return provider->isReady(); });
    return found == _providers.end() ? nullptr : *found;
}

bool VideoAdManager::isAdAvailable(std::string_view placement) const
{
    return readyProvider() && !isCapped(placement);
}

void VideoAdManager::playAd(Callback<> onComplete, Callback<> onClosed, std::string_view placement)
{
    const Ref<device::RewardedVideo> provider = readyProvider();
    if (!provider || _running) {
        if (onClosed)
            GameLoop::instance()->queueForNextRunLoop(std::move(onClosed));
        return;
    }
    const Ref<Video> video = _running = make<Video>();
    video->placement = placement;
    video->onComplete = std::move(onComplete);
    video->onClosed = std::move(onClosed);
    provider->show(
        video->placement, {this, [this, video] { onWatched(video); }}, {this, [this, video] { onClosedEarly(video); }});
}

void VideoAdManager::onWatched(const Ref<Video>& video)
{
    Callback<> onComplete = video->onComplete;
    if (!end(video))
        return;
    ++CoreEngine::playerInfo()->videoAdViews;
    flagForSave();
    onComplete.callOnce();
    AnalyticsManager::instance()->sendSimple("altrev_video", Value::record({{"placement", video->placement}}));
    globalEvents()->dispatch(Events::VIDEO_AD_WATCHED);
    announceAvailability();
}

void VideoAdManager::onClosedEarly(const Ref<Video>& video)
{
    Callback<> onClosed = video->onClosed;
    if (!end(video))
        return;
    onClosed.callOnce();
    announceAvailability();
}

bool VideoAdManager::end(const Ref<Video>& video)
{
    if (video != _running)
        return false;
    _running = nullptr;
    video->dispose();
    return true;
}

void VideoAdManager::announceAvailability()
{
    dispatch(AD_AVAILABLE);
}

} // namespace zezuvuro
