#pragma once

#include "corvex/analytics/QuentaEvent.h"

namespace corvex {

/// A failure that the makers of the game should hear of.
class QuentaErrorEvent : public QuentaEvent {
public:
    QuentaErrorEvent(std::string reason, std::string trace, std::string source, std::string subsource = "",
        std::string type = "", std::string subtype = "", std::string functionName = "", std::string url = "")
        : QuentaEvent("error")
        , _reason(std::move(reason))
        , _trace(std::move(trace))
        , _source(std::move(source))
        , _subsource(std::move(subsource))
        , _type(std::move(type))
        , _subtype(std::move(subtype))
        , _functionName(std::move(functionName))
        , _url(std::move(url))
    {
    }

protected:
    void addEventData(Value& data) override
    {
        QuentaEvent::addEventData(data);
        data.set("source", _source);
        data.set("subsource", _subsource);
        data.set("type", _type);
        data.set("subtype", _subtype);
        data.set("reason", _reason);
        data.set("url", _url);
        data.set("function", _functionName);
        data.set("trace", _trace);
    }

private:
    std::string _reason;
    std::string _trace;
    std::string _source;
    std::string _subsource;
    std::string _type;
    std::string _subtype;
    std::string _functionName;
    std::string _url;
};

} // namespace corvex
