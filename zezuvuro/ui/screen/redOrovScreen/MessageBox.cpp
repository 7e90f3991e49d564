#include "zezuvuro/ui/screen/redOrovScreen/MessageBox.h"

#include "stage/text/InputField.h"
#include "zezuvuro/data/serialization/social/ConversationObject.h"

namespace zezuvuro {

void MessageBox::open(OnSend onSend)
{
    openScreen<MessageBox>("messageBox", ScreenManager::SCREEN_LAYER_DIALOG, [onSend](MessageBox& box) {
        box._onSend = onSend;
        box._input->textInput()->setFocus();
    });
}

void MessageBox::init()
{
    Dialog::init();
    bindCloseButton("cancelButton");
    onTap("sendButton", method<&MessageBox::send>(this));
    _input = requireLayoutItem<TextInput>("messageTextInput");
    const Ref<InputField> field = _input->textInput();
    field->setRestrict("^*");
    field->setMaxChars(MessageObject::maxLength);
    field->listen(InputField::entered, method<&MessageBox::send>(this));
    TextFormat format = field->format();
    format.verticalAlign = VerticalAlign::top;
    field->setFormat(format);
}

void MessageBox::send()
{
    const auto handOver = [this] {
        if (const std::string text = _input->getText(); text.find_first_not_of(" \t\r\n") != text.npos)
            _onSend(text);
    };
    answer({this, handOver});
}

} // namespace zezuvuro
