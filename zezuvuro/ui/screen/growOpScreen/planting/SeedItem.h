#pragma once

#include "corvex/ui/SpriteBase.h"

namespace stage {
class Texture;
}

namespace zezuvuro {

using namespace corvex;

class AwardIcon;
struct PlantData;

/// One card of the seed shelf. Layout "seedItem". Tutorials know it as "seedButton_" and its icon as "seedIcon_", each
/// followed by the plant's key.
///
/// Items: the backings "background", "whenLocked" and "whenPressed"; the AwardIcon "seedIcon"; "seedName"; the
/// MarkedText "price"; and "lock" with the text "level".
class SeedItem : public SpriteBase {
public:
    void setup(const Ref<PlantData>& plantData);
    /// For a new price or the tutorial's flag.
    void refresh();
    void setPressed(bool isPressed);

    const Ref<PlantData>& plantData() const { return _plantData; }
    Ref<AwardIcon> icon() const;
    /// The picture of the seed, to show it elsewhere.
    Ref<Texture> picture() const;
    bool isUnlocked() const;

private:
    Ref<PlantData> _plantData;
};

} // namespace zezuvuro
