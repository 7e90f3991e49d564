#include "zezuvuro/data/static/GachaChestData.h"

#include <algorithm>

namespace zezuvuro {

std::string GachaChestData::getAnimationName(std::string_view state) const
{
    if (state == "CLOSED")
        return art + "Closed";
    if (state == "ATTRACT")
        return art + "Attract";
    if (state == "OPENED")
        return art + "Open";
    return art + "OpenAnim";
}

std::vector<Ref<GachaChestTeaserCategoryData>> GachaChestTeaserCategoryData::getSortedCategoryTypes()
{
    auto categories = allDefinitions<GachaChestTeaserCategoryData>();
    std::ranges::stable_sort(categories, {}, [](const auto& category) { return category->order; });
    return categories;
}

} // namespace zezuvuro
