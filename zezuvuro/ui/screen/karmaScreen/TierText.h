#pragma once

#include "corvex/ui/layout/LayoutUtil.h"
#include "corvex/ui/widget/TextField.h"

namespace zezuvuro {

using namespace corvex;

inline std::string tierTextId(std::string_view tier)
{
    return "LEADERBOARD_TIER_" + toUpperCase(tier);
}

/// The name of a contest's tier in its colour. Layout "karmaTierText", with the key "tierColors".
class TierText : public TextField {
public:
    void setupFromLayout(const Value& itemDescriptor) override
    {
        _tierColors = LayoutUtil::getDictionaryValue(itemDescriptor, "tierColors");
        TextField::setupFromLayout(itemDescriptor);
    }

    void showTier(std::string_view tier)
    {
        setTextId(tierTextId(tier));
        setColor(LayoutUtil::readColor(textOr(_tierColors, tier, "#FFFFFF")));
    }

private:
    Value _tierColors;
};

} // namespace zezuvuro
