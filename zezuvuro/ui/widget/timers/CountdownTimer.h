#pragma once

#include "corvex/ui/widget/TextField.h"

namespace zezuvuro {

using namespace corvex;

/// Shows seconds as "2d 05h" or "7m 05s" in its child "timerText". Its owner sets it with every tick.
/// Layout "countdownTimer".
class CountdownTimer : public SpriteBase {
public:
    void init() override;

    /// Fractions of a second are cut off. 0 for `maxCombinedParts` shows all units.
    virtual void setSecondsRemaining(double seconds, double totalSeconds = -1, int maxCombinedParts = 2);
    /// Null for a bar without a text.
    const Ref<TextField>& timerText() const { return _timerText; }

protected:
    virtual void showTime(double seconds, int maxCombinedParts);

    Ref<TextField> _timerText;
};

} // namespace zezuvuro
