/*
 * Blocks or unblocks another player. Unblocking happens at once, while blocking goes through the
 * popup, which receives the uid and the callback as it opens. Choosing a reason enables the
 * confirm button, and confirming sends the block and then calls back.
 */
#include "zezuvuro/ui/screen/redOrovScreen/BlockReasonPopup.h"

#include "corvex/core/GameLoop.h"
#include "stage/text/InputField.h"
#include "zezuvuro/core/social/SocialManager.h"

namespace zezuvuro {

void BlockReasonPopup::toggleBlock(const FriendObject& user, WeakCallback<> onChanged)
{
    if (user.blocked()) {
        SocialManager::instance()->unblockUser(user.uid());
        onChanged();
    } else if (user.uid() > 0) {
        // A uid of 0 or less opens nothing and gets no callback.
        openScreen<BlockReasonPopup>(
            "blockReasonPopup", SCREEN_LAYER_CONFIRMATION, [uid = user.uid(), onChanged](BlockReasonPopup& popup) {
                popup._uid = uid;
                popup._onBlocked = onChanged;
            });
    }
}

void BlockReasonPopup::init()
{
    Dialog::init();
    _blockButton = onTap("btnYes", {this, [this] { answer(method<&BlockReasonPopup::block>(this)); }});
    // Stays off until a reason is chosen, because block uses the chosen one without a null check.
    _blockButton->setEnabled(false);
    _comment = requireLayoutItem<TextInput>("comment");
    _comment->textInput()->setRestrict("^*");
    const auto endComment = [this] {
        // Put off to the next run loop, so the focus does not change inside the field's own event.
        GameLoop::instance()->queueForNextRunLoop(method<&InputField::clearFocus>(_comment->textInput()));
    };
    _comment->textInput()->listen(InputField::entered, {this, endComment});
    // Stops at the first missing number: with reason0, reason1 and reason3, the last gets no
    // handler.
    for (int index = 0; const auto reason = findLayoutItem<ButtonBase>(concat({"reason", index})); ++index)
        onTap(*reason, {this, [this, button = reason.get()] { choose(button); }});
}

void BlockReasonPopup::choose(const Ref<ButtonBase>& reason)
{
    // The old mark goes before the new one is set, so a second tap on the same reason leaves it
    // checked.
    if (_chosenReason)
        _chosenReason->requireLayoutItem<SpriteBase>("checkmark")->setVisible(false);
    _chosenReason = reason;
    reason->requireLayoutItem<SpriteBase>("checkmark")->setVisible(true);
    _blockButton->setEnabled(true);
}

void BlockReasonPopup::block()
{
    SocialManager::instance()->blockUser(
        _uid, _chosenReason->requireLayoutItem<TextField>("reasonLabel")->text(), _comment->getText());
    _onBlocked();
}

} // namespace zezuvuro
