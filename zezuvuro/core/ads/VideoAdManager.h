#pragma once

#include "base/Events.h"
#include "corvex/core/Runtime.h"

#include <string_view>
#include <vector>

namespace device {
class RewardedVideo;
}

namespace zezuvuro {

using namespace corvex;

/// Plays rewarded videos, one at a time, with the game muted. The caller gives the reward.
///
/// The device's ad service is its provider, except in the environments "debug" and "dev". A desktop has none, so no
/// video is ever available there. A restart drops a running video without calling anybody.
class VideoAdManager : public EventDispatcher {
public:
    static constexpr Life life = Life::untilAnyRestart;
    static Ref<VideoAdManager> instance() { return Runtime::current().service<VideoAdManager>(); }

    /// Dispatched on the manager whenever isAdAvailable() may have changed, to true or to false.
    static constexpr std::string_view AD_AVAILABLE = "AD_AVAILABLE";
    /// The only placement with a daily cap, the tunable "offerScreenAdCap". Videos of all placements count towards it.
    static constexpr std::string_view PLACEMENT_OFFER_SCREEN = "offerScreen";

    /// Providers are asked in the order in which they were added.
    void addProvider(const Ref<device::RewardedVideo>& provider);

    bool isAdAvailable(std::string_view placement) const;
    /// Calls exactly one of the two; either may be empty. If no video is ready, or one is running, `onClosed` follows
    /// in the next tick. Only a video watched to its end dispatches the global VIDEO_AD_WATCHED.
    void playAd(Callback<> onComplete, Callback<> onClosed, std::string_view placement);

protected:
    void onConstruct() override;
    void onDispose() override;

private:
    class Video;

    Ref<device::RewardedVideo> readyProvider() const;
    void onWatched(const Ref<Video>& video);
    void onClosedEarly(const Ref<Video>& video);
    /// Returns false if the video had ended already: a provider may report twice, and the first report counts.
    bool end(const Ref<Video>& video);
    void announceAvailability();

    std::vector<Ref<device::RewardedVideo>> _providers;
    Ref<Video> _running;
};

} // namespace zezuvuro
