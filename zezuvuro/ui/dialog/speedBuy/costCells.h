#pragma once

#include "corvex/ui/SpriteBase.h"
#include "zezuvuro/data/static/InputResourceData.h"

namespace zezuvuro {

/// Layouts of InputResourceDisplays.
struct CostCellLayouts {
    std::string_view material;
    std::string_view currency;
};

/// Shows each cost in one of the dialog's CellInsets "materialGrid" and "currencyGrid". An empty one is hidden.
void showCostCells(corvex::SpriteBase& dialog, const std::vector<InputResourceData>& costs, CostCellLayouts layouts);

} // namespace zezuvuro
