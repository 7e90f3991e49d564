#include "zezuvuro/ui/widget/VehicleMultipliers.h"

#include "corvex/ui/layout/LayoutUtil.h"
#include "corvex/utils/NumberUtils.h"
#include "zezuvuro/data/static/VehicleData.h"
#include "zezuvuro/ui/widget/MarkedText.h"

namespace zezuvuro {

std::string multiplierText(double multiplier)
{
    return "*" + NumberUtils::formatNumber(multiplier, NumberUtils::decimalSeparator(), 2);
}

void VehicleMultipliers::setupFromLayout(const Value& itemDescriptor)
{
    _spacing = LayoutUtil::getNumberValue(itemDescriptor, "multiplierSpacing");
    SpriteBase::setupFromLayout(itemDescriptor);
}

void VehicleMultipliers::show(const VehicleData& vehicle)
{
    std::vector<Ref<MarkedText>> shown;
    const auto showIf = [&](bool isShown, std::string_view id, const std::string& text) {
        const auto slot = requireLayoutItem<MarkedText>(id);
        slot->setVisible(isShown);
        slot->setText(text);
        if (isShown)
            shown.push_back(slot);
    };
    showIf(vehicle.coinMultiplier != 1, "coins", multiplierText(vehicle.coinMultiplier));
    showIf(vehicle.expMultiplier != 1, "experience", multiplierText(vehicle.expMultiplier));

    double middle = -_spacing * static_cast<double>(shown.size() - 1) / 2;
    for (const Ref<MarkedText>& slot : shown) {
        slot->setX(middle - slot->width() / 2);
        middle += _spacing;
    }
}

} // namespace zezuvuro
