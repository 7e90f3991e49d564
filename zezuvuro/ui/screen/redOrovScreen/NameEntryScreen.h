#pragma once

#include "corvex/ui/widget/TextInput.h"
#include "zezuvuro/ui/screen/FullScreen.h"

namespace zezuvuro {

class WaitingOverlay;

/// Lets the player claim the profile name that messages, the search and the karma contest need. Zodav comments on each
/// name that is checked. A claim dispatches USERNAME_SET, also if its reply arrives after the screen has closed.
///
/// Layout "nameEntryScreen". Items: "player", "characterContainer.zodav", "zodavSpeechBubble.speechBubbleText",
/// "waitingOverlay", "nameInputBox" with "nameHint" and "nameInput", and three groups of which at most one shows:
/// "typing"
/// ("sendButton", "cancelButton"), "refused" ("warningText") and "accepted" ("confirmText", "confirmButton").
class NameEntryScreen : public FullScreen {
public:
    // For analytics: where the player came from.
    static constexpr const char* SOURCE_REDOROV = "redorov";
    static constexpr const char* SOURCE_KARMA_TRAILER = "karmaTrailer";
    static constexpr const char* SOURCE_KARMA_BUTTON = "karmaButton";

    /// `onNamed` goes on with what the player needed the name for, once the screen has gone.
    static void open(const std::string& source = SOURCE_REDOROV, Callback<> onNamed = {});
    /// For a player without a name: says with this text why one is needed, and offers to open the screen.
    static void askForName(
        const std::string& reasonTextId, Callback<> onNamed, const std::string& source = SOURCE_REDOROV);

    void init() override;

protected:
    void onOutComplete(Then then) override;
    void onDispose() override;

private:
    void showGroup(std::string_view id);
    void say(std::string_view textId, std::string_view gesture);
    void startTyping();
    void check();
    void validate(const std::string& name, bool isTaken);
    void claim();
    void onClaimAnswered(const std::string& name, bool isAdded);
    void onRequestFailed();

    std::string _source;
    Callback<> _onNamed;
    std::string _name; // Of the latest check.
    bool _isClaiming = false;
    bool _isNamed = false;
    Ref<WaitingOverlay> _waiting;
    Ref<TextInput> _input;
};

} // namespace zezuvuro
