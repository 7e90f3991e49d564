#include "zezuvuro/ui/flow/Visits.h"

#include "base/Words.h"
#include "corvex/analytics/AnalyticsManager.h"
#include "corvex/analytics/QuentaEvents.h"
#include "corvex/utils/Localization.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/dialogs/DialogUtil.h"
#include "zezuvuro/data/serialization/asMap.h"
#include "zezuvuro/data/serialization/Countdown.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/ui/flow/ZeScreenManager.h"
#include "zezuvuro/ui/screen/dispensaryScreen/DispensaryScreen.h"

namespace zezuvuro {

namespace {

constexpr double secondsOfPatience = 2;

void showVisitFailed(const std::string& textId = "DIALOG_VISIT_FAILED_CONTENT")
{
    DialogUtil::instance()->oneButtonConfirmation({.title = "DIALOG_VISIT_FAILED_TITLE", .message = textId});
}

/// A farm that is being loaded. It is disposed when the player cancels.
class PendingVisit : public Object {
public:
    explicit PendingVisit(VisitRequest request) : _request(std::move(request)) {}

    void start()
    {
        const std::string name =
            _request.name.empty() ? Localization::translate("VISITING_PANEL_DEFAULT_FRIEND") : _request.name;
        _closeDialog = DialogUtil::instance()->loadingConfirmation(
            "LOADING_FRIEND_FARM", Value::record({{"friend", name}}), unowned([visit = WeakRef<PendingVisit>(this)] {
                if (const Ref<PendingVisit> pending = visit.lock())
                    pending->dispose();
            }));
        SaveManager::instance()->loadFriendData(_request.platformId, _request.platform,
            method<&PendingVisit::onLoaded>(this), method<&PendingVisit::onFailed>(this));
    }

private:
    void onLoaded(const Ref<PlayerInfo>& visited)
    {
        if (isDisposed())
            return visited->dispose();
        _closeDialog.callOnce();
        const auto leave = [screen = _request.fromScreen] {
            if (screen)
                ScreenManager::instance()->popScreen(screen->layerName(), screen);
        };
        visitFriend(visited,
            {.fromScreen = _request.fromScreen,
                .arrival = _request.arrival,
                .onTargetScreenAvailable = unowned(leave)});
        const bool isZodav = visited->isZodav() && visited->platform() == "dravik";
        sendAnalytic(make<QuentaActionEvent>("visit", isZodav ? "zodav" : numberToText(visited->internalId())));
        _request.onDone.callOnce(true);
    }

    void onFailed(const Response& response)
    {
        if (isDisposed())
            return;
        _closeDialog.callOnce();
        showVisitFailed(
            truthy(asMap(response.params())["isFarmGone"]) ? "FARM_IS_GONE" : "DIALOG_VISIT_FAILED_CONTENT");
        _request.onDone.callOnce(false);
    }

    VisitRequest _request;
    Callback<> _closeDialog;
};

/// Loads the newest record of the visited farm, on which its greenhouse waits for a moment.
class FreshVisit : public Object {
public:
    void load()
    {
        const Ref<PlayerInfo> visited = CoreEngine::visitingFriendInfo();
        own(make<Countdown>(method<&FreshVisit::end>(this)))->setCountdownInSeconds(secondsOfPatience);
        SaveManager::instance()->loadFriendData(visited->platformId(), visited->platform(),
            {this, [this, visited](const Ref<PlayerInfo>& newest) { onLoaded(*visited, newest); }},
            method<&FreshVisit::end>(this));
    }

    /// `onEnd` is called at once if that is over.
    void wait(Callback<> onEnd)
    {
        _onEnd = std::move(onEnd);
        if (isDisposed())
            _onEnd.callOnce();
    }

private:
    void onLoaded(const PlayerInfo& visited, const Ref<PlayerInfo>& newest)
    {
        if (isDisposed() || CoreEngine::visitingFriendInfo() != &visited)
            return newest->dispose();
        CoreEngine::beginVisit(newest);
        end();
    }

    void end()
    {
        dispose();
        _onEnd.callOnce();
    }

    Callback<> _onEnd;
};

} // namespace

void visitFriend(const Ref<PlayerInfo>& visited, VisitOptions options)
{
    CoreEngine::beginVisit(visited);
    const bool isFromList = ZeScreenManager::isScreen(options.fromScreen, ZeScreenManager::DERUVA_DAZE_SCREEN);
    options.onTargetScreenAvailable.callOnce();
    if (isFromList || ZeScreenManager::isScreen(options.fromScreen, ZeScreenManager::DISPENSARY_SCREEN))
        DispensaryScreen::open(
            isFromList ? DispensaryScreen::Origin::list : DispensaryScreen::Origin::farm, [] { returnHome(); });
    else if (options.arrival == VisitOptions::growOp)
        ZeScreenManager::instance()->openGrowOpScreen();
    else
        ZeScreenManager::instance()->openHomeScreen();
}

void enterGreenhouseAsItIsNow(Callback<> onShown)
{
    const auto visit = make<FreshVisit>();
    visit->load();
    ZeScreenManager::instance()->openGrowOpScreenAfter(method<&FreshVisit::wait>(visit), std::move(onShown));
}

void loadAndVisitFriend(VisitRequest request)
{
    make<PendingVisit>(std::move(request))->start();
}

std::string ownerName(const PlayerInfo& visited)
{
    const std::string name = visited.profileName.empty() ? visited.firstName() : capitalizeWords(visited.profileName);
    return name.empty() ? Localization::translate("VISITING_PANEL_DEFAULT_FRIEND") : name;
}

void returnHome()
{
    CoreEngine::endVisit();
    ZeScreenManager::instance()->openHomeScreen();
}

void giveUpVisit()
{
    returnHome();
    showVisitFailed();
}

} // namespace zezuvuro
