#pragma once

#include "device/Ads.h"

#include <vector>

namespace device {

/// Videos that run until the test ends them:
///
///     const auto videos = make<device::ScriptedRewardedVideo>();
///     VideoAdManager::instance()->addProvider(videos);
///     world.tap("adWatchButton");
///     videos->watchToEnd();
class ScriptedRewardedVideo : public RewardedVideo {
public:
    std::vector<std::string> shownPlacements;

    void setReady(bool isReady)
    {
        _isReady = isReady;
        readyChanged.send();
    }
    /// Both report on the video shown last. Real services may report both for one video, and so may a test.
    void watchToEnd() { _onWatched.callOnce(); }
    void close() { _onClosed.callOnce(); }

    bool isReady() const override { return _isReady; }
    void show(const std::string& placement, Callback<> onWatched, Callback<> onClosed) override
    {
        shownPlacements.push_back(placement);
        _onWatched = std::move(onWatched);
        _onClosed = std::move(onClosed);
    }

private:
    bool _isReady = true;
    Callback<> _onWatched;
    Callback<> _onClosed;
};

/// An offer wall or a survey: `device.surveys = make<ScriptedOfferView>()`.
class ScriptedOfferView : public OfferView {
public:
    int shownCount = 0;

    /// Throws if the view was never shown.
    void credit(const Value& rewards) { _onCredit(rewards); }

    bool isAvailable() const override { return true; }
    bool show(OnCredit onCredit) override
    {
        ++shownCount;
        _onCredit = std::move(onCredit);
        return true;
    }

private:
    OnCredit _onCredit;
};

} // namespace device
