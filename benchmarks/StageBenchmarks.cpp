#include "device/Image.h"
#include "stage/Display.h"
#include "stage/Image.h"
#include "tests/support/UndrawnWindow.h"

#include <benchmark/benchmark.h>
#include <random>

namespace {

using namespace stage;

/// Sprites from two atlases in turn, all turned and half transparent.
class SpriteScene {
public:
    explicit SpriteScene(int count)
    {
        std::vector<Ref<Texture>> pictures;
        for (int i = 0; i < 2; ++i) {
            const Texture atlas(device::Image{256, 256, std::vector<std::uint8_t>(256 * 256 * 4, 200)});
            for (int cell = 0; cell < 16; ++cell)
                pictures.push_back(make<Texture>(atlas, Rectangle{cell % 8 * 32.0, cell / 8 * 32.0, 32, 32}));
        }
        std::mt19937 random(1);
        const auto upTo = [&](double end) { return std::uniform_real_distribution<>(0, end)(random); };
        for (int i = 0; i < count; ++i) {
            auto sprite = make<Image>(pictures[std::size_t(i % 2 * 16 + int(upTo(16)))]);
            sprite->alignPivot();
            display->stage()->addChild(sprite);
            moving.push_back(
                {sprite, upTo(800), upTo(1280), upTo(8) - 4, upTo(8) - 4, upTo(6), upTo(0.2) - 0.1, 0.5 + upTo(0.5)});
        }
        move();
        display->start();
    }

    void move()
    {
        for (Moving& one : moving) {
            one.x += one.speedX;
            one.y += one.speedY;
            one.rotation += one.spin;
            if (one.x < 0 || one.x > 800)
                one.speedX = -one.speedX;
            if (one.y < 0 || one.y > 1280)
                one.speedY = -one.speedY;
            DisplayObject& sprite = *one.sprite;
            sprite.setX(one.x);
            sprite.setY(one.y);
            sprite.setRotation(one.rotation);
            sprite.setAlpha(one.alpha);
        }
    }

    struct Moving {
        Ref<DisplayObject> sprite;
        double x, y, speedX, speedY, rotation, spin, alpha;
    };

    const Ref<device::Window> window = make<UndrawnWindow>();
    const Ref<Display> display = make<Display>(window);
    std::vector<Moving> moving;
};

void sprites(benchmark::State& state)
{
    SpriteScene scene(10000);
    for (auto _ : state) {
        scene.move();
        scene.display->nextFrame(1.0 / 60);
    }
}
BENCHMARK(sprites)->Unit(benchmark::kMillisecond);

void sprites_idle(benchmark::State& state)
{
    SpriteScene scene(1000);
    for (auto _ : state)
        scene.display->nextFrame(1.0 / 60);
}
BENCHMARK(sprites_idle)->Unit(benchmark::kMillisecond);

} // namespace
