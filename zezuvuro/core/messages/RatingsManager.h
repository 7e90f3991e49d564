#pragma once

#include "base/Fields.h"
#include "corvex/core/Runtime.h"

#include <string>

namespace zezuvuro {

using namespace corvex;

/// Decides when to ask the player for a rating, and remembers the answer.
class RatingsManager : public Object {
public:
    static constexpr Life life = Life::process;
    static Ref<RatingsManager> instance() { return Runtime::current().service<RatingsManager>(); }

    /// Saved as numbers.
    enum PromptState { STATE_NEW, STATE_LATER, STATE_NEVER, STATE_RATED };

    /// One to five stars.
    void setRating(int rating);
    PromptState promptState() const { return _promptState; }
    void setPromptState(PromptState state);

    /// Shows the prompt if it is due, or with `forceOpen` because the player wants to rate.
    void checkForRatingsPrompt(bool forceOpen = false);
    void handlePromptDisplayed();

    void reset();
    Value serialize() const { return writeFields(*this); }
    void deserialize(const Value& saved);

    static void eachField(auto& self, auto&& field)
    {
        field("rating", self._rating);
        field("promptState", self._promptState);
        field("nextPromptTimestamp", self._nextPromptMillis);
        field("lastVersionRated", self._lastVersionPrompted);
        field("lastVersionPlayed", self._lastVersionPlayed);
    }

private:
    void showPrompt(std::string_view message);
    void waitAtLeast(double millis);

    int _rating = 0;
    PromptState _promptState = STATE_NEW;
    double _nextPromptMillis = 0; // On the game clock.
    std::string _lastVersionPrompted;
    std::string _lastVersionPlayed;
};

} // namespace zezuvuro
