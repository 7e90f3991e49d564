#pragma once

#include "corvex/core/Runtime.h"
#include "stage/text/Label.h"

namespace zezuvuro {

using namespace corvex;

/// Frames per second and the memory in use, in the upper left corner over everything. It outlasts restarts.
class StatsDisplay : public Object {
public:
    static constexpr Life life = Life::process;
    static Ref<StatsDisplay> instance() { return Runtime::current().service<StatsDisplay>(); }

    bool isShown() const { return _label != nullptr; }
    void setShown(bool isShown);

private:
    void onFrame(double seconds);

    Ref<stage::Label> _label;
    int _frames = 0;
    double _seconds = 0;
};

} // namespace zezuvuro
