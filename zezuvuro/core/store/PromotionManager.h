#pragma once

#include "corvex/core/Runtime.h"

namespace zezuvuro {

using namespace corvex;

/// The store's promotions.
class PromotionManager : public Object {
public:
    static constexpr Life life = Life::process;
    static Ref<PromotionManager> instance() { return Runtime::current().service<PromotionManager>(); }

    /// No promotion is started yet.
    bool isPromoAvailable() const { return false; }
};

} // namespace zezuvuro
