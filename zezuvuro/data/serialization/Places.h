#pragma once

namespace zezuvuro {

// Floors and product slots are counted in two ways, each with a type of its own. Saved records, events and texts carry
// plain numbers.

/// A floor of the grow room by its place in the player's list, from 0. Plots, lights and pumps count like this.
struct FloorIndex {
    explicit constexpr FloorIndex(int i) : value(i) {}
    int value;
    bool operator==(const FloorIndex&) const = default;
};

/// The same floor by its number, from 1. Generators and plot purchases count like this.
struct FloorNumber {
    explicit constexpr FloorNumber(int n) : value(n) {}
    explicit constexpr FloorNumber(FloorIndex index) : value(index.value + 1) {}
    constexpr FloorIndex index() const { return FloorIndex(value - 1); }
    int value;
    bool operator==(const FloorNumber&) const = default;
};

/// In the grow room's strip, the stairs and the generator come before the first plot.
constexpr int PLOT_PANEL_START_INDEX = 2;

/// A product of a production building, from 0.
struct SlotId {
    explicit constexpr SlotId(int i) : value(i) {}
    int value;
    bool operator==(const SlotId&) const = default;
};

/// The same product's place in the building's list of slots. Place 0 is that of level 0, which makes nothing.
struct SlotPosition {
    explicit constexpr SlotPosition(int p) : value(p) {}
    explicit constexpr SlotPosition(SlotId slot) : value(slot.value + 1) {}
    constexpr SlotId id() const { return SlotId(value - 1); }
    int value;
    bool operator==(const SlotPosition&) const = default;
};

} // namespace zezuvuro
