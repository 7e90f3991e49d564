#pragma once

#include "base/Events.h"

namespace zezuvuro {

using namespace base;

class SliderButton;

/// Turns the game's events into notices on the slider button: quest progress, achievements, the potbuck pipe.
class HudNotices : public Object {
public:
    explicit HudNotices(Ref<SliderButton> slider) : _slider(std::move(slider)) {}

protected:
    void onConstruct() override;

private:
    void onQuestProgress(Event& event);
    void onAchievementComplete();
    void onPotbuckPipeAccumulate();

    Ref<SliderButton> _slider;
};

} // namespace zezuvuro
