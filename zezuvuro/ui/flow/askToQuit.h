#pragma once

namespace zezuvuro {

/// Tutorials rest while the player thinks about it. `message` is the id of the question's text.
void askToQuit(const char* message = "QUIT_GAME_CONTENT");

} // namespace zezuvuro
