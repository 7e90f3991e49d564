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

void FullScreen::onPushed()
{
    _entryLock = Hud::lockButtons();
    KitScreen::onPushed();
}

void FullScreen::onInComplete()
{
    _entryLock = nullptr;
    if (_hudState && !_hudHold)
        _hudHold = Hud::holdState(*_hudState);
    KitScreen::onInComplete();
}

void FullScreen::onOutComplete(Then then)
{
    if (!isOpen()) // A screen that is only covered keeps its state.
        _hudHold = nullptr;
    KitScreen::onOutComplete(then);
}

void FullScreen::onDispose()
{
    _hudHold = _entryLock = nullptr;
    KitScreen::onDispose();
}

} // namespace zezuvuro
