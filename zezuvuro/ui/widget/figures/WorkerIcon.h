#pragma once

#include "zezuvuro/ui/widget/figures/AbstractPuppetIcon.h"
#include "zezuvuro/ui/widget/figures/WorkerSprite.h"

namespace zezuvuro {

/// A worker's head or whole figure, fitted into a box and facing right. Layout "workerIcon".
class WorkerIcon : public AbstractPuppetIcon {
public:
    void init() override;

    void setWorker(
        const Ref<WorkerData>& worker, std::string_view animation = WorkerSprite::ANIM_HEAD, bool pooled = false);
    Ref<Puppet> puppet() const override { return _workerSprite->puppet(); }

private:
    Ref<WorkerSprite> _workerSprite = make<WorkerSprite>();
};

} // namespace zezuvuro
