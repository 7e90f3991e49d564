#include "zezuvuro/classes.h"

#include "base/ClassRegistry.h"
#include "zezuvuro/ui/dialog/settings/FeedbackDialog.h"
#include "zezuvuro/ui/dialog/settings/LanguagePopup.h"
#include "zezuvuro/ui/dialog/settings/PrivacyDialog.h"
#include "zezuvuro/ui/dialog/settings/RatingsDialog.h"
#include "zezuvuro/ui/dialog/settings/RestorePurchasesRow.h"
#include "zezuvuro/ui/dialog/settings/SettingsDialog.h"

void zezuvuro::registerSettingsClasses(base::ClassRegistry& classes)
{
    auto dialog = classes.package("com.zezuzudedodoruvazu.zezuvuro.ui.dialog");
    dialog.add<SettingsDialog, ScreenBase>("SettingsDialog");
    dialog.add<RestorePurchasesRow, SpriteBase>("RestorePurchasesRow");
    dialog.add<LanguagePopup, Dialog>("LanguagePopup");
    dialog.add<LanguageButton, AnimatedButton>("LanguageButton");
    dialog.add<PrivacyDialog, Dialog>("PrivacyDialog");
    dialog.add<RatingsDialog, GenericDialog>("RatingsDialog");
    dialog.add<FeedbackDialog, ScreenBase>("FeedbackDialog");
}
