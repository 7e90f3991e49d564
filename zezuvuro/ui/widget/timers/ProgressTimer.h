#pragma once

#include "corvex/ui/widget/NineSliceProgressBar.h"
#include "corvex/ui/widget/ThreeSliceProgressBar.h"
#include "zezuvuro/ui/widget/timers/CountdownTimer.h"

namespace zezuvuro {

using namespace corvex;

/// A countdown on a bar. Children: "progressBar", "progressBarBacking", and optionally "timerText".
/// Layout key: "width", to which the backing reaches; bar and text keep their margins.
template <class Bar> class BarTimer : public CountdownTimer {
public:
    void setupFromLayout(const Value& itemDescriptor) override;
    void init() override;

    /// Without a total the bar is full, or for a reverse timer empty.
    void setSecondsRemaining(double seconds, double totalSeconds = -1) override;
    /// For a bar that moves smoothly. The text shows the nearest second.
    void setMilliSecondsRemaining(double milliSeconds, double totalMilliSeconds = -1);
    /// How long it will take, while it does not run yet.
    void showDuration(double seconds);
    /// A full bar with this text.
    void complete(std::string_view locId = "COLLECT_REWARD");
    /// Tints bar and backing. Costs nothing while the colour stays the same.
    void setColor(Color color) override;
    const Ref<Bar>& progressBar() const { return _progressBar; }

    /// The bar shows what remains instead of what has passed.
    bool reverse = false;

private:
    void showBar(double remaining, double total);

    Ref<Bar> _progressBar;
    Ref<SpriteBase> _progressBarBack;
    std::optional<Color> _currentColor;
    double _fixedWidth = 0;
};

extern template class BarTimer<ThreeSliceProgressBar>;
extern template class BarTimer<NineSliceProgressBar>;

/// The timer of upgrades, production, rentals and gizmos. Layout "progressTimer".
class ProgressTimer : public BarTimer<ThreeSliceProgressBar> {};

/// A timer of any height.
class NineSliceProgressTimer : public BarTimer<NineSliceProgressBar> {};

} // namespace zezuvuro
