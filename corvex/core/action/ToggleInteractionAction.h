#pragma once

#include "corvex/core/action/Action.h"
#include "corvex/core/ScreenManager.h"

namespace corvex {

/// Gives the player's touches back, or takes them away with a backdrop that is visible or not.
class ToggleInteractionAction : public Action {
public:
    explicit ToggleInteractionAction(bool allowInteraction, bool modalVisible = true)
        : _allowInteraction(allowInteraction), _modalVisible(modalVisible)
    {
    }

    void start() override
    {
        Action::start();
        if (_allowInteraction)
            ScreenManager::instance()->disableTouchLock();
        else
            ScreenManager::instance()->enableTouchLock(_modalVisible);
        complete();
    }

private:
    bool _allowInteraction;
    bool _modalVisible;
};

} // namespace corvex
