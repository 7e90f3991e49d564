#pragma once

#include "corvex/ui/SpriteBase.h"
#include "corvex/ui/widget/IProgressBar.h"

namespace corvex {

/// A plain bar on the overlay, above everything on the stage. Its place and size are in pixels of the window, and it
/// only grows to the right.
class NativeProgressBar : public SpriteBase, public IProgressBar {
public:
    void getRequiredProps(std::vector<std::string>& requiredProps) const override;
    void setupFromLayout(const Value& itemDescriptor) override;

    double progress() const override;
    void setProgress(double progress) override;
    const std::string& progressDirection() const override { return _noDirection; }
    void setProgressDirection(const std::string& /*direction*/) override {}

    void setX(double x) override;
    void setY(double y) override;
    void setVisible(bool isVisible) override;

protected:
    void onDispose() override;

private:
    Ref<Container> _shown; // On the overlay.
    Ref<Quad> _bar;
    const std::string _noDirection;
};

} // namespace corvex
