#include "corvex/ui/puppeteer/components/SpriteComponent.h"
#include "corvex/ui/puppeteer/Puppet.h"
#include "tests/support/PuppetFile.h"
#include "tests/support/UiTest.h"

#include <benchmark/benchmark.h>

using namespace corvex;

namespace {

/// A figure with so many parts that are somewhere else in every frame.
PuppetFile dancer(int parts)
{
    PuppetFile file{.key = "dancer", .animations = {{.name = "dance", .frameCount = 30}}};
    for (int part = 0; part < parts; ++part) {
        PuppetFile::Track track{concat({"part", part}), {}};
        for (int frame = 0; frame < 30; ++frame) {
            Matrix matrix;
            matrix.rotate(frame * 0.1);
            matrix.translate(part, frame);
            track.frames.push_back({.frame = frame, .layer = part, .matrix = matrix});
        }
        file.components.push_back({track.component});
        file.animations[0].tracks.push_back(std::move(track));
    }
    return file;
}

/// A tick of a screen with 100 puppets of 15 parts.
void puppets(benchmark::State& state)
{
    TestUi ui;
    ui.addTexture("part", 40, 60);
    const auto texture = AssetManager::instance()->getTexture("part");
    const auto data = make<PuppetData>(dancer(15).bytes());
    auto screen = make<ScreenBase>();
    for (int i = 0; i < 100; ++i) {
        auto puppet = make<Puppet>(data);
        for (int part = 0; part < 15; ++part)
            puppet->replaceComponent(concat({"part", part}), make<SpriteComponent>(texture, Point{0.5, 0.5}));
        puppet->setFrame(i);
        screen->addChild(puppet);
    }
    ui.screens->pushScreen(ScreenManager::SCREEN_LAYER_GAME, screen);
    ui.screens->update(21);
    for (auto _ : state)
        ui.screens->update(21);
}
BENCHMARK(puppets)->Unit(benchmark::kMillisecond);

/// One figure of a file with so many parts in all, of which it needs 15.
void puppet_build(benchmark::State& state)
{
    TestUi ui;
    PuppetFile file = dancer(15);
    for (int part = 15; part < 180; ++part)
        file.components.push_back({concat({"part", part})});
    const auto data = make<PuppetData>(file.bytes());
    for (auto _ : state)
        make<Puppet>(data, Callback<>(), state.range(0) ? "dance" : "")->dispose();
}
BENCHMARK(puppet_build)->ArgName("single")->Arg(0)->Arg(1)->Unit(benchmark::kMicrosecond);

/// Reading a file of 15,000 keyframes, like that of a plant with all its blossoms.
void puppet_read(benchmark::State& state)
{
    TestUi ui;
    const std::string file = dancer(500).bytes();
    for (auto _ : state)
        make<PuppetData>(file);
}
BENCHMARK(puppet_read)->Unit(benchmark::kMillisecond);

} // namespace
