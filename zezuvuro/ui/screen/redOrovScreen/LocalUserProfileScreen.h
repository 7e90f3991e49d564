#pragma once

#include "corvex/ui/widget/TextInput.h"
#include "zezuvuro/ui/screen/redOrovScreen/BaseUserProfileScreen.h"

#include <functional>

namespace zezuvuro {

/// A text that the player edits where it stands: an empty input lies over it, and takes its place while it has the
/// focus. The enter key and the loss of the focus both store what was typed.
class InPlaceEdit : public Object {
public:
    struct Parts {
        Ref<TextField> text;
        Ref<TextInput> input;
        std::function<std::string()> read; ///< What the edit starts from.
        void (*store)(const std::string&);
        /// The text id of what is shown while there is no text. Without one, a blank text is not stored.
        std::string promptId = {};
    };

    explicit InPlaceEdit(Parts parts) : _parts(std::move(parts)) {}

    void start();
    /// Does nothing unless an edit is running.
    void accept();

protected:
    void onConstruct() override;

private:
    Parts _parts;
    bool _isEditing = false;
};

/// The player's own profile, where they edit their status and farm name and claim a profile name.
///
/// Layout "userProfileScreenLocal". Further items: "statusSpeechBubble" with "statusInput" and "editStatusButton";
/// "farmNameInput", "editFarmNameButton", "editUsernameButton", "profileNameTouch", "watersLeftLabel",
/// "watersLeftCount".
class LocalUserProfileScreen : public BaseUserProfileScreen {
public:
    static void open();

protected:
    void onCloseClick() override;

private:
    void fill();
    void setUpEdit(InPlaceEdit::Parts parts, std::string_view buttonId);
    void setUpStatus();
    void updateUsername();
    void showPortrait();
    void showWatersLeft();

    std::vector<Ref<InPlaceEdit>> _edits;
};

} // namespace zezuvuro
