#include "zezuvuro/ui/widget/figures/WorkerIcon.h"

namespace zezuvuro {

void WorkerIcon::init()
{
    AbstractPuppetIcon::init();
    std::exchange(_view, nullptr)->removeFromParent(Then::dispose); // The figure brings its own.
    _workerSprite->setScaleX(-1);
    _iconContainer->addChild(_workerSprite);
}

void WorkerIcon::setWorker(const Ref<WorkerData>& worker, std::string_view animation, bool pooled)
{
    _workerSprite->setupWithWorker(
        worker, {.animation = animation, .pooled = pooled, .onReady = {this, [this] { fitContainer(); }}});
}

} // namespace zezuvuro
