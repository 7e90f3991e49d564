#pragma once

#include "base/Value.h"

#include <filesystem>
#include <functional>

namespace zezuvuro {

using namespace base;

/// The packed content in a folder of its own, of which a test may change files between two starts of the game:
///
///     ServedContent content;
///     ScreenWorld world({.backend = make<InProcessBackend>(content.folder())});
///     content.change([](const ServedContent::Files& files) { … });
///     world.restart();
class ServedContent {
public:
    struct Files {
        Value settings, questChains, contests, chests; ///< In English.
    };

    ServedContent();
    ~ServedContent() { std::filesystem::remove_all(_folder); }

    std::string folder() const { return _folder.string(); }
    /// Each change starts from today's content.
    void change(const std::function<void(const Files& files)>& change) const;
    void restore() const
    {
        change([](const Files&) {});
    }

private:
    const std::filesystem::path _folder;
};

} // namespace zezuvuro
