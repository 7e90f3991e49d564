#include "zezuvuro/data/static/MapItemData.h"

#include "zezuvuro/data/static/servingLevel.h"

namespace zezuvuro {

std::string MapItemData::layout(int dispensaryLevel, int storageLevel) const
{
    if (key() == "dispensary" || key() == "storage") {
        const Ref<UpgradeData> level = servingLevel(key(), key() == "storage" ? storageLevel : dispensaryLevel);
        return level ? level->layout : "";
    }
    if (type == "decoration")
        return "decorationBase";
    if (type == "gizmo")
        return "gizmoBase";
    return textOr("layout", "");
}

} // namespace zezuvuro
