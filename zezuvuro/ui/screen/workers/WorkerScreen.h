#pragma once

#include "zezuvuro/ui/screen/FullScreen.h"

namespace corvex {
class ButtonGroup;
}

namespace zezuvuro {

/// The base of the job cards and the placement screen. They show a worker large, so the tile that opened them is hidden
/// meanwhile.
class WorkerScreen : public FullScreen {
public:
    void init() override;
    void onInComplete() override;

protected:
    void onConstruct() override;
    void onDispose() override;
    /// onTap() for the buttons of which only one may act at a time.
    Ref<ButtonBase> onAction(std::string_view id, WeakCallback<> handler);
    /// For a screen that finds, while it is filled, that its worker or job has gone during the loading.
    void closeOnceOpen();

    WeakRef<SpriteBase> _openerSprite;

private:
    Ref<ButtonGroup> _buttonGroup;
    bool _hidesOpener = false;
};

} // namespace zezuvuro
