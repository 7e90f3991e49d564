#include "zezuvuro/data/static/MapItemData.h"

#include "zezuvuro/data/static/servingLevel.h"

namespace zezuvuro {

std::string MapItemData::layout(int dispensaryLevel, int storageLevel) const
{
    if (key() == "dispensary" || key() == "storage")
        return servingLevel(key(), key() == "storage" ? storageLevel : dispensaryLevel)->layout;
    if (type == "decoration")
        return "decorationBase";
    if (type == "gizmo")
        return "gizmoBase";
    return _layout;
}

} // namespace zezuvuro
