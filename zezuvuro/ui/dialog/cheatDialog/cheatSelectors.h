#pragma once

#include "base/Object.h"

namespace zezuvuro {

class PlotInfo;

// The lists of the developers' cheats. Each opens a CheatSelectorDialog.
void openCheatStashSelector();
void openCheatStorageSelector();
void openCheatDecorSelector();
void openCheatWorkerSelector();
void openCheatGizmoSelector();
void openCheatVehicleSelector();
void openCheatErrorMessagesSelector();
/// The chosen plant is what the mystery seed in this plot turns into.
void openCheatMysterySeedSelector(const base::Ref<PlotInfo>& plot);

} // namespace zezuvuro
