#pragma once

#include "stage/Container.h"

namespace stage {
class Label;
}

namespace corvex {

using namespace stage;

/// For developers: frames per second, memory, and how many atlases and puppets are loaded. For the display's overlay.
class StatsPanel final : public Container {
protected:
    void onConstruct() override;

private:
    void onFrame(double seconds);

    Ref<Label> _text;
    int _frames = 0;
    double _seconds = 0;
};

} // namespace corvex
