#include "zezuvuro/ui/screen/start/LoginScreen.h"

#include "corvex/core/assets/AssetManager.h"
#include "corvex/Corvex.h"
#include "corvex/ui/widget/TextButtonBase.h"
#include "corvex/ui/widget/TextField.h"
#include "corvex/ui/widget/TextInput.h"
#include "zezuvuro/core/save/SaveManager.h"

namespace zezuvuro {

void LoginScreen::init()
{
    ScreenBase::init();
    // Only developers see this: it is in no language but theirs.
    requireLayoutItem<TextField>("form.title")->setTextString("Who is playing?");
    _userId = requireLayoutItem<TextInput>("form.userId");
    _userId->setTextString(Corvex::platformProperties().platformUserId);
    addButton("login", "Login", {});
    addButton("clearCache", "Clear cache", unowned([] { AssetManager::instance()->cacheManager()->clearCache(); }));
    addButton("clearLayouts", "Clear layouts", unowned([] {
        AssetManager::instance()->cacheManager()->clearLayouts();
        AssetManager::instance()->cacheManager()->clearTutorials();
    }));
}

void LoginScreen::addButton(std::string_view name, std::string_view text, Callback<> action)
{
    const Ref<TextButtonBase> button = requireLayoutItem<TextButtonBase>(concat({"form.", name}));
    button->setTextString(std::string(text));
    button->listen(ButtonBase::triggered, {this, [this, action] {
                                               if (action)
                                                   action();
                                               login();
                                           }});
}

void LoginScreen::login()
{
    PlatformProperties& platform = Corvex::platformProperties();
    if (const std::string id = _userId->getText(); !id.empty())
        platform.platformUserId = id;
    SaveManager::instance()->setUser(platform.platformUserId, platform.platformName);
    _onLogin.callOnce();
}

} // namespace zezuvuro
