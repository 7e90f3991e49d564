#pragma once

#include "zezuvuro/ui/dialog/Dialog.h"
#include "zezuvuro/ui/dialog/DialogRows.h"
#include "zezuvuro/ui/dialog/speedBuy/MissingItemsOffer.h"

namespace zezuvuro {

/// Shows a MissingItemsOffer with a cell for everything that is short, currencies too: for gizmos, resupplies and
/// cards. Layout "dynamicSpeedBuyDialog".
///
/// Items: "content", "materialGrid" and "currencyGrid" (both CellInsets), "btnYes", "closeButton".
class DynamicSpeedBuyDialog : public Dialog {
public:
    static void open(MissingItemsOffer offer, std::string_view layer = ScreenManager::SCREEN_LAYER_DIALOG);

    void init() override;

private:
    void show(const MissingItemsOffer& offer, const Price& price);

    DialogRows _rows;
};

} // namespace zezuvuro
