#pragma once

#include "corvex/ui/SpriteBase.h"

namespace zezuvuro {

using namespace corvex;

class PuppetView;
class TapBubble;

/// The raccoon before he works for the player: a quest giver behind a door, which opens further with each step of his
/// job chain. Without a chain he only rattles it. It removes itself when he is unlocked.
///
/// Layout "raccoonQuestCharacter". Items: "button", "questSpeechBubble" with "checkMark" and "exclamationMark".
/// Key: "levelUnlockBubbleSettings".
class RaccoonQuestCharacter : public SpriteBase {
public:
    /// True while a step of his chain waits to be claimed.
    static bool hasActionReady();

    void setupFromLayout(const Value& itemDescriptor) override;
    void init() override;

    /// The puppet of the Raccoon, which shows the door. Dispatches "PUPPET_LOADED" when it can be seen.
    void setPuppet(const Ref<PuppetView>& puppet);
    bool isPuppetLoaded() const;
    /// Shows how far the chain is.
    void setCurrentState();
    /// Hides the bubble until the dialog with the step's reward has closed.
    void setKeepDialogHidden(bool isHidden);
    /// Dispatches "UPDATE_TEASER" at its end.
    void playTeaserAnim(bool showSpeechBubble = true);

private:
    bool rattleDoor(WeakCallback<> onEnd);
    void onButtonTouch();
    void onWorkersChanged();

    Ref<PuppetView> _puppet;
    Ref<TapBubble> _levelUnlockBubble;
    Value _levelUnlockBubbleSettings;
    bool _isRattling = false;
    bool _keepDialogHidden = false;
};

} // namespace zezuvuro
