#include "zezuvuro/ui/dialog/rewards/awardInfo.h"

#include "zezuvuro/data/static/GizmoData.h"
#include "zezuvuro/ui/dialog/cardCollection/CardInfoDialog.h"
#include "zezuvuro/ui/dialog/gachaChest/GachaChestBaseInfoDialog.h"
#include "zezuvuro/ui/dialog/gizmoDialogs/GizmoDialogs.h"
#include "zezuvuro/ui/dialog/mysteryBox/MysteryBoxInfoDialog.h"
#include "zezuvuro/ui/dialog/slacker/SlackerInfoDialog.h"

namespace zezuvuro {

bool hasAwardInfo(RewardType type)
{
    return type == "card" || type == "gizmo" || type == "gachaChest" || type == "mysteryBox" || type == "slacker"
        || type == "worker";
}

void openAwardInfo(RewardType type, std::string_view item)
{
    if (type == "card") {
        if (const Ref<GizmoData> gizmo = GizmoData::getGizmoById(item))
            CardInfoDialog::open(gizmo, CardInfoDialog::Mode::readOnly);
    } else if (type == "gizmo") {
        GizmoInfoDialog::open(item);
    } else if (type == "gachaChest") {
        GachaChestBaseInfoDialog::open(item);
    } else if (type == "mysteryBox") {
        MysteryBoxInfoDialog::open(item);
    } else if (type == "slacker" || type == "worker") {
        SlackerInfoDialog::open(item);
    }
}

} // namespace zezuvuro
