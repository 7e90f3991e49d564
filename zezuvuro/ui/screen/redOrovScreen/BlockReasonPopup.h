#pragma once

#include "corvex/ui/widget/TextInput.h"
#include "zezuvuro/core/social/FriendObject.h"
#include "zezuvuro/ui/dialog/Dialog.h"

namespace zezuvuro {

/// Asks why another player is to be blocked, and blocks them when the player confirms.
///
/// Layout "blockReasonPopup". Items: "btnYes", "comment", and the buttons "reason0", "reason1", … with a "checkmark"
/// and a "reasonLabel" each.
class BlockReasonPopup : public Dialog {
public:
    /// Unblocks a blocked player at once, and opens the popup for any other. `onChanged` is not called on cancel.
    static void toggleBlock(const FriendObject& user, WeakCallback<> onChanged);

    void init() override;

private:
    void choose(const Ref<ButtonBase>& reason);
    void block();

    int _uid = FriendObject::unknown;
    WeakCallback<> _onBlocked;
    Ref<ButtonBase> _chosenReason;
    Ref<ButtonBase> _blockButton;
    Ref<TextInput> _comment;
};

} // namespace zezuvuro
