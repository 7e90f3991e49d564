#pragma once

#include "corvex/ui/widget/TextField.h"
#include "zezuvuro/ui/flow/NextTouch.h"
#include "zezuvuro/ui/widget/SpeechBubble.h"

namespace zezuvuro {

/// Shows a speech bubble until the next touch begins anywhere on the stage.
class TouchBubble {
public:
    void bind(Ref<SpeechBubble> bubble, NextTouch::Options options = {})
    {
        _bubble = std::move(bubble);
        _options = options;
    }
    const Ref<SpeechBubble>& bubble() const { return _bubble; }

    /// Also while it shrinks away: so the tap that closes it does not open it again.
    bool isShown() const { return _bubble->visible(); }
    /// Does nothing while it is shown.
    void show()
    {
        if (isShown())
            return;
        SpeechBubble* bubble = _bubble.get();
        const auto hide = [bubble] { bubble->hide({bubble, [bubble] { bubble->setVisible(false); }}); };
        bubble->show();
        _nextTouch.wait({bubble, hide}, _options);
    }
    /// show() with this text.
    void say(std::string_view textId, const Value& inserts = {})
    {
        if (!isShown())
            _bubble->textBox()->setTextId(textId, inserts);
        show();
    }

private:
    Ref<SpeechBubble> _bubble;
    NextTouch::Options _options;
    NextTouch _nextTouch;
};

} // namespace zezuvuro
