#pragma once

#include "zezuvuro/ui/flow/NextTouch.h"
#include "zezuvuro/ui/widget/SpeechBubble.h"

namespace zezuvuro {

/// Explains why something in a building's dialog cannot be used. The next touch closes it. Layout "hintBubble".
class HintBubble : public SpeechBubble {
public:
    void showAt(Point stagePoint, std::string_view textId, const Value& inserts = {});
    /// Points into the upper part of a button.
    void showOver(const DisplayObject& button, std::string_view textId, const Value& inserts = {});

private:
    NextTouch _nextTouch;
};

} // namespace zezuvuro
