#pragma once

#include "corvex/ui/widget/TextInput.h"
#include "zezuvuro/ui/dialog/Dialog.h"

namespace zezuvuro {

/// Lets a connected player choose between their account's picture and the default one. Dispatches PORTRAIT_CHANGED.
///
/// Layout "portraitPopup". Items: "facebookPortrait", "defaultPortrait".
class PortraitPopup : public Dialog {
public:
    static void open();

private:
    void fill();
    void choose(bool hidesAvatar);
};

/// Asks for a new status, and refuses one with banned words. The own profile edits the status in place instead.
///
/// Layout "updateStatusScreen". Items: "statusInput", "postButton".
class UpdateStatusScreen : public Dialog {
public:
    static void open();

    void init() override;

private:
    void post();

    Ref<TextInput> _statusInput;
};

} // namespace zezuvuro
