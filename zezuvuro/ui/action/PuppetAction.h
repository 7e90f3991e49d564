#pragma once

#include "corvex/core/action/Action.h"

namespace zezuvuro {

using namespace corvex;

/// Has the puppet that the queue's scope holds under this name play an animation, and does not wait for its end.
///
/// So far only for sequences made in code: it has no saved form, and neither loads nor places a puppet.
class PuppetAction : public Action {
public:
    PuppetAction(std::string name, std::string animation) : _name(std::move(name)), _animation(std::move(animation)) {}

    void start() override;

private:
    std::string _name;
    std::string _animation;
};

} // namespace zezuvuro
