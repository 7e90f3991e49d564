#include "zezuvuro/data/static/withRarity.h"

#include "corvex/utils/Localization.h"

namespace zezuvuro {

using namespace corvex;

std::string withRarity(std::string_view rarity, std::string_view kindId)
{
    return Localization::parse("KIND_OF_RARITY", {{"rarity", rarity}, {"kind", Localization::translate(kindId)}});
}

} // namespace zezuvuro
