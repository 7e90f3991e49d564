// Purchases for real money. This backend knows no store whose receipts it could check, so it credits nothing: games
// keep their orders for a backend that can.
#include "backend/services/Service.h"

namespace backend {

namespace {

/// Returns the ids of the orders that were dealt with.
std::string verify(const Call&)
{
    return "[]";
}

std::string claim(const Call&)
{
    return R"({"messages":{}})";
}

} // namespace

ServiceTable purchaseServices()
{
    static constexpr Service services[] = {
        {"purchases/verify", verify},
        {"purchases/claim", claim},
    };
    return services;
}

} // namespace backend
