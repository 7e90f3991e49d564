#include "zezuvuro/ui/dialog/DialogRows.h"

#include "corvex/ui/widget/NineSliceBorder.h"
#include "corvex/ui/widget/TextField.h"

#include <cmath>

namespace zezuvuro {

namespace {

/// A longer text gets smaller letters.
constexpr int maxLines = 5;

/// Without what only sticks out of a panel, such as the marks on the cells of an inset.
double heightOf(const Ref<DisplayObject>& item)
{
    const auto sprite = as<SpriteBase>(item);
    const Ref<DisplayObject> bounds = sprite ? sprite->getLayoutItem("bounds") : nullptr;
    return (bounds ? bounds : item)->height();
}

void fitToText(TextField& field)
{
    field.setHeight(maxLines * field.fontSize() * 1.3);
    const double textHeight = field.textBounds().height;
    field.setHeight(std::ceil(textHeight + field.fontSize() / 2));
}

} // namespace

DialogRows::DialogRows(SpriteBase& dialog, std::initializer_list<std::string_view> ids) : _dialog(&dialog)
{
    double bottom = 0;
    for (const std::string_view id : ids) {
        const auto item = dialog.requireLayoutItem<DisplayObject>(id);
        if (_rows.empty())
            _top = bottom = item->y();
        _rows.push_back({item, item->y() - bottom});
        bottom = item->y() + heightOf(item);
    }
    _roomBelow = dialog.requireLayoutItem<NineSliceBorder>("background")->fixedBounds().height - bottom;
}

void DialogRows::fit() const
{
    double bottom = _top;
    for (const Row& row : _rows) {
        if (!row.item->visible()) {
            row.item->setY(_top); // It still counts for the bounds that the buttons are aligned to.
            continue;
        }
        if (const auto field = as<TextField>(row.item))
            fitToText(*field);
        row.item->setY(bottom > _top ? bottom + row.gapAbove : _top);
        bottom = row.item->y() + heightOf(row.item);
    }
    _dialog->requireLayoutItem<NineSliceBorder>("background")->setHeight(bottom + _roomBelow);
    _dialog->refreshLayout();
}

} // namespace zezuvuro
