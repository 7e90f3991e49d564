#pragma once

#include "corvex/ui/SpriteBase.h"
#include "zezuvuro/ui/screen/growOpScreen/growRoom.h"
#include "zezuvuro/ui/widget/Motion.h"

namespace zezuvuro {

using namespace corvex;

/// How far a plant's tending has come, as a bar with a face. A full one flashes.
///
/// Items: "progressBar", "innerGlow", "glow", and "smiley" with the AwardIcon "face". Keys: those of Smileys.
class HappinessBar : public SpriteBase {
public:
    void setupFromLayout(const Value& itemDescriptor) override;
    void init() override;

    /// With `animate`, reaching the target is celebrated.
    void setHappiness(int level, int maxLevel, bool animate);
    /// What a dragged tool would bring.
    void showPotentialHappiness(int level, int maxLevel);
    /// Fades. Does nothing if it is that way already.
    void setShown(bool isShown);

private:
    void celebrate();

    Smileys _smileys;
    std::string _face;
    Motion _fade, _innerFlash, _flash, _bounce;
    bool _isShown = false;
    bool _isFull = false;
};

} // namespace zezuvuro
