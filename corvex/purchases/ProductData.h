#pragma once

#include "base/Value.h"

namespace device {
struct BillingProduct;
}

namespace corvex {

using namespace base;

/// A product as the platform's store describes it. It reads from the record that it was given, whenever it is asked;
/// what the record lacks is an empty text, and not-a-number for the price.
class ProductData : public Object {
public:
    explicit ProductData(Value productData) : _productData(std::move(productData)) {}
    explicit ProductData(const device::BillingProduct& product);

    std::string productId() const;
    /// The id without its number: "potbuckpipe" of "potbuckpipe.1". Some platforms put their own name in front, which
    /// belongs to it: "ios.potbuckpipe".
    std::string productIdBase() const;
    std::string platformProductId() const;
    std::string name() const;
    std::string description() const;
    double price() const;
    /// As the store writes it, with its currency.
    std::string priceString() const;
    std::string currencyCode() const;
    std::string currencySymbol() const;
    std::string priceType() const;
    bool unconsumed() const;

private:
    const Value _productData;
};

} // namespace corvex
