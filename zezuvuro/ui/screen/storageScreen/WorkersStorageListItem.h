#pragma once

#include "zezuvuro/ui/screen/stashScreen/StorageListItem.h"

namespace zezuvuro {

class WorkerInfo;

/// The row of a stored worker, who can be put to use or sent away.
///
/// Layout "workersStorageListItem", with "useButton" and "bonusValueContainer.bonusExperienceText".
class WorkersStorageListItem : public StorageListItem {
public:
    void init() override;
    void setWorker(const Ref<WorkerInfo>& worker);

protected:
    void onTrashClick() override;

private:
    void onUseClick();

    Ref<WorkerInfo> _worker;
};

} // namespace zezuvuro
