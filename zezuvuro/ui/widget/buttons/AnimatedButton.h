#pragma once

#include "zezuvuro/ui/widget/buttons/ButtonScale.h"

namespace zezuvuro {

using namespace corvex;

/// A button of pictures that shrinks under the finger and springs back.
///
/// Layout keys: those of ButtonBase and ButtonScale, and "scaleMultiplier" (1), which multiplies all three scales.
class AnimatedButton : public ButtonBase {
public:
    void setupFromLayout(const Value& itemDescriptor) override;

    void setUpState() override;
    void setHoverState() override;
    void setDownState() override;
    void setSelectedState() override;
    void setDisabledState() override;

protected:
    void onDispose() override;

private:
    ButtonScale _scale{*this};
};

} // namespace zezuvuro
