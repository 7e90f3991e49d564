#pragma once

#include "base/Events.h"
#include "corvex/purchases/ProductData.h"

namespace corvex {

/// What became of one purchase. The constants are the outcomes that a purchase manager reports; those of the set-up, of
/// products and of restoring are plain events.
class CorvexPurchaseEvent : public Event {
public:
    static constexpr std::string_view PURCHASES_INIT_SUCCESS = "PURCHASES_INIT_SUCCESS"; ///< With a status of 0.
    static constexpr std::string_view PURCHASES_INIT_FAILED = "PURCHASES_INIT_FAILED";   ///< With the status.
    static constexpr std::string_view PRODUCT_INFO_LOADED = "PRODUCT_INFO_LOADED"; ///< With a list of ProductData.
    static constexpr std::string_view PRODUCT_INFO_LOAD_FAILED = "PRODUCT_INFO_LOAD_FAILED"; ///< With an empty list.
    static constexpr std::string_view PRODUCT_INFO_INVALID = "PRODUCT_INFO_INVALID";         ///< With the store's code.
    static constexpr std::string_view PURCHASES_RESTORED_SUCCESS = "PURCHASES_RESTORED_SUCCESS";
    static constexpr std::string_view PURCHASES_RESTORED_FAILED = "PURCHASES_RESTORED_FAILED";

    // These are events of this class. The first two are for managers of other platforms.
    static constexpr std::string_view PURCHASE_SUCCESS = "PURCHASE_SUCCESS";
    static constexpr std::string_view PURCHASE_PENDING = "PURCHASE_PENDING";
    static constexpr std::string_view PURCHASE_FAILED = "PURCHASE_FAILED";
    /// It is paid for, and the backend was asked. Only the backend knows whether it grants the goods.
    static constexpr std::string_view VERIFY_FINISHED = "VERIFY_FINISHED";

    CorvexPurchaseEvent(Name type, Ref<ProductData> productData, int statusCode = 0, int nativeIabError = 0,
        std::string transactionId = "", int quantity = 1, std::string token = "", bool ordersRemaining = false)
        : Event(type)
        , _productData(std::move(productData))
        , _statusCode(statusCode)
        , _nativeIabError(nativeIabError)
        , _transactionId(std::move(transactionId))
        , _quantity(quantity)
        , _token(std::move(token))
        , _ordersRemaining(ordersRemaining)
    {
    }

    const Ref<ProductData>& productData() const { return _productData; }
    /// One of IabConstants.
    int statusCode() const { return _statusCode; }
    /// The platform's own code.
    int nativeIabError() const { return _nativeIabError; }
    /// Empty when the store made none.
    const std::string& transactionId() const { return _transactionId; }
    int quantity() const { return _quantity; }
    const std::string& token() const { return _token; }
    bool ordersRemaining() const { return _ordersRemaining; }

private:
    Ref<ProductData> _productData;
    int _statusCode;
    int _nativeIabError;
    std::string _transactionId;
    int _quantity;
    std::string _token;
    bool _ordersRemaining;
};

/// A fault inside a purchase manager, for error reporting.
class PurchasesErrorEvent : public Event {
public:
    static constexpr std::string_view ERROR = "com.zezuzudedodoruvazu.corvex.purchases.PurchasesErrorEvent.ERROR";

    PurchasesErrorEvent(Name purchaseType, std::string error, std::string stackTrace, std::string subSource = "",
        std::string functionUsed = "")
        : Event(purchaseType)
        , _reason(std::move(error))
        , _stack(std::move(stackTrace))
        , _subSource(std::move(subSource))
        , _func(std::move(functionUsed))
    {
    }

    const std::string& reason() const { return _reason; }
    const std::string& stack() const { return _stack; }
    std::string_view source() const { return "purchasesErrorEvent"; }
    const std::string& subSource() const { return _subSource; }
    /// The function that failed.
    const std::string& func() const { return _func; }

private:
    std::string _reason;
    std::string _stack;
    std::string _subSource;
    std::string _func;
};

} // namespace corvex
