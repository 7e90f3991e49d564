#pragma once

#include "zezuvuro/data/serialization/Countdown.h"

namespace zezuvuro {

/// A few products of the store element "STORE_ELEMENT_LIMITED_TIME", drawn anew after a while or for a price. Each can
/// be bought once. The element says how: "slots", "interval" in seconds, and the list "refreshCost".
class LimitedTimeSale : public Object {
public:
    static constexpr std::string_view ELEMENT_ID = "STORE_ELEMENT_LIMITED_TIME";

    struct Offer {
        std::string key;
        bool isBought = false;
    };

    /// Draws new offers if there are none, their time is over, or the element no longer lists one of them.
    void update(const Value& element);
    const std::vector<Offer>& offers() const { return _offers; }
    const Ref<Countdown>& endTime() const { return _endTime; }
    void markBought(std::string_view productKey);

    /// Whether a refresh would bring a product that is not on offer now.
    bool canRefresh(const Value& element) const;
    /// In zizazuvi. It rises with each paid refresh until the time is over.
    int refreshCost(const Value& element) const;
    /// The caller has taken the price.
    void refresh(const Value& element);

    Value serialize() const;
    void deserialize(const Value& saved);

private:
    void draw(const Value& element);
    bool hasOffer(std::string_view productKey) const;

    std::vector<Offer> _offers;
    const Ref<Countdown> _endTime = make<Countdown>();
    int _refreshes = 0;
};

} // namespace zezuvuro
