#pragma once

#include "zezuvuro/data/rewards/RewardType.h"
#include "zezuvuro/data/tooltips/TooltipDataSource.h"

namespace zezuvuro {

/// What an award is good for. A kind that has no text gives an empty one.
class TooltipDataSourceAwardDisplay : public TooltipDataSource {
public:
    TooltipDataSourceAwardDisplay(RewardType type, std::string_view item, int quantity)
        : _type(type), _item(item), _quantity(quantity)
    {
    }
    std::string translatedTitle() const override;
    std::string translatedBody() const override;

private:
    const RewardType _type;
    const std::string _item;
    const int _quantity;
};

} // namespace zezuvuro
