#pragma once

#include "zezuvuro/ui/dialog/Dialog.h"

namespace zezuvuro {

class DispensarySlotInfo;

/// Asks whether to take unsold goods off the dispensary's shelf for a fee. It checks room and balance; the dispensary
/// screen charges and moves them, once the backend has said that they are still unsold.
///
/// Layout "cancelSaleDialog". Items: "nameText", "itemIcon" and "moveIcon" (AwardIcons), "amountText", "moveButton".
/// Keys: "stashIcon" and "storageIcon", the pictures of where the goods go.
class CancelSaleDialog : public Dialog {
public:
    struct Request {
        Ref<DispensarySlotInfo> slot;
        int moveCost = 0; ///< Zizazuvi.
        // At most one of the two is called.
        Callback<> onConfirm;
        Callback<> onClose = {};
    };
    static void open(Request request);

    void setupFromLayout(const Value& itemDescriptor) override;
    void init() override;

protected:
    void onConfirmClick() override;

private:
    void setup(const Request& request);

    std::string _stashIcon;
    std::string _storageIcon;
    std::string _store; // "stash" or "storage"
    int _quantity = 0;
    int _moveCost = 0;
};

} // namespace zezuvuro
