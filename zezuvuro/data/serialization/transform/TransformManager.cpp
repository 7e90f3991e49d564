/*
 * Brings a raw saved record up to the newest data version. deserialize() restores the stored
 * version and the uids of the migrations already run, checkAndApplyTransform() runs the table's
 * remaining rows, and serialize() writes both back. hasApplied() knows only the latest
 * checkAndApplyTransform(), which clears _applied at its start.
 */
#include "zezuvuro/data/serialization/transform/TransformManager.h"

#include "base/Convert.h"
#include "base/Text.h"
#include "zezuvuro/core/save/SaveManager.h"

#include <algorithm>

namespace zezuvuro {

namespace {

int versionNumber(std::string_view version)
{
    return toInt32(textToNumber(version));
}

/// 0 for a record of the first versions, which had a dot.
int countedVersion(std::string_view version)
{
    return version.empty() || version.find('.') != version.npos ? 0 : versionNumber(version);
}

} // namespace

TransformManager::TransformManager(std::span<const SaveTransform> transforms)
    : _transformVersion(concat({transforms.back().version})), _transforms(transforms)
{
}

void TransformManager::deserialize(const Value& saved)
{
    _performed.clear();
    _dataVersion.clear();
    if (!saved.isRecord())
        return;
    readValue(saved["performed"], _performed);
    _dataVersion = toText(saved["version"]);
}

Value TransformManager::serialize() const
{
    return Value::record(
        {{"performed", toValue(_performed)}, {"version", _dataVersion.empty() ? Value(nullptr) : Value(_dataVersion)}});
}

// Subtracts as double, so that no two ints can overflow.
double TransformManager::age() const
{
    return double(versionNumber(_transformVersion)) - countedVersion(_dataVersion);
}

void TransformManager::checkAndApplyTransform(const Value& record)
{
    _applied.clear();
    if (age() <= 0)
        return;

    // Taken before _dataVersion is overwritten, or every row would look old. A dotted or empty
    // version counts as 0, so rows of version 33 all run unless _performed lists them.
    const int recordVersion = countedVersion(_dataVersion);
    _dataVersion = _transformVersion;
    for (const SaveTransform& transform : _transforms) {
        if (transform.version <= recordVersion || std::ranges::find(_performed, transform.uid) != _performed.end())
            continue;
        _performed.emplace_back(transform.uid);
        _applied.push_back(transform.uid);
        transform.transform(record);
    }
    if (!_applied.empty())
        flagForSave();
}

bool TransformManager::hasApplied(std::string_view uid) const
{
    return std::ranges::find(_applied, uid) != _applied.end();
}

} // namespace zezuvuro
