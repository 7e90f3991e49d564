#pragma once

#include "zezuvuro/data/static/AwardData.h"

#include <vector>

namespace zezuvuro {

/// What was in a chest, one award for each item, in the order of the teaser categories. The chest grants these awards,
/// and the dialogs show the same ones.
class ConsolidatedAwards : public Object {
public:
    /// From a list of {"type", "item", "quantity"}, in which an item may stand several times.
    explicit ConsolidatedAwards(const Value& rewards);

    const std::vector<Ref<AwardData>>& getAwards() const { return _awards; }
    /// Those without a teaser category. No dialog shows them, so they go to the gift box.
    const std::vector<Ref<AwardData>>& awardsWithoutCategory() const { return _awardsWithoutCategory; }

private:
    std::vector<Ref<AwardData>> _awards, _awardsWithoutCategory;
};

} // namespace zezuvuro
