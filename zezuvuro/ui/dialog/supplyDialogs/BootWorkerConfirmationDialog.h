#pragma once

#include "zezuvuro/ui/dialog/Dialog.h"

namespace zezuvuro {

struct WorkerData;

/// Asks whether a worker should leave the farm for good. The opener sends them away.
///
/// Layout "bootWorkerConfirmationDialog", with the WorkerSprite "roadWindow.characterImage".
class BootWorkerConfirmationDialog : public Dialog {
public:
    struct Request {
        Ref<WorkerData> worker;
        Callback<> onConfirm;
        Callback<> onCancel = {};
    };
    static void open(Request request);

private:
    void setCharacter(const Ref<WorkerData>& worker);
};

} // namespace zezuvuro
