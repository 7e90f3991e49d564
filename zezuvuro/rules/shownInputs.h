#pragma once

#include "zezuvuro/data/static/ItemData.h"
#include "zezuvuro/data/static/WorkerData.h"

namespace zezuvuro {

/// A slacker's inputs for display, without a draw: of several items the first unlocked one, or else the first, and of a
/// range its maximum.
inline std::vector<InputResourceData> shownInputs(const SlackerData& slacker)
{
    std::vector<InputResourceData> inputs;
    for (const ContraptionItemData& input : slacker.inputs) {
        const std::vector<std::string>& ids = input.itemIds;
        if (ids.empty())
            continue;
        const auto unlocked = ids.size() > 1 ? std::ranges::find_if(ids, ItemData::isUnlocked) : ids.end();
        inputs.emplace_back(unlocked != ids.end() ? *unlocked : ids.front(), input.maxQuantity);
    }
    return inputs;
}

} // namespace zezuvuro
