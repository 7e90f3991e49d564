#pragma once

#include "device/Alert.h"
#include "device/Billing.h"
#include "device/Clock.h"
#include "device/Firebase.h"
#include "device/Folder.h"
#include "device/Http.h"
#include "device/KeyValueStore.h"
#include "device/Sound.h"
#include "device/System.h"
#include "device/Timers.h"
#include "device/Window.h"
#include "device/Workers.h"

namespace device {

class OfferView;
class RewardedVideo;
class SocialPlatform;

/// The machine under the game: one of each service. Desktop is the one that plays, TestDevice (tests/support) the one
/// whose clock is moved by hand. Services that a machine lacks are there and answer "not supported". All answer on the
/// game's thread: what a phone reports on another one waits for the window's next poll().
class Device {
public:
    Device(const Device&) = delete;
    virtual ~Device();

    AppInfo app;

    Ref<Window> window;
    Ref<Clock> clock;
    Ref<Timers> timers;

    Ref<Folder> resources; ///< What the app carries, as files with a path; read only.
    Ref<Folder> storage;   ///< Private to the app, and kept.
    Ref<Folder> cache;     ///< The system may empty it.
    Ref<Folder> documents; ///< Like storage. Keeps what was paid for until the player has it.
    Ref<KeyValueStore> keyValues;

    Ref<HttpClient> http;
    Ref<Workers> workers;
    Ref<SoundOutput> sound;

    Ref<System> system;
    Ref<Network> network;
    Ref<Keychain> keychain;
    Ref<DeviceIds> ids;
    Ref<RatingPrompt> ratingPrompt;
    Ref<Alert> alert;
    Ref<Billing> billing;
    Ref<Firebase> firebase;
    Ref<SocialPlatform> social;       ///< device/SocialPlatform.h
    Ref<RewardedVideo> rewardedVideo; ///< device/Ads.h, like the next two
    Ref<OfferView> offerWall;
    Ref<OfferView> surveys;

    /// One round of the main loop: input, due timers, finished transfers and work, ended sounds, then a frame. In the
    /// background, too, as long as the system allows it: a save may wait there for the answer to the one before.
    void round();
    /// Draw now: seconds since the last frame. Sent even when there is no graphics context, since time goes on.
    Signal<double> frame;

    /// Ends the main loop after this round.
    void quit() { window->close(); }
    bool shouldQuit() const { return window->isClosing(); }

protected:
    /// Derived classes choose the window and the folders, and put in the services that their machine has.
    explicit Device(Ref<Clock> clock);

    /// Waits when a frame took less time than the screen needs to show it.
    virtual void rest() {}

private:
    SteadyTime _lastFrame;
};

} // namespace device
