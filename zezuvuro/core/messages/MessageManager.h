#pragma once

#include "base/Callback.h"
#include "corvex/core/Runtime.h"
#include "zezuvuro/core/dialogs/PopupDialogs.h"

#include <vector>

namespace zezuvuro {

using namespace corvex;

/// Messages that pop up over the game, from the backend and from the game itself: one at a time, the lowest "priority"
/// first, each in the dialog of its "type". Those with a number for "messageId" are shown once.
///
/// The game's own messages may have a callback as "onViewed", which runs when the player has seen the message.
class MessageManager : public Object {
public:
    static constexpr Life life = Life::process;
    static Ref<MessageManager> instance() { return Runtime::current().service<MessageManager>(); }

    static constexpr std::string_view CREDIT = "credit";
    static constexpr std::string_view GLOBAL = "global";
    static constexpr std::string_view PURCHASE = "purchase";
    static constexpr std::string_view MAILLISTREWARD = "mailListReward";
    static constexpr std::string_view MAILLIST = "mailList";
    static constexpr std::string_view VUNGLE = "vungle";
    static constexpr std::string_view FUSE = "fuse";
    static constexpr std::string_view FUSE_OFFER = "fuseOffer";
    static constexpr std::string_view DAILYREWARD = "dailyReward";
    static constexpr std::string_view STARTERPACK = "starterPack";
    static constexpr std::string_view MESSAGE_OF_THE_DAY = "messageOfTheDay";
    static constexpr std::string_view CHARTBOOST = "chartboost";
    static constexpr std::string_view INFO_TEXT = "infoText";
    static constexpr std::string_view TERMS_OF_SERVICE = "termsOfService";
    static constexpr std::string_view GIZMO_DATA_TRANSFORM = "gizmoDataTransform";
    static constexpr std::string_view TAPJOY = "tapjoy";
    static constexpr std::string_view IRONSOURCE = "ironSource";

    /// `messages` is a record of messages by their ids. Ids that are queued already are ignored.
    virtual void appendMessages(const Value& messages, bool displayMessage = false, bool showTutorialMessage = false);
    void displayMessages(bool showTutorialMessage = false);
    /// From now on messages may be shown.
    void activate();
    /// For a full restart. Keeps the viewed ids.
    void reset();

    void addViewedMessage(const Value& messageId);
    bool isViewed(const Value& messageId) const;
    /// Until the next full restart.
    void addSessionViewedMessage(const Value& messageId);
    bool isSessionViewed(const Value& messageId) const;

    /// A list of the viewed ids.
    Value serialize() const;
    void deserialize(const Value& saved);

private:
    /// What became of a message that was taken off the queue.
    enum class Outcome {
        skipped, ///< The next one can be shown.
        ended,   ///< It is on screen, or cannot be shown here: the others wait.
    };
    Outcome show(const Value& message);
    Outcome showGlobalMessage(const Value& message);
    Outcome showPurchase(const Value& message);
    Outcome showStarterPack();
    void onStoreLoaded();
    bool isDisplaying() const { return _isRestarting || _dialog; }
    /// Returns the callback for when the dialog is closed. While the dialog holds it, no other message is shown.
    Callback<> afterDialog(Callback<> onClose);
    /// The message counts as viewed when its rewards are granted.
    PopupDialogs::Gift giftOf(const Value& message, std::string_view button);
    Callback<> whenViewed(const Value& message, Callback<> also = {});
    void markViewed(const Value& message);
    void restartAfter(const Value& message);

    bool _isActive = false;
    bool _isRestarting = false;
    WeakRef<Object> _dialog;      // Set while a dialog is open: only the dialog's callback holds the object.
    Callback<> _afterStarterPack; // While its price is awaited.
    std::vector<Value> _queue;
    std::vector<double> _viewedIds;
    std::vector<double> _sessionViewedIds;
    std::vector<double> _idsOfRestart; // Of messages that requested the restart: they stay viewed.
};

} // namespace zezuvuro
