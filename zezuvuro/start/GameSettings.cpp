#include "zezuvuro/start/GameSettings.h"

#include "base/Convert.h"
#include "base/Json.h"
#include "corvex/core/assets/AssetManager.h"
#include "corvex/core/AutoErrorHandler.h"
#include "corvex/core/GameLoop.h"
#include "corvex/Corvex.h"
#include "corvex/data/StaticDataManager.h"
#include "corvex/utils/Debugger.h"
#include "corvex/utils/Localization.h"
#include "device/Device.h"
#include "zezuvuro/core/backend/CachedGameSettings.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/quests/LimitedTimeQuestManager.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/core/store/CornerStoreManager.h"
#include "zezuvuro/data/static/GameDefinitions.h"
#include "zezuvuro/data/static/PurchasableData.h"
#include "zezuvuro/data/static/TweakableData.h"

#include <set>

namespace zezuvuro {

using namespace corvex;

namespace {

/// Texts as the reply has them, or the kept ones when the backend leaves out what has not changed.
Value textsOf(const Value& reply, std::string_view language)
{
    const Ref<device::Folder> cache = Runtime::current().device().cache;
    if (const Value texts = reply["localization"]; texts.isRecord()) {
        try {
            cache->write(
                GameSettings::TEXTS_FILE_NAME, toJson(Value::record({{"language", language}, {"texts", texts}})));
        } catch (const Error& error) {
            Debugger::logWarning("GameSettings", "The texts are not kept: ", error.message());
        }
        return texts;
    }
    if (cache->has(GameSettings::TEXTS_FILE_NAME)) {
        const Value kept = parseJson(cache->read(GameSettings::TEXTS_FILE_NAME));
        if (kept.isRecord() && kept["language"] == Value(language) && kept["texts"].isRecord())
            return kept["texts"];
    }
    throw Error("The settings have no texts.");
}

/// A newer backend may serve sections, records and values that this game does not know: it plays without them.
void fileDefinitions(const Value& reply, std::string_view language)
{
    struct : FailureReporter {
        void onFailure(const Error& error) override
        {
            Debugger::logWarning("GameSettings", "Left out: ", error.message());
        }
    } leftOut;
    GameDefinitions::addSettings(Value::record({{"staticData", reply["staticData"]},
        {"localization", textsOf(reply, language)}, {"silenced", flagOr(reply, "silenced", false)}}));
    LimitedTimeQuestManager::instance()->updateQuestChains(reply["limitedTimeQuestChains"], reply["limitedTimeQuests"]);
    // One broken record is left out. When none of many can be read, the fault is not theirs.
    for (const auto& [section, type] : GameDefinitions::sections())
        if (reply["staticData"][section].size() > 1 && StaticDataManager::instance()->getAll(type).empty())
            throw Error("Nothing of ", section, " can be read.");
}

/// The next tick brings all the time since the last one, which may be long: replies arrive in the background too.
void setClock(const Value& reply)
{
    const Ref<device::Clock>& clock = Runtime::current().device().clock;
    const double sinceLastTick = clock->steadyTime() - GameLoop::instance()->currentTime();
    CoreEngine::setCurrentTime({numberOr(reply, "serverTime", clock->wallTime().millis) - sinceLastTick});
}

void useLanguage(const std::string& language)
{
    if (language.empty())
        return;
    Corvex::properties().language = language;
    Corvex::platformProperties().locale = language;
}

/// Those kept a choice only as the "language" that the backend then served. It is none if the system's would not have
/// been served anyway.
std::string languageChosenInOlderGame(const std::string& served)
{
    const std::string system = Runtime::current().device().system->language();
    return served != system && CoreEngine::isAllowedLanguage(system) ? served : "";
}

void useContentQuality(const std::string& quality)
{
    if (quality.empty())
        return;
    Corvex::properties().gameSettings.set("contentQuality", quality);
    Corvex::properties().updateContentScale();
}

void setUpPurchases()
{
    CorvexProperties& properties = Corvex::properties();
    Value& purchases = properties.purchasesSetupData;
    if (!purchases.isRecord())
        purchases = Value::record();
    const std::string& verify = properties.verifyServiceCall;
    purchases.set("verificationUrl", properties.backendBaseUrl + verify.substr(verify.starts_with('/')));
    purchases.set("clientVersion", Corvex::platformProperties().clientVersion);
    purchases.set("oneTimePurchaseSkus", Value::list());
    Value products = Value::list();
    for (const auto& product : StaticDataManager::instance()->getAll<PurchasableHardCurrencyData>())
        products.push(product->productId);
    purchases.set("productIds", products);
    purchases.set("transactionCheck", TweakableData::getTweakableAsString("purchaseTransactionCheck"));
}

} // namespace

Value GameSettings::request()
{
    const Value kept = CachedGameSettings::read();
    const std::string language = textOr(kept, "language", "");
    const Ref<SaveManager> saves = SaveManager::instance();
    Value request = Value::record({{"platformId", saves->userId()}, {"platform", saves->platform()},
        {"language", language.empty() ? Localization::getDeviceLocale() : language}});
    if (const std::string quality = textOr(kept, "contentQuality", ""); !quality.empty())
        request.set("contentQuality", quality);
    else // No choice was stored yet, and the backend cannot see the screen.
        request.set("screenQuality", Corvex::properties().contentQuality());
    return request;
}

void GameSettings::use(const Value& reply)
{
    if (!reply["staticData"].isRecord() || !reply["assets"].isList())
        throw Error("The settings have no definitions or no list of files.");
    setClock(reply);

    const std::string language = textOr(reply, "language", "");
    useLanguage(language);
    const std::string quality = textOr(reply, "contentQuality", "");
    useContentQuality(quality);

    fileDefinitions(reply, language);
    CoreEngine::setStaticDataAvailable(true);

    const Ref<CoreEngine> engine = CoreEngine::instance();
    engine->allowedLanguages.clear();
    for (const Value& allowed : reply["allowedLanguages"].items())
        engine->allowedLanguages.push_back(toText(allowed));
    for (const char* key :
        {"zodavRolloverTime", "mailListRolloverTime", "friendRolloverTime", "friendRolloverInterval"})
        if (reply.has(key))
            Corvex::properties().gameSettings.set(key, reply[key]);
    CornerStoreManager::instance()->contentData = reply["cornerStore"];
    engine->updatePotbuckPipeData(reply["potbuckPipe"], reply["potbuckPipeUser"]);
    engine->totalAssetsSize = 0;
    for (const Value& file : reply["assets"].items())
        engine->totalAssetsSize += numberOr(file, "size", 0);
    setUpPurchases();
    SaveManager::instance()->setFlagReconnectDialog(false); // It takes its intervals from the new tunables.

    Value kept = CachedGameSettings::read();
    if (!language.empty())
        kept.set("language", language);
    if (!kept.has("chosenLanguage"))
        kept.set("chosenLanguage", languageChosenInOlderGame(language));
    if (!quality.empty())
        kept.set("contentQuality", quality);
    kept.set("tweakables", reply["staticData"]["tweakables"]);
    CachedGameSettings::write(kept);
    setUpRecovery();
}

std::vector<CacheItem> GameSettings::files(const Value& reply)
{
    std::vector<CacheItem> files;
    std::set<std::string> paths;
    const std::string address = textOr(reply, "assetBaseUrl", "");
    for (const Value& file : reply["assets"].items()) {
        const std::string path = AssetManager::instance()->getCleanedAssetPath(textOrThrow(file, "path"));
        if (paths.insert(path).second)
            files.push_back({.path = path,
                .baseUrl = address,
                .size = numberOr(file, "size", 0),
                .version = textOr(file, "checksum", "")});
    }
    return files;
}

void GameSettings::setUpRecovery(const Value& keptTunables)
{
    const auto kept = [&](std::string_view name) { return keptTunables.isRecord() ? keptTunables[name] : Value(); };
    const auto isOn = [&](std::string_view name) {
        return TweakableData::hasTweakable(name) ? TweakableData::getTweakableAsBoolean(name) : truthy(kept(name));
    };
    const auto number = [&](std::string_view name) {
        return TweakableData::hasTweakable(name) ? TweakableData::getTweakableAsInt(name) : toInt(kept(name));
    };
    const Ref<AutoErrorHandler> recovery = AutoErrorHandler::instance();
    recovery->settings = {.enabled = isOn("autoErrorHandlerEnabled"),
        .autoClearEnabled = isOn("autoClearCacheEnabled"),
        .playerRequestClearEnabled = isOn("errorDialogClearCacheEnabled") || isOn("settingsDialogClearCacheEnabled"),
        .clearCacheCooldown = number("autoErrorHandlerClearCacheCooldown") * 60000.0,
        .consecutiveErrorsUntilClear = number("autoErrorHandlerConsecutiveErrorsUntilClear")};
    recovery->initialize();
}

} // namespace zezuvuro
