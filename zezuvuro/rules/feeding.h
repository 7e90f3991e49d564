#pragma once

#include "zezuvuro/data/static/InputResourceData.h"

#include <vector>

namespace zezuvuro {

class GizmoInfo;
class WorkerInfo;

// One run of a gizmo or slacker that is fed. The player must have the inputs.

void feed(GizmoInfo& gizmo);
void feed(WorkerInfo& slacker, const std::vector<InputResourceData>& inputs);
/// What a slacker wants for the next run. What is left to chance is another draw at each call.
std::vector<InputResourceData> drawInputs(const WorkerInfo& slacker);

} // namespace zezuvuro
