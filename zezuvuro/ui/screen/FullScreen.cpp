#include "zezuvuro/ui/screen/FullScreen.h"

#include "zezuvuro/ui/hud/Hud.h"

namespace zezuvuro {

void FullScreen::init()
{
    if (getLayoutItem("closeButton"))
        bindCloseButton("closeButton");
    onBackKey(method<&FullScreen::onCloseClick>(this));
    KitScreen::init();
}

void FullScreen::bindCloseButton(std::string_view path)
{
    _closeButton = onTap(path, method<&FullScreen::requestClose>(this));
    nameForTutorials("closeButton", _closeButton);
}

void FullScreen::requestClose()
{
    if (isOnTop())
        onCloseClick();
}

void FullScreen::hideHud()
{
    if (_hudState)
        _hiddenHud = Hud::vanish();
}

void FullScreen::onPushed()
{
    _entryLock = Hud::lockButtons();
    hideHud(); // Before its entry, for which the screen that it covers may still have to leave.
    KitScreen::onPushed();
}

void FullScreen::onStartIn(const Ref<Container>& newParent)
{
    hideHud(); // It may come back from under another screen.
    KitScreen::onStartIn(newParent);
}

void FullScreen::onInComplete()
{
    _entryLock = nullptr;
    if (_hudState && !_hudHold)
        _hudHold = Hud::holdState(*_hudState);
    _hiddenHud = nullptr;
    KitScreen::onInComplete();
}

void FullScreen::onStartOut()
{
    hideHud();
    KitScreen::onStartOut();
}

void FullScreen::onOutComplete(Then then)
{
    if (!isOpen()) // A screen that is only covered keeps its state.
        _hudHold = nullptr;
    _hiddenHud = nullptr;
    KitScreen::onOutComplete(then);
}

void FullScreen::onDispose()
{
    _hudHold = _hiddenHud = _entryLock = nullptr;
    KitScreen::onDispose();
}

} // namespace zezuvuro
