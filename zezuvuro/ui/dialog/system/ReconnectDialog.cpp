#include "zezuvuro/ui/dialog/system/ReconnectDialog.h"

#include "zezuvuro/core/backend/Backend.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/ui/dialog/Spinner.h"
#include "zezuvuro/ui/flow/openScreen.h"

namespace zezuvuro {

namespace {

void openWith(const char* title, const char* message)
{
    constexpr std::string_view layer = ScreenManager::SCREEN_LAYER_BLOCKER;
    if (!ScreenManager::instance()->getCurrentScreen(layer))
        openScreen<ReconnectDialog>("reconnectDialog", layer,
            [=](ReconnectDialog& dialog) { dialog.setup({.titleStringId = title, .contentStringId = message}); });
}

} // namespace

void ReconnectDialog::open()
{
    const bool isFriends = !Backend::instance()->friendsHost().empty();
    openWith("RECONNECT_DIALOG_TITLE", isFriends ? "RECONNECT_DIALOG_FRIENDS_BACKEND" : "RECONNECT_DIALOG_CONTENT");
}

void ReconnectDialog::openBeforeEnd()
{
    openWith("SAVING_BEFORE_END_TITLE", "SAVING_BEFORE_END");
}

void ReconnectDialog::init()
{
    spin(requireLayoutItem<SpriteBase>("loadingAnimContainer.loadingOverlay.loadingAnim"));
    for (std::string_view end : {SaveManager::GAME_DATA_SAVED, SaveManager::GAME_DATA_SAVE_FAILED})
        SaveManager::instance()->listen(end, method<&ReconnectDialog::close>(this));
    DialogBase::init();
}

void ReconnectDialog::onInComplete()
{
    DialogBase::onInComplete();
    if (!SaveManager::instance()->isReconnecting()) // A save has succeeded while the layout was loading.
        close();
}

} // namespace zezuvuro
