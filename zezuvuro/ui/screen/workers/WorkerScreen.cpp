#include "zezuvuro/ui/screen/workers/WorkerScreen.h"

#include "corvex/ui/widget/ButtonGroup.h"

namespace zezuvuro {

void WorkerScreen::onConstruct()
{
    FullScreen::onConstruct();
    _buttonGroup = own(make<ButtonGroup>());
}

void WorkerScreen::init()
{
    FullScreen::init();
    if (_closeButton)
        _buttonGroup->addButton(_closeButton);
}

Ref<ButtonBase> WorkerScreen::onAction(std::string_view id, WeakCallback<> handler)
{
    const Ref<ButtonBase> button = onTap(id, std::move(handler));
    _buttonGroup->addButton(button);
    return button;
}

void WorkerScreen::closeOnceOpen()
{
    setVisible(false);
    delayCall(0, {this, [this] { dismiss(); }});
}

void WorkerScreen::onInComplete()
{
    if (const Ref<SpriteBase> opener = _openerSprite.lock()) {
        opener->setVisible(false);
        _hidesOpener = true;
    }
    FullScreen::onInComplete();
}

void WorkerScreen::onDispose()
{
    if (const Ref<SpriteBase> opener = _openerSprite.lock(); opener && _hidesOpener && !opener->isDisposed())
        opener->setVisible(true);
    FullScreen::onDispose();
}

} // namespace zezuvuro
