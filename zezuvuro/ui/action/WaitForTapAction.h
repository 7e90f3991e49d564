#pragma once

#include "corvex/core/action/Action.h"

namespace stage {
class DisplayObject;
}

namespace zezuvuro {

using namespace corvex;

/// Waits until a finger is lifted from the object that the queue's scope has under this name.
///
/// So far only for sequences made in code: it has no saved form, and keeps nobody from touching other things.
class WaitForTapAction : public Action {
public:
    explicit WaitForTapAction(std::string name) : _name(std::move(name)) {}

    void start() override;
    void pause() override;

private:
    void onTouch(Event& event);
    void stopListening();

    std::string _name;
    WeakRef<stage::DisplayObject> _target; // Looked up at the first start.
};

} // namespace zezuvuro
