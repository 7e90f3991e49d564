#pragma once

#include "stage/Container.h"

namespace stage {

class Display;
class Label;
class Quad;

/// Shows drawing statistics: put it on the display's overlay. A game adds its own lines by overriding text().
class StatisticsPanel : public Container {
public:
    explicit StatisticsPanel(const Ref<Display>& display);

protected:
    void onConstruct() override;
    /// Asked once a second.
    virtual std::string text() const;

private:
    void onFrame(Event& event);

    WeakRef<Display> _display;
    Ref<Quad> _ground;
    Ref<Label> _label;
    int _frames = 0;
    double _seconds = 0;
    double _framesPerSecond = 0;
};

} // namespace stage
