#pragma once

#include "zezuvuro/ui/screen/FullScreen.h"

namespace zezuvuro {

/// Music, sound, language, graphics, the game's web pages, and the way to delete the account. Layouts
/// "settingsDialogAndroid" and "settingsDialogIOS".
///
/// A control that would lead nowhere on this device, or that has no address in the game settings, is hidden.
class SettingsDialog : public FullScreen {
public:
    static void open();

    void init() override;
    void onUpdateBeforeChildren(double millis) override;

private:
    static constexpr double _leastSceneMargin = 16;

    void bindSwitches();
    void bindSocialLogin();
    void bindGraphics();
    void bindLanguage();
    void bindPages();
    void bindFooter();
    /// Hides the control unless it is available.
    Ref<ButtonBase> offer(std::string_view path, bool isAvailable, WeakCallback<> handler);

    /// A picture fills the room between the controls and the footer, if there is enough.
    void placeScene();
    void showSwitch(const std::string& name, bool isOn);
    void showSwitches();
    void showSocialLogin();

    void toggleSocialLogin();
    void askToChangeGraphics();
    void askToClearCache();
    void openHelp();
    void rate();
    void subscribe();
    void openCheats();
    void leaveFor(const std::string& address, const Value& query = {});

    double _controlsBottom = 0;
};

} // namespace zezuvuro
