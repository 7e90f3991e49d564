#pragma once

#include "base/Value.h"

#include <string>

namespace corvex {

using namespace base;

/// Writes the parameters of a request as its body.
class Writer : public Object {
public:
    virtual std::string writeData(const Value& params) const = 0;
};

/// The form that all servers of the game read: "a=x+y&b=1". They compute signatures from it, so every byte counts.
///
/// Keys are sorted without regard to case. Lists, records and null travel as JSON, flags as 1 and 0.
class QueryWriter : public Writer {
public:
    std::string writeData(const Value& params) const override;
};

} // namespace corvex
