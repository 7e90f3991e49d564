#pragma once

#include "zezuvuro/ui/dialog/supplyDialogs/AbstractSupplyDialog.h"

namespace zezuvuro {

/// Layout "contraptionSupplyDialog", with the picture "head.contraptionIcon".
class ContraptionSupplyDialog : public AbstractSupplyDialog {
public:
    static void open(const Ref<ContraptionInfo>& contraption);

private:
    void setContraption(const Ref<ContraptionInfo>& contraption);
};

/// Layout "gizmoSupplyDialog", with "head.gizmoIcon" and "head.progressTimer". Its "removeButton" returns the gizmo to
/// the collection.
class GizmoSupplyDialog : public AbstractSupplyDialog {
public:
    static void open(const Ref<GizmoInfo>& gizmo);

private:
    void setGizmo(const Ref<GizmoInfo>& gizmo);
    void onRemoveButtonPressed();

    Ref<GizmoInfo> _gizmo;
};

/// Layout "workerSupplyDialog", with "head.worker", "head.starContainer" and "head.progressTimer". Its
/// "removeButton" sends the slacker away for good.
class WorkerSupplyDialog : public AbstractSupplyDialog {
public:
    static void open(const Ref<WorkerInfo>& worker);

private:
    void setWorker(const Ref<WorkerInfo>& worker);
    void onRemoveButtonPressed();

    Ref<WorkerInfo> _worker;
};

} // namespace zezuvuro
