#include "zezuvuro/ui/screen/homeScreen/FarmLife.h"

#include "corvex/core/assets/AssetManager.h"
#include "stage/Image.h"

namespace zezuvuro {

namespace {

const std::string textures = "assets/textures/<platform>/landscape/";

/// From 0 to 1, over and over.
double rounds(double seconds, double secondsEach, double start)
{
    return std::fmod(seconds / secondsEach + start, 1);
}

} // namespace

FarmLife::FarmLife(IsometricGrid& grid, const Rectangle& land) : _land(land)
{
    setTouchable(false);
    for (int i = 0; i < 4; ++i) {
        const Ref<Image> cloud = add(textures + "cloud.png");
        cloud->setScale(2.2 + 0.4 * (i % 3));
        cloud->setColor(0x2B2458);
        cloud->setAlpha(0.13);
        _clouds.push_back(cloud);
    }
    int flowerBeds = 0;
    for (int i = 0; i < grid.numChildren(); ++i) {
        const auto tile = as<IsometricTile>(grid.getChildAt(i));
        const std::string kind = tile && tile->tileInfo() ? tile->tileInfo()->staticDataKey() : "";
        if (kind == "bakery")
            _chimney = tile->position() + Point{200, -165};
        else if (kind == "mill")
            _sails = tile->getLayoutItem("sails.wheel");
        else if (kind == "flowers" && flowerBeds++ % 2 == 0)
            _butterflies.push_back({add(flowerBeds % 4 == 1 ? "butterfly1" : "butterfly2"), tile->position()});
    }
    for (int i = 0; i < 6; ++i)
        _smoke.push_back(add(textures + "puff.png"));
}

Ref<Image> FarmLife::add(const std::string& picture)
{
    const Ref<AssetReference> reference = AssetManager::instance()->getAssetReference(picture);
    auto image = make<Image>(reference->getTexture(picture));
    reference->decrementReference(AssetReference::Unused::keep); // The farm's layout holds it.
    image->alignPivot();
    addChild(image);
    return image;
}

void FarmLife::onUpdateBeforeChildren(double millis)
{
    SpriteBase::onUpdateBeforeChildren(millis);
    _seconds += millis / 1000;
    if (_sails)
        _sails->setRotation(_seconds * 0.5);

    for (std::size_t i = 0; i < _clouds.size(); ++i) {
        const double way = rounds(_seconds, 240, 0.1 + 0.3 * static_cast<double>(i));
        _clouds[i]->setX(_land.x - 400 + way * (_land.width + 800));
        _clouds[i]->setY(_land.y + _land.height * (0.2 + 0.19 * static_cast<double>(i)));
    }
    for (std::size_t i = 0; i < _smoke.size(); ++i) {
        const double age = rounds(_seconds, 4.5, static_cast<double>(i) / static_cast<double>(_smoke.size()));
        _smoke[i]->setX(_chimney.x + 34 * age * age + 5 * std::sin(7 * age));
        _smoke[i]->setY(_chimney.y - 95 * age);
        _smoke[i]->setScale(0.35 + 0.7 * age);
        _smoke[i]->setAlpha(0.95 * (1 - age) * std::min(1.0, 8 * age));
    }
    for (std::size_t i = 0; i < _butterflies.size(); ++i) {
        const auto& [picture, home] = _butterflies[i];
        const double time = _seconds + 17 * static_cast<double>(i);
        picture->setX(home.x + 50 + 75 * std::sin(0.37 * time) + 22 * std::sin(1.3 * time));
        picture->setY(home.y - 40 + 38 * std::sin(0.29 * time) + 9 * std::sin(2.9 * time));
        picture->setScaleX(0.12 + 0.33 * std::abs(std::sin(11 * time)));
        picture->setScaleY(0.45);
    }
}

} // namespace zezuvuro
