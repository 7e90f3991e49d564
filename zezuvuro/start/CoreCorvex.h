#pragma once

#include "corvex/Corvex.h"

namespace corvex {
class NativeConsole;
}

namespace zezuvuro {

using namespace corvex;

/// Players learn of a failure that nobody took care of, and get out of it; developers see what it was.
class CoreCorvex : public Corvex {
protected:
    void onUncaughtError(const Error& error) override;

private:
    void showConsole(const Error& error);

    Ref<NativeConsole> _console;
    bool _isReporting = false;
};

} // namespace zezuvuro
