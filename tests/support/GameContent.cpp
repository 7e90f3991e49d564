#include "tests/support/GameContent.h"

#include "base/Json.h"
#include "device/Folder.h"
#include "tests/support/ProjectFiles.h"

namespace zezuvuro {

const GameContent& GameContent::read()
{
    const auto readJson = [](const char* name) { return parseJson(device::readFile(packedContent() + name)); };
    static const GameContent content{readJson("/settings-en.json"), readJson("/newPlayer.json")};
    return content;
}

} // namespace zezuvuro
