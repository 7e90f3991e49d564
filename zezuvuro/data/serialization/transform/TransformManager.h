#pragma once

#include "base/Value.h"

#include <span>
#include <string>
#include <vector>

namespace zezuvuro {

using namespace base;

/// One change that older saved records need. It works on the raw record, in place, since others read their parts of the
/// same record later. What it does not find in the form it expects, it leaves alone.
///
/// The record classes change with the game; what a migration does must not, so it uses none of them.
struct SaveTransform {
    std::string_view uid; ///< By which saved records know that they have had it. Never changes.
    void (*transform)(Value record);
};

/// Brings a saved record to the form of today before anybody reads it, and remembers in the record what it has had.
class TransformManager : public Object {
public:
    /// Data version "33", with all migrations of the game.
    TransformManager();
    TransformManager(std::string_view version, std::span<const SaveTransform> transforms);

    /// The record's "dataTransform"; may be absent.
    void deserialize(const Value& saved);
    Value serialize() const;

    /// Runs what the whole record has not had yet.
    void checkAndApplyTransform(const Value& record);
    /// The record comes from a newer game: it must not be saved.
    bool isRecordNewer() const { return _isRecordNewer; }
    /// Whether a migration ran in this load.
    bool hasApplied(std::string_view uid) const;

private:
    std::string _transformVersion;
    std::span<const SaveTransform> _transforms;
    std::vector<std::string> _performed;
    std::vector<std::string_view> _applied;
    std::string _dataVersion;
    bool _isRecordNewer = false;
};

} // namespace zezuvuro
