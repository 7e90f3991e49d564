#pragma once

#include "corvex/ui/widget/TextField.h"

namespace zezuvuro {

using namespace corvex;

/// A star with a player's level on it. Layout "levelDisplay"; child "levelLabel".
class LevelDisplay : public SpriteBase {
public:
    void init() override
    {
        SpriteBase::init();
        _levelLabel = requireLayoutItem<TextField>("levelLabel");
    }

    const std::string& text() const { return _levelLabel->text(); }
    void setText(const std::string& text) { _levelLabel->setText(text); }

private:
    Ref<TextField> _levelLabel;
};

} // namespace zezuvuro
