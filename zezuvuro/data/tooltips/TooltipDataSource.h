#pragma once

#include "base/Value.h"

#include <string>
#include <vector>

namespace zezuvuro {

using namespace base;

struct ItemData;

/// The two texts of a tap tooltip. They are worked out at each tap, so they follow the player's state.
class TooltipDataSource : public Object {
public:
    virtual std::string translatedTitle() const = 0;
    virtual std::string translatedBody() const = 0;

    /// In the plural unless there is one. An id that the content does not know stands for its own name.
    static std::string itemName(std::string_view itemId, int quantity);

protected:
    /// Up to four buildings that make the item, each as "Bakery Lv. 2".
    static std::vector<std::string> getProductSourceList(const ItemData& item);
};

/// Two fixed texts. The body comes first.
class TooltipDataSourceLocalizationIds : public TooltipDataSource {
public:
    TooltipDataSourceLocalizationIds(std::string_view bodyId, std::string_view titleId,
        Value bodyInserts = Value::record(), Value titleInserts = Value::record())
        : _bodyId(bodyId)
        , _titleId(titleId)
        , _bodyInserts(std::move(bodyInserts))
        , _titleInserts(std::move(titleInserts))
    {
    }

    std::string translatedTitle() const override;
    std::string translatedBody() const override;

private:
    const std::string _bodyId;
    const std::string _titleId;
    const Value _bodyInserts;
    const Value _titleInserts;
};

} // namespace zezuvuro
