#pragma once

#include "zezuvuro/ui/screen/workers/WorkerCard.h"

namespace zezuvuro {

/// The card of a slacker who asks for goods after each cooldown, and pays with their product.
///
/// Layout "slackerQuestInfoScreen", with a "placementButton".
class SlackerQuestInfoScreen : public WorkerCard {
public:
    /// Opens nothing if the slacker has no quest.
    static void open(const Request& request);

private:
    void setup() override;
    void onContinue() override;
};

} // namespace zezuvuro
