#pragma once

#include "tests/support/PhoneStore.h"
#include "tests/support/ScriptedAds.h"
#include "tests/support/ScriptedSocialPlatform.h"
#include "zezuvuro/core/ads/VideoAdManager.h"

namespace zezuvuro {

/// A phone whose services all work: its store, videos, offers and social platform. Whatever the player begins there
/// ends within a second; every third video is closed early.
///
///     Phone phone;
///     ScreenWorld world(phone.with({.farm = "level 5"}));
struct Phone : PhoneStore {
    /// What the game's makers can switch on in its settings: links, the mail list, ratings, and videos against waiting.
    static void addOffers(Value& reply)
    {
        Value tunables = reply["staticData"]["tweakables"];
        for (const char* page : {"help", "ratings", "twitter", "facebook", "instagram", "privacyPolicy",
                 "termsOfService", "mailList", "ratingsPromptLowRating"})
            tunables.set(concat({page, "Url"}), concat({"https://example.com/", page}));
        tunables.set("mailListEnabled", true);
        tunables.set("ratingsPromptEnabled", true);
        for (const char* wait : {"Storage", "Workshop", "Dispensary", "GrowOp", "Gizmo", "Slacker", "BusStop",
                 "ContraptionMaintenance", "JobBoard", "Obstacle", "Raccoon"}) {
            tunables.set(concat({"timerReductionActive", wait}), true);
            tunables.set(concat({"timerReductionPercentage", wait}), 25);
        }
    }

    ScreenWorld::Options with(ScreenWorld::Options world)
    {
        world.beforeStart = [this, addStore = options().beforeStart](ScreenWorld& starting) {
            addStore(starting);
            starting.backend->amend("service/getGameSettings", addOffers);
            // Nobody waits for the old ones since the game ended.
            starting.device.rewardedVideo = _video = make<device::ScriptedRewardedVideo>();
            // Made now, since the first session with a script's farm is a developer's, who gets no videos.
            VideoAdManager::instance();
            starting.device.social = _social = make<device::ScriptedSocialPlatform>();
            _social->addFriend("42", "Amy", "Green");
            _endedVideos = 0;
            starting.device.offerWall = make<device::ScriptedOfferView>();
            starting.device.surveys = make<device::ScriptedOfferView>();
            if (!std::exchange(_isListening, true))
                starting.device.frame.listen({billing, [this](double seconds) { answer(seconds); }});
        };
        return world;
    }

private:
    void answer(double seconds)
    {
        constexpr double secondsBetweenAnswers = 1;
        if ((_secondsSinceAnswer += seconds) < secondsBetweenAnswers)
            return;
        _secondsSinceAnswer = 0;
        _social->deliver();
        if (_endedVideos == _video->shownPlacements.size())
            return;
        _endedVideos = _video->shownPlacements.size();
        ++_videos % 3 == 0 ? _video->close() : _video->watchToEnd();
    }

    Ref<device::ScriptedRewardedVideo> _video;
    Ref<device::ScriptedSocialPlatform> _social;
    std::size_t _endedVideos = 0;
    int _videos = 0;
    double _secondsSinceAnswer = 0;
    bool _isListening = false;
};

} // namespace zezuvuro
