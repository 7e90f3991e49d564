#pragma once

#include "zezuvuro/ui/flow/NextTouch.h"
#include "zezuvuro/ui/flow/openScreen.h"
#include "zezuvuro/ui/widget/buttons/ZeZuvuroButton.h"
#include "zezuvuro/ui/widget/SpeechBubble.h"

namespace zezuvuro {

using namespace corvex;

/// The three tabs that the job board, the dispensary and the vehicle rental share. A tap opens that tab's screen and
/// closes the one that the panel lies on. A visited dispensary hides them. Layout "screenSelectorBar".
///
/// Children: "jobBoardButton", "dispensaryButton", "bonusesButton".
/// Layout keys: "levelBubbleSettingsDispensary" and "levelBubbleSettingsBonuses" set up the speech bubble that names a
/// locked tab's level; their "xOffsetFromButton" stands for "x".
class OrdersScreenSelectorPanel : public SpriteBase {
public:
    enum Tab { ACTIVE_BUTTON_NONE, ACTIVE_BUTTON_JOB_BOARD, ACTIVE_BUTTON_DISPENSARY, ACTIVE_BUTTON_BONUSES };
    static constexpr int BONUSES_UNLOCK_LEVEL = 5;

    void setupFromLayout(const Value& itemDescriptor) override;
    void init() override;

    /// The tab of the screen that the panel lies on. During a visit none is active.
    void setActiveButton(Tab tab);
    /// While it is off, the job board's tab takes no taps.
    void setScreenSwitchingEnabled(bool isEnabled);
    /// Without a bubble, a tap on that tab shows nothing while it is locked. Bubbles go into the panel's parent.
    void setDispensarySpeechBubbleRef(const Ref<SpeechBubble>& bubble) { _dispensaryHint.bubble = bubble; }
    void setBonusesSpeechBubbleRef(const Ref<SpeechBubble>& bubble) { _bonusesHint.bubble = bubble; }

protected:
    void onDispose() override;

private:
    struct LockHint {
        Ref<SpeechBubble> bubble;
        Value settings;
    };

    void updateButtons();
    void onPlayerInfoUpdated(Event& event);
    void onJobBoardTapped();
    void onDispensaryTapped();
    void onBonusesTapped();
    void switchTo(const std::string& layout, std::string_view layer);
    void closeOwnScreen();
    void showSpeechBubble(const LockHint& hint, const DisplayObject& button, int unlockLevel);
    void removeSpeechBubble();

    Ref<ZeZuvuroButton> _jobBoardButton;
    Ref<ZeZuvuroButton> _dispensaryButton;
    Ref<ZeZuvuroButton> _bonusesButton;
    Tab _activeButton = ACTIVE_BUTTON_JOB_BOARD;
    bool _switchingEnabled = true;
    ScreenHandle _nextScreen;

    LockHint _dispensaryHint;
    LockHint _bonusesHint;
    const LockHint* _activeHint = nullptr; // The last one shown.
    NextTouch _nextTouch;
};

} // namespace zezuvuro
