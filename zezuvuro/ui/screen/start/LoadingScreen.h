#pragma once

#include "corvex/ui/screen/ScreenBase.h"
#include "corvex/ui/widget/IProgressBar.h"

namespace corvex {
class TextField;
}

namespace zezuvuro {

using namespace corvex;

/// Covers everything while the game starts, and shows the progress.
class LoadingScreen : public ScreenBase {
public:
    LoadingScreen() { _isModal = true; }

    void init() override;

    double progress() const { return _progress; }
    /// From 0 to 100. The bar never runs backwards.
    void setProgress(double percent);
    void setStatus(std::string_view textId);

private:
    void drift(std::string_view item, Point way, double seconds);
    void onTilesProgress(Event& event);

    double _progress = 0;
    Ref<DisplayObject> _bar;
    Ref<TextField> _status;
};

} // namespace zezuvuro
