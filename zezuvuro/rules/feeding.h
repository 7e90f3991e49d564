#pragma once

#include "zezuvuro/data/static/InputResourceData.h"

#include <vector>

namespace zezuvuro {

class GizmoInfo;
class WorkerInfo;

// One run of a gizmo or slacker that is fed. The player must have the inputs. Who is not hungry takes nothing.

bool isHungry(const Ref<GizmoInfo>& gizmo);
void feed(const Ref<GizmoInfo>& gizmo);
bool isHungry(const Ref<WorkerInfo>& slacker);
void feed(const Ref<WorkerInfo>& slacker, const std::vector<InputResourceData>& inputs);
/// What a slacker wants for the next run. What is left to chance is another draw at each call.
std::vector<InputResourceData> drawInputs(const WorkerInfo& slacker);

} // namespace zezuvuro
