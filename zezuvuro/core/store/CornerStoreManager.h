#pragma once

#include "corvex/core/Runtime.h"
#include "zezuvuro/core/store/LimitedTimeSale.h"

#include <string_view>

namespace zezuvuro {

using namespace corvex;

/// What the corner store offers at the moment.
class CornerStoreManager : public Object {
public:
    static constexpr Life life = Life::process;
    static Ref<CornerStoreManager> instance() { return Runtime::current().service<CornerStoreManager>(); }

    /// The settings' "cornerStore": {"contentsId", "tabs": [{"id", "elements": [{"id", "products": [keys]}]}]}
    Value contentData;
    virtual bool isItemInStore(std::string_view productKey) const;

    /// True if the contents have changed since the player last opened the store.
    bool hasUnviewedContents() const;
    void markContentsViewed();

    const Ref<LimitedTimeSale>& sale() const { return _sale; }
    Value serialize() const { return _sale->serialize(); }
    void deserialize(const Value& saved) { _sale->deserialize(saved); }

private:
    const Ref<LimitedTimeSale> _sale = make<LimitedTimeSale>();
};

} // namespace zezuvuro
