#pragma once

#include "zezuvuro/ui/screen/workers/WorkerCard.h"

namespace zezuvuro {

/// Dezo's card: he trades a building material for a product, and then leaves. Layout "dezoInfoScreen".
class DezoInfoScreen : public WorkerCard {
public:
    /// Gives him a new job if he has none.
    static void open(const Request& request);

private:
    void setup() override;
    void onContinue() override;
};

} // namespace zezuvuro
