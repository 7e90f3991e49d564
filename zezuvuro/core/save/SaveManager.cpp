#include "zezuvuro/core/save/SaveManager.h"

#include "corvex/core/GameLoop.h"
#include "device/Device.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/data/static/TweakableData.h"

namespace zezuvuro {

SaveManager::SaveManager(std::string userId, std::string platform)
{
    init(std::move(userId), std::move(platform));
}

void SaveManager::onConstruct()
{
    GameLoop::instance()->addUpdateable(this);
    Runtime::current().device().window->deactivated.listen(method<&SaveManager::onSentToBackground>(this));
}

/// The system may kill an app in the background without notice.
void SaveManager::onSentToBackground()
{
    if (_isDirty)
        save();
}

void SaveManager::init(std::string userId, std::string platform)
{
    setUser(std::move(userId), std::move(platform));
    ++_run;
    _isDirty = false;
    _blocks.reset();
    _sendings.clear();
    _isWaitingForReply = false;
    _lastTimestamp = 0;
    _afterSending.clear();
    _saveFailure.reset();
    setFlagReconnectDialog(false);
    _isRetryDue = false;
    resetRetryNum();
    _isStateWhole = false;
    _isSaveForcedDuringLoad = false;
    _loadedRecord = {};
    _onFriendsUpdated = {};
    _reloadDelegates.clear();
}

void SaveManager::setUser(std::string userId, std::string platform)
{
    _userId = std::move(userId);
    _platform = std::move(platform);
}

Callback<void(const Response&)> SaveManager::inThisRun(ReplyHandler handler)
{
    return {this, [this, handler, run = _run](const Response& response) {
                if (run == _run)
                    (this->*handler)(response);
            }};
}

void SaveManager::setFlagReconnectDialog(bool isReconnecting)
{
    _isReconnecting = isReconnecting;
    const int retries = TweakableData::getNumServiceCallRetries(), seconds = TweakableData::getSecondsPerSaveCheck();
    _retryLimit = isReconnecting ? retries * seconds : retries;
    _checkIntervalMillis = isReconnecting ? 1000 : 1000.0 * seconds;
}

void SaveManager::update(double)
{
    const GameTime now = CoreEngine::currentTime();
    if (!_lastCheck || now < *_lastCheck) // The server may set the clock back.
        _lastCheck = now;
    if (now - *_lastCheck >= _checkIntervalMillis) {
        _lastCheck = now;
        if (_isDirty)
            save(_isRetryDue);
    }
    if (_lastReload)
        for (const ReloadDelegate& shouldReload : std::vector(_reloadDelegates))
            if (shouldReload(*_lastReload))
                return reloadDynamicPlayerData();
}

// Blocks and operations

bool SaveManager::areSavesBlocked() const
{
    return _blocks.isHeld() || CoreEngine::startupInProgress();
}

SaveManager::Operation::Operation() : _manager(SaveManager::instance()), _exceptionsBefore(std::uncaught_exceptions())
{
    ++_manager->_operations;
}

SaveManager::Operation::~Operation()
{
    if (--_manager->_operations > 0 || !std::exchange(_manager->_isForcedSaveWaiting, false))
        return;
    if (std::uncaught_exceptions() == _exceptionsBefore) // Else it has stopped half-way.
        guard([&] { _manager->save(true); });
}

} // namespace zezuvuro
