#pragma once

#include "corvex/core/Runtime.h"

#include <string>

namespace zezuvuro {

using namespace corvex;

/// Decides when to ask the player for a rating, and remembers the answer.
class RatingsManager : public Object {
public:
    static constexpr Life life = Life::process;
    static Ref<RatingsManager> instance() { return Runtime::current().service<RatingsManager>(); }

    enum PromptState { STATE_NEW, STATE_LATER, STATE_NEVER, STATE_RATED };

    /// One to five stars.
    void setRating(int rating);
    PromptState promptState() const { return _promptState; }
    void setPromptState(PromptState state);

    /// Asks when it is time, or when the player wants to.
    void checkForRatingsPrompt(bool forceOpen = false);
    void handlePromptDisplayed();

    void reset();
    Value serialize() const;
    void deserialize(const Value& saved);

private:
    int _rating = 0;
    PromptState _promptState = STATE_NEW;
    double _nextPromptMillis = 0; // On the game clock.
    std::string _lastVersionPrompted;
    std::string _lastVersionPlayed;
    int _minimumLevel = 0;
    double _laterDelayMillis = 0;
    double _newVersionDelayMillis = 0;
};

} // namespace zezuvuro
