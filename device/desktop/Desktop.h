#pragma once

#include "device/Device.h"

namespace device {

struct DesktopSettings {
    AppInfo app;
    std::string resources; ///< The folder of the files that the app carries.
    std::string icon = {}; ///< Of the window: a file among them.
    std::string data = {}; ///< Keeps all that is written; where the desktop wants it when empty.
    int width = 800;       ///< Of the window: its shape on a screen, its pixels without one.
    int height = 1280;

    /// `data`, or the app's folder in the user's own.
    std::string dataFolder() const;
};

/// The user's language as "en" or "de"; "en" if the desktop has none.
std::string desktopLanguage();

/// For a failure that ends the program: shows the message in a box of the desktop's, and waits until it is closed. Does
/// nothing without a display.
void showFailureBox(const std::string& title, const std::string& message);

/// A window on a desktop, or none with SDL_VIDEODRIVER=offscreen. SIGINT, SIGTERM and SIGHUP close it like its button.
class Desktop : public Device {
public:
    /// Throws when there is no display to open a window on, or nothing to draw with.
    explicit Desktop(const DesktopSettings& settings);

    /// The player turned to another window. This one stays in view, and the game goes on.
    Signal<> focusLost;

protected:
    void rest() override;

private:
    SteadyTime _frameEnd;
};

} // namespace device
