#pragma once

#include <map>
#include <set>
#include <string>
#include <string_view>

/// The classes of screens and dialogs that the game registers, as its sources name them.
std::set<std::string> registeredScreens();

/// Those that were opened according to this part of the game's log.
std::set<std::string> screensIn(std::string_view log);

/// The file in which ./play-through keeps the names of those that it has opened, one in each line.
constexpr const char* screensOfPlayThrough = "playthrough/screens.txt";

/// Screens that a lone player on a desktop does not come to without money, each with the test that opens it.
extern const std::map<std::string, std::string> screensOfOtherTests;
