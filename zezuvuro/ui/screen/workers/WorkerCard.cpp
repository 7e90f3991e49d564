#include "zezuvuro/ui/screen/workers/WorkerCard.h"

#include "corvex/ui/widget/TextField.h"
#include "zezuvuro/core/dialogs/DialogUtil.h"
#include "zezuvuro/data/serialization/secondsLeft.h"
#include "zezuvuro/data/serialization/worker/WorkerInfo.h"
#include "zezuvuro/data/static/AwardData.h"
#include "zezuvuro/event/Events.h"
#include "zezuvuro/ui/dialog/mysteryBox/MysteryBoxInfoDialog.h"
#include "zezuvuro/ui/screen/workers/WorkerPlacementScreen.h"
#include "zezuvuro/ui/screen/workers/WorkerProfile.h"
#include "zezuvuro/ui/widget/AwardDisplay.h"
#include "zezuvuro/ui/widget/timers/CountdownTimer.h"

namespace zezuvuro {

void WorkerCard::openCard(const std::string& layout, const Request& request)
{
    openScreen<WorkerCard>(layout, SCREEN_LAYER_SCREENS, [request](WorkerCard& card) {
        card._workerInfo = request.worker;
        card._openerSprite = request.opener;
        card.setup();
        card._rows.fit();
    });
}

void WorkerCard::init()
{
    _profile = requireLayoutItem<WorkerProfile>("profile");
    _rows = DialogRows(*this, {"conditionPanel", "reward"});
    JobCard::init();
}

void WorkerCard::setupWorkerData()
{
    _profile->show(_workerInfo, Localization::translate(concat({"RARITY_", _workerInfo->data()->rarity})));
}

void WorkerCard::setupAward(const AwardData& award)
{
    const auto display = requireLayoutItem<AwardDisplay>("reward.awardDisplay");
    const auto name = requireLayoutItem<TextField>("reward.awardName");
    if (award.isWorker()) {
        display->setupWithItem("slacker", _workerInfo->data()->key(), 1);
        name->setTextId("JOB_CARD_WORKER_JOINS");
    } else {
        display->setupWithAward(award);
        name->setTextString(award.simpleName());
    }
    if (award.type() == "mysteryBox")
        onTap("reward.rewardButton", {this, [box = award.item] { MysteryBoxInfoDialog::open(box); }})->setVisible(true);
}

void WorkerCard::sayAboutAward(const AwardData& award)
{
    if (const std::string textId = "dezo_content_" + award.item; Localization::doesKeyExist(textId))
        _profile->say(textId);
}

void WorkerCard::setupCountdownTimer(const Ref<Countdown>& countdown, std::string_view statusEvent)
{
    _countdown = countdown;
    const auto timer = requireLayoutItem<CountdownTimer>("reward.countdownTimer");
    timer->setVisible(true);
    timer->setSecondsRemaining(secondsLeft(countdown));
    globalEvents()->listen(statusEvent, {this, [this] { dismiss(); }});
}

void WorkerCard::onUpdateBeforeChildren(double millis)
{
    JobCard::onUpdateBeforeChildren(millis);
    if (_countdown && isOpen())
        requireLayoutItem<CountdownTimer>("reward.countdownTimer")->setSecondsRemaining(secondsLeft(_countdown));
}

void WorkerCard::offerTrash(std::string title, std::string message, WeakCallback<> onConfirmed)
{
    const auto ask = [=, this] {
        DialogUtil::instance()->twoButtonConfirmation({.title = title,
            .message = message,
            .inserts = Value::record({{"name", _workerInfo->data()->translatedName()}}),
            .accept = "CONFIRM_TRASH_WORKER_BUTTON_OK",
            .accepting = Accepting::destroys,
            .onAccept = {this, [=, this] { answer({this, [onConfirmed] { onConfirmed(); }}); }}});
    };
    onAction("trashButton", {this, ask})->setVisible(true);
}

void WorkerCard::goToPlacement(void (*reopen)(const Request&))
{
    const Request request{.worker = _workerInfo, .opener = _openerSprite.lock()};
    dismiss();
    WorkerPlacementScreen::open(
        {.worker = request.worker, .opener = request.opener, .onBackedOut = unowned([=] { reopen(request); })});
}

void WorkerCard::announceJobDone(const WorkerInfo& worker)
{
    globalEvents()->dispatch(Events::JOB_QUEST_COMPLETE,
        Value::record({{"worker", worker.data()->workerId()}, {"busStop", worker.data()->busStopOnly()}}));
}

} // namespace zezuvuro
