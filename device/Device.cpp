#include "device/Device.h"

#include "device/Ads.h"
#include "device/SocialPlatform.h"

namespace device {

Device::Device(Ref<Clock> c)
    : clock(std::move(c))
    , timers(make<Timers>(clock))
    , http(make<HttpClient>())
    , workers(make<Workers>())
    , sound(make<SoundOutput>(clock))
    , system(make<System>())
    , network(make<Network>())
    , keychain(make<Keychain>())
    , ids(make<DeviceIds>())
    , ratingPrompt(make<RatingPrompt>())
    , alert(make<Alert>())
    , billing(make<Billing>())
    , firebase(make<Firebase>())
    , social(make<SocialPlatform>())
    , rewardedVideo(make<RewardedVideo>())
    , offerWall(make<OfferView>())
    , surveys(make<OfferView>())
    , _lastFrame(clock->steadyTime())
{
}

Device::~Device()
{
    // What is still on its way ends here, even if the services are held elsewhere.
    timers->dispose();
    http->dispose();
    workers->dispose();
    sound->dispose();
}

void Device::round()
{
    window->poll();
    timers->runDue();
    http->poll();
    workers->poll();
    sound->poll();

    const SteadyTime now = clock->steadyTime();
    const double seconds = (now - std::exchange(_lastFrame, now)) / 1000;
    frame.send(seconds);
    if (window->isActive() && window->hasContext())
        window->present();
    rest();
}

} // namespace device
