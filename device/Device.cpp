#include "device/Device.h"

namespace device {

Device::Device()
    : http(make<HttpClient>())
    , workers(make<Workers>())
    , sound(make<SoundOutput>())
    , system(make<System>())
    , network(make<Network>())
    , keychain(make<Keychain>())
    , ids(make<DeviceIds>())
    , ratingPrompt(make<RatingPrompt>())
    , billing(make<Billing>())
    , firebase(make<Firebase>())
{
}

Device::~Device() = default;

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
    if (window->hasContext())
        window->present();
    rest();
}

} // namespace device
