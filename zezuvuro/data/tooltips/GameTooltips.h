#pragma once

#include "zezuvuro/data/rewards/RewardType.h"
#include "zezuvuro/data/tooltips/TooltipDataSource.h"

#include <functional>

namespace zezuvuro {

class IUpgradeIdentifier;

// The tooltips of the game's things. A kind that has no text gives an empty one. An id that the definitions do not
// know stands for its own name: awards come from the backend and from old gift boxes.

/// What a building's or an equipment's upgrade is good for.
class TooltipDataSourceUpgrade : public TooltipDataSource {
public:
    explicit TooltipDataSourceUpgrade(const IUpgradeIdentifier& upgrade);
    std::string translatedTitle() const override;
    std::string translatedBody() const override;

private:
    const std::string _type;
    const std::string _subType;
};

/// Where a cost or an input comes from.
class TooltipDataSourceInputResource : public TooltipDataSource {
public:
    TooltipDataSourceInputResource(RewardType type, std::string_view item, int quantity)
        : _type(type), _item(item), _quantity(quantity)
    {
    }
    std::string translatedTitle() const override;
    std::string translatedBody() const override;

private:
    std::string stashItemSource() const;

    const RewardType _type;
    const std::string _item;
    const int _quantity;
};

using TooltipDataSourceHasItemCondition = TooltipDataSourceInputResource;

class TooltipDataSourceHasCurrencyCondition : public TooltipDataSourceInputResource {
public:
    TooltipDataSourceHasCurrencyCondition(std::string_view currency, int quantity)
        : TooltipDataSourceInputResource(RewardType("currency"), currency, quantity)
    {
    }
};

/// An item's name, and what is to be done with it. `actionText` is translated already.
class TooltipDataSourceRewardCondition : public TooltipDataSource {
public:
    TooltipDataSourceRewardCondition(std::string_view itemId, int quantity, std::string_view actionText)
        : _itemId(itemId), _quantity(quantity), _actionText(actionText)
    {
    }
    std::string translatedTitle() const override;
    std::string translatedBody() const override { return _actionText; }

private:
    const std::string _itemId;
    const int _quantity;
    const std::string _actionText;
};

class TooltipDataSourceContraption : public TooltipDataSourceLocalizationIds {
public:
    explicit TooltipDataSourceContraption(std::string_view contraptionId);
};

/// One kind of what a chest may hold: "coins", an award's type, or "card_0" to "card_4".
class TooltipDataSourceGachaTeaserItem : public TooltipDataSource {
public:
    explicit TooltipDataSourceGachaTeaserItem(std::string_view itemType) : _itemType(itemType) {}
    std::string translatedTitle() const override;
    std::string translatedBody() const override;

private:
    const std::string _itemType;
};

/// How often an action of the karma contest has still to be done, and what it pays.
class TooltipDataSourceKarmaAction : public TooltipDataSource {
public:
    struct Progress {
        int count = 0;
        int completeCount = 0;
        int karmaReward = 0;
    };

    /// `readProgress` is asked at each tap.
    explicit TooltipDataSourceKarmaAction(std::function<Progress()> readProgress)
        : _readProgress(std::move(readProgress))
    {
    }
    std::string translatedTitle() const override;
    std::string translatedBody() const override;

private:
    const std::function<Progress()> _readProgress;
};

} // namespace zezuvuro
