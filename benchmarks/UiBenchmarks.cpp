#include "corvex/core/assets/AssetManager.h"
#include "corvex/core/LayoutManager.h"
#include "corvex/ui/FontRegistry.h"
#include "corvex/ui/widget/ScrollingGridContainer.h"
#include "corvex/ui/widget/TextField.h"
#include "stage/Display.h"
#include "stage/text/BitmapFont.h"
#include "tests/support/UiTest.h"
#include "tests/support/UndrawnWindow.h"

#include <benchmark/benchmark.h>

using namespace corvex;

namespace {

/// A root with so many sprites in it, each with a picture and the usual keys.
std::string layoutOf(int count)
{
    std::string items;
    for (int i = 0; i < count; ++i)
        items += concat({i ? "," : "", R"({"classType": "com.zezuzudedodoruvazu.corvex.ui.SpriteBase", "id": "item)", i,
            R"(", "asset": "coin", "x": )", i % 700, R"(, "y": )", i, R"(, "alpha": 0.9, "touchable": false})"});
    return concat({R"({"layout": {"classType": "com.zezuzudedodoruvazu.corvex.ui.screen.ScreenBase", "id": "root",
        "items": [)",
        items, "]}}"});
}

struct BenchmarkUi : TestUi {
    BenchmarkUi()
    {
        addTexture("coin", 32, 32);
        AssetManager::instance()->getAssetReference("coin"); // Stays loaded.
    }
};

void layout_build(benchmark::State& state)
{
    BenchmarkUi ui;
    ui.addLayouts(concat({R"({"list": )", layoutOf(static_cast<int>(state.range(0))), "}"}));
    Ref<LayoutManager> layouts = LayoutManager::instance();
    for (auto _ : state) {
        Ref<DisplayObject> root = layouts->createLayout("list");
        state.PauseTiming();
        root->dispose();
        root = nullptr;
        state.ResumeTiming();
    }
}
BENCHMARK(layout_build)->Arg(1000)->Arg(150)->Unit(benchmark::kMillisecond);

/// What one frame has to do when a dialog opens: build it, show it, tick it.
void dialog_open(benchmark::State& state)
{
    BenchmarkUi ui;
    ui.addLayouts(concat({R"({"dialog": )", layoutOf(150), "}"}));
    for (auto _ : state) {
        auto dialog = as<ScreenBase>(LayoutManager::instance()->createLayout("dialog"));
        ui.screens->pushScreen(ScreenManager::SCREEN_LAYER_DIALOG, dialog);
        ui.screens->update(21);
        state.PauseTiming();
        ui.screens->popScreen(ScreenManager::SCREEN_LAYER_DIALOG);
        state.ResumeTiming();
    }
}
BENCHMARK(dialog_open)->Unit(benchmark::kMillisecond);

void screen_tick(benchmark::State& state)
{
    BenchmarkUi ui;
    ui.addLayouts(concat({R"({"list": )", layoutOf(1000), "}"}));
    auto screen = as<ScreenBase>(LayoutManager::instance()->createLayout("list"));
    ui.screens->pushScreen(ScreenManager::SCREEN_LAYER_GAME, screen);
    ui.screens->update(21);
    for (auto _ : state)
        ui.screens->update(21);
}
BENCHMARK(screen_tick)->Unit(benchmark::kMillisecond);

/// A screen full of labels of which one counts down: only that one is laid out anew.
void label_change(benchmark::State& state)
{
    BenchmarkUi ui;
    FontRegistry::instance()->registerBitmapFont(BitmapFont::mini(), "mini");
    std::vector<Ref<TextField>> labels;
    for (int i = 0; i < state.range(0); ++i) {
        labels.push_back(make<TextField>());
        labels.back()->setup(200, 40, "1h 23m 45s", "mini", 16);
    }
    int seconds = 0;
    for (auto _ : state) {
        labels.front()->setText(concat({"1h 23m ", ++seconds % 60, "s"}));
        for (const Ref<TextField>& label : labels)
            benchmark::DoNotOptimize(label->textBounds());
    }
}
BENCHMARK(label_change)->Arg(1)->Arg(500)->Unit(benchmark::kMicrosecond);

/// One frame of a long list that moves: its tick, and drawing it as far as the GPU's own work.
void list_scroll(benchmark::State& state)
{
    BenchmarkUi ui;
    ui.addTexture("panel", 700, 90);
    FontRegistry::instance()->registerBitmapFont(BitmapFont::mini(), "mini");
    auto list = as<ScrollingGridContainer>(ui.build(
        R"({"classType": "ScrollingGridContainer", "id": "list", "width": 800, "height": 1000, "rowHeight": 100})"));
    for (int i = 0; i < state.range(0); ++i)
        list->addChild(ui.build(R"({"classType": "Sprite", "id": "row", "asset": "panel", "items": [
            {"classType": "Sprite", "id": "icon", "asset": "coin", "x": 10, "y": 10},
            {"classType": "TextField", "id": "name", "x": 60, "width": 400, "height": 40, "locId": "Harvest ten tomatoes",
                "fontFamily": "mini", "fontSize": 16},
            {"classType": "TextField", "id": "reward", "x": 60, "y": 45, "width": 400, "height": 40, "locId": "1,250 coins",
                "fontFamily": "mini", "fontSize": 16},
            {"classType": "ButtonBase", "id": "go", "upAsset": "coin", "x": 600, "y": 30}]})"));
    list->invalidate();
    auto display = make<Display>(make<UndrawnWindow>());
    display->stage()->addChild(list);
    display->start();

    double speed = -25;
    for (auto _ : state) {
        list->scrollBy(ScrollingContainer::unchanged, speed, false);
        if (list->panel()->y() == 0 || list->panel()->y() == list->bottomPos())
            speed = -speed;
        list->update(21);
        display->nextFrame(1.0 / 60);
    }
    display->dispose();
}
BENCHMARK(list_scroll)->Arg(500)->Arg(50)->Unit(benchmark::kMillisecond);

} // namespace
