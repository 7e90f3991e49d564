#pragma once

#include "corvex/ui/widget/TextField.h"
#include "corvex/ui/widget/ThreeSliceSprite.h"

namespace zezuvuro {

using namespace corvex;

/// The time under a HUD button. It may be set in every tick: the text is built only when the second changes.
///
/// Layout key: "isClock", for "1:02:05" in place of "1h 02m". Child: "timerText".
class TimerPill : public ThreeSliceSprite {
public:
    void setupFromLayout(const Value& itemDescriptor) override;
    void init() override;

    void setSeconds(int seconds);
    const Ref<TextField>& timerText() const { return _text; }

private:
    bool _isClock = false;
    int _shownSeconds = -1;
    Ref<TextField> _text;
};

} // namespace zezuvuro
