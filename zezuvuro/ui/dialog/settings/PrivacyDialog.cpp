#include "zezuvuro/ui/dialog/settings/PrivacyDialog.h"

#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/links.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/core/tutorial/TutorialManager.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/static/TweakableData.h"
#include "zezuvuro/event/Events.h"
#include "zezuvuro/ui/dialog/DialogRows.h"
#include "zezuvuro/ui/widget/FlowGroup.h"

namespace zezuvuro {

void PrivacyDialog::open(Callback<> onClose)
{
    openScreen<PrivacyDialog>("privacyDialog", ScreenManager::SCREEN_LAYER_DIALOG, [onClose](PrivacyDialog& dialog) {
        dialog._callbackOnClose = onClose;
        TutorialManager::instance()->pauseAllActiveTutorials();
    });
}

void PrivacyDialog::init()
{
    Dialog::init();
    const DialogRows rows(*this, {"content", "links"});
    const auto bindLink = [this](std::string_view path, const std::string& address) {
        onTap(path, {this, [address] { openLink(address); }})->setVisible(!address.empty());
    };
    bindLink("links.btnTermsOfService", TweakableData::getTermsOfServicUrl());
    bindLink("links.btnPrivacyPolicy", TweakableData::getPrivacyPolicyUrl());
    requireLayoutItem<FlowGroup>("links")->arrange();
    rows.fit();
    onTap("btnAccept", method<&PrivacyDialog::accept>(this));
}

void PrivacyDialog::accept()
{
    CoreEngine::playerInfo()->hasAcceptedTermsOfService = true;
    SaveManager::instance()->save(true);
    globalEvents()->dispatch(Events::PRIVACY_POLICY_ACCEPTED);
    Callback<> onClose = std::move(_callbackOnClose);
    dismiss();
    onClose.callOnce();
    TutorialManager::instance()->resumeAllActiveTutorials();
}

} // namespace zezuvuro
