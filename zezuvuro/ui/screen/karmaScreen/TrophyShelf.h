#pragma once

#include "zezuvuro/ui/widget/Motion.h"

#include <map>

namespace zezuvuro {

/// One tier's trophy on the shelf: a dark shape until it is won.
///
/// Layout "karmaTrophy". Items: "light", "count", "sparkle", "cup" with "inactive", "active" and "gleam"; optionally
/// "gleamButton".
class KarmaTrophy : public SpriteBase {
public:
    void init() override;

    int count() const { return _count; }
    void setCount(int count);
    /// Shows the new count under a spotlight, which then fades.
    void reveal(int count);

private:
    void gleam();

    int _count = 0;
    Motion _growing, _lighting, _gleaming;
};

/// A player's trophies. Items: "shadowOverlay", and a KarmaTrophy for each tier: "goldTrophy".
class TrophyShelf : public SpriteBase {
public:
    using Counts = std::map<std::string, int>;

    void fill(const Counts& counts);
    /// Dims the cabinet and reveals the trophies that were won since it was filled.
    void revealNew(const Counts& counts);

private:
    Motion _dimming;
};

} // namespace zezuvuro
