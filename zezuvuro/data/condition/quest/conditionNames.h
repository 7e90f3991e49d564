#pragma once

#include <string>
#include <string_view>

namespace zezuvuro {

// Names and icons for the things that conditions name. An id without a definition is its own name, and has no icon.

std::string nameOfItem(std::string_view itemId, bool isPlural);
/// Also for "bus_stop".
std::string nameOfWorker(std::string_view workerId);
std::string nameOfGizmo(std::string_view gizmoId);

std::string iconOfItem(std::string_view itemId);
std::string iconOfPlant(std::string_view plantId);
/// For "coins", "zizazuvi" and "guano".
std::string iconOfCurrency(std::string_view currency);
/// For a production building; "" for anything else.
std::string iconOfBuilding(std::string_view contraption);

} // namespace zezuvuro
