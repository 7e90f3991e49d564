#pragma once

#include "device/Device.h"

namespace device {

struct DesktopSettings {
    AppInfo app;
    std::string resources; ///< The folder of the files that the app carries.
    std::string data = {}; ///< Keeps all that is written; where the desktop wants it when empty.
    int width = 540;       ///< Of the window, in units of the desktop. Up to 480 a game takes its small pictures.
    int height = 864;
};

/// A window on a desktop, or none with SDL_VIDEODRIVER=offscreen.
class Desktop : public Device {
public:
    /// Throws when there is no display to open a window on, or nothing to draw with.
    explicit Desktop(const DesktopSettings& settings);

protected:
    void rest() override;

private:
    SteadyTime _frameEnd;
};

} // namespace device
