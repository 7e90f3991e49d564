#include "corvex/utils/Debugger.h"

#include "base/Doubtful.h"
#include "base/Error.h"

#include <algorithm>
#include <cstdio>

namespace corvex {

namespace {

std::vector<LogListener*>& listeners()
{
    static auto& all = *new std::vector<LogListener*>;
    return all;
}

bool isWritten(std::string_view level, const LogCaller& caller)
{
    if (!Debugger::enabled)
        return false;
    const bool isError = level == Debugger::LEVEL_ERROR;
    if (Debugger::verbosity == Debugger::VERBOSITY_ERROR && !isError)
        return false;
    if (Debugger::verbosity == Debugger::VERBOSITY_WARNING && !isError && level != Debugger::LEVEL_WARNING)
        return false;
    const auto& chosen = Debugger::specificCallers();
    return chosen.empty() || std::any_of(chosen.begin(), chosen.end(), [&caller](const auto& one) {
        return caller.object() && one.lock() == caller.object();
    });
}

} // namespace

std::string LogCaller::className() const
{
    std::string name = _object ? base::className(*_object) : _className ? _className : "";
    auto colons = name.rfind("::", name.find('<'));
    return colons == name.npos ? name : name.substr(colons + 2);
}

std::string LogLine::toString() const
{
    return concat({"[", level, "][", caller, "] ", text});
}

void Debugger::logAt(std::string_view level, LogCaller caller, std::initializer_list<TextPart> text)
{
    const bool writes = isWritten(level, caller);
    if (!writes && listeners().empty())
        return;
    const LogLine line{level, caller.className(), concat(text)};
    for (LogListener* listener : std::vector(listeners()))
        guard([&] { listener->onLog(line); });
    if (writes)
        std::fputs((withoutControls(line.toString()) + '\n').c_str(), stderr);
}

std::vector<WeakRef<Object>>& Debugger::specificCallers()
{
    static auto& callers = *new std::vector<WeakRef<Object>>;
    return callers;
}

std::string Debugger::getObjectMemoryHash(const Object* object)
{
    char text[32] = "";
    if (object)
        std::snprintf(text, sizeof text, "%p", static_cast<const void*>(object));
    return text;
}

LogListener::LogListener()
{
    listeners().push_back(this);
}

LogListener::~LogListener()
{
    std::erase(listeners(), this);
}

} // namespace corvex
