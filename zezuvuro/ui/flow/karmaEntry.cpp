#include "zezuvuro/ui/flow/karmaEntry.h"

#include "corvex/analytics/AnalyticsManager.h"
#include "corvex/analytics/QuentaEvents.h"
#include "corvex/core/ScreenManager.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/dialogs/DialogUtil.h"
#include "zezuvuro/core/karma/KarmaManager.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/static/SequenceData.h"
#include "zezuvuro/ui/screen/karmaScreen/KarmaScreen.h"
#include "zezuvuro/ui/screen/redOrovScreen/NameEntryScreen.h"

namespace zezuvuro {

void askForKarmaName(const std::string& source, WeakCallback<> tap)
{
    const auto tapAgain = [tap = std::move(tap)] {
        if (ScreenManager::instance()->getTopLayerName() == ScreenManager::SCREEN_LAYER_GAME)
            tap();
    };
    const auto onNamed = [tapAgain] {
        KarmaManager::instance()->whenReady(unowned(tapAgain));
        SaveManager::instance()->save(true); // Its reply brings the contest.
    };
    NameEntryScreen::askForName("USERNAME_NEEDED_KARMA_CONTENT", unowned(onNamed), source);
}

void enterKarma(const std::string& source)
{
    const Ref<KarmaManager> karma = KarmaManager::instance();
    const Ref<SequenceData> intro = karma->isFTUE ? SequenceData::findOrReport("karmaIntro") : nullptr;
    if (std::exchange(karma->isFTUE, false))
        flagForSave();
    if (intro) {
        intro->run();
    } else {
        ScreenManager::instance()->popAllScreens(SCREEN_LAYER_SCREENS);
        const bool isFromTrailer = source == KarmaManager::OPEN_WINDOW_SOURCE_TRAILER;
        KarmaScreen::open(isFromTrailer ? CoreEngine::currentFarmPlayerInfo() : CoreEngine::playerInfo());
    }
    sendAnalytic(make<QuentaActionEvent>("openKarmaWindow", source));
    if (intro)
        sendAnalytic(make<QuentaActionEvent>("openKarmaWindow_FTUE", source));
}

} // namespace zezuvuro
