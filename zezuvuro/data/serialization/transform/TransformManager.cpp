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

void TransformManager::checkAndApplyTransform(const Value& record)
{
    // The first versions had a dot.
    const bool isCounted = !_dataVersion.empty() && _dataVersion.find('.') == std::string::npos;
    const double age = isCounted ? double(versionNumber(_transformVersion)) - versionNumber(_dataVersion) : 1;
    _applied.clear();
    _isRecordNewer = age < 0;
    if (age <= 0)
        return;

    const int recordVersion = isCounted ? versionNumber(_dataVersion) : 0;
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
