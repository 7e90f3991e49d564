#include "zezuvuro/ui/widget/CelebrationBurst.h"

#include "corvex/ui/layout/LayoutUtil.h"
#include "zezuvuro/ui/widget/Motion.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace zezuvuro {

namespace {

constexpr double raysSeconds = 0.6;
constexpr double burstSeconds = 0.9;
constexpr double twinkleSeconds = 1.8;
constexpr double fallPerSecond = 40;
constexpr double secondsUntilGone = 7;

/// From 0 to 1, fast at first.
double easeOut(double seconds, double duration)
{
    return 1 - std::pow(1 - std::min(seconds / duration, 1.0), 3);
}

} // namespace

void CelebrationBurst::setupFromLayout(const Value& itemDescriptor)
{
    _reach = LayoutUtil::getPointValue(itemDescriptor, "confettiReach");
    const Value colors = LayoutUtil::getArrayValue(itemDescriptor, "confettiColors");
    const Value assets = LayoutUtil::getArrayValue(itemDescriptor, "confettiAssets");
    const bool hasConfetti = assets.size() > 0 && colors.size() > 0;
    for (int i = 0; hasConfetti && i < LayoutUtil::getIntValue(itemDescriptor, "confettiCount"); ++i) {
        _pieces.push_back(make<SpriteBase>(toText(assets[i % assets.size()])));
        _pieces.back()->setColor(LayoutUtil::readColor(toText(colors[i % colors.size()])));
    }
    _secondsOfConfetti = LayoutUtil::getBooleanValue(itemDescriptor, "waitsForPrize") ? secondsUntilGone : 0;
    SpriteBase::setupFromLayout(itemDescriptor);
}

void CelebrationBurst::init()
{
    SpriteBase::init();
    for (const char* id : {"rays", "glow"})
        _rays.push_back({getLayoutItem(id), getLayoutItem(id)->scaleX()});
    while (const Ref<DisplayObject> sparkle = getLayoutItem(concat({"sparkle", _sparkles.size() + 1})))
        _sparkles.push_back({sparkle, sparkle->scaleX()});
    const auto confetti = requireLayoutItem<SpriteBase>("confetti");
    for (const Ref<SpriteBase>& piece : _pieces) {
        piece->setPivotX(piece->width() / 2);
        piece->setPivotY(piece->height() / 2);
        piece->setVisible(false);
        confetti->addChild(piece);
    }
}

void CelebrationBurst::throwConfetti()
{
    _secondsOfConfetti = 0;
    onUpdateAfterChildren(0); // Else the last throw is seen for another frame.
}

void CelebrationBurst::onUpdateAfterChildren(double millis)
{
    const double seconds = std::min(millis / 1000, Motion::maxTickSeconds());
    _seconds += seconds;
    _secondsOfConfetti += seconds;
    if (_seconds < raysSeconds + 0.1)
        for (const auto& [item, scale] : _rays)
            item->setScale(scale * (0.2 + 0.8 * easeOut(_seconds, raysSeconds)));
    for (std::size_t i = 0; i < _sparkles.size(); ++i) {
        const double turn = _seconds / twinkleSeconds + 0.3 * static_cast<double>(i);
        _sparkles[i].item->setScale(_sparkles[i].scale * (0.75 + 0.35 * std::sin(2 * std::numbers::pi * turn)));
    }
    for (std::size_t i = 0; i < _pieces.size(); ++i)
        scatter(static_cast<int>(i), *_pieces[i]);
    SpriteBase::onUpdateAfterChildren(millis);
}

/// Each piece has a way of its own, and the same one every time.
void CelebrationBurst::scatter(int index, SpriteBase& piece) const
{
    piece.setVisible(_secondsOfConfetti < secondsUntilGone);
    if (!piece.visible())
        return;
    constexpr double goldenAngle = 2.4;
    const double share = std::fmod(0.755 * index, 1); // From 0 to 1, spread evenly over the pieces.
    const double out = (0.35 + 0.65 * share) * easeOut(_secondsOfConfetti, burstSeconds);
    const double falling = std::max(_secondsOfConfetti - burstSeconds * 0.6, 0.0);
    const double sway = 14 * std::sin(1.7 * falling + index);
    piece.setX(_reach.x * out * std::cos(goldenAngle * index) + sway);
    piece.setY(_reach.y * out * std::sin(goldenAngle * index) + fallPerSecond * (0.6 + 0.8 * share) * falling);
    piece.setRotation(index + (1 + share) * _secondsOfConfetti);
    piece.setScaleX(std::cos(index + (3 + 2 * share) * _secondsOfConfetti)); // It turns over.
    piece.setAlpha(std::clamp(secondsUntilGone - 1 - 2 * share - _secondsOfConfetti, 0.0, 1.0));
}

} // namespace zezuvuro
