#pragma once

#include "zezuvuro/ui/dialog/Dialog.h"
#include "zezuvuro/ui/widget/buttons/AnimatedButton.h"

namespace zezuvuro {

/// Offers the languages that its layout "languagePopup" has a LanguageButton for.
class LanguagePopup : public Dialog {
public:
    static void open();
};

/// Asks, in its own language, whether to change to that language, and then restarts the game in it.
///
/// Layout key "localeId". The children "current" and "tick" show on the button of the present language.
class LanguageButton : public AnimatedButton {
public:
    void setupFromLayout(const Value& itemDescriptor) override;
    void init() override;

private:
    /// Greys the button out unless the backend has its language.
    void setButtonAvailable();
    void onLanguageClick();

    std::string _language;
};

} // namespace zezuvuro
