#pragma once

#include "corvex/ui/screen/ScreenBase.h"

namespace zezuvuro {

using namespace corvex;

class PlayerInfo;

struct VisitOptions {
    enum Arrival { homeMap, growOp };

    /// A player who comes from a dispensary or from Zodav's list arrives in the friend's dispensary.
    Ref<ScreenBase> fromScreen = nullptr;
    Arrival arrival = homeMap;
    Callback<> onTargetScreenAvailable = {}; ///< Called before the screen is opened.
};

/// Shows a farm that SaveManager::loadFriendData() has loaded, and takes ownership of its record.
void visitFriend(const Ref<PlayerInfo>& visited, VisitOptions options = {});

struct VisitRequest {
    std::string platformId;
    std::string platform;
    std::string name = {};                ///< Shown while the farm loads.
    Ref<ScreenBase> fromScreen = nullptr; ///< Leaves when the farm is there; see VisitOptions.
    VisitOptions::Arrival arrival = VisitOptions::homeMap;
    Callback<void(bool isVisiting)> onDone = {}; ///< Not called if the player cancels.
};
/// Loads another player's farm behind a dialog that can cancel it, and then shows it or says that it failed.
void loadAndVisitFriend(VisitRequest request);

/// Opens the greenhouse of the visited farm, whose owner may have sown meanwhile: the farm is loaded again, if the
/// backend answers soon.
void enterGreenhouseAsItIsNow(Callback<> onShown = {});

/// What a visitor reads as the name of the farm's owner: a stand-in if they have not chosen one.
std::string ownerName(const PlayerInfo& visited);

/// Ends the visit and shows the player's own home map.
void returnHome();
/// The same for a farm that cannot be shown: a dialog says so.
void giveUpVisit();

} // namespace zezuvuro
