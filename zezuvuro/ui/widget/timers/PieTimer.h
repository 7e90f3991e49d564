#pragma once

#include "corvex/ui/SpriteBase.h"

namespace zezuvuro {

using namespace corvex;

/// A pie that fills clockwise in steps of 6 degrees. Layout "pieTimer".
///
/// Child: "timerFill", at the middle of the pie. Layout keys: "slice6DegreeAsset" and "slice90DegreeAsset", pictures
/// whose lower left corner is the middle; optionally "sliceColor".
class PieTimer : public SpriteBase {
public:
    void getRequiredProps(std::vector<std::string>& requiredProps) const override;
    void setupFromLayout(const Value& itemDescriptor) override;
    void init() override;

    /// From 0 to 1.
    void setProgress(double progress);
    void setProgressFromTime(double seconds, double maxSeconds) { setProgress(seconds / maxSeconds); }
    void show(bool animate);
    void hide(bool animate);

protected:
    void onDispose() override;

private:
    Ref<SpriteBase> addSlice(const std::string& asset, int degrees);
    void scaleTo(double scale, double seconds, std::string_view easing, Callback<> onEnd = {});
    void stopTween();

    Ref<SpriteBase> _timerFill;
    std::string _slice6DegreeAsset;
    std::string _slice90DegreeAsset;
    Color _sliceColor = white;
    int _shownDegrees = 0;
    double _scaleTarget = 1;
    Ref<Animatable> _tween;
};

} // namespace zezuvuro
