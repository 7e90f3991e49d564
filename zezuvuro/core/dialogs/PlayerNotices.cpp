#include "zezuvuro/core/dialogs/PlayerNotices.h"

#include "base/Words.h"
#include "corvex/utils/Localization.h"
#include "corvex/utils/LogFailure.h"
#include "corvex/utils/TimeUtils.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/dialogs/DialogUtil.h"
#include "zezuvuro/core/dialogs/PopupDialogs.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeBuildingIdentifier.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeInfo.h"
#include "zezuvuro/data/static/VehicleData.h"
#include "zezuvuro/event/Events.h"

namespace zezuvuro {

namespace {

void showExpiredRental(const Value& rental)
{
    PopupDialogs::instance()->vehicleExpiryDialog(
        rental["vehicle"].as<VehicleData>(), toInt(rental["coins"]), toInt(rental["experience"]));
}

void showRefusedMessage(const Value& refusal)
{
    constexpr std::size_t maxQuotedLength = 80;
    DialogUtil::instance()->oneButtonConfirmation({.title = "REDOROV_MESSAGE_REFUSED_TITLE",
        .message = "REDOROV_MESSAGE_REFUSED",
        .inserts = Value::record({{"message", shorten(toText(refusal["message"]), maxQuotedLength)},
            {"reason", Localization::translate(toText(refusal["reason"]))}})});
}

} // namespace

void PlayerNotices::onConstruct()
{
    globalEvents()->listen(Events::UPGRADE_COMPLETE, method<&PlayerNotices::onUpgradeComplete>(this));
    globalEvents()->listen(Events::RENTAL_ENDED, {this, [](Event& event) { showExpiredRental(event.data()); }});
    globalEvents()->listen(Events::MESSAGE_REFUSED, {this, [](Event& event) { showRefusedMessage(event.data()); }});
}

void PlayerNotices::onUpgradeComplete(Event& event)
{
    const auto data = event.data().as<UpgradeCompleteEventData>();
    logFailure(this, [&] { showUpgrade(*data->upgrade); });
}

void PlayerNotices::showUpgrade(const IUpgradeIdentifier& upgrade)
{
    // Remarks on a finished upgrade, and on a cleared obstacle: the text ids end in "", "_2", "_3" and "_4". Each day
    // begins with another one.
    constexpr int lines = 4;
    const int today = toInt32(CoreEngine::currentTime().seconds() / secondsPerDay);

    if (UpgradeInfo::buildSeconds(*upgrade.nextLevelData()) == 0)
        return; // There was nothing to wait for.
    const bool isObstacle = upgrade.type() == IUpgradeIdentifier::TYPE_OBSTACLE;
    const auto* building = dynamic_cast<const UpgradeBuildingIdentifier*>(&upgrade);
    const std::string title = isObstacle ? "REMOVE_COMPLETE_DIALOG_TITLE" : "UPGRADE_COMPLETE_DIALOG_TITLE";
    std::string content = isObstacle ? "REMOVE_COMPLETE_DIALOG_CONTENT" : "UPGRADE_COMPLETE_DIALOG_CONTENT";
    Value inserts;
    if (Ref<WorkerData> worker = building ? building->getInitialWorker() : nullptr) {
        content += "_INITIAL_WORKER";
        inserts = Value::record({{"upgradeName", upgrade.name()}, {"workerName", worker->translatedName()}});
    } else {
        const bool isVehicle = building && building->subType() == "vehicle"; // To the player it is the job board.
        inserts = Value::record({{"name", isVehicle ? Localization::translate("JOB_BOARD") : upgrade.name()}});
        if (const int line = (today + _upgradeCount++) % lines; line > 0)
            content += concat({"_", line + 1});
    }
    DialogUtil::instance()->oneButtonDialog({.title = title,
        .message = content,
        .inserts = inserts,
        .options = {.picture = "dialog_builder", .isNews = true}});
}

} // namespace zezuvuro
