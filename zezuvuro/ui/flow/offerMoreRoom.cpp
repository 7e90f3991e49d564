#include "zezuvuro/ui/flow/offerMoreRoom.h"

#include "corvex/utils/TimeUtils.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/dialogs/DialogUtil.h"
#include "zezuvuro/core/dialogs/PopupDialogs.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeBuildingIdentifier.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeInfo.h"

namespace zezuvuro {

namespace {

struct FullStore {
    std::string_view store;
    const char* title;
    const char* message;
    const char* messageAtMaxLevel;
};

constexpr FullStore stores[] = {
    {"stash", "DIALOG_STASH_FULL_TITLE", "STASH_FULL", "DIALOG_STASH_FULL_MAX_LEVEL"},
    {"storage", "DIALOG_STORAGE_FULL_TITLE", "STORAGE_FULL", "DIALOG_STORAGE_FULL_MAX_LEVEL"},
    {"decorationStorage", "DIALOG_DECORATION_STORAGE_FULL_TITLE", "DECORATION_STORAGE_FULL",
        "DIALOG_DECORATION_STORAGE_FULL_MAX_LEVEL"},
    {"workerStorage", "DIALOG_WORKER_STORAGE_FULL_TITLE", "WORKER_STORAGE_FULL",
        "DIALOG_WORKER_STORAGE_FULL_MAX_LEVEL"},
};

} // namespace

void offerMoreRoom(std::string_view store, Callback<> onAccept)
{
    const auto texts = std::ranges::find(stores, store, &FullStore::store);
    if (texts == std::end(stores))
        throw Error("There is no store \"", store, "\".");

    Question question{.title = texts->title, .message = texts->messageAtMaxLevel};
    const Ref<UpgradeInfo> upgrades = CoreEngine::playerInfo()->upgradeInfo();
    const UpgradeBuildingIdentifier building(store);
    const bool isBeingEnlarged = upgrades->isCurrentlyUpgrading(building);
    if (isBeingEnlarged || building.nextLevelData()) {
        question.message = isBeingEnlarged ? "MORE_ROOM_SOON" : texts->message;
        question.accept = isBeingEnlarged ? "SPEED_UP" : "UPGRADE_DIALOG_START";
        question.inserts = Value::record({{"time", TimeUtils::durationText(upgrades->getUpgradeTimeRemaining())}});
        question.onAccept = onAccept
            ? std::move(onAccept)
            : unowned([building = texts->store] { PopupDialogs::instance()->showUpgradeDialog(building); });
    }
    DialogUtil::instance()->twoButtonConfirmation(question);
}

} // namespace zezuvuro
