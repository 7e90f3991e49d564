#pragma once

#include "corvex/core/assets/cache/ICacher.h"

namespace corvex {

/// Keeps nothing on the device: files are loaded from the server each time.
class DisabledCacher final : public ICacher {
public:
    void setCatalog(const Ref<CacheCatalog>& catalog) override { _catalog = catalog; }
    double cache(const std::vector<CacheItem>& items, CacheCallbacks callbacks) override;
    double getNewCacheItemSize(const std::vector<CacheItem>& items) const override;
    void uncache(const std::vector<CacheItem>& items) override;
    void clear() override {}

private:
    Ref<CacheCatalog> _catalog;
};

} // namespace corvex
