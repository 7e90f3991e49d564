#pragma once

#include "zezuvuro/ui/dialog/Dialog.h"

namespace zezuvuro {

class ContraptionInfo;

/// Sends the raccoon on his errand: shows what he brings, what he wants for it and how long he takes.
///
/// Layout "raccoonDialog". Items: "icon" (an AwardIcon), "output", "description", "inputPanel" (a CellInset), "time",
/// "startButton" and "instantStartButton", which buys what is missing first.
class RaccoonDialog : public Dialog {
public:
    static void open();

    /// The room stays bright behind it.
    Ref<DisplayObject> generateModal() override;

private:
    void setup(const Ref<ContraptionInfo>& raccoon);
    void showOutput();
    void offerMissingInputs();
    void sendOff();

    Ref<ContraptionInfo> _raccoon;
};

} // namespace zezuvuro
