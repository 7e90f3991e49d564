#pragma once

#include "corvex/data/StaticData.h"

#include <vector>

namespace corvex {

/// Which bitmap font draws a font family at which sizes. Constructing the record adds it to the FontRegistry.
///
///     {"Title": {"capsOnly": true, "charMapping": {"$": "€"}, "sizeMappings": [
///         {"name": "TitleBig", "min": 30, "max": 99, "textureAsset": "fonts/fonts.png:title", "fntFile":
///         "fonts/title.fnt"}]}}
///
/// A family without a "charMapping" may be the list of its size mappings itself.
class FontData : public StaticData {
public:
    FontData(std::string key, const Value& data);

    /// Every file that the fonts need, some of them more than once.
    const std::vector<std::string>& getAllFontAssetPaths() const { return _assetPaths; }

private:
    void addSizeMapping(std::string_view family, const Value& mapping);

    std::vector<std::string> _assetPaths;
};

} // namespace corvex
