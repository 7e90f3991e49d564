#pragma once

#include "base/Callback.h"

namespace zezuvuro {

using namespace base;

class GizmoInfo;

/// Asks whether to take the gizmo off the map into the collection, and does it. `onAccept` runs first, so that the
/// dialog that asks can leave.
void offerGizmoReturn(const Ref<GizmoInfo>& gizmo, Callback<> onAccept = {});

} // namespace zezuvuro
