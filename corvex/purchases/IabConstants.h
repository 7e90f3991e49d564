#pragma once

#include <string_view>

namespace corvex {

/// What became of a purchase, or of the store's set-up: the status codes of purchase events.
struct IabConstants {
    static constexpr std::string_view PRICE_TYPE_MONEY = "PRICE_TYPE_MONEY";

    static constexpr int PURCHASE_NO_ERROR = 0;
    static constexpr int PURCHASES_UNAVAILABLE = 3;
    static constexpr int PURCHASE_ALREADY_OWNED = 7;
    static constexpr int IAB_NOT_INITIALIZED = 8000;
    static constexpr int PURCHASE_DOES_NOT_EXIST = 8010;
    static constexpr int PURCHASE_CREDENTIALS_FAILED = 8020;
    static constexpr int PURCHASE_USER_CANCELED = 8030;
    static constexpr int PURCHASE_SERVER_UNAVAILABLE = 8040;
    static constexpr int PURCHASE_VERIFICATION_FAILED = 8050;
    static constexpr int PURCHASE_ERROR = 8060;
    static constexpr int PURCHASE_RUNNING = 8070;
    static constexpr int INVENTORY_SKU_NOT_FOUND = 9000;
};

} // namespace corvex
