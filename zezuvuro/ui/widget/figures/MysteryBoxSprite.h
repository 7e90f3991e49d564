#pragma once

#include "zezuvuro/ui/widget/PuppetView.h"

namespace zezuvuro {

struct MysteryBoxPoolData;

/// The crate of a mystery box, in the colour and with the icon of its pool. It stands in a square of SIZE, and measures
/// that from the start. Everything may be asked of it before its puppet is loaded; setPaused() holds it still.
class MysteryBoxSprite : public SpriteBase {
public:
    static constexpr double SIZE = 234;
    static constexpr std::string_view PUPPET_FILE = "assets/animations/shared/cratePuppets.pup";

    static constexpr std::string_view ANIM_ICON = "MysteryBoxIcon";
    static constexpr std::string_view ANIM_ICON_SIMPLE = "MysteryBoxIconSimple"; ///< Still, for small places.
    // These open the crate and then loop with the reward above it.
    static constexpr std::string_view ANIM_GIFT = "MysteryBoxGiftAnim";
    static constexpr std::string_view ANIM_GIFT_JACKPOT = "MysteryBoxGiftJackpotAnim";
    // These open it on the map, and end with the crate gone.
    static constexpr std::string_view ANIM_SLACKER = "MysteryBoxSlackerAnim";
    static constexpr std::string_view ANIM_SLACKER_JACKPOT = "MysteryBoxSlackerJackpotAnim";

    /// An unknown pool gives a plain crate.
    explicit MysteryBoxSprite(
        std::string_view poolId, std::string_view animation = ANIM_ICON, Puppet::Play way = Puppet::Play::inLoop);
    /// A still crate that takes no touches.
    static Ref<MysteryBoxSprite> getIconForMysteryBox(std::string_view poolId);

    /// Also plays the crate's animation from its start.
    void changePoolId(std::string_view poolId);
    /// Puts it into the crate, where the opening animations show it. They are made for 62 × 62 from the origin.
    void setupReward(const Ref<DisplayObject>& rewardDisplay);

    /// For playing other animations: view()->playOnce(ANIM_SLACKER, done).
    const Ref<PuppetView>& view() const { return _view; }
    /// Null until it is loaded.
    Ref<Puppet> puppet() const { return _view->puppet(); }

    /// The square, whatever flies out of it.
    Rectangle getBounds(const Space& space) const override;

protected:
    Rectangle computeFixedBounds(const Space& space) override { return getBounds(space); }
    void onConstruct() override;
    void onDispose() override;

private:
    void dress();
    void showPoolIcon();

    Ref<MysteryBoxPoolData> _pool;
    std::string _animation;
    Puppet::Play _way;
    Ref<PuppetView> _view;
    Ref<DisplayObject> _reward;
};

} // namespace zezuvuro
