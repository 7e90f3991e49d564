#pragma once

#include "corvex/core/ScreenManager.h"
#include "stage/Stage.h"
#include "tests/support/HeadlessGame.h"
#include "tests/support/LogRecorder.h"

#include <gtest/gtest.h>

namespace corvex {

/// A game that has just started, with its layers on an empty stage of 800 × 1280, and a player for it. For tests of
/// sprites, layouts and screens.
struct TestUi : HeadlessGame {
    explicit TestUi(Graphics graphics = Graphics::none);

    void tick(double millis = 21);
    void tickFor(double seconds);
    /// A picture of this size in points, as if it had been loaded.
    static void addTexture(const std::string& name, int width, int height);
    /// {"name": {"layout": {…}}, …}
    static void addLayouts(std::string_view json);
    /// Registers and builds a layout, whose root item this is. Widgets need no package before their class, and "Sprite"
    /// is short for the class of plain ones.
    Ref<SpriteBase> build(std::string_view item);
    void resize(int width, int height);

    /// Takes layouts, texts and files from the project's content. Gives the names of all layouts.
    std::vector<std::string> openContent();
    /// Loads a layout with all that it needs, and builds it.
    Ref<DisplayObject> load(const std::string& layout);

    /// Each item of each layout would be a line of the log.
    struct Silence {
        Silence() { Debugger::enabled = false; }
        ~Silence() { Debugger::enabled = true; }
    } silence;
    Runtime runtime{&device};
    Ref<ScreenManager> screens;
};

struct UiTest : testing::Test, TestUi {};

} // namespace corvex
