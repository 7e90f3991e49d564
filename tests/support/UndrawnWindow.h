#pragma once

#include "device/desktop/SdlWindow.h"

#include <cstdlib>

/// Takes everything but draws nothing, so that only our own work is measured.
class UndrawnWindow : public device::SdlWindow {
public:
    UndrawnWindow() : SdlWindow((setenv("SDL_VIDEODRIVER", "offscreen", 0), "Benchmark"), 800, 1280) {}
    void* glFunction(const char* name) const override
    {
        if (std::string_view(name) == "glDrawElements")
            return reinterpret_cast<void*>(+[](unsigned, int, unsigned, const void*) {});
        if (std::string_view(name) == "glClear")
            return reinterpret_cast<void*>(+[](unsigned) {});
        return SdlWindow::glFunction(name);
    }
};
