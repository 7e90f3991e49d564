/*
 * Shows what something produces: its name and rarity, how often it was used, its output with the
 * time that takes, and what it costs. init() measures the rows of the layout, and describe() fills
 * them, hides those without data and lets the rows close up. The names of the cost cells come from
 * the layout and are handed on to showCostCells().
 */
#include "zezuvuro/ui/dialog/ProducerDialog.h"

#include "corvex/ui/layout/LayoutUtil.h"
#include "corvex/utils/TimeUtils.h"
#include "zezuvuro/data/static/AwardData.h"
#include "zezuvuro/ui/dialog/speedBuy/costCells.h"
#include "zezuvuro/ui/dialog/supplyDialogs/SupplyMeter.h"
#include "zezuvuro/ui/widget/AwardDisplay.h"
#include "zezuvuro/ui/widget/MarkedText.h"

namespace zezuvuro {

void ProducerDialog::setupFromLayout(const Value& itemDescriptor)
{
    _materialCell = LayoutUtil::getStringValue(itemDescriptor, "materialCell");
    _currencyCell = LayoutUtil::getStringValue(itemDescriptor, "currencyCell");
    Dialog::setupFromLayout(itemDescriptor);
}

void ProducerDialog::init()
{
    Dialog::init();
    // Measured before describe() hides or fills a row, since the distances between the rows are
    // taken from the untouched layout.
    _rows = DialogRows(*this, {"head", "output", "inputsLabel", "materialGrid", "currencyGrid"});
}

void ProducerDialog::describe(const Description& description)
{
    requireLayoutItem<TextField>("title")->setText(description.title);
    // The rarity is part of the path, so its text has to match the name of an item under
    // "ribbon.rarity".
    requireLayoutItem<SpriteBase>(concat({"ribbon.rarity.", description.rarity}))->setVisible(true);
    requireLayoutItem<TextField>("head.name")->setTextId(description.nameId);
    requireLayoutItem<TextField>("head.description")->setTextId(description.descriptionId);

    const auto meter = requireLayoutItem<SupplyMeter>("head.supplyMeter");
    // A limit of 0 hides the meter.
    meter->setVisible(description.useLimit > 0);
    meter->show(description.useCount, description.useLimit);

    // Without an output the items in this row are left as they are, and fit() closes its gap.
    getLayoutItem("output")->setVisible(description.output != nullptr);
    if (description.output) {
        if (!description.typeIcon.empty())
            requireLayoutItem<AwardIcon>("output.typeIcon")->showImage(description.typeIcon);
        requireLayoutItem<AwardDisplay>("output.awardDisplay")->setupWithAward(*description.output);
        requireLayoutItem<MarkedText>("output.timeText")->setText(TimeUtils::durationText(description.seconds));
    }

    getLayoutItem("inputsLabel")->setVisible(!description.inputs.empty());
    showCostCells(*this, description.inputs, {.material = _materialCell, .currency = _currencyCell});
    // Comes last, because it reads which rows are visible and how high their contents have become.
    _rows.fit();
}

} // namespace zezuvuro
