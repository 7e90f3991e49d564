#pragma once

#include "zezuvuro/ui/hud/element/NoticeQueue.h"
#include "zezuvuro/ui/widget/buttons/AnimatedButton.h"
#include "zezuvuro/ui/widget/Motion.h"

namespace zezuvuro {

class PuppetView;

/// One button with several faces, from behind which notices slide out, one at a time. During a notice it shows the face
/// that belongs to it, and afterwards the default one again. What a tap does depends on currentButtonId().
///
/// Children: the faces in "animationPanel"; the panels in "sliderContainer", each with "primaryText" and, if notices
/// use them, "secondaryText" and "icon"; the PuppetView "gleam". A panel is out when its x is its width.
class SliderButton : public AnimatedButton {
public:
    static constexpr const char* NO_BUTTON = "noButton";
    static constexpr const char* QUEST_BUTTON = "questButton";
    static constexpr const char* ACHIEVEMENT_BUTTON = "achievementButton";
    static constexpr const char* POTBUCK_PIPE_BUTTON = "potbuckPipeButton";

    void init() override;

    /// Changes at once if no notice runs or waits.
    void setDefaultButton(const std::string& buttonId);
    const std::string& currentButtonId() const { return _currentButtonId; }

    /// Notices that arrive in one tick are shown by their priority.
    void enqueueState(const SliderNotice& notice);
    /// Takes back this button's notices, also one that is out.
    void withdraw(std::string_view buttonId);
    /// Stops all movement, and lets no notice start.
    void pause();
    void resume();

private:
    Ref<SpriteBase> face(const std::string& buttonId) const;
    void setFace(const std::string& buttonId, double scale);
    void switchFace(const std::string& buttonId);
    void moveUnlessPaused();

    void startNext();
    void slideOut();
    void onPanelOut();
    void finishNotice();
    void onPanelBack();

    NoticeQueue _queue;
    SliderNotice _notice; // The running notice.
    std::string _defaultButtonId = NO_BUTTON;
    std::string _currentButtonId = NO_BUTTON;
    bool _isBusy = false; // From the first notice until the default face is back.
    bool _isPaused = false;
    bool _waitsForResume = false;
    Ref<SpriteBase> _faces;
    Ref<SpriteBase> _panels;
    Ref<SpriteBase> _panel; // The visible panel.
    Ref<PuppetView> _gleam;
    Motion _faceMotion;
    Motion _panelMotion;
    WeakRef<Animatable> _finishStep;
};

} // namespace zezuvuro
