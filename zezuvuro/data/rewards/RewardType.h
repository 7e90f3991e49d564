#pragma once

#include "base/Name.h"

#include <algorithm>
#include <concepts>
#include <string_view>
#include <type_traits>

namespace zezuvuro {

struct RewardKind;

/// What kind of thing a reward or a cost is, by the word that content and saved data use for it. A misspelt word does
/// not compile:
///
///     if (award.type() == "card")
///
/// What each kind is and does stands in its row in rewardKinds.cpp.
class RewardType {
public:
    static constexpr std::string_view words[] = {"currency", "guano", "mysterySeed", "experience", "stash", "storage",
        "card", "gizmo", "decoration", "slacker", "worker", "initialWorker", "raccoonContraption", "vehicle",
        "potUpgrade", "trophy", "mysteryBox", "gachaChest", "SpeedUp", "EmeraldPot"};

    /// "", for a thing that is unknown.
    constexpr RewardType() = default;
    template <std::size_t size> consteval RewardType(const char (&word)[size]) : _word(checked(word)) {}
    /// A word from data. One that no kind has is kept as it is.
    template <std::convertible_to<std::string_view> Text>
        requires(!std::is_array_v<Text>)
    RewardType(const Text& word) : _word(base::Name(std::string_view(word)).text())
    {
    }

    constexpr std::string_view word() const { return _word; }
    constexpr operator std::string_view() const { return _word; }
    constexpr bool empty() const { return _word.empty(); }

    /// The kind's row.
    const RewardKind* operator->() const;

    friend constexpr auto operator<=>(RewardType, RewardType) = default;

private:
    static consteval std::string_view checked(std::string_view word)
    {
        if (word.empty())
            return {};
        const std::string_view* known = std::ranges::find(words, word);
        return known == std::end(words) ? throw "There is no such kind of reward." : *known;
    }

    std::string_view _word;
};

} // namespace zezuvuro
