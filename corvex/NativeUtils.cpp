#include "corvex/NativeUtils.h"

#include "base/Json.h"
#include "corvex/Corvex.h"
#include "corvex/utils/Debugger.h"
#include "device/Crypto.h"
#include "device/Device.h"

namespace corvex {

namespace {

device::Device& device()
{
    return Runtime::current().device();
}

} // namespace

NativeUtils::NativeUtils()
{
    device::Device& device = Runtime::current().device();
    device.network->changed.listen(method<&NativeUtils::onNetworkChanged>(this));
    device.ids->requestAdvertisingId(
        {this, [this](const device::DeviceIds::AdvertisingId& answer) {
             _advertisingId = answer.id;
             Debugger::log(this, "Advertising ID: ", answer.id, ", limited tracking: ", answer.isTrackingLimited);
         }});
}

std::string NativeUtils::getApplicationVersion()
{
    return device().app.version;
}

std::string NativeUtils::getDeviceId()
{
    const Ref<device::Keychain> keychain = device().keychain;
    const device::AppInfo& app = device().app;
    if (!keychain->isSupported())
        return device().ids->vendorId();
    std::string id;
    try {
        Debugger::log(this, "getDeviceId: Checking for UUID with Bundle ID: ", app.id);
        id = keychain->read(app.id).value_or("");
        if (id.empty()) {
            Debugger::log(this, "getDeviceId: Checking for UUID with App Name: ", app.name);
            id = keychain->read(app.name).value_or("");
        }
    } catch (const Error& error) {
        // It may hold an id all the same, so nothing may take its place.
        Debugger::logWarning(this, "getDeviceId: The keychain cannot be read: ", error.message());
        return "";
    }
    if (id.empty()) {
        Debugger::log(this, "getDeviceId: Generating new UUID");
        id = device().ids->vendorId();
    }
    try {
        if (!id.empty())
            keychain->store(app.id, id);
    } catch (const Error& error) {
        Debugger::logWarning(this, "getDeviceId: The keychain cannot be written: ", error.message());
    }
    return id;
}

std::string NativeUtils::getDeviceModel() const
{
    return concat({device().system->brand(), " ", device().system->model()});
}

std::string NativeUtils::getIpAddress() const
{
    std::string publicAddress, privateAddress;
    for (const std::string& address : device().network->addresses()) {
        if (address.starts_with("127."))
            continue;
        if (!address.starts_with("192.168") && !address.starts_with("10."))
            publicAddress = address; // The last one counts.
        else if (privateAddress.empty())
            privateAddress = address;
    }
    if (!publicAddress.empty())
        return publicAddress;
    return privateAddress.empty() ? "127.0.0.1" : privateAddress;
}

bool NativeUtils::checkReachableNetwork() const
{
    return device().network->isReachable();
}

void NativeUtils::onNetworkChanged()
{
    Debugger::log(this, "Network reachable: ", device().network->isReachable(),
        ", mobile data: ", device().network->isMobileData());
}

std::string NativeUtils::getAdvertisingId() const
{
    if (!_advertisingId)
        Debugger::logError(this, "Requested Device ID before ready!");
    return _advertisingId.value_or("");
}

bool NativeUtils::isRateAppSupported()
{
    const Ref<device::RatingPrompt> prompt = device().ratingPrompt;
    if (!prompt->isSupported())
        return false;
    if (!std::exchange(_isRatingPrepared, true)) {
        const PlatformProperties& platform = Corvex::platformProperties();
        if (platform.platformName == PlatformProperties::PLATFORM_IOS)
            prompt->prepare(platform.platformAppId, "iOS");
        else if (platform.platformName == PlatformProperties::PLATFORM_ANDROID)
            prompt->prepare(platform.platformAppId, "Android");
    }
    return true;
}

void NativeUtils::requestRateApp()
{
    if (device().ratingPrompt->isSupported())
        device().ratingPrompt->open();
    else
        Debugger::logWarning(this, "Rating unsupported");
}

// The file has two bytes with the length of what follows, and {"id":"…"}.

std::string LocalUUID::savedUuid()
{
    const Ref<device::Folder> storage = device().storage;
    if (!storage->has(INSTALL_FILE_NAME))
        return "";
    try {
        const std::string file = storage->read(INSTALL_FILE_NAME);
        if (file.size() < 2)
            throw Error("The file is cut off.");
        const auto byte = [&](std::size_t place) { return std::size_t(static_cast<unsigned char>(file[place])); };
        const Value id = parseJson(std::string_view(file).substr(2, byte(0) * 256 + byte(1)))["id"];
        if (id.isText() && !id.text().empty())
            return std::string(id.text());
        throw Error("There is no id in it.");
    } catch (const Error& error) {
        Debugger::logWarning("LocalUUID", INSTALL_FILE_NAME, " is of no use: ", error.message());
        return "";
    }
}

std::string LocalUUID::newUuid()
{
    const std::string id = device::newUuid();
    const std::string text = toJson(Value::record({{"id", id}}));
    try {
        const Ref<device::Folder> storage = device().storage;
        if (storage->has(INSTALL_FILE_NAME)) // For support: the old farm is stored under what it held.
            storage->move(INSTALL_FILE_NAME, *storage, concat({INSTALL_FILE_NAME, ".damaged"}));
        storage->write(INSTALL_FILE_NAME,
            std::string{static_cast<char>(text.size() / 256), static_cast<char>(text.size() % 256)} + text);
    } catch (const Error& error) {
        Debugger::logError("LocalUUID", "The next start will have another id. ", error.message());
    }
    return id;
}

} // namespace corvex
