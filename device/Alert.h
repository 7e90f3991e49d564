#pragma once

#include "base/Callback.h"

#include <string>

namespace device {

using namespace base;

/// The system's own box with a message and one button. This class itself is a device without one.
class Alert : public Object {
public:
    struct Texts {
        std::string title, message, button;
    };

    virtual bool isSupported() const { return false; }
    virtual void show(const Texts&, Callback<> /*onClosed*/) {}
};

} // namespace device
