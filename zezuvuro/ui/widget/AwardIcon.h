#pragma once

#include "corvex/ui/SpriteBase.h"
#include "zezuvuro/data/rewards/RewardType.h"

namespace zezuvuro {

using namespace corvex;

struct AwardData;
struct IUnlockData;

/// The picture of any award or item, centred in a square: an image, or the crate, worker, decoration, gizmo, chest or
/// card. It measures size × size from the start, also while art is loading.
/// An id that the content does not know leaves it empty and logs a warning: awards come from the backend and from old
/// gift boxes.
///
/// Layout key: "size" (100).
class AwardIcon : public SpriteBase {
public:
    static constexpr double DEFAULT_SIZE = 100;

    explicit AwardIcon(double size = DEFAULT_SIZE);
    void setupFromLayout(const Value& itemDescriptor) override;

    double size() const { return _size; }
    void setSize(double size);

    /// An empty type shows the item's icon.
    void show(RewardType type, std::string_view item);
    void show(const AwardData& award);
    /// What a level unlocks: its image, or for a gizmo its puppet.
    void show(const IUnlockData& unlock);
    void showImage(const std::string& imageName);
    void clear();

    /// What is shown: a sprite with an image, a MysteryBoxSprite, a WorkerIcon, … Null when it is empty.
    const Ref<SpriteBase>& content() const { return _content; }

    Rectangle getBounds(const Space& space) const override;

protected:
    Rectangle computeFixedBounds(const Space& space) override { return getBounds(space); }
    void onDispose() override;

private:
    Ref<SpriteBase> makeFigure(RewardType type, std::string_view item);
    void setContent(const Ref<SpriteBase>& content);

    double _size;
    Ref<SpriteBase> _content;
    Ref<SpriteBase> _crate; // Kept for the next crate, since a list shows many in one cell.
    Ref<Object> _atlasLoad;
};

/// A new icon for any award or item: makeAwardIcon("currency", "coins", 62). Never throws for an unknown id.
Ref<AwardIcon> makeAwardIcon(RewardType type, std::string_view item, double size = AwardIcon::DEFAULT_SIZE);
Ref<AwardIcon> makeAwardIcon(const AwardData& award, double size = AwardIcon::DEFAULT_SIZE);

/// The animated icon of an unlock that has one in place of an image, which gizmos do. Null for all others.
Ref<SpriteBase> puppetIcon(const IUnlockData& unlock);

} // namespace zezuvuro
