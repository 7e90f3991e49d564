#include "zezuvuro/ui/flow/askToQuit.h"

#include "device/Device.h"
#include "zezuvuro/core/dialogs/DialogUtil.h"
#include "zezuvuro/core/dialogs/ScreenLayers.h"
#include "zezuvuro/core/tutorial/TutorialManager.h"

namespace zezuvuro {

void askToQuit(const char* message)
{
    TutorialManager::instance()->pauseAllActiveTutorials();
    DialogUtil::instance()->decisionDialog(
        {.title = "QUIT_GAME_TITLE",
            .message = message,
            .accept = "YES",
            .cancel = "NO",
            .onAccept = [] { Runtime::current().device().quit(); },
            .onCancel = [] { TutorialManager::instance()->resumeAllActiveTutorials(); },
            .options = {.picture = "dialog_sleepy"}},
        {.screenLayer = SCREEN_LAYER_CONFIRMATION});
}

} // namespace zezuvuro
