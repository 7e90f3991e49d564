#pragma once

#include "zezuvuro/ui/hud/element/TouchBubble.h"
#include "zezuvuro/ui/screen/workers/population/population.h"
#include "zezuvuro/ui/widget/Motion.h"

namespace corvex {
class ButtonBase;
class TextField;
} // namespace corvex

namespace zezuvuro {

/// The large board with the farm's name, its population, and a bar that leads to the next slacker slot. It only shows:
/// the population has changed before a growth is played. The small sign on the map is hidden meanwhile.
///
/// Layout "populationOverlay". Items: "farmNameText"; "populationCountContainer", whose children are the digits, each
/// with a "text"; in "slackerIncreaseProgress" the "progressBar", "progressText", the "button" with its text "plusOne",
/// and the "speechBubble" that it opens.
class PopulationOverlay : public SpriteBase {
public:
    void init() override;

    void show(int population);
    /// Flips the digits and fills the bar, which takes about two seconds. If a slot opens, the button pops and the bar
    /// starts over.
    void play(const PopulationGrowth& growth, WeakCallback<> onComplete);

    const Ref<TextField>& farmNameText() const { return _farmNameText; }
    /// On the stage.
    Point slackerButtonCenter() const;

private:
    void hideSignOnMap();

    enum class Change { atOnce, flip };
    void setupDigits(int population, Change change);
    void showCapacity(int population);
    void updateSlackerProgress(const PopulationGrowth& growth, WeakCallback<> onComplete);
    void popSlackerButton();
    void moveBar(double progress, Callback<> onArrival);
    double progress() const { return _progress; }
    void setProgress(double progress);

    Ref<TextField> _farmNameText;
    Ref<SpriteBase> _digits;
    Ref<SpriteBase> _slackerProgress;
    Ref<ButtonBase> _slackerButton;
    TouchBubble _slackerSpeechBubble;
    Motion _buttonPop;
    std::string _popString;
    double _progress = 0;
};

} // namespace zezuvuro
