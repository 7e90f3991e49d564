#pragma once

#include "zezuvuro/data/serialization/dispensary/DispensarySlotInfo.h"

#include <map>
#include <string>
#include <vector>

namespace corvex {
class Response;
}

namespace zezuvuro {

class PlayerInfo;

/// What became of an offer of help.
enum class HelpAnswer {
    accepted,
    refused,    ///< The plant was helped by somebody else, or is gone.
    unanswered, ///< The backend may have taken it or not.
};

/// What players do for one farm, the own or a visited one: help with its plants, and purchases from its dispensary.
///
/// Each is a "pending action" on the backend, which comes with every load and save until a save of the owner lists its
/// id as handled. The player's own purchases come the same way, in case their answers were lost. A help request names
/// a plot: {"floorIndex", "plotIndex"}.
class SocialActionInfo : public EventDispatcher {
public:
    explicit SocialActionInfo(PlayerInfo& farm);

    // Asking for help

    /// False during the cooldown after a request.
    bool canRequestHelp() const { return _nextRequestAvailable->finished(); }
    /// Does nothing during the cooldown.
    void addHelpRequest(const Value& request);
    void removeHelpRequest(const Value& request);
    bool hasHelpRequest(const Value& request) const;
    bool hasAnyHelpRequest() const { return !_helpRequests.empty(); }
    /// Ends the cooldown in one second.
    void resetHelpRequestTimer() { _nextRequestAvailable->setCountdownInSeconds(1); }
    /// Shortens the cooldown by a fraction of the time between friend rollovers. A maximum of -1 means none.
    void reduceRequestAvailableTime(double fraction, int minimumSeconds, int maximumSeconds = -1);

    /// {"id", "requestIdentifier", "helperId", "helperName", "helperPic"}, or absent.
    Value findHelpOffer(const Value& request) const;
    bool hasHelpOffer(const Value& request) const { return !findHelpOffer(request).isAbsent(); }
    /// Removes the offer with its request. It is not accepted when the plant is gone or the offer has failed.
    void removeHelpOffer(const Value& request, bool isAccepted = true);
    /// The last players whose help was accepted, oldest first.
    const std::vector<std::string>& helpedMeFriendIds() const { return _helpedMeFriendIds; }

    // Helping others. The counts are those of today, with the offers that wait for an answer.

    int friendHelpActions() const { return _friendHelpActions + static_cast<int>(_friendsBeingHelped.size()); }
    bool hasFriendHelpActions() const;
    /// May be negative.
    int getFriendActionsRemaining(std::string_view friendId) const;
    bool hasActionForCurrentFarmUser() const;
    /// Whole seconds until the counts are reset.
    int friendActionsResetTime() const;
    void countActionForFriend(std::string_view friendId, bool isHelp);
    void resetFriendActions();
    /// The visited farm shows the offer at once. Calls back exactly once, unless the game restarts, and then dispatches
    /// "HELPED_WITH_PLANT". The caller counts the action.
    void offerToHelpWithPlant(
        const Value& request, const Ref<PlayerInfo>& helpedFriend, Callback<void(HelpAnswer)> onAnswer);

    // Trade (SocialSales.cpp)

    enum class Goods { bought, sold };
    /// Notes from whom the player buys today, and to whom they sell. Returns false for the same player again, but not
    /// for Zodav: what goes to him does not come back.
    bool addTradePartner(Goods goods, std::string_view partnerId);

    struct SaleAnswer {
        enum Outcome {
            bought,   ///< The caller takes the coins and gives the goods, and then calls markHandled().
            repeated, ///< This sale was handled after an earlier answer.
            refused,  ///< Somebody else was faster, or the goods are gone.
            unclear,  ///< The answer names no sale.
            failed,   ///< Nobody knows whether the goods were sold: the game has to load the player again.
        };
        Outcome outcome;
        std::optional<DispensarySlotInfo::Buyer> buyer = {};
        std::string actionId = {}; ///< If it was bought.
    };
    /// Asks the backend for the batch in a slot of a visited farm. Calls back exactly once.
    void buyItemFromFriend(int slotIndex, const Ref<PlayerInfo>& seller, Callback<void(const SaleAnswer&)> onAnswer);
    /// Closes the batch in an own slot to buyers. If one was faster, the slot is sold when the answer comes.
    void withdrawSale(int slotIndex, Callback<void(bool isAnswered)> onDone);
    /// An unsold offer of the player's finds a buyer, unless the backend knows of one meanwhile.
    void sellItemToNpc(int slotIndex);
    /// Takes an advert off Zodav's list. Not repeated if it fails: the advert expires.
    static void deleteAd(int adId);

    // Pending actions

    void refreshPendingActions(Callback<void(bool isAnswered)> onDone = {});
    /// From a reply; does nothing if it has none. Actions that were handled already are skipped.
    void loadPendingActions(const Value& pendingActions);
    std::vector<std::string> getCompletedPendingActionIds() const { return _handledIds; }
    /// Until then, the action comes again with each reply.
    void markHandled(const std::string& id) { _handledIds.push_back(id); }

    Value serialize() const;
    void deserialize(const Value& saved);

private:
    bool isOwn() const;
    void startFriendActionsReset();
    /// For a player whose record was never restored.
    void startFirstDay();
    void announceCounts();
    HelpAnswer readHelpAnswer(const Value& request, const PlayerInfo& helpedFriend, const Response& response);
    void requestPendingActions(const Value& params, Callback<void(bool)> onDone);
    /// Tries again a few times without an answer: the backend gives a repeated action the same id.
    void setPendingAction(const PlayerInfo& target, const Value& action, Value params,
        Callback<void(const Response&)> onSuccess, Callback<void(const Response&)> onFailure);
    bool isHandled(const std::string& id) const;
    void applySale(const std::string& id, const Value& sale);
    void receivePurchase(const std::string& id, const Value& purchase);
    SaleAnswer readSaleAnswer(const Value& reply);

    WeakRef<PlayerInfo> _farm;
    Ref<Countdown> _nextRequestAvailable;
    std::vector<Value> _helpRequests;
    std::vector<Value> _helpOffers;
    std::vector<std::string> _helpedMeFriendIds;
    int _friendHelpActions = 0;
    std::map<std::string, int, std::less<>> _friendActions; // By the friend's platform id.
    std::vector<std::string> _friendsBeingHelped;           // Platform ids, one for each offer without an answer.
    std::vector<std::string> _tradesToday;                  // "bought 12": from the player with this platform id.
    Ref<Countdown> _friendActionsReset;
    std::vector<std::string> _handledIds;
};

} // namespace zezuvuro
