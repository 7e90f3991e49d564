#pragma once

#include "zezuvuro/data/static/CrossPromoData.h"
#include "zezuvuro/ui/dialog/Dialog.h"

namespace zezuvuro {

/// Advertises another app, with a button to its store page. Layout "crossPromoDialog".
class CrossPromoDialog : public Dialog {
public:
    static void open();

private:
    void setCrossPromo();
    void showImage(const std::string& name);
    void download();

    CrossPromoDialogData _settings;
};

} // namespace zezuvuro
