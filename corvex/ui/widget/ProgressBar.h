#pragma once

#include "corvex/ui/SpriteBase.h"
#include "corvex/ui/widget/IProgressBar.h"

namespace corvex {

/// Uncovers as much of its picture as there is progress.
class ProgressBar : public SpriteBase, public IProgressBar {
public:
    explicit ProgressBar(const std::string& imageName = "") : SpriteBase(imageName) {}
    void setupFromLayout(const Value& itemDescriptor) override;

    double progress() const override { return _progress; }
    void setProgress(double progress) override;
    const std::string& progressDirection() const override { return _progressDirection; }
    void setProgressDirection(const std::string& direction) override;

protected:
    virtual void updateProgressView();

    double _progress = 0;
    std::string _progressDirection;
};

} // namespace corvex
