#pragma once

#include "zezuvuro/data/static/AwardData.h"

#include <vector>

namespace zezuvuro {

/// What was in a chest, one award for each item, in the order of the teaser categories. The chest grants these awards,
/// and the dialogs show the same ones.
class ConsolidatedAwards : public Object {
public:
    /// From a list of {"type", "item", "quantity"}, in which an item may stand several times. A kind of reward without
    /// a teaser category is left out: no chest gives it.
    explicit ConsolidatedAwards(const Value& rewards);

    const std::vector<Ref<AwardData>>& getAwards() const { return _awards; }

private:
    std::vector<Ref<AwardData>> _awards;
};

} // namespace zezuvuro
