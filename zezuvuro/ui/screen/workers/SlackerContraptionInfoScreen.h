#pragma once

#include "zezuvuro/ui/screen/workers/WorkerCard.h"

namespace zezuvuro {

/// The card of a slacker who gets going once they are fed. Inputs that are left to chance are drawn when it opens.
///
/// Layout "slackerContraptionInfoScreen", with a "placementButton" and a "supplyMeter".
class SlackerContraptionInfoScreen : public WorkerCard {
public:
    static void open(const Request& request) { openCard("slackerContraptionInfoScreen", request); }

private:
    void setup() override;
    void onContinue() override;

    std::vector<InputResourceData> _inputs;
};

} // namespace zezuvuro
