#pragma once

#include "zezuvuro/ui/dialog/Dialog.h"

namespace zezuvuro {

/// Asks whether to sell the thing that is being moved on the map. The map sells it.
///
/// Layout "removeMapItemDialog", with the items of SellDecorationDialog but for the selector.
class RemoveMapItemDialog : public Dialog {
public:
    struct Request {
        /// Of the map item. Only decorations and gizmos have a picture.
        std::string key;
        int coins = 0;
        int experience = 0;
        Callback<> onConfirm;
    };
    static void open(Request request);

    void init() override;

private:
    void setup(const Request& request);
};

} // namespace zezuvuro
