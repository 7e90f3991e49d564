#pragma once

#include "base/Value.h"
#include "device/Signal.h"

#include <string>

namespace device {

/// An ad service's videos, which the player watches for a reward. This class itself is a device without the service.
class RewardedVideo : public Object {
public:
    /// True while a video is loaded and can be shown at once.
    virtual bool isReady() const { return false; }
    /// Covers the game with the video. Calls `onWatched` if it ran to its end, else `onClosed`.
    virtual void show(const std::string& /*placement*/, Callback<> /*onWatched*/, Callback<> onClosed) { onClosed(); }

    Signal<> readyChanged;
};

/// A service's own view over the game, in which the player earns rewards: an offer wall, or a survey in a web view.
/// This class itself is a device without the service.
class OfferView : public Object {
public:
    /// Receives a list of {"type", "item", "quantity"}.
    using OnCredit = Callback<void(const Value& rewards)>;

    /// True while the service has something to offer.
    virtual bool isAvailable() const { return false; }
    /// Opens the view, and calls `onCredit` after each credit. Returns false if there was nothing to show.
    virtual bool show(OnCredit /*onCredit*/) { return false; }

    Signal<> availableChanged;
};

} // namespace device
