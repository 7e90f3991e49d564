#include "tests/support/gallery/tours.h"

#include "corvex/Corvex.h"
#include "tests/support/Beginner.h"
#include "tests/support/gallery/Shot.h"
#include "zezuvuro/core/tutorial/TutorialManager.h"

namespace zezuvuro::tours {

/// The first lessons, as a beginner plays them.
Tour lessons()
{
    const auto withTutorials = [] { return ScreenWorld::Options{.hasTutorials = true}; };
    return tour<MapWorld>("lessons", withTutorials,
        {
            {"lessons_done",
                [](auto& world) {
                    Beginner beginner(world, concat({"lesson-", Corvex::properties().language}));
                    beginner.playUntil([] { return TutorialManager::instance()->isTutorialComplete("startTutorial"); });
                }},
        });
}

} // namespace zezuvuro::tours
