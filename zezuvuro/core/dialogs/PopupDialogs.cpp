#include "zezuvuro/core/dialogs/PopupDialogs.h"

#include "corvex/core/LayoutManager.h"
#include "corvex/core/ScreenManager.h"
#include "corvex/ui/dialog/DialogBase.h"
#include "zezuvuro/core/ZeScreenManager.h"

namespace zezuvuro {

bool PopupDialogs::isHomeScreenOpen()
{
    return ZeScreenManager::isHomeScreenOpen();
}

void PopupDialogs::reconnectDialog()
{
    const Ref<ScreenManager> screens = ScreenManager::instance();
    if (screens->getCurrentScreen(ScreenManager::SCREEN_LAYER_BLOCKER))
        return;
    const auto dialog = as<DialogBase>(LayoutManager::instance()->createLayout("reconnectDialog"));
    dialog->setup({.titleStringId = "RECONNECT_DIALOG_TITLE", .contentStringId = "RECONNECT_DIALOG_CONTENT"});
    screens->pushScreen(ScreenManager::SCREEN_LAYER_BLOCKER, dialog);
}

} // namespace zezuvuro
