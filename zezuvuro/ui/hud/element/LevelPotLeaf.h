#pragma once

#include "zezuvuro/ui/hud/element/RewardButton.h"
#include "zezuvuro/ui/widget/SpeechBubble.h"

namespace corvex {
class TextField;
} // namespace corvex

namespace zezuvuro {

/// The own player's level, on a badge that fills from the bottom with experience. It keeps its look while a reward is
/// on its way.
///
/// Layout keys: "fillBottom" and "fillTop", where the edge of the fill lies in its picture when it is empty and full.
/// Children: "animationPanel" with "fill" and "levelText", whose font size is that for one digit.
class LevelPotLeaf : public RewardButton {
public:
    void setupFromLayout(const Value& itemDescriptor) override;
    void init() override;

    void refresh();
    /// What the fill shows now, 0 to 1.
    double fillRatio() const { return _fillRatio; }

    void onFloatingRewardCreated(RewardType type, int amount) override;
    void onFloatingRewardHit(RewardType type, int amount, Callback<> onComplete) override;

private:
    void showLevel(int level);
    void setFillRatio(double ratio);

    double _fillBottom = 0;
    double _fillTop = 0;
    double _fillRatio = 0;
    double _oneDigitFontSize = 0;
    int _shownLevel = 0;
    bool _isRewardAnnounced = false;
    Ref<TextField> _levelText;
    Ref<Quad> _fillMask;
    WeakRef<Tween> _filling;
};

/// Shows the experience in numbers. Children: "content" with "label" and "xpProgressBar".
class LevelSpeechBubble : public SpeechBubble {
public:
    void refresh();
};

} // namespace zezuvuro
