#pragma once

#include "corvex/ui/SpriteBase.h"

#include <optional>

namespace zezuvuro {

using namespace corvex;

/// Covers the room behind the open seed shelf. Seeds are dropped on it, and a tap of one finger dispatches "triggered".
class ActionBlocker : public SpriteBase {
public:
    void init() override;

private:
    void onTouch(Event& event);

    std::optional<int> _touchId;
};

} // namespace zezuvuro
