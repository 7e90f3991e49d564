#include "zezuvuro/rules/grantBoxPrize.h"

#include "corvex/utils/LogFailure.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/static/AwardData.h"

namespace zezuvuro {

bool grantBoxPrize(const Ref<AwardData>& prize, std::string_view boxId, bool sendToGiftBox, Callback<> takeBox)
{
    const SaveManager::Operation operation;
    bool isGranted = false; // What needs a place on the map goes to the gift box, so the answer comes at once.
    logFailure("MysteryBox", [&] {
        CoreEngine::playerInfo()->award(prize, {.source = PlayerInfo::SOURCE_MYSTERY_BOX, .subSource = boxId},
            {.onGranted = unowned([&](bool wasGranted) { isGranted = wasGranted; }), .sendToGiftBox = sendToGiftBox});
    });
    if (!isGranted && !prize->sendToGiftBox)
        return false;
    takeBox.callOnce();
    SaveManager::instance()->save(true); // Before the player sees it: another try draws anew.
    return true;
}

} // namespace zezuvuro
