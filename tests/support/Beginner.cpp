#include "tests/support/Beginner.h"

#include "stage/DragDrop.h"
#include "zezuvuro/ui/dialog/story/CharacterOverlay.h"
#include "zezuvuro/ui/flow/openScreen.h"

#include <cmath>

namespace zezuvuro {

namespace {

constexpr double secondsForSpeech = 3, secondsForHint = 1.2, secondsBetweenLooks = 0.25;
constexpr std::size_t maxSteps = 600;

} // namespace

void Beginner::playUntil(const std::function<bool()>& isDone)
{
    for (double idleSeconds = 0; !isDone();) {
        if (idleSeconds > 60 || steps.size() > maxSteps)
            throw Error("The player is stuck after \"", steps.empty() ? "" : steps.back().text, "\".\n",
                _world.describe(), _world.log.tail());
        if (const std::optional<Step> step = doNextStep()) {
            idleSeconds = 0;
            steps.push_back(*step);
            if (afterStep)
                afterStep(*step);
        } else {
            if (idleSeconds > secondsForSpeech && _world.isShown("moveHud/cancelButton"))
                _world.tap("moveHud/cancelButton"); // Lifted by accident.
            _world.pass(secondsBetweenLooks);
            idleSeconds += secondsBetweenLooks;
        }
    }
}

void Beginner::look(double seconds)
{
    _world.pass(seconds);
    if (!_name.empty())
        _world.picture(concat({_name, steps.size() < 10 ? "_0" : "_", steps.size()}));
}

std::optional<Beginner::Step> Beginner::doNextStep()
{
    if (as<CharacterOverlay>(topScreen())) {
        look(secondsForSpeech);
        const Step step{.text = _world.text("speechBubble/dialogLabel"), .isSpeech = true};
        _world.tap("continueButton");
        return step;
    }
    if (hint())
        return followHint();

    const Ref<ScreenBase> dialog = topScreen();
    if (!dialog || dialog->layerName() == ScreenManager::SCREEN_LAYER_GAME)
        return {};
    _world.pass(secondsForHint);
    if (hint() || topScreen() != dialog || as<CharacterOverlay>(dialog))
        return {};
    const std::string name = dialog->name().substr(dialog->name().find('_') + 1);
    for (const char* button : {"btnAccept", "confirmButton", "collectButton", "btnNo", "btnYes", "closeButton"}) {
        if (const std::string path = concat({name, "/", button}); _world.isShown(path)) {
            look(0);
            _world.tap(path.c_str());
            return Step{.text = name};
        }
    }
    look(0);
    _world.pressBack();
    if (topScreen() == dialog)
        _world.tap(ScreenManager::instance()->bounds().center());
    return Step{.text = name};
}

std::optional<TutorialHint::Picture> Beginner::hint() const
{
    const Ref<TutorialHint> view = _world.shown<TutorialHint>();
    return view && view->picture().gesture != TutorialHint::Gesture::none ? std::optional(view->picture())
                                                                          : std::nullopt;
}

std::optional<Beginner::Step> Beginner::followHint()
{
    const std::string text = hint()->text;
    look(secondsForHint);
    if (beforeGesture && hint())
        beforeGesture(*hint());
    const std::optional<TutorialHint::Picture> picture = hint();
    if (!picture || picture->text != text)
        return {};

    if (picture->gesture != TutorialHint::Gesture::tap && picture->goal.isEmpty())
        throw Error("The hand leads nowhere in \"", text, "\".");
    const Point start = _world.pointOf("tutorialHint/ring");
    Player& hand = _world.hand();
    hand.press(start);
    if (picture->gesture != TutorialHint::Gesture::tap)
        for (const double share : {0.15, 0.3, 0.6, 1.0})
            hand.moveTo(start + (picture->goal.center() - start) * share);
    if (picture->gesture == TutorialHint::Gesture::sweep)
        sweep(picture->goal);
    hand.release();
    _world.pass(ScreenWorld::settleSeconds);
    return Step{.text = text, .isHint = true};
}

void Beginner::sweep(const Rectangle& area)
{
    for (int step = 0; step < 400 && _world.stage()->dragDrop()->isDragging(); ++step) {
        _world.hand().moveTo(
            area.center() + Point{area.width * 0.35 * std::sin(step * 0.4), area.height * 0.4 * std::sin(step * 0.09)});
        _world.pass(0.02);
    }
}

} // namespace zezuvuro
