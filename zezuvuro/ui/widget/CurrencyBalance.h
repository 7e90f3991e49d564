#pragma once

#include "zezuvuro/ui/widget/MarkedText.h"

namespace zezuvuro {

struct Currency;

/// How much of a currency the player has, for screens that sell something and cover the HUD's counters. It follows the
/// record. Start from the layout "coinBalance" or "zizazuviBalance".
///
/// Layout key: "currency", such as "coins".
class CurrencyBalance : public MarkedText {
public:
    void setupFromLayout(const Value& itemDescriptor) override;
    void init() override;

private:
    void showBalance();

    const Currency* _currency = nullptr;
};

} // namespace zezuvuro
