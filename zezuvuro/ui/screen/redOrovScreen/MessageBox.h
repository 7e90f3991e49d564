#pragma once

#include "corvex/ui/widget/TextInput.h"
#include "zezuvuro/ui/dialog/Dialog.h"

namespace zezuvuro {

/// The composer that slides up over a chat. It rests above the place of a soft keyboard.
///
/// Layout "messageBox". Items: "messageTextInput", "sendButton", "cancelButton".
class MessageBox : public Dialog {
public:
    using OnSend = WeakCallback<void(const std::string&)>;
    /// `onSend` is not called for a text of white space only.
    static void open(OnSend onSend);

    void init() override;

private:
    void send();

    OnSend _onSend;
    Ref<TextInput> _input;
};

} // namespace zezuvuro
