#pragma once

#include "base/Fields.h"

namespace zezuvuro {

using namespace base;

/// Whether the workshop is built.
class WorkshopInfo : public Object {
public:
    /// 0 or 1.
    int upgradeLevel() const { return _upgradeLevel; }
    /// Builds it and saves at once. Returns false if it is built already.
    bool upgrade();

    Value serialize() const { return writeFields(*this); }
    void deserialize(const Value& saved) { readFields(*this, saved); }

    static void eachField(auto& self, auto&& field) { field("upgradeLevel", self._upgradeLevel); }

private:
    int _upgradeLevel = 0;
};

} // namespace zezuvuro
