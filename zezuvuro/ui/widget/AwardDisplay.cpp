#include "zezuvuro/ui/widget/AwardDisplay.h"

#include "corvex/core/assets/AssetManager.h"
#include "corvex/ui/layout/LayoutUtil.h"
#include "corvex/ui/widget/TextField.h"
#include "corvex/utils/Debugger.h"
#include "corvex/utils/NumberUtils.h"
#include "zezuvuro/data/static/AwardData.h"
#include "zezuvuro/ui/widget/tooltips/TooltipDataSourceAwardDisplay.h"
#include "zezuvuro/ui/widget/tooltips/TooltipOrigin.h"

namespace zezuvuro {

void AwardDisplay::setupFromLayout(const Value& itemDescriptor)
{
    _currencyColors = readCurrencyColors(itemDescriptor);
    _showSingleItemQuantity = LayoutUtil::getBooleanValue(itemDescriptor, "showSingleItemQuantity");
    _numberFormat = LayoutUtil::getStringValue(itemDescriptor, "numberFormat", "*{count}");
    _size = LayoutUtil::getNumberValue(itemDescriptor, "size", _size);
    if (itemDescriptor.has("width") || itemDescriptor.has("height")) {
        constexpr double unlimited = std::numeric_limits<double>::infinity();
        _size = std::min(LayoutUtil::getNumberValue(itemDescriptor, "width", unlimited),
            LayoutUtil::getNumberValue(itemDescriptor, "height", unlimited));
        Debugger::logWarning(this, "An award display is square: give it a \"size\" in place of width and height.");
    }
    SpriteBase::setupFromLayout(itemDescriptor);
}

void AwardDisplay::init()
{
    SpriteBase::init();
    _bounds = requireLayoutItem<SpriteBase>("bounds");
    _icon = requireLayoutItem<AwardIcon>("icon");
    _quantity = requireLayoutItem<TextField>("quantity");
    _tooltipOrigin = findLayoutItem<TooltipOrigin>("tooltipOrigin");
    setSize(_size);
}

void AwardDisplay::setSize(double size)
{
    _size = size;
    _icon->setSize(size);
    for (const Ref<SpriteBase>& box : {_bounds, Ref<SpriteBase>(_tooltipOrigin)}) {
        if (box) {
            box->setWidth(size);
            box->setHeight(size);
        }
    }
    setFixedBoundsDirty(true);
    if (stage())
        _quantity->refreshLayout();
}

Rectangle AwardDisplay::getBounds(const Space& space) const
{
    return getTransformationMatrix(space).transform(Rectangle{0, 0, _size, _size});
}

void AwardDisplay::setupWithAward(const AwardData& award, const Options& options)
{
    setupWithItem(award.type(), award.item, award.quantity(), options);
}

void AwardDisplay::setupWithItem(RewardType itemType, std::string_view itemId, int quantity, const Options& options)
{
    _itemType = itemType;
    _itemId = itemId;
    _iconOverride = options.iconOverride;
    if (_tooltipOrigin)
        _tooltipOrigin->setupDataSource(make<TooltipDataSourceAwardDisplay>(itemType, itemId, quantity));
    clearIconImage();
    if (!options.deferIconLoading)
        setupIcon();
    showQuantity(quantity);
}

void AwardDisplay::setupIcon()
{
    if (!_iconOverride.empty() && AssetManager::instance()->hasTexture(_iconOverride))
        _icon->showImage(_iconOverride);
    else
        _icon->show(_itemType, _itemId);
    _showingIcon = true;
}

void AwardDisplay::clearIconImage()
{
    _icon->clear();
    _showingIcon = false;
}

void AwardDisplay::showQuantity(int quantity)
{
    constexpr std::string_view insert = "{count}";
    std::string text = _numberFormat;
    if (const std::size_t place = text.find(insert); place != text.npos)
        text.replace(place, insert.size(), NumberUtils::formatNumber(quantity));
    _quantity->setText(text);
    _quantity->setColor(quantityColor());
    _quantity->setVisible(quantity > 1 || (quantity == 1 && _showSingleItemQuantity));
}

Color AwardDisplay::quantityColor() const
{
    const auto found = _currencyColors.find(_itemId);
    return found == _currencyColors.end() ? white : found->second;
}

} // namespace zezuvuro
