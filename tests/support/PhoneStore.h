#pragma once

#include "tests/support/ScreenWorld.h"
#include "tests/support/ScriptedServices.h"

namespace zezuvuro {

/// The platform's store of a phone, which sells what the game offers for real money.
///
///     PhoneStore phone;
///     ScreenWorld world(phone.options("level 5"));
struct PhoneStore {
    ScreenWorld::Options options(std::string farm = "level 2")
    {
        return {.farm = std::move(farm), .beforeStart = [this](ScreenWorld& world) {
                    if (isTrusted)
                        world.backend->trustStore();
                    billing->hangUp(); // Nobody has listened since the game ended.
                    if (std::exchange(world.device.billing, billing) != billing)
                        world.device.frame.listen({billing, [this](double) {
                                                       if (isAnswering)
                                                           billing->deliverNext();
                                                   }});
                }};
    }

    PhoneStore()
    {
        for (const char* id : {"zizazuvi_handful", "zizazuvi_bucket", "zizazuvi_bathtub", "starter_pack",
                 "potbuck_pipe", "plantpot.gold"})
            billing->products.push_back(
                {.id = id, .price = 1.99, .priceText = "$1.99", .currencyCode = "USD", .currencySymbol = "$"});
    }

    const Ref<device::ScriptedBilling> billing = make<device::ScriptedBilling>();
    bool isAnswering = true;
    bool isTrusted = true; ///< Whether the backend has the store's key.
};

} // namespace zezuvuro
