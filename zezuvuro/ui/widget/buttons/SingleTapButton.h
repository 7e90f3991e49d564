#pragma once

#include "corvex/ui/widget/ButtonBase.h"

namespace zezuvuro {

using namespace corvex;

/// For what costs or destroys something at once: of a row of quick taps on one spot it takes at most the first, since
/// whoever taps on and on has not read what came under the finger.
template <class Button> class SingleTapButton : public Button {
protected:
    bool canTrigger(const Touch& touch) const override { return !touch.isRepeated() && Button::canTrigger(touch); }
};

} // namespace zezuvuro
