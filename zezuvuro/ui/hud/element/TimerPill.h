#pragma once

#include "corvex/ui/widget/TextField.h"
#include "corvex/ui/widget/ThreeSliceSprite.h"

namespace zezuvuro {

using namespace corvex;

/// The time under a HUD button. It may be set in every tick: the text is built only when the second changes.
/// Child: "timerText".
class TimerPill : public ThreeSliceSprite {
public:
    void init() override;

    void setSeconds(int seconds);
    const Ref<TextField>& timerText() const { return _text; }

private:
    int _shownSeconds = -1;
    Ref<TextField> _text;
};

} // namespace zezuvuro
