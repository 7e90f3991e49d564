#include "zezuvuro/data/serialization/social/UnsentMessages.h"

#include "base/Convert.h"
#include "base/Json.h"
#include "corvex/core/Runtime.h"
#include "corvex/Corvex.h"
#include "corvex/data/encryption/CorvexEncryption.h"
#include "corvex/utils/Debugger.h"
#include "device/Device.h"

namespace zezuvuro {

using namespace corvex;

namespace {

/// Several accounts may have played here, and each backend counts its players anew. Its secret stays the same when its
/// address changes.
std::string keyOf(int uid)
{
    return CorvexEncryption::hashMessageAuthenticationSha1(
        Corvex::platformProperties().backendSecret, numberToText(uid));
}

/// A record of lists by keyOf().
Value readFile()
{
    const Ref<device::Folder> storage = Runtime::current().device().storage;
    try {
        if (storage->has(UnsentMessages::FILE_NAME))
            if (const Value file = parseJson(storage->read(UnsentMessages::FILE_NAME)); file.isRecord())
                return file;
    } catch (const Error& error) {
        Debugger::logWarning("UnsentMessages", error.message());
    }
    return Value::record();
}

} // namespace

std::vector<Value> UnsentMessages::read(int uid)
{
    std::vector<Value> messages;
    for (const Value& message : readFile()[keyOf(uid)].items())
        if (message.isRecord())
            messages.push_back(message);
    return messages;
}

void UnsentMessages::write(int uid, const std::vector<Value>& messages)
{
    Value file = readFile();
    if (messages.empty())
        file.remove(keyOf(uid));
    else
        file.set(keyOf(uid), toValue(messages));
    try {
        Runtime::current().device().storage->write(FILE_NAME, toJson(file));
    } catch (const Error& error) {
        Debugger::logWarning("UnsentMessages", "The letters are not kept: ", error.message());
    }
}

} // namespace zezuvuro
