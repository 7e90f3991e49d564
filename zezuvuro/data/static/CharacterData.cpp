#include "zezuvuro/data/static/CharacterData.h"

namespace zezuvuro {

std::vector<std::string> CharacterData::getRegularCharacterKeys()
{
    std::vector<std::string> keys;
    for (const Ref<CharacterData>& character : allDefinitions<CharacterData>())
        if (character->key() != "zodav" && character->key() != "voriz")
            keys.push_back(character->key());
    return keys;
}

} // namespace zezuvuro
