#include "zezuvuro/ui/dialog/speedBuy/costCells.h"

#include "zezuvuro/ui/widget/CellInset.h"
#include "zezuvuro/ui/widget/costs/InputResourceDisplay.h"
#include "zezuvuro/ui/widget/costs/prices.h"

namespace zezuvuro {

void showCostCells(SpriteBase& dialog, const std::vector<InputResourceData>& costs, CostCellLayouts layouts)
{
    const auto materials = dialog.requireLayoutItem<CellInset>("materialGrid");
    const auto currencies = dialog.requireLayoutItem<CellInset>("currencyGrid");
    for (const InputResourceData& cost : costs) {
        if (const std::string icon = priceIconOf(cost.item); !icon.empty())
            currencies->addCell<InputResourceDisplay>(layouts.currency)->setupWithInputResource(cost, icon);
        else
            materials->addCell<InputResourceDisplay>(layouts.material)->setupWithInputResource(cost);
    }
    materials->arrange();
    currencies->arrange();
}

} // namespace zezuvuro
