#pragma once

#include "corvex/Engine.h"

namespace zezuvuro {

using namespace corvex;

/// The leaves of the loading curtain where the stage leaves room in the window: beside it, or above and below. Lies in
/// the display's overlay.
class WindowMargins : public Container {
public:
    /// For the present sizes of the window and the stage in it.
    void fit();

protected:
    void onConstruct() override;

private:
    Ref<Texture> _leaves;
};

} // namespace zezuvuro
