#pragma once

#include "corvex/ui/SpriteBase.h"

namespace stage {
class Image;
}

namespace zezuvuro {

using namespace corvex;

struct PlantData;
struct RewardPlace;
class WaitingReward;

/// A picked bud. It pops off the plant, bounces on the floor, and turns into the two rewards that it stands for, which
/// fly to the HUD. Where many lie, some wait, so that all numbers can be read. It only shows: launch it just before the
/// unit is credited, so that the counters wait for it.
class HarvestedBud : public SpriteBase {
public:
    /// Takes picture, place and size from `bud`, a part of the plant. If that has no picture, shows the plant's icon.
    static void launch(const Ref<DisplayObject>& bud, const PlantData& plant);

    void onUpdateAfterChildren(double millis) override;

private:
    void setup(const Ref<DisplayObject>& bud, const PlantData& plant);
    double heightAt(double seconds) const;
    void showFlight();
    void showRewards();

    Ref<Image> _picture;
    Ref<SpriteBase> _flash;
    Ref<WaitingReward> _xpReward;
    Ref<WaitingReward> _budReward;
    double _pictureScale = 1;
    Point _start;
    double _distance = 0;
    double _peak = 0;
    double _floorLevel = 0;
    double _spin = 0;
    double _seconds = 0;
    Ref<RewardPlace> _place; // Where its rewards are shown.
    double _secondsInPlace = 0;
    double _numbersWidth = 0;
};

} // namespace zezuvuro
