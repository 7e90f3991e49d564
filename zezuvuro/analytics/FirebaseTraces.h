#pragma once

#include "corvex/core/Runtime.h"

#include <set>
#include <string>

namespace zezuvuro {

using namespace corvex;

/// Measures on players' devices how long things take, and counts what happens meanwhile.
class FirebaseTraces : public Object {
public:
    static constexpr Life life = Life::process;
    static Ref<FirebaseTraces> instance() { return Runtime::current().service<FirebaseTraces>(); }

    enum class When { always, firstTimeOnly };
    void add(const std::string& name, When when = When::always);
    void stop(const std::string& name);
    bool isRunning(const std::string& name) const;
    /// Does nothing when it does not run.
    void increment(const std::string& name, const std::string& counter, int by = 1);

private:
    std::set<std::string> _firstTimes; ///< Since the program began.
};

} // namespace zezuvuro
