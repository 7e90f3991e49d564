#pragma once

#include "tests/support/OtherPlayer.h"
#include "tests/support/ScreenWorld.h"
#include "zezuvuro/core/backend/Backend.h"
#include "zezuvuro/event/Events.h"

namespace zezuvuro {

/// A farm whose player, "myself", has just been entered into the first contest.
struct KarmaWorld : ScreenWorld {
    KarmaWorld() : ScreenWorld("level 12")
    {
        Backend::instance()->request("service/addProfileName", Value::record({{"profileName", "myself"}}));
        restart();
    }

    /// Five times pay 3 karma.
    void water(int times)
    {
        globalEvents()->dispatch(Events::PLANT_WATERED, Value::record({{"type", "giggle_mint"}, {"amount", times}}));
    }
    OtherPlayer addRival(const std::string& name, int karma)
    {
        OtherPlayer rival(backend, name, R"({"level": 12})");
        rival.save(concat({R"({"karmaInfo": {"contest": {"contestId": 0}}, "karma": )", karma, "}"}));
        return rival;
    }
};

} // namespace zezuvuro
