#include "zezuvuro/data/tooltips/TooltipDataSource.h"

#include "corvex/utils/Localization.h"
#include "zezuvuro/data/static/ContraptionData.h"

namespace zezuvuro {

std::string TooltipDataSource::itemName(std::string_view itemId, int quantity)
{
    const std::string pluralId = concat({itemId, "_PLURAL"});
    return Localization::translate(
        quantity != 1 && Localization::doesKeyExist(pluralId) ? std::string_view(pluralId) : itemId);
}

std::vector<std::string> TooltipDataSource::getProductSourceList(const ItemData& item)
{
    constexpr std::size_t maxSources = 4;
    std::vector<std::string> sources;
    for (const Ref<ContraptionData>& contraption : allDefinitions<ContraptionData>())
        if (const int level = contraption->getRequiredLevelForItem(item); level >= 0 && sources.size() < maxSources)
            sources.push_back(
                concat({contraption->translatedName(), " ", Localization::translate("LEVEL_SHORT"), " ", level}));
    return sources;
}

std::string TooltipDataSourceLocalizationIds::translatedTitle() const
{
    return Localization::parse(_titleId, _titleInserts);
}

std::string TooltipDataSourceLocalizationIds::translatedBody() const
{
    return Localization::parse(_bodyId, _bodyInserts);
}

} // namespace zezuvuro
