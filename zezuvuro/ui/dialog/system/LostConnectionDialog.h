#pragma once

#include "zezuvuro/ui/dialog/GenericDialog.h"

namespace zezuvuro {

/// Saving has failed for good: yes reloads the game, no (and the back key) tries again. Both buttons lie in
/// "buttonContainer". Below the message is the picture "cableChewed", with "cableChewedPadding" points around it.
class LostConnectionDialog : public GenericDialog {
public:
    void setupFromLayout(const Value& itemDescriptor) override;
    void init() override;

protected:
    void checkResize() override;
    void applyHeightResize(double difference) override;

private:
    Ref<DisplayObject> _cableChewed;
    Ref<DisplayObject> _buttonContainer;
    int _cableChewedPadding = 0;
};

} // namespace zezuvuro
