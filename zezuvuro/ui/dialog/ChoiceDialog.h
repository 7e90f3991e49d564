#pragma once

#include "corvex/ui/dialog/DialogBase.h"

namespace zezuvuro {

using namespace corvex;

/// A dialog that spreads its visible buttons, whose pivots are their middles, over the panel "bg".
///
/// Layout keys: "buttonPadding" is the gap between them. With "autoButtonPadding" they share the room between
/// "buttonPaddingLeft" and "buttonPaddingRight" instead, and with "padLeftRight" there are gaps at both ends, too.
class ChoiceDialog : public DialogBase {
public:
    ChoiceDialog() = default;

    void setupFromLayout(const Value& itemDescriptor) override;
    void init() override;
    /// Each setup() does this by itself.
    void adjustButtonPositions();

protected:
    void setDataToDisplay() override;

    Ref<NineSliceBorder> _background;
    double _buttonPadding = 0;
    bool _autoButtonPadding = false;
    double _buttonPaddingLeft = 0;
    double _buttonPaddingRight = 0;
    bool _padLeftRight = false;
};

} // namespace zezuvuro
