#include "tests/support/gallery/tours.h"

#include "tests/support/gallery/Shot.h"
#include "zezuvuro/core/dialogs/DialogUtil.h"
#include "zezuvuro/core/dialogs/ErrorCodes.h"

namespace zezuvuro::tours {

/// The fatal ones as the cheats preview them, so that nothing restarts.
Tour errors()
{
    std::vector<Shot<MapWorld>> shots;
    for (const ErrorInfo& error : ErrorCodes::all())
        shots.push_back({error.id.data(),
            [id = error.id](auto& world) {
                world.log.allow("shows the error");
                DialogUtil::instance()->errorDialog(id, DialogUtil::Purpose::cheatScreenOverride);
            },
            [](auto& world) { world.tap("btnYes"); }});
    return tour<MapWorld>("errors", startsWith(""), shots);
}

} // namespace zezuvuro::tours
