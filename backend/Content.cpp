#include "backend/Content.h"

#include "base/Json.h"
#include "device/Folder.h"

#include <algorithm>
#include <chrono>
#include <cmath>
#include <map>

namespace backend {

namespace fs = std::filesystem;
using base::Value;

namespace {

constexpr double dayMillis = 24 * 60 * 60 * 1000.0;

struct PictureSet {
    std::string_view quality;
    std::string_view folder;
};
constexpr PictureSet pictureSets[] = {{"hd", "assets/textures/mobile/"}, {"sd", "assets/textures/mobileSD/"}};

bool isOfAnotherSet(std::string_view path, std::string_view folder)
{
    return std::ranges::any_of(
        pictureSets, [&](const PictureSet& set) { return set.folder != folder && path.starts_with(set.folder); });
}

} // namespace

Content::Content(std::string folder) : _folder(std::move(folder))
{
    listAssets(pictureSets[0].folder); // Throws at once when it is the wrong folder.
}

std::string Content::settings(std::string_view language, std::string_view quality, std::string_view address,
    double nowMillis, const Value& more) const
{
    const PictureSet& pictures = pictureSets[quality == pictureSets[1].quality];
    std::string packed = device::readFile(settingsFile(language));

    const double midnight = std::floor(nowMillis / dayMillis) * dayMillis;
    Value members = Value::record({{"serverTime", nowMillis}, {"contentQuality", pictures.quality},
        {"zodavRolloverTime", midnight + dayMillis}, {"mailListRolloverTime", midnight + dayMillis},
        {"friendRolloverTime", midnight}, {"assetBaseUrl", address}});
    for (const auto& [key, value] : more.entries())
        members.set(key, value);
    std::string changing = base::toJson(members);
    changing.back() = ',';
    changing += "\"assets\":" + listAssets(pictures.folder) + ",";
    return changing + packed.substr(packed.find('{') + 1);
}

/// Looks for the name among those that are there: a language from outside is no part of a path.
std::string Content::settingsFile(std::string_view language) const
{
    const std::string wanted = base::concat({"settings-", language, ".json"});
    for (const fs::directory_entry& entry : fs::directory_iterator(_folder))
        if (entry.path().filename() == wanted)
            return entry.path();
    return _folder + "/settings-en.json";
}

std::string Content::newPlayer() const
{
    return device::readFile(_folder + "/newPlayer.json");
}

std::string Content::chests() const
{
    return device::readFile(_folder + "/chests.json");
}

std::string Content::jsonOrNull(std::string_view name) const
{
    const std::string file = device::filePath(_folder, name);
    return fs::exists(file) ? device::readFile(file) : "null";
}

Value Content::definitions() const
{
    return base::parseJson(device::readFile(_folder + "/settings-en.json"))["staticData"];
}

std::string Content::assetFile(std::string_view path) const
{
    if (!path.starts_with("assets/"))
        throw base::Error("There is no file \"", path, "\".");
    return device::filePath(_folder, path);
}

std::string Content::listAssets(std::string_view pictureFolder) const
{
    Value list = Value::list();
    const fs::path assets = fs::path(_folder) / "assets";
    std::map<std::string, fs::directory_entry> files;
    for (const fs::directory_entry& entry :
        fs::recursive_directory_iterator(assets / "", fs::directory_options::follow_directory_symlink))
        if (entry.is_regular_file() && entry.path().extension() != ".md")
            files[entry.path().lexically_relative(_folder).string()] = entry;
    for (const auto& [path, entry] : files)
        if (!isOfAnotherSet(path, pictureFolder))
            list.push(Value::record(
                {{"path", path}, {"size", static_cast<double>(entry.file_size())}, {"checksum", versionOf(entry)}}));
    return base::toJson(list);
}

std::string Content::versionOf(const fs::directory_entry& file)
{
    return base::concat({file.file_size(), "-", file.last_write_time().time_since_epoch().count()});
}

} // namespace backend
