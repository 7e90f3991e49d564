#include "zezuvuro/ui/flow/offerMoreRoom.h"

#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/dialogs/DialogUtil.h"
#include "zezuvuro/core/dialogs/PopupDialogs.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeBuildingIdentifier.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeInfo.h"
#include "zezuvuro/data/static/UpgradeData.h"

namespace zezuvuro {

void offerMoreRoom(std::string_view store)
{
    const Ref<PlayerInfo> player = CoreEngine::playerInfo();
    const bool isStash = store == "stash";
    const bool isUpgrading = player->upgradeInfo()->isCurrentlyUpgrading(*make<UpgradeBuildingIdentifier>(store));
    const int nextLevel = (isStash ? player->stashLevel() : player->storageLevel()) + (isUpgrading ? 2 : 1);

    Question question{.title = isStash ? "DIALOG_STASH_FULL_TITLE" : "DIALOG_STORAGE_FULL_TITLE"};
    if (UpgradeData::getData(store, nextLevel)) {
        question.message = isStash ? "STASH_FULL" : "STORAGE_FULL";
        question.onAccept =
            unowned([building = std::string(store)] { PopupDialogs::instance()->showUpgradeDialog(building); });
    } else {
        question.message = isStash ? "DIALOG_STASH_FULL_MAX_LEVEL" : "DIALOG_STORAGE_FULL_MAX_LEVEL";
    }
    DialogUtil::instance()->twoButtonConfirmation(question);
}

} // namespace zezuvuro
