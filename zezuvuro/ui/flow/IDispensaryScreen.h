#pragma once

namespace zezuvuro {

/// What a visit needs of the screen of the layout "dispensaryScreen".
class IDispensaryScreen {
public:
    /// Shows the dispensary of the farm on screen. A player who came from Zodav's list goes back there.
    virtual void setup(bool isFromList) = 0;

protected:
    ~IDispensaryScreen() = default;
};

} // namespace zezuvuro
