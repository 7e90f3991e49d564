#pragma once

#include "zezuvuro/data/static/InputResourceData.h"
#include "zezuvuro/data/static/IUnlockData.h"

#include <optional>

namespace zezuvuro {

/// A piece of land that the player can buy, with what stands on it. Segment "0" is there from the start.
struct LandSegmentData : IUnlockData {
    struct Area {
        explicit Area(const Value& fourNumbers);
        int row;
        int column;
        int rows;
        int columns;
    };
    struct Item : DataReader {
        using DataReader::DataReader;
        std::string staticDataKey = textOrThrow("staticDataKey");
        int row = intOrThrow("row");
        int column = intOrThrow("column");
    };
    struct Cell {
        int row;
        int column;
    };

    LandSegmentData(std::string key, const Value& data) : IUnlockData(std::move(key), data, "LandIcon") {}

    const std::string name = textOrThrow("name");
    // Up to three prices, all to be paid: "coins", "zizazuvi" or a material. "" and 0 for none.
    const std::string unlockCurrency1 = textOr("unlockCurrency1", "");
    const int unlockCost1 = intOr("unlockCost1", 0);
    const std::string unlockCurrency2 = textOr("unlockCurrency2", "");
    const int unlockCost2 = intOr("unlockCost2", 0);
    const std::string unlockCurrency3 = textOr("unlockCurrency3", "");
    const int unlockCost3 = intOr("unlockCost3", 0);
    /// Keys of segments that must be owned first.
    const std::vector<std::string> unlockLandSegments = listOf<std::string>("unlockLandSegments");
    const std::vector<Area> coordinates = listOf<Area>("coords");
    const std::vector<Item> mapItems = listOf<Item>("items");
    /// Where the sign stands that offers the land.
    const std::optional<Cell> unlockLandSignCoords = readCell(textOr("unlockSignCoords", ""));

    /// All that is to be paid, with each currency once. An item that was withdrawn is left out.
    std::vector<InputResourceData> prices() const;

    std::string translatedUnlockName() const override { return translated({"LAND_", toUpperCase(name), "_NAME"}); }

    static Ref<LandSegmentData> getLandSegment(std::string_view id) { return findDefinition<LandSegmentData>(id); }

private:
    static std::optional<Cell> readCell(const std::string& rowAndColumn);
};

} // namespace zezuvuro
