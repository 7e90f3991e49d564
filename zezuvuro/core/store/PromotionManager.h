#pragma once

#include "corvex/core/Runtime.h"
#include "zezuvuro/data/serialization/Countdown.h"

#include <optional>

namespace zezuvuro {

using namespace corvex;

/// A product that the store sells for a limited time.
struct PromoData {
    std::string id;
    std::string product; ///< Its key.
    double startSeconds = 0;
    double endSeconds = 0;
    int minLevel = 0;
    int maxLevel = 0;      ///< 0 for none.
    int purchaseLimit = 0; ///< 0 for none.

    /// The product exists, the player's level is in range, and it is the time for it.
    bool isAvailable() const;
};

/// The promotions of the backend's last reply. Dispatches the global "REFRESH_STORE_CONTENT" when one starts or ends.
class PromotionManager : public Object {
public:
    static constexpr Life life = Life::untilAnyRestart;
    static Ref<PromotionManager> instance() { return Runtime::current().service<PromotionManager>(); }

    /// Replaces all promotions with a reply's "promoData". Anything but a list keeps the old ones.
    void setPromos(const Value& promoData);
    const std::vector<PromoData>& promos() const { return _promos; }
    bool isPromoAvailable() const;
    /// Available or not; of several, the available one.
    std::optional<PromoData> getPromoDataFromProductKey(std::string_view productKey) const;

private:
    void onPromosChanged();

    std::vector<PromoData> _promos;
    std::string _lastReply;
    Ref<Countdown> _nextChange;
};

} // namespace zezuvuro
