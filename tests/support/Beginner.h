#pragma once

#include "tests/support/ScreenWorld.h"
#include "zezuvuro/ui/action/TutorialHint.h"

namespace zezuvuro {

/// A player who knows nothing. They read, do what the arrow or the hand shows, and press the main button of any dialog;
/// without one they try the back key, and then a tap in the middle. Each step leaves a picture.
class Beginner {
public:
    struct Step {
        std::string text; ///< What they have read.
        bool isSpeech = false;
        bool isHint = false;
    };

    explicit Beginner(ScreenWorld& world, std::string pictureName = "") : _world(world), _name(std::move(pictureName))
    {
    }

    /// Throws if they find nothing to do for a minute, or go round in circles.
    void playUntil(const std::function<bool()>& isDone);
    /// Answers what is on screen. Empty when nothing asks for an answer.
    std::optional<Step> doNextStep();

    /// Runs when they have read a hint. They look at the screen again afterwards.
    std::function<void(const TutorialHint::Picture&)> beforeGesture;
    std::function<void(const Step&)> afterStep;
    std::vector<Step> steps;

private:
    std::optional<TutorialHint::Picture> hint() const;
    std::optional<Step> followHint();
    void sweep(const Rectangle& area);
    void look(double seconds);

    ScreenWorld& _world;
    std::string _name;
};

} // namespace zezuvuro
