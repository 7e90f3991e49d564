#include "zezuvuro/ui/widget/timers/ZeThreeSliceProgressBar.h"

#include "corvex/ui/layout/LayoutUtil.h"
#include "stage/Quad.h"

namespace zezuvuro {

void ZeThreeSliceProgressBar::updateProgressView()
{
    const bool growsRight = _progressDirection.empty() || _progressDirection == LayoutUtil::DIR_RIGHT;
    if (_borderLeft || !_scaleThreeImage || !growsRight) {
        setMask(nullptr);
        return ThreeSliceProgressBar::updateProgressView();
    }
    setVisible(_progress > 0);
    if (_progress <= 0)
        return;
    Ref<Quad> window = as<Quad>(mask());
    if (!window) {
        window = make<Quad>(1, 1);
        setMask(window);
    }
    window->setUnscaledSize(_fixedWidth * _progress, _fixedHeight);
}

} // namespace zezuvuro
