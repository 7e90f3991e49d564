#include "zezuvuro/ui/flow/offerMoreRoom.h"

#include "corvex/utils/TimeUtils.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/dialogs/DialogUtil.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeBuildingIdentifier.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeInfo.h"
#include "zezuvuro/ui/dialog/upgrade/UpgradeDialog.h"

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

bool isBeingEnlarged(std::string_view store)
{
    return CoreEngine::playerInfo()->upgradeInfo()->isCurrentlyUpgrading(UpgradeBuildingIdentifier(store));
}

/// Empty at the highest level.
std::optional<int> levelOfMoreRoom(std::string_view store)
{
    const Ref<UpgradeData> next = UpgradeBuildingIdentifier(store).nextLevelData();
    return next ? std::optional(next->unlockLevel) : std::nullopt;
}

bool isMoreRoomOpen(std::string_view store)
{
    return isBeingEnlarged(store)
        || levelOfMoreRoom(store).value_or(std::numeric_limits<int>::max()) <= CoreEngine::playerInfo()->level();
}

} // namespace

void offerMoreRoom(std::string_view store, Callback<> onAccept)
{
    const auto texts = std::ranges::find(stores, store, &FullStore::store);
    if (texts == std::end(stores))
        throw Error("There is no store \"", store, "\".");

    Question question{.title = texts->title, .message = texts->messageAtMaxLevel};
    if (isMoreRoomOpen(store)) {
        const bool isComing = isBeingEnlarged(store);
        const double wait = CoreEngine::playerInfo()->upgradeInfo()->getUpgradeTimeRemaining();
        question.message = isComing ? "MORE_ROOM_SOON" : texts->message;
        question.accept = isComing ? "SPEED_UP" : "UPGRADE_DIALOG_START";
        question.inserts = Value::record({{"time", TimeUtils::durationText(wait)}});
        question.onAccept = onAccept ? std::move(onAccept) : unowned([full = texts->store] { makeMoreRoom(full); });
    } else if (const std::optional<int> level = levelOfMoreRoom(store)) {
        question.message = "MORE_ROOM_LATER";
        question.inserts = Value::record({{"level", *level}});
    }
    DialogUtil::instance()->twoButtonConfirmation(question);
}

void makeMoreRoom(std::string_view store)
{
    if (isMoreRoomOpen(store))
        UpgradeDialog::showDialog(store);
    else
        offerMoreRoom(store);
}

} // namespace zezuvuro
