#include "zezuvuro/ui/flow/restartAfterSaving.h"

#include "device/Device.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/ui/flow/ScreenBlock.h"

namespace zezuvuro {

namespace {

constexpr double maxWaitMillis = 4000;

/// Ends with the restart, whatever caused it: a late answer then restarts nothing.
class PendingRestart : public Object {
public:
    static constexpr Life life = Life::untilAnyRestart;

    void start()
    {
        own(blockScreen());
        own(Runtime::current().device().timers->after(maxWaitMillis, method<&PendingRestart::restart>(this)));
        SaveManager::instance()->saveThen(method<&PendingRestart::restart>(this));
    }

private:
    void restart()
    {
        if (isDisposed())
            return;
        dispose();
        CoreEngine::requestRestart();
    }
};

} // namespace

void restartAfterSaving()
{
    Runtime::current().service<PendingRestart>()->start();
}

} // namespace zezuvuro
