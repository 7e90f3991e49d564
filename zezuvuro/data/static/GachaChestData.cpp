#include "zezuvuro/data/static/GachaChestData.h"

#include "zezuvuro/core/backend/Backend.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/data/static/PlayerView.h"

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

void GachaChestData::getGachaChestSummary(std::string_view id, Reply onSuccess, Reply onFailure)
{
    const Ref<SaveManager> saves = SaveManager::instance();
    Backend::instance()->request("service/getGachaChestSummaries",
        Value::record({{"platformId", saves->userId()}, {"platform", saves->platform()},
            {"userLevel", CurrentPlayer::level()}, {"gachaChestIds", Value::list({id})}}),
        std::move(onSuccess), std::move(onFailure));
}

std::vector<Ref<GachaChestTeaserCategoryData>> GachaChestTeaserCategoryData::getSortedCategoryTypes()
{
    auto categories = allDefinitions<GachaChestTeaserCategoryData>();
    std::ranges::stable_sort(categories, {}, [](const auto& category) { return category->order; });
    return categories;
}

} // namespace zezuvuro
