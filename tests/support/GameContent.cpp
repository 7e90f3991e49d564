#include "tests/support/GameContent.h"

#include "base/Error.h"
#include "base/Json.h"

#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <sstream>
#include <unistd.h>

namespace zezuvuro {

namespace {

Value readJson(const std::filesystem::path& file)
{
    std::stringstream text;
    text << std::ifstream(file).rdbuf();
    return parseJson(text.str());
}

GameContent pack()
{
    const std::filesystem::path folder =
        std::filesystem::temp_directory_path() / concat({"gameContent", static_cast<int>(::getpid())});
    const std::string command = concat({PROJECT_FOLDER, "/tools/pack ", folder.string()});
    if (std::system(command.c_str()) != 0)
        throw Error("The game's content cannot be packed.");
    const GameContent content{readJson(folder / "settings-en.json"), readJson(folder / "newPlayer.json")};
    std::filesystem::remove_all(folder);
    return content;
}

} // namespace

const GameContent& GameContent::read()
{
    static const GameContent content = pack();
    return content;
}

} // namespace zezuvuro
