#pragma once

#include "zezuvuro/ui/widget/MarkedText.h"

namespace zezuvuro {

/// How many coins the player has, for screens that sell something and cover the HUD's counters. It follows the record.
/// Start from the layout "coinBalance".
class CoinBalance : public MarkedText {
public:
    void init() override;

private:
    void showBalance();
};

} // namespace zezuvuro
