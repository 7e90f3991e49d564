#include "zezuvuro/core/SaveManager.h"

#include "base/Error.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/NotBuilt.h"

namespace zezuvuro {

SaveManager::SaveManager(std::string userId, std::string platform)
{
    init(std::move(userId), std::move(platform));
}

void SaveManager::init(std::string userId, std::string platform)
{
    setUser(std::move(userId), std::move(platform));
    _isDirty = false;
    _blocks = 0;
    ++_run;
}

void SaveManager::setUser(std::string userId, std::string platform)
{
    _userId = std::move(userId);
    _platform = std::move(platform);
}

void SaveManager::save(bool isForced)
{
    if (!isForced && areSavesBlocked())
        return;
    if (_operations > 0) {
        _isForcedSaveWaiting |= isForced;
        _isDirty = true;
        return;
    }
    notBuilt();
}

SaveManager::Block::Block(SaveManager* manager) : _manager(manager), _run(manager->_run)
{
    manager->incrementBlockSaving();
}

SaveManager::Block::Block(Block&& other) noexcept : _manager(std::move(other._manager)), _run(other._run) {}

SaveManager::Block& SaveManager::Block::operator=(Block other) noexcept
{
    std::swap(_manager, other._manager);
    std::swap(_run, other._run);
    return *this;
}

void SaveManager::Block::release()
{
    if (Ref<SaveManager> manager = std::exchange(_manager, {}).lock(); manager && manager->_run == _run)
        manager->decrementBlockSaving();
}

void SaveManager::decrementBlockSaving()
{
    _blocks = std::max(0, _blocks - 1);
}

bool SaveManager::areSavesBlocked() const
{
    return _blocks > 0 || CoreEngine::startupInProgress();
}

SaveManager::Operation::Operation() : _manager(SaveManager::instance())
{
    ++_manager->_operations;
}

SaveManager::Operation::~Operation()
{
    if (--_manager->_operations == 0 && std::exchange(_manager->_isForcedSaveWaiting, false))
        guard([&] { _manager->save(true); });
}

void SaveManager::setFlagReconnectDialog(bool)
{
    notBuilt();
}

void SaveManager::resetRetryNum()
{
    notBuilt();
}

void SaveManager::load()
{
    notBuilt();
}

void SaveManager::loadFriendData(
    const std::string&, const std::string&, Callback<void(const Ref<PlayerInfo>&)>, Callback<void(const Response&)>)
{
    notBuilt();
}

} // namespace zezuvuro
