#include "corvex/ui/dialog/DialogBase.h"

#include "corvex/core/ScreenManager.h"
#include "corvex/ui/widget/ButtonBase.h"
#include "corvex/ui/widget/ITextButton.h"
#include "corvex/ui/widget/NineSliceBorder.h"
#include "corvex/ui/widget/TextField.h"
#include "stage/Tween.h"

namespace corvex {

DialogBase::DialogBase(const std::string& titleStringId, const std::string& contentStringId, const Value& contentData,
    const std::string& btnYesStringId, const std::string& btnNoStringId)
    : _setup{.titleStringId = titleStringId,
          .contentStringId = contentStringId,
          .contentData = contentData,
          .btnYesStringId = btnYesStringId,
          .btnNoStringId = btnNoStringId}
{
    _isModal = true;
}

void DialogBase::init()
{
    ScreenBase::init();
    _title = findLayoutItem<TextField>("title");
    _content = findLayoutItem<TextField>("content");
    _border = findLayoutItem<NineSliceBorder>("border");
    if (!_btnYes)
        _btnYes = findLayoutItem<ButtonBase>("btnYes");
    if (!_btnNo)
        _btnNo = findLayoutItem<ButtonBase>("btnNo");
    setDataToDisplay();
}

void DialogBase::setup(Setup setup)
{
    _setup = std::move(setup);
    setDataToDisplay();
    activateButtons();
}

void DialogBase::onInComplete()
{
    ScreenBase::onInComplete();
    // One that is taken away on its way in is hurried to the end of that first.
    if (ScreenManager::instance()->getCurrentScreen(layerName()) == this)
        dispatch(entered);
}

void DialogBase::setDataToDisplay()
{
    showHeading();
    if (_content)
        _content->setTextId(_setup.contentStringId, _setup.contentData);
    positionContent();
    setupButton(_btnYes, _setup.btnYesStringId);
    setupButton(_btnNo, _setup.btnNoStringId);
}

void DialogBase::showHeading()
{
    if (_title)
        _title->setTextId(_setup.titleStringId);
    if (const auto picture = findLayoutItem<SpriteBase>("picture"); picture && !_setup.picture.empty())
        picture->setImage(_setup.picture);
}

void DialogBase::positionContent()
{
    if (!_content || !_border)
        return;
    const Rectangle& inside = _border->innerBounds();
    _content->setX(inside.x);
    _content->setY(inside.y);
    _content->setWidth(inside.width);
    _content->setHeight(inside.height);
}

void DialogBase::setupButton(const Ref<ButtonBase>& button, const std::optional<std::string>& stringId)
{
    if (!button)
        return;
    if (auto* label = dynamic_cast<ITextButton*>(button.get()))
        label->setTextId(stringId.value_or(""));
    button->listen(ButtonBase::triggered, method<&DialogBase::onClick>(this));
    button->setVisible(stringId.has_value());
}

void DialogBase::activateButtons()
{
    if (_setup.activationDelay <= 0)
        return;
    activateButton(_btnYes);
    activateButton(_btnNo);
}

void DialogBase::activateButton(const Ref<ButtonBase>& button)
{
    if (!button || !button->visible())
        return;
    button->setAlpha(0);
    button->setVisible(false);
    auto fadeIn = make<Tween>(button, 0.2);
    fadeIn->setDelay(_setup.activationDelay);
    fadeIn->animate<&DisplayObject::alpha, &DisplayObject::setAlpha>(1);
    fadeIn->setOnStart({button, [button = button.get()] { button->setVisible(true); }});
    addAnimatable(fadeIn);
}

void DialogBase::onClick(Event& event)
{
    for (const Ref<ButtonBase>& button : {_btnYes, _btnNo})
        if (button)
            button->unlisten(ButtonBase::triggered, method<&DialogBase::onClick>(this));
    if (_btnYes && event.target() == _btnYes)
        okay();
    else if (_btnNo && event.target() == _btnNo)
        close();
}

void DialogBase::okay()
{
    leaveAfter(_setup.yesCallback);
}

void DialogBase::close()
{
    leaveAfter(_setup.noCallback);
}

void DialogBase::leaveAfter(const Callback<>& callback)
{
    auto leave = [this] { ScreenManager::instance()->popScreen(layerName(), this); };
    try {
        if (callback)
            callback();
    } catch (...) {
        leave(); // A dialog that no button answers to would block the game.
        throw;
    }
    leave();
}

void DialogBase::onDispose()
{
    _setup = {}; // Its callbacks may hold the dialog itself.
    ScreenBase::onDispose();
}

} // namespace corvex
