/*
 * Connects a dialog's optional close and confirm buttons to two callbacks and shows its text.
 * init() binds the buttons that the layout has at its top level, and setupDialog() supplies the
 * text and the callbacks afterwards. Each click handler passes its own callback to answer(), and
 * onDispose() clears both.
 */
#include "zezuvuro/ui/dialog/Dialog.h"

#include "corvex/Corvex.h"
#include "corvex/ui/layout/LayoutUtil.h"
#include "zezuvuro/event/Events.h"

namespace zezuvuro {

void Dialog::setupFromLayout(const Value& itemDescriptor)
{
    _backdropAlpha =
        LayoutUtil::getNumberValue(itemDescriptor, "backdropAlpha", Corvex::properties().modalDefaultAlpha);
    KitScreen::setupFromLayout(itemDescriptor);
}

Ref<DisplayObject> Dialog::generateModal()
{
    // The base makes the backdrop, and its alpha is replaced with the value read in
    // setupFromLayout(), which therefore has to run first.
    const Ref<DisplayObject> backdrop = KitScreen::generateModal();
    backdrop->setAlpha(_backdropAlpha);
    return backdrop;
}

void Dialog::init()
{
    if (getLayoutItem("closeButton"))
        bindCloseButton("closeButton");
    if (getLayoutItem("confirmButton"))
        bindConfirmButton("confirmButton");
    _contentText = findLayoutItem<TextField>("content");
    KitScreen::init();
}

void Dialog::onDispose()
{
    // Their receivers may hold the dialog.
    _confirmCallback = {};
    _closeCallback = {};
    KitScreen::onDispose();
}

void Dialog::bindCloseButton(std::string_view path)
{
    // The button, the back key and the store event share one virtual handler, so an override of
    // onCloseClick() covers all three.
    _closeButton = onTap(path, method<&Dialog::onCloseClick>(this));
    onBackKey(method<&Dialog::onCloseClick>(this));
    globalEvents()->listen(Events::CORNER_STORE_OPENED, method<&Dialog::onCloseClick>(this)); // It would lie behind.
    nameForTutorials("closeButton", _closeButton);
}

void Dialog::bindConfirmButton(std::string_view path)
{
    _confirmButton = onTap(path, method<&Dialog::onConfirmClick>(this));
    nameForTutorials("confirmButton", _confirmButton);
}

void Dialog::setupDialog(const std::string& contentText, Callback<> confirmCallback, Callback<> closeCallback)
{
    // Without a "content" item the text is dropped, but the callbacks are still replaced.
    if (_contentText)
        _contentText->setTextString(contentText);
    _confirmCallback = std::move(confirmCallback);
    _closeCallback = std::move(closeCallback);
}

void Dialog::onCloseClick()
{
    answer(_closeCallback);
}

void Dialog::onConfirmClick()
{
    answer(_confirmCallback);
}

} // namespace zezuvuro
