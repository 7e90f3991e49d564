#pragma once

#include "corvex/core/Runtime.h"

namespace corvex {
class Response;
}

namespace zezuvuro {

using namespace corvex;

struct AwardData;

/// Opens the chests that the player is owed, one at a time, while a suitable screen is on top. The backend draws their
/// rewards. A chest that cannot be opened stays.
class ChestOpener : public EventDispatcher {
public:
    static constexpr Life life = Life::untilAnyRestart;
    static Ref<ChestOpener> instance() { return Runtime::current().service<ChestOpener>(); }

    // Dispatched on the opener, around each chest.
    static constexpr std::string_view STARTED = "GACHA_CLAIM_STARTED";
    static constexpr std::string_view COMPLETE = "GACHA_CLAIM_COMPLETE"; ///< {success}

    /// Does nothing if that is not possible now.
    void openNext();
    /// Shows a notice if rewards of a chest went to the gift box for lack of room.
    void showInventoryFullDialog();

protected:
    void onConstruct() override;

private:
    void onOpened(const Response& response);
    void onFailed(const Response& response);
    void grant(const Ref<AwardData>& award, std::string_view chestId);
    void complete(bool isSuccess);
    void buyAgain(std::string_view productKey);

    bool _isInProgress = false;
    bool _isNextSkipped = false;  // Closing the error dialog must not try again at once.
    bool _wasFailureTold = false; // Since the player got a chest: further attempts fail in silence.
    std::string _fullInventory;   // "stash" or "storage", when a chest did not fit.
};

} // namespace zezuvuro
