#pragma once

#include "zezuvuro/data/serialization/gizmos/GizmoInfo.h"
#include "zezuvuro/ui/dialog/ProducerDialog.h"

namespace zezuvuro {

/// A gizmo with its card, "head.gizmoCard". For a placed one it has the buttons "returnButton", which takes it back
/// into the collection, and "infoButton" or, with enough cards, "upgradeButton", which both lead to its card.
class AbstractGizmoDialog : public ProducerDialog {
protected:
    /// Without a state it shows the first level, and binds no buttons.
    void setup(const Ref<GizmoData>& gizmoData, const Ref<GizmoInfo>& gizmoInfo);

    Ref<GizmoInfo> _gizmoInfo;

private:
    void setupUpgrade();
    void onInfoButtonPressed();
    void onReturnToCollectionPressed();
};

/// For a gizmo that waits to be fed. Layout "gizmoContraptionDialog", with "runButton" and "instantRunButton"; both buy
/// what is missing at the tap.
class GizmoContraptionDialog : public AbstractGizmoDialog {
public:
    static void open(const Ref<GizmoInfo>& gizmo);

private:
    void setupRunButtons();
    void onRunButtonPressed();
    void startGizmo();
};

/// For a gizmo that runs by itself. Layout "gizmoRepeaterDialog".
class GizmoRepeaterDialog : public AbstractGizmoDialog {
public:
    static void open(const Ref<GizmoInfo>& gizmo);
};

/// For a gizmo that is on offer, above all other dialogs. Layout "gizmoInfoDialog".
class GizmoInfoDialog : public AbstractGizmoDialog {
public:
    /// Opens nothing for an unknown id.
    static void open(std::string_view gizmoId);
};

} // namespace zezuvuro
