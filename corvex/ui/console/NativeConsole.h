#pragma once

#include "stage/Container.h"

namespace stage {
class Label;
class Quad;
} // namespace stage

namespace corvex {

using namespace stage;

/// Text over the whole screen that shows on a device what failed. It belongs on the display's overlay, whose points are
/// pixels and which works even while the display is stopped.
class NativeConsole : public Container {
public:
    static constexpr double PADDING = 50;

    /// A rotated one is turned a quarter to the left, for devices held like that.
    explicit NativeConsole(bool rotated = false);

    /// Back to the system information alone.
    virtual void clear();
    /// On a new line.
    virtual void addOutput(std::string_view text);

    void render(Painter& painter) override;

protected:
    /// The first line.
    virtual std::string getSystemInformation() const { return ""; }
    void onConstruct() override;

private:
    void fitTo(double stageWidth, double stageHeight);

    bool _rotated;
    Ref<Quad> _background;
    Ref<Label> _text;
};

} // namespace corvex
