#include "zezuvuro/ui/screen/homeScreen/FarmLife.h"

#include "corvex/core/assets/AssetManager.h"
#include "stage/Image.h"

namespace zezuvuro {

namespace {

constexpr const char* puffPicture = "assets/textures/<platform>/landscape/puff.png";
constexpr std::size_t puffsPerChimney = 3;
constexpr double secondsPerPuff = 3.6;

} // namespace

FarmLife::FarmLife(const IsometricGrid& grid)
{
    setTouchable(false);
    for (int i = 0; i < grid.numChildren(); ++i) {
        const auto tile = as<IsometricTile>(grid.getChildAt(i));
        if (!tile)
            continue;
        const auto placeOf = [&](const DisplayObject& item) { return tile->position() + Point{item.x(), item.y()}; };
        if (const Ref<DisplayObject> chimney = tile->getLayoutItem("chimney"))
            for (std::size_t puff = 0; puff < puffsPerChimney; ++puff)
                _smoke.push_back({add(puffPicture), placeOf(*chimney)});
        if (const Ref<DisplayObject> home = tile->getLayoutItem("butterfly"))
            _butterflies.push_back({add(_butterflies.size() % 2 ? "butterfly2" : "butterfly1"), placeOf(*home)});
        if (const Ref<DisplayObject> wheel = tile->getLayoutItem("sails.wheel"))
            _wheels.push_back(wheel);
    }
}

Ref<Image> FarmLife::add(const std::string& picture)
{
    const Ref<AssetReference> reference = AssetManager::instance()->getAssetReference(picture);
    auto image = make<Image>(reference->getTexture(picture));
    reference->decrementReference(AssetReference::Unused::keep); // The home screen's layout holds it.
    image->alignPivot();
    image->setScale(0); // Until the first tick gives it its place.
    addChild(image);
    return image;
}

void FarmLife::onUpdateBeforeChildren(double millis)
{
    SpriteBase::onUpdateBeforeChildren(millis);
    _seconds += millis / 1000;
    for (const Ref<DisplayObject>& wheel : _wheels)
        wheel->setRotation(_seconds * 0.5);

    // Puffs keep their distance: each one over another is one more coat of paint there.
    for (std::size_t i = 0; i < _smoke.size(); ++i) {
        const auto& [picture, chimney] = _smoke[i];
        const double age = std::fmod(_seconds / secondsPerPuff + static_cast<double>(i) / puffsPerChimney, 1);
        picture->setX(chimney.x + 30 * age * age + 4 * std::sin(7 * age));
        picture->setY(chimney.y - 135 * age);
        picture->setScale(0.38 + 0.36 * age);
        picture->setAlpha(std::min({0.9, 8 * age, 1.8 * (1 - age)}));
    }
    for (std::size_t i = 0; i < _butterflies.size(); ++i) {
        const auto& [picture, home] = _butterflies[i];
        const double time = _seconds + 17 * static_cast<double>(i);
        picture->setX(home.x + 45 * std::sin(0.37 * time) + 14 * std::sin(1.3 * time));
        picture->setY(home.y + 22 * std::sin(0.29 * time) + 7 * std::sin(2.9 * time));
        picture->setScaleX(0.12 + 0.33 * std::abs(std::sin(11 * time)));
        picture->setScaleY(0.45);
    }
}

} // namespace zezuvuro
