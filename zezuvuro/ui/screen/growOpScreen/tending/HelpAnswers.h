#pragma once

#include "base/Events.h"
#include "corvex/core/Runtime.h"

#include <vector>

namespace zezuvuro {

using namespace corvex;

/// Waits for the backend's answers to the player's offers of help. An answer counts for the friend who got the offer
/// and brings its reward, wherever the player is by then.
class HelpAnswers : public Object {
public:
    static constexpr Life life = Life::untilAnyRestart;
    static Ref<HelpAnswers> instance() { return Runtime::current().service<HelpAnswers>(); }

    /// Call it before the offer is sent.
    void expect(const std::string& friendPlatformId);

private:
    void onAnswer(Event& event);
    void showHelpReward(const std::string& friendPlatformId, bool hasHelped);

    std::vector<std::string> _awaitedFriends; // The oldest offer first.
};

} // namespace zezuvuro
