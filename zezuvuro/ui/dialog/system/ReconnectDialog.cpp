#include "zezuvuro/ui/dialog/system/ReconnectDialog.h"

#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/ui/dialog/Spinner.h"

namespace zezuvuro {

void ReconnectDialog::init()
{
    spin(requireLayoutItem<SpriteBase>("loadingAnimContainer.loadingOverlay.loadingAnim"));
    for (std::string_view end : {SaveManager::GAME_DATA_SAVED, SaveManager::GAME_DATA_SAVE_FAILED})
        SaveManager::instance()->listen(end, method<&ReconnectDialog::close>(this));
    DialogBase::init();
}

} // namespace zezuvuro
