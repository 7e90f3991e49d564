#pragma once

#include "zezuvuro/data/rewards/RewardType.h"
#include "zezuvuro/ui/widget/Motion.h"

#include <map>

namespace corvex {
class TextField;
}

namespace zezuvuro {

class AwardIcon;

/// The sprite of one flying reward: its picture and, for more than one, its amount. It bursts in when it is first
/// seen. Layouts "floatingReward" and "floatingRewardNoText"; the origin is the middle of the picture.
///
/// Layout keys: "coinTextColor", "zizazuviTextColor", "experienceTextColor", "guanoTextColor".
/// Children: "burst", and "body" with the AwardIcon "icon" and the optional "messageText".
class FloatingReward : public SpriteBase {
public:
    void setupFromLayout(const Value& itemDescriptor) override;
    void init() override;

    /// For one use; undoes whatever the last producer did to the sprite.
    void setup(RewardType type, std::string_view item, int amount);
    void playBurst();
    bool hasText() const { return _text != nullptr; }

private:
    void reset();

    std::map<std::string_view, Color> _textColors; // By layout key.
    Ref<SpriteBase> _burst;
    Ref<SpriteBase> _body;
    Ref<AwardIcon> _icon;
    Ref<TextField> _text;
    Motion _bursting;
    Motion _popping;
};

} // namespace zezuvuro
