#include "zezuvuro/ui/widget/FlowGroup.h"

#include "corvex/ui/layout/LayoutUtil.h"

namespace zezuvuro {

void FlowGroup::setupFromLayout(const Value& itemDescriptor)
{
    _rowWidth = LayoutUtil::getNumberValue(itemDescriptor, "rowWidth", 0);
    _gap = LayoutUtil::getNumberValue(itemDescriptor, "gap", 0);
    SpriteBase::setupFromLayout(itemDescriptor);
}

double FlowGroup::arrange()
{
    struct Placed {
        Ref<DisplayObject> item;
        double height;
    };
    std::vector<Placed> row;
    double top = 0, right = 0, rowHeight = 0;
    const auto endRow = [&] {
        for (const auto& [item, height] : std::exchange(row, {})) {
            item->setX(item->x() + std::floor((_rowWidth - (right - _gap)) / 2));
            item->setY(item->y() + std::floor((rowHeight - height) / 2));
        }
        top += std::exchange(rowHeight, 0) + _gap;
        right = 0;
    };
    for (int i = 0; i < numChildren(); ++i) {
        const Ref<DisplayObject> item = getChildAt(i);
        const auto group = as<FlowGroup>(item);
        const Rectangle box = group ? Rectangle{item->x(), item->y(), _rowWidth, group->arrange()} : item->bounds();
        if (!item->visible())
            continue;
        if (!row.empty() && right + box.width > _rowWidth + 0.5)
            endRow();
        item->setX(item->x() + right - box.x);
        item->setY(item->y() + top - box.y);
        right += box.width + _gap;
        rowHeight = std::max(rowHeight, box.height);
        row.push_back({item, box.height});
    }
    setVisible(!row.empty());
    endRow();
    return top - _gap;
}

} // namespace zezuvuro
