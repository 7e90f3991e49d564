#pragma once

#include "base/Value.h"

#include <span>
#include <string>
#include <vector>

namespace zezuvuro {

using namespace base;

/// One migration of older saved records. It changes the raw record in place, since other managers read their parts of
/// it later. It skips everything that does not have the expected form.
///
/// What a migration does must never change, so it uses none of the record classes.
struct SaveTransform {
    std::string_view uid; ///< Saved in each record that it has changed, so it never changes.
    void (*transform)(Value record);
    /// The data version that came with it, which is one more than the last. Farms that began with this one or a later
    /// one never need it.
    int version;
};

/// All migrations of the game, in the order in which they run. See transforms.h.
std::span<const SaveTransform> allTransforms();

/// Runs all migrations that a saved record has not had yet, and lists them in the record. Call before reading the
/// record.
class TransformManager : public Object {
public:
    /// The data version is that of the last migration.
    explicit TransformManager(std::span<const SaveTransform> transforms = allTransforms());

    /// The record's "dataTransform"; may be absent.
    void deserialize(const Value& saved);
    Value serialize() const;

    /// `record` is the player's whole record.
    void checkAndApplyTransform(const Value& record);
    /// True if a newer version of the game wrote the record. It must then not be saved.
    bool isRecordNewer() const { return age() < 0; }
    /// True if the migration ran in this load.
    bool hasApplied(std::string_view uid) const;

private:
    /// By how many versions the record is older than the game.
    double age() const;

    std::string _transformVersion;
    std::span<const SaveTransform> _transforms;
    std::vector<std::string> _performed;
    std::vector<std::string_view> _applied;
    std::string _dataVersion;
};

} // namespace zezuvuro
