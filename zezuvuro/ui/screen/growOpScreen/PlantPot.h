#pragma once

#include "corvex/ui/SpriteBase.h"

namespace corvex {
class TextField;
}

namespace zezuvuro {

using namespace corvex;

class Plant;
class PuppetView;

/// The pot of a plot, with its number and the lamp's light on it. An empty one on the own farm shines.
///
/// Items: "lightPool", the PuppetView "potContainer", "potNumber". Key: "goldenPotNumber", a colour.
class PlantPot : public SpriteBase {
public:
    static constexpr std::string_view ANIM_POT_DEFAULT = "Pot_";
    static constexpr std::string_view ANIM_POT_SHINE = "PotShine_";

    void setupFromLayout(const Value& itemDescriptor) override;
    void init() override;

    void setup(const Ref<Plant>& plant);
    void refresh();
    /// The pot has become golden. That also completes the tending of a plant that grows in it.
    void upgradePot();
    void celebrate();
    const Ref<SpriteBase>& lightPool() const { return _lightPool; }

    void onUpdateAfterChildren(double millis) override;

private:
    bool shouldShine() const;

    Ref<SpriteBase> _lightPool;
    Ref<PuppetView> _pot;
    Ref<TextField> _potNumber;
    Color _goldenPotColor = 0;
    Ref<Plant> _plant;
    std::string _component; // The part of the puppet that is this kind of pot.
    std::string _defaultAnimName;
    std::string _shineAnimName;
};

} // namespace zezuvuro
