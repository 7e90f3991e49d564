#pragma once

#include "corvex/ui/SpriteBase.h"

#include <vector>

namespace zezuvuro {

using namespace corvex;

/// The light behind something to celebrate. When it comes into view its rays open, and confetti bursts out of the
/// middle and flutters down; its sparkles go on twinkling.
///
/// Items: "rays", "glow", "confetti", and "sparkle1", "sparkle2", … as many as there are.
/// Keys: "confettiColors", "confettiAssets", "confettiCount", "confettiReach" (the half axes of the burst), and
/// "waitsForPrize" where the first confetti comes only with throwConfetti().
class CelebrationBurst : public SpriteBase {
public:
    void setupFromLayout(const Value& itemDescriptor) override;
    void init() override;
    void onUpdateAfterChildren(double millis) override;

    /// Also again and again.
    void throwConfetti();

private:
    /// Something that changes its size, with the size from the layout.
    struct Light {
        Ref<DisplayObject> item;
        double scale;
    };
    void scatter(int index, SpriteBase& piece) const;

    Point _reach;
    std::vector<Light> _rays;
    std::vector<Light> _sparkles;
    std::vector<Ref<SpriteBase>> _pieces;
    double _seconds = 0; // Since it came into view.
    double _secondsOfConfetti = 0;
};

} // namespace zezuvuro
