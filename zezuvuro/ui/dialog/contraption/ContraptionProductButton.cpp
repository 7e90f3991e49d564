#include "zezuvuro/ui/dialog/contraption/ContraptionProductButton.h"

#include "corvex/ui/widget/TextField.h"
#include "zezuvuro/ui/widget/AwardIcon.h"

namespace zezuvuro {

void ContraptionProductButton::setup(const Product& product)
{
    setEnabled(product.isEnabled);
    const auto icon = requireLayoutItem<AwardIcon>("productIcon");
    icon->showImage(product.icon);
    icon->setDesaturated(!product.isEnabled);
    requireLayoutItem<TextField>("productCount")->setText(concat({"*", product.count}));
    getLayoutItem("selectedState")->setVisible(product.isEnabled && product.isSelected);
    getLayoutItem("lockedState")->setVisible(!product.isEnabled);
    getLayoutItem("lock")->setVisible(!product.isEnabled);
}

} // namespace zezuvuro
