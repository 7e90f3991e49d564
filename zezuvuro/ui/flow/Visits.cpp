#include "zezuvuro/ui/flow/Visits.h"

#include "base/Words.h"
#include "corvex/analytics/AnalyticsManager.h"
#include "corvex/analytics/QuentaEvents.h"
#include "corvex/utils/Localization.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/dialogs/DialogUtil.h"
#include "zezuvuro/data/serialization/Countdown.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/ui/flow/ZeScreenManager.h"
#include "zezuvuro/ui/screen/dispensaryScreen/DispensaryScreen.h"

namespace zezuvuro {

namespace {

constexpr double secondsOfPatience = 2;

void showVisitFailed()
{
    DialogUtil::instance()->oneButtonConfirmation(
        {.title = "DIALOG_VISIT_FAILED_TITLE", .message = "DIALOG_VISIT_FAILED_CONTENT"});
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

    void onFailed()
    {
        if (isDisposed())
            return;
        _closeDialog.callOnce();
        showVisitFailed();
        _request.onDone.callOnce(false);
    }

    VisitRequest _request;
    Callback<> _closeDialog;
};

/// The greenhouse of a visited farm, on whose newest record it waits for a moment.
class FreshGreenhouse : public Object {
public:
    FreshGreenhouse(const Ref<PlayerInfo>& visited, Callback<> onShown)
        : _visited(visited), _onShown(std::move(onShown))
    {
    }

    void load()
    {
        own(make<Countdown>(method<&FreshGreenhouse::open>(this)))->setCountdownInSeconds(secondsOfPatience);
        SaveManager::instance()->loadFriendData(_visited->platformId(), _visited->platform(),
            method<&FreshGreenhouse::onLoaded>(this), method<&FreshGreenhouse::open>(this));
    }

private:
    void onLoaded(const Ref<PlayerInfo>& visited)
    {
        if (isDisposed() || CoreEngine::visitingFriendInfo() != _visited)
            return visited->dispose();
        CoreEngine::beginVisit(visited);
        _visited = visited;
        open();
    }

    void open()
    {
        if (isDisposed())
            return;
        if (CoreEngine::visitingFriendInfo() == _visited) // The player may have gone home.
            ZeScreenManager::instance()->openGrowOpScreen(_onShown);
        dispose();
    }

    Ref<PlayerInfo> _visited;
    Callback<> _onShown;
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
    make<FreshGreenhouse>(CoreEngine::visitingFriendInfo(), std::move(onShown))->load();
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
