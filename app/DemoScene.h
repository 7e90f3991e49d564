#pragma once

#include "app/FarmMap.h"
#include "device/Device.h"
#include "stage/Display.h"

#include <map>

namespace stage {
class BitmapFont;
class Image;
class Label;
class Texture;
} // namespace stage

/// The controls over the FarmMap until the game itself starts. A tap on a building earns some coins.
class DemoScene : public stage::Container {
public:
    DemoScene(device::Device& device, base::Ref<stage::Display> display);

protected:
    void onConstruct() override;

private:
    void loadAtlas(const std::string& name);
    base::Ref<stage::BitmapFont> loadFont(const std::string& name);
    base::Ref<stage::Texture> picture(const std::string& name) const;

    void makeControls();
    base::Ref<stage::Image> add(
        const base::Ref<stage::Container>& parent, const std::string& name, double x, double y, double width = 0);
    base::Ref<stage::Container> addButton(const std::string& color, double x, double y, double width, double height);
    base::Ref<stage::Label> addCounter(const std::string& icon, double x, double width, const std::string& text);
    base::Ref<stage::Label> makeText(const std::string& text, const base::Ref<stage::BitmapFont>& font, double size,
        stage::Color color, const stage::Rectangle& box) const;

    void onTileTapped(corvex::IsometricTile& tile, stage::Point where);
    void earn(int coins, stage::Point from);
    std::string numberOfCoins() const;
    void play(const std::string& sound);

    device::Device& _device;
    base::Ref<stage::Display> _display;
    std::map<std::string, base::Ref<stage::Texture>> _pictures;
    std::map<std::string, base::Ref<device::Sound>> _sounds;
    base::Ref<stage::BitmapFont> _font;
    base::Ref<stage::Label> _coinText;
    int _coins = 12480;
};
