#pragma once

#include "corvex/ui/SpriteBase.h"
#include "zezuvuro/ui/flow/NextTouch.h"
#include "zezuvuro/ui/widget/Motion.h"

namespace zezuvuro {

using namespace corvex;

class ContraptionInfo;
class PuppetView;

/// The raccoon under the stairs, who works like a production building: he is sent off with goods, comes back with a
/// find, and rests. On a friend's farm he only shows. While he is locked, RaccoonQuestCharacter drives his puppet.
///
/// Items: the PuppetView "puppetContainer", the button "tapArea", "readySpeechBubble"; "speechBubble" while he rests
/// and "ceilingSpeechBubble" while he is away, each with "timer" and "speedUpButton". Key: "rewardPos".
class Raccoon : public SpriteBase {
public:
    void setupFromLayout(const Value& itemDescriptor) override;
    void init() override;

    const Ref<PuppetView>& puppet() const { return _puppet; }
    /// Until his job chain has brought him onto the farm.
    bool isLocked() const;
    /// None while he cannot be touched.
    void showBubbles();

    void onUpdateAfterChildren(double millis) override;

private:
    /// One of the speech bubbles with a timer.
    struct Bubble {
        void show(double delay = 0);
        void hide();

        Ref<SpriteBase> sprite;
        Motion pop;
        bool isShown = false;
    };

    void bindBubble(Bubble& bubble, std::string_view id);
    void listenToRecord();
    void showState();
    void onProductionStarted();
    void onWaitEnded();
    void onClick();
    void collect();
    void offerSpeedUp();

    Ref<ContraptionInfo> _record; // Null on a farm that has none.
    Ref<PuppetView> _puppet;
    Point _rewardPos;
    Bubble _restBubble;
    Bubble _awayBubble;
    NextTouch _nextTouch;
    int _shownSeconds = -1;
};

} // namespace zezuvuro
