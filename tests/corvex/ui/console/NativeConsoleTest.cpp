#include "corvex/ui/console/NativeConsole.h"

#include "stage/text/Label.h"
#include "tests/support/HeadlessGame.h"

#include <gtest/gtest.h>

using namespace corvex;

namespace {

struct GameConsole : NativeConsole {
    using NativeConsole::NativeConsole;

protected:
    std::string getSystemInformation() const override { return "ZV 1.2 player"; }
};

} // namespace

TEST(NativeConsole, fillsTheScreenInBothPositions)
{
    HeadlessGame game(HeadlessGame::Graphics::real);
    for (bool rotated : {false, true}) {
        Ref<GameConsole> console = make<GameConsole>(rotated);
        game.display->overlay()->addChild(console);
        console->addOutput("TypeError: A text is needed here, not null.");
        game.run(50);

        const Ref<Label> text = as<Label>(console->getChildAt(1));
        EXPECT_EQ(text->text(),
            "ZV 1.2 player\n" + std::string(82, '#') + "\n\n\nTypeError: A text is needed here, not null.");
        const Rectangle box = text->bounds();
        EXPECT_NEAR(box.x, 50, 1e-6);
        EXPECT_NEAR(box.bottom(), 1230, 1e-6);
        EXPECT_NEAR(box.width, 700, 1e-6);
        // The first line runs along the top, or up the left side from the bottom.
        const Point start = text->localToGlobal({0, 0}), end = text->localToGlobal({100, 0});
        EXPECT_NEAR(start.y, rotated ? 1230 : 50, 1e-6);
        EXPECT_NEAR(end.x - start.x, rotated ? 0 : 100, 1e-6);
        console->removeFromParent(Then::dispose);
    }
}
