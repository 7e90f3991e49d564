#pragma once

#include "corvex/core/LayoutManager.h"
#include "corvex/core/ScreenManager.h"
#include "tests/support/ScreenWorld.h"
#include "tests/support/UiTest.h"

namespace zezuvuro {

using namespace corvex;

/// The game with an empty sheet of paper over it, on which tests lay widgets.
class WidgetTable : public ScreenWorld {
public:
    explicit WidgetTable(std::string farm = "") : WidgetTable(Options{.farm = std::move(farm)}) {}
    explicit WidgetTable(Options options) : ScreenWorld(std::move(options))
    {
        paper = build<ScreenBase>(R"("classType": "ScreenBase", "items": [{"classType": "QuadSprite", "id": "sheet",
            "color": "#FFF4DB", "useScreenSpace": true, "percentWidth": 100, "percentHeight": 100}])");
        ScreenManager::instance()->pushScreen(ScreenManager::SCREEN_LAYER_DIALOG, paper);
    }

    /// `keys` are those of a layout item, without its id.
    template <class T> Ref<T> lay(std::string_view keys)
    {
        const Ref<T> widget = build<T>(keys);
        paper->addChild(widget);
        return widget;
    }
    template <class T> Ref<T> lay(std::string_view layout, double x, double y, std::string_view moreKeys = "")
    {
        return lay<T>(concat(
            {R"("layout": ")", layout, R"(", "x": )", x, R"(, "y": )", y, moreKeys.empty() ? "" : ", ", moreKeys}));
    }

    Ref<ScreenBase> paper;

private:
    template <class T> Ref<T> build(std::string_view keys)
    {
        const std::string name = concat({"widget", ++_count});
        TestUi::addLayouts(concat({"{\"", name, R"(": {"layout": {"id": ")", name, "\", ", keys, "}}}"}));
        return as<T>(LayoutManager::instance()->createLayout(name));
    }

    int _count = 0;
};

} // namespace zezuvuro
