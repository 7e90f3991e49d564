#pragma once

#include "corvex/ui/widget/TextField.h"
#include "zezuvuro/ui/flow/KitScreen.h"

namespace zezuvuro {

/// The base of dialogs with a layout of their own. CancelSaleDialog is the example to copy.
///
/// Items, all optional: "closeButton", "confirmButton", and the text "content". With a close button, the back key does
/// the same as that button, and so does the store when it opens, since it lies below all dialogs. Tutorials know the
/// two buttons by these names. It is modal, unless its layout says `"isModal": false`. The layout key "backdropAlpha"
/// darkens its backdrop.
class Dialog : public KitScreen<ScreenBase> {
public:
    Dialog() { _isModal = true; }

    void setupFromLayout(const Value& itemDescriptor) override;
    void init() override;
    Ref<DisplayObject> generateModal() override;
    /// Shows `contentText` as it is, without looking it up, and replaces both callbacks.
    void setupDialog(
        const std::string& contentText = "", Callback<> confirmCallback = {}, Callback<> closeCallback = {});

protected:
    void onDispose() override;

    /// Both call their callback and then dismiss the dialog. An override calls the base's to finish.
    virtual void onCloseClick();
    virtual void onConfirmClick();

    /// For buttons that lie deeper in the layout, such as "header.closeButton". Call them after Dialog::init().
    void bindCloseButton(std::string_view path);
    void bindConfirmButton(std::string_view path);

    Ref<ButtonBase> _closeButton;
    Ref<ButtonBase> _confirmButton;
    Callback<> _confirmCallback;
    Callback<> _closeCallback;
    Ref<TextField> _contentText;

private:
    double _backdropAlpha = 0;
};

} // namespace zezuvuro
