#include "zezuvuro/ui/dialog/gizmoDialogs/offerGizmoReturn.h"

#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/dialogs/DialogUtil.h"
#include "zezuvuro/data/serialization/gizmos/GizmoInfo.h"
#include "zezuvuro/data/serialization/isometric/HomeScreenIsometricGridInfo.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/event/Events.h"

namespace zezuvuro {

void offerGizmoReturn(const Ref<GizmoInfo>& gizmo, Callback<> onAccept)
{
    const auto takeBack = [gizmo, onAccept] {
        if (onAccept)
            onAccept();
        CoreEngine::playerInfo()->homeIsometricGridInfo()->removeGizmo(gizmo);
        globalEvents()->dispatch(Events::GIZMO_INFO_UPDATED, gizmo);
    };
    DialogUtil::instance()->twoButtonConfirmation({.title = "GIZMO_RETURN_CONFIRM_TITLE",
        .message = "GIZMO_RETURN_CONFIRM_MESSAGE",
        .accept = "OKAY",
        .cancel = "CANCEL",
        .onAccept = unowned(takeBack)});
}

} // namespace zezuvuro
