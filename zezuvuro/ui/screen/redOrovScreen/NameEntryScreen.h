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

    static void open(const std::string& source = SOURCE_REDOROV);
    /// Says with this text why a name is needed, and offers to open the screen.
    static void askForName(const std::string& reasonTextId, const std::string& source = SOURCE_REDOROV);

    void init() override;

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
    std::string _name; // Of the latest check.
    bool _isClaiming = false;
    Ref<WaitingOverlay> _waiting;
    Ref<TextInput> _input;
};

} // namespace zezuvuro
