#pragma once

#include "base/Object.h"
#include "base/Text.h"

#include <vector>

namespace corvex {

using namespace base;

/// Who writes a line: an object (`this`), or in static code the name of the class.
class LogCaller {
public:
    LogCaller(const Object* object) : _object(object) {}
    template <class T> LogCaller(const Ref<T>& object) : _object(object.get()) {}
    LogCaller(const char* className) : _className(className) {}

    const Object* object() const { return _object; }
    /// Without its namespace.
    std::string className() const;

private:
    const Object* _object = nullptr;
    const char* _className = nullptr;
};

struct LogLine {
    std::string_view level;
    std::string caller;
    std::string text;

    /// "[WARNING][NativeUtils] Rating unsupported"
    std::string toString() const;
};

/// The one log: Debugger::logWarning(this, "Vehicle ", id, " has no picture.");
class Debugger {
public:
    static constexpr std::string_view LEVEL_INFO = "INFO";
    static constexpr std::string_view LEVEL_WARNING = "WARNING"; ///< Something went wrong and was handled.
    static constexpr std::string_view LEVEL_ERROR = "ERROR";
    static constexpr int VERBOSITY_ERROR = 0;
    static constexpr int VERBOSITY_WARNING = 1;
    static constexpr int VERBOSITY_ALL = 2;

    template <class... Parts> static void log(LogCaller caller, const Parts&... text)
    {
        logAt(LEVEL_INFO, caller, {text...});
    }
    template <class... Parts> static void logWarning(LogCaller caller, const Parts&... text)
    {
        logAt(LEVEL_WARNING, caller, {text...});
    }
    template <class... Parts> static void logError(LogCaller caller, const Parts&... text)
    {
        logAt(LEVEL_ERROR, caller, {text...});
    }
    static void logAt(std::string_view level, LogCaller caller, std::initializer_list<TextPart> text);

    /// Distinguishes this object from others of its class in the log; may be empty.
    static std::string getObjectMemoryHash(const Object* object);

    // What is written. Listeners get every line.
    static inline bool enabled = true;
    static inline int verbosity = VERBOSITY_ALL;
    static std::vector<WeakRef<Object>>& specificCallers(); ///< If there are any: only their lines.
};

/// Gets every line of the log for as long as it exists, before the log's own switches are asked.
class LogListener {
public:
    LogListener();
    virtual ~LogListener();
    LogListener(const LogListener&) = delete;
    virtual void onLog(const LogLine& line) = 0;
};

} // namespace corvex
