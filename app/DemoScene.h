#pragma once

#include "device/Device.h"
#include "stage/Display.h"

#include <map>

namespace stage {
class BitmapFont;
class Image;
class Label;
class Texture;
} // namespace stage

/// A corner of the farm to play with until the game itself starts. The map can be dragged, what stands on it can be
/// tapped, and the worker can be carried to a building, where he earns some coins.
class DemoScene : public stage::Container {
public:
    DemoScene(device::Device& device, base::Ref<stage::Display> display);

protected:
    void onConstruct() override;

private:
    void loadAtlas(const std::string& name);
    base::Ref<stage::BitmapFont> loadFont(const std::string& name);
    base::Ref<stage::Texture> picture(const std::string& name) const;

    void makeMap();
    void makeWorker();
    void makeControls();
    /// A sprite of the map with its first cell there.
    base::Ref<stage::Image> place(const std::string& name, double row, double column) const;
    base::Ref<stage::Image> add(
        const base::Ref<stage::Container>& parent, const std::string& name, double x, double y, double width = 0);
    base::Ref<stage::Container> addButton(const std::string& color, double x, double y, double width, double height);
    base::Ref<stage::Label> addCounter(const std::string& icon, double x, double width, const std::string& text);
    base::Ref<stage::Label> makeText(const std::string& text, const base::Ref<stage::BitmapFont>& font, double size,
        stage::Color color, const stage::Rectangle& box) const;

    void onMapTouch(base::Event& event);
    void takeWorkers(stage::DisplayObject& building);
    void earn(int coins, stage::Point from);
    std::string numberOfCoins() const;
    void bounce(stage::DisplayObject& object);
    void play(const std::string& sound);

    device::Device& _device;
    base::Ref<stage::Display> _display;
    std::map<std::string, base::Ref<stage::Texture>> _pictures;
    std::map<std::string, base::Ref<device::Sound>> _sounds;
    base::Value _anchors;
    base::Ref<stage::BitmapFont> _font;      // White with an outline, for texts on pictures.
    base::Ref<stage::BitmapFont> _plainFont; // For texts on paper.

    base::Ref<stage::Container> _map;
    base::Ref<stage::Label> _coinText;
    int _coins = 12480;
    stage::Point _touchStart;
    stage::Point _mapStart;
    bool _isDragged = false;
};
