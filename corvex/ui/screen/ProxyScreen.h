#pragma once

#include "corvex/ui/screen/ScreenBase.h"
#include "corvex/ui/screen/ScreenCallbacks.h"

namespace device {
struct FailedFile;
}

namespace corvex {

class LayoutData;

/// Stands on a layer for a screen whose layout is not loaded yet. It loads the layout, builds the real screen and puts
/// it in its own place. A layout that cannot be loaded or built takes it off its layer again.
class ProxyScreen : public ScreenBase {
public:
    explicit ProxyScreen(std::string layoutName) : _layoutName(std::move(layoutName)) { _isModal = true; }

    void setCallbacks(ScreenCallbacks callbacks) { _callbacks = std::move(callbacks); }

    void onPushed() override;
    void onPopped() override;

protected:
    void onConstruct() override;
    void onDispose() override;

private:
    void onLayoutPreloaded();
    void onLoadFailed(const std::vector<device::FailedFile>& failed);
    void addScreen();
    void giveUp(const Error& error);
    void leave();
    void releaseLayout();

    std::string _layoutName;
    ScreenCallbacks _callbacks;
    bool _isOnLayer = false;
    std::vector<Ref<LayoutData>> _heldLayouts; // From when they are loaded until the real screen holds them.
    bool _hasFailed = false;
};

} // namespace corvex
