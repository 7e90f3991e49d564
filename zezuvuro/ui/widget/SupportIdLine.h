#pragma once

#include "corvex/ui/widget/TextField.h"

namespace zezuvuro {

using namespace corvex;

/// Shows the id that support asks for. A touch copies it, which the line confirms for a moment. Hidden while the id is
/// unknown.
class SupportIdLine : public Object {
public:
    static constexpr double confirmationMillis = 3000;

    /// The box takes the touches. It may be larger than the text.
    SupportIdLine(Ref<TextField> text, Ref<DisplayObject> hitBox) : _text(std::move(text)), _hitBox(std::move(hitBox))
    {
    }

protected:
    void onConstruct() override;

private:
    void showId();
    void onTouch(Event& event);

    Ref<TextField> _text;
    Ref<DisplayObject> _hitBox;
    std::string _id;
    bool _isConfirming = false;
};

} // namespace zezuvuro
