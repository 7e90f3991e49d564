#pragma once

#include "base/Value.h"

#include <filesystem>
#include <string>
#include <string_view>

namespace backend {

/// What games download, as tools/pack put it into one folder. It is read anew for each request, so that a change shows
/// at the next start of the game.
class Content {
public:
    explicit Content(std::string folder);

    /// The settings reply in that language, or else in English. It lists only the pictures of one quality: "sd", or
    /// else "hd". `address` is where the files are found.
    /// The members of `more` are added to the reply.
    std::string settings(std::string_view language, std::string_view quality, std::string_view address,
        double nowMillis, const base::Value& more) const;
    /// What someone has who plays for the first time.
    std::string newPlayer() const;
    /// What is in the chests, as JSON.
    std::string chests() const;
    /// What exists in the game, as records by kind and key.
    base::Value definitions() const;
    /// The chains of limited time and their calendar, as JSON; null if there are none.
    std::string questChains() const { return jsonOrNull("questChains.json"); }
    /// The news of the day, as JSON; null if there are none.
    std::string news() const { return jsonOrNull("news.json"); }
    /// The calendar of the karma contests, as JSON; null if there are none.
    std::string contests() const { return jsonOrNull("contests.json"); }
    /// What class Rules reads, as JSON.
    std::string socialRules() const { return jsonOrNull("socialRules.json"); }
    /// Zodav's farm as a saved record; null if he has none.
    std::string zodav() const { return jsonOrNull("zodav.json"); }
    /// The store's promotions and their calendar, as JSON; null if there are none.
    std::string promotions() const { return jsonOrNull("promotions.json"); }
    /// Another one after each change, also if only the time has changed: then games fetch the file once more. A
    /// checksum would have each start read all files, which takes seconds on a turning disk.
    static std::string versionOf(const std::filesystem::directory_entry& file);
    /// Where "assets/map/farm.json" lies, if it is there. Throws for what is no asset. May be called on any thread.
    std::string assetFile(std::string_view path) const;

private:
    std::string settingsFile(std::string_view language) const;
    std::string jsonOrNull(std::string_view name) const;
    /// The files with their sizes and versions, as JSON.
    std::string listAssets(std::string_view pictureFolder) const;

    std::string _folder;
};

} // namespace backend
