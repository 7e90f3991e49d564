#include "corvex/ui/nativeDisplay/StatsPanel.h"

#include "corvex/core/assets/AssetManager.h"

#include "base/Text.h"

namespace corvex {

std::string StatsPanel::text() const
{
    const Ref<AssetManager> assets = AssetManager::instance();
    return concat({StatisticsPanel::text(), "\nTEX: ", assets->atlasCount(), "\nPUP: ", assets->puppetCount()});
}

} // namespace corvex
