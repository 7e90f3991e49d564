#include "base/Text.h"
#include "device/Image.h"
#include "stage/Mesh.h"
#include "stage/text/BitmapFont.h"
#include "stage/text/OutlineFont.h"

#include <benchmark/benchmark.h>

using namespace stage;

namespace {

const std::string counter = "1,234,567";
const std::string sentence = "Drag the seed onto an empty pot. Water it three times, and harvest it before it withers.";

/// A counter or a few lines of text change, and nothing else does.
void text_bitmap(benchmark::State& state, const std::string& text)
{
    Ref<BitmapFont> font = BitmapFont::mini();
    auto mesh = make<Mesh>();
    TextFormat format{.size = 16};
    for (auto _ : state) {
        mesh->clear();
        font->fill(*mesh, text, format, 300, 200);
    }
}
BENCHMARK_CAPTURE(text_bitmap, counter, counter);
BENCHMARK_CAPTURE(text_bitmap, sentence, sentence);

void text_drawn(benchmark::State& state, const std::string& text)
{
    Ref<OutlineFont> font = OutlineFont::bundled();
    TextFormat format{.size = 20};
    for (auto _ : state) {
        TextLayout layout = layOutText(*font, toUtf32(text), format, 300, 200);
        benchmark::DoNotOptimize(font->draw(layout, format, 300, int(layout.bounds.height)));
    }
}
BENCHMARK_CAPTURE(text_drawn, counter, counter);
BENCHMARK_CAPTURE(text_drawn, sentence, sentence);

} // namespace
