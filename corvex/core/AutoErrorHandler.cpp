#include "corvex/core/AutoErrorHandler.h"

#include "base/Fields.h"
#include "base/Pattern.h"
#include "device/Device.h"

namespace corvex {

namespace {

constexpr std::string_view storeName = "AUTO_ERROR_HANDLER";

double now()
{
    return Runtime::current().device().clock->wallTime().millis;
}

} // namespace

void AutoErrorHandler::initialize()
{
    load();
    _isInitialized = true;
}

void AutoErrorHandler::initializeOnce()
{
    if (!_isInitialized)
        initialize();
}

bool AutoErrorHandler::shouldClearCache() const
{
    if (!settings.enabled)
        return false;
    if (settings.playerRequestClearEnabled && _state.playerRequestedClear)
        return true;
    return settings.autoClearEnabled && _state.errorLastSession
        && (_state.consecutiveErrors >= settings.consecutiveErrorsUntilClear
            || now() >= _state.lastClearDate + settings.clearCacheCooldown);
}

void AutoErrorHandler::recordCacheCleared()
{
    initializeOnce();
    if (!_state.playerRequestedClear)
        _state.actionSources.push_back(_state.consecutiveErrors >= settings.consecutiveErrorsUntilClear
                ? "Auto Clear - Consecutive Errors"
                : "Auto Clear - Error Last Session");
    _state.lastClearDate = now();
    _state.errorLastSession = false;
    _state.consecutiveErrors = 0;
    _state.playerRequestedClear = false;
    save();
}

void AutoErrorHandler::recordCacheNotCleared()
{
    initializeOnce();
    _state.errorLastSession = false;
    _state.playerRequestedClear = false;
    save();
}

void AutoErrorHandler::recordError()
{
    initializeOnce();
    _state.errorLastSession = true;
    ++_state.consecutiveErrors;
    save();
}

void AutoErrorHandler::requestClear(std::string source)
{
    initializeOnce();
    _state.playerRequestedClear = true;
    _state.actionSources.push_back(std::move(source));
    save();
}

void AutoErrorHandler::clearActionSources()
{
    initializeOnce();
    _state.actionSources.clear();
    save();
}

bool AutoErrorHandler::isValidAssetManagerError(std::string_view assetName)
{
    return !Pattern("(https?|ftp)://[\\w-]+(\\.[\\w-]+)+").isIn(assetName);
}

bool AutoErrorHandler::isValidStaticDataError(std::string_view type)
{
    return type == "[class TweakableData]" || type == "[class LayoutData]";
}

Ref<device::StoredRecord> AutoErrorHandler::openStore(std::string_view function)
{
    if (!settings.enabled)
        return nullptr;
    try {
        return Runtime::current().device().keyValues->open(storeName);
    } catch (const Error& error) {
        keepErrorEvent("Failed to access", function, &error);
        settings.enabled = false;
        return nullptr;
    }
}

void AutoErrorHandler::load()
{
    const Ref<device::StoredRecord> store = openStore("load");
    if (!store)
        return;
    _state = {};
    if (store->isEmpty())
        save();
    else
        State::eachField(_state, [&store](const char* key, auto& member) {
            if (Value saved = (*store)[key]; !saved.isAbsent())
                loadValue(saved, member);
        });
}

void AutoErrorHandler::save()
{
    const Ref<device::StoredRecord> store = openStore("save");
    if (!store)
        return;
    try {
        State::eachField(_state, [&store](const char* key, const auto& member) { store->set(key, saveValue(member)); });
        if (store->flush() == device::StoredRecord::Flush::waitsForSpace)
            keepErrorEvent("Not enough space to flush", "save");
    } catch (const Error& error) {
        keepErrorEvent("Failed to flush", "save", &error);
    }
}

void AutoErrorHandler::keepErrorEvent(std::string_view problem, std::string_view function, const Error* error)
{
    const std::string store = Runtime::current().device().keyValues->name();
    _errorEvents.push_back(make<QuentaErrorEvent>(concat({problem, " ", store, "[", storeName, "]"}),
        error ? error->trace() : "", "AutoErrorHandler", "", error ? error->kind() : "", "", std::string(function)));
}

} // namespace corvex
