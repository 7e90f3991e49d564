#pragma once

#include "corvex/ui/SpriteBase.h"
#include "zezuvuro/ui/flow/NextTouch.h"

namespace zezuvuro {

using namespace corvex;

class SpeechBubble;

/// The speech bubble of something that explains itself when it is tapped. The next touch anywhere closes it, and that
/// touch does not open it again. The bubble is built when it is first needed; the owner own()s this object.
class TapBubble : public Object {
public:
    /// `settings` are those of SpeechBubble::setupSpeechBubble(), and "layout" if it is not "speechBubbleTile".
    void show(const Ref<SpriteBase>& parent, const Value& settings, const Value& inserts = {});
    void hide();

protected:
    void onDispose() override;

private:
    void onClosingTouchBegan();
    void onStageTouch(Event& event);

    Ref<SpeechBubble> _bubble;
    NextTouch _nextTouch;
    bool _isClosingTouchDown = false;
};

} // namespace zezuvuro
