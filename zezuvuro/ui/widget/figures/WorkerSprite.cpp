#include "zezuvuro/ui/widget/figures/WorkerSprite.h"

#include "base/Json.h"
#include "corvex/core/LayoutManager.h"
#include "corvex/utils/Debugger.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/static/WorkerData.h"
#include "zezuvuro/ui/widget/figures/WorkerIcon.h"

namespace zezuvuro {

namespace {

/// Absent for classic art, and for a map that cannot be read.
Value readAvatarMap(const WorkerData& worker)
{
    try {
        return worker.artSystem == WorkerData::avatarArt ? parseJson(worker.artData) : Value();
    } catch (const Error& error) {
        Debugger::logWarning("WorkerSprite", "The avatar map of worker ", worker.workerId(), ": ", error.message());
        return {};
    }
}

} // namespace

Ref<WorkerIcon> WorkerSprite::getIconForWorker(const Ref<WorkerData>& worker)
{
    const auto icon = as<WorkerIcon>(LayoutManager::instance()->createLayout("workerIcon"));
    icon->setWorker(worker);
    return icon;
}

void WorkerSprite::onDispose()
{
    releaseParts();
    CharacterSprite::onDispose();
}

void WorkerSprite::setupWithWorker(const Ref<WorkerData>& worker, const Setup& setup)
{
    releaseParts();
    _view->whenReady({});
    _view->setVisible(false);
    _avatarMap = worker ? readAvatarMap(*worker) : Value();
    _workerData = worker && (isAvatar() || worker->artSystem == WorkerData::classicArt) ? worker : nullptr;
    if (!_workerData)
        return;

    _animation = setup.animation;
    _showsHeadOnly = setup.animation == ANIM_HEAD;
    _onReady = setup.onReady;
    if (isAvatar()) {
        _partList = AvatarPart::getPartList();
        _pool = setup.pooled ? AvatarPartPool::instance() : nullptr;
    }
    _view->setScale(setup.scale);
    _view->setLoopOffset(std::fmod(0.618 * std::abs(toInt(_workerData->workerId())), 1)); // No two workers in step.
    _view->restart(puppetAnimation(_animation));
    _view->load(puppetFile(), isAvatar() ? PuppetView::Parts::all : PuppetView::Parts::asNeeded);
    _view->whenReady(method<&WorkerSprite::onBaseReady>(this));
}

void WorkerSprite::play(std::string_view animation)
{
    if (!_workerData)
        return;
    _animation = animation;
    _view->queue(puppetAnimation(animation));
    showParts();
}

bool WorkerSprite::isAvatar() const
{
    return _avatarMap.isRecord();
}

std::string WorkerSprite::puppetFile() const
{
    if (isAvatar())
        return concat({WORKERS_FOLDER, AVATAR_PUPPET_KEY, ".pup"});
    const Ref<PlayerInfo> player = CoreEngine::playerInfo();
    const bool isSplit = player && player->canUseSplitWorkerFiles();
    return concat({WORKERS_FOLDER, BASIC_PUPPET_KEY, isSplit ? _workerData->puppetSuffix : "", ".pup"});
}

std::string WorkerSprite::puppetAnimation(std::string_view animation) const
{
    const auto choose = [this](std::string_view avatarKey, std::string_view classicEnding) {
        return isAvatar() ? toText(_avatarMap[avatarKey]) : concat({_workerData->artData, classicEnding});
    };
    if (animation == ANIM_IDLE)
        return choose("i", "_Idle");
    if (animation == ANIM_HEAD)
        return choose("h", "_Head");
    if (animation == ANIM_ACTIVE)
        return choose("a", _workerData->workerId() == WorkerData::dezoId ? "_Wave" : "_Active");
    return std::string(animation);
}

Point WorkerSprite::locationOf(std::string_view node) const
{
    const Ref<SpriteBase> part = _view->part(node);
    return part ? part->getTransformationMatrix(this).transform(Point()) : Point();
}

void WorkerSprite::onBaseReady()
{
    if (!puppet()->hasAnimation(_view->animation())) // The puppet would show its first figure instead.
        return Debugger::logWarning(this, "Worker ", _workerData->workerId(), " has no \"", _view->animation(), "\".");
    showParts();
    reportReady();
}

void WorkerSprite::reportReady()
{
    for (const AvatarPart& part : _partList)
        if (part.puppet && !part.puppet->isReady())
            return part.puppet->whenReady(method<&WorkerSprite::reportReady>(this));
    _view->setVisible(true);
    std::exchange(_onReady, {})();
}

// Avatar parts

int WorkerSprite::frameOfPart(std::size_t index) const
{
    if (_showsHeadOnly && !AvatarPart::isHeadPart(_partList[index].name))
        return 0;
    const Value overrides = _animation == ANIM_HEAD ? _avatarMap["ho"]
        : _animation == ANIM_ACTIVE                 ? _avatarMap["ao"]
                                                    : Value();
    if (const std::string key = std::to_string(index); overrides.isRecord() && overrides.has(key))
        return toInt32(toNumber(overrides[key]));
    const Value frames = _avatarMap["pl"];
    return frames.isList() && index < frames.size() ? toInt32(toNumber(frames[index])) : 0;
}

void WorkerSprite::showParts()
{
    for (std::size_t i = 0; i < _partList.size() && _view->isReady(); ++i) {
        AvatarPart& part = _partList[i];
        const int frame = frameOfPart(i);
        const Ref<SpriteBase> node = _view->part(part.name);
        if (frame != 0 && node) {
            const std::string animation = std::to_string(frame);
            if (!part.puppet)
                part.puppet = _pool
                    ? _pool->take(part.puppetName)
                    : make<PuppetView>(concat({"workers/", part.puppetName}), animation, PuppetView::Parts::asNeeded);
            part.puppet->show(animation);
            node->addChild(part.puppet);
        }
        if (part.puppet)
            part.puppet->setVisible(frame != 0);
    }
}

void WorkerSprite::releaseParts()
{
    const Ref<AvatarPartPool> pool = std::exchange(_pool, nullptr).lock();
    for (const AvatarPart& part : std::exchange(_partList, {})) {
        if (!part.puppet)
            continue;
        if (pool && !pool->isDisposed())
            pool->offer(part.puppetName, part.puppet);
        else
            part.puppet->removeFromParent(Then::dispose);
    }
}

} // namespace zezuvuro
