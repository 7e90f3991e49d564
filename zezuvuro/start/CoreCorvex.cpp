#include "zezuvuro/start/CoreCorvex.h"

#include "corvex/analytics/AnalyticsManager.h"
#include "corvex/analytics/QuentaErrorEvent.h"
#include "corvex/core/GameLoop.h"
#include "corvex/ui/console/NativeConsole.h"
#include "stage/Display.h"
#include "stage/Stage.h"
#include "zezuvuro/core/dialogs/DialogUtil.h"
#include "zezuvuro/core/links.h"
#include "zezuvuro/core/save/SaveManager.h"

namespace zezuvuro {

namespace {

class GameConsole : public NativeConsole {
protected:
    std::string getSystemInformation() const override
    {
        const PlatformProperties& platform = Corvex::platformProperties();
        return concat({"Zezuvuro ", platform.clientVersion, " ", supportId()});
    }
};

} // namespace

void CoreCorvex::onUncaughtError(const Error& error)
{
    Corvex::onUncaughtError(error);
    // What fails here, or again and again under the dialog that says so, is only written to the log.
    if (_isReporting || DialogUtil::instance()->isFatalDialogShowing())
        return;
    _isReporting = true;
    try {
        SaveManager::instance()->distrustState(); // The player goes on from the last save.
        sendAnalytic(make<QuentaErrorEvent>(error, "Uncaught"));
        if (properties().extendedErrorsEnabled && properties().isMobile)
            showConsole(error);
        else
            DialogUtil::instance()->errorDialog("UNCAUGHT_ERROR");
    } catch (const Error& another) {
        Corvex::onUncaughtError(another);
    }
    _isReporting = false;
}

void CoreCorvex::showConsole(const Error& error)
{
    if (!_console) {
        _console = make<GameConsole>();
        display()->overlay()->addChild(_console);
    }
    _console->addOutput(concat({error.kind(), ": ", error.message(), "\n", error.trace()}));
    GameLoop::instance()->deactivate();
    display()->stop();
}

} // namespace zezuvuro
