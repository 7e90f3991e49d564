#pragma once

#include "corvex/ui/widget/TextField.h"

namespace zezuvuro {

using namespace corvex;

/// Shows seconds as "2d 5h" or "7m 05s" in its child "timerText". Its owner sets it with every tick.
/// Layout "countdownTimer".
class CountdownTimer : public SpriteBase {
public:
    void init() override;

    /// Fractions of a second are cut off.
    virtual void setSecondsRemaining(double seconds, double totalSeconds = -1);
    /// Null for a bar without a text.
    const Ref<TextField>& timerText() const { return _timerText; }

protected:
    void showTime(double seconds);

    Ref<TextField> _timerText;
};

} // namespace zezuvuro
