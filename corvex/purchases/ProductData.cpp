#include "corvex/purchases/ProductData.h"

#include "base/Convert.h"
#include "device/Billing.h"

#include <limits>

namespace corvex {

ProductData::ProductData(const device::BillingProduct& product)
    : ProductData(Value::record({{"id", product.id}, {"platformId", "android"}, {"name", product.title},
          {"description", product.description}, {"price", product.price}, {"priceString", product.priceText},
          {"currencyCode", product.currencyCode}, {"currencySymbol", product.currencySymbol}}))
{
}

std::string ProductData::productId() const
{
    return textOr(_productData, "id", "");
}

std::string ProductData::productIdBase() const
{
    const std::string id = productId();
    std::size_t end = id.find('.');
    if (const std::string first = id.substr(0, end); end != id.npos && (first == "ios" || first == "mossvaneios"))
        end = id.find('.', end + 1);
    return id.substr(0, end);
}

std::string ProductData::platformProductId() const
{
    return textOr(_productData, "platformId", "");
}

std::string ProductData::name() const
{
    return textOr(_productData, "name", "");
}

std::string ProductData::description() const
{
    return textOr(_productData, "description", "");
}

double ProductData::price() const
{
    return numberOr(_productData, "price", std::numeric_limits<double>::quiet_NaN());
}

std::string ProductData::priceString() const
{
    return textOr(_productData, "priceString", "");
}

std::string ProductData::currencyCode() const
{
    return textOr(_productData, "currencyCode", "");
}

std::string ProductData::currencySymbol() const
{
    return textOr(_productData, "currencySymbol", "");
}

std::string ProductData::priceType() const
{
    return textOr(_productData, "priceType", "");
}

bool ProductData::unconsumed() const
{
    return flagOr(_productData, "unconsumed", false);
}

} // namespace corvex
