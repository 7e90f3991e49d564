#include "zezuvuro/data/serialization/RecordSigning.h"

#include "corvex/Corvex.h"
#include "device/Crypto.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"

namespace zezuvuro {

namespace {

/// The key for one signature. It is wiped from memory afterwards.
struct SigningKey {
    SigningKey()
    {
        Ref<PlayerInfo> player = CoreEngine::playerInfo();
        text = concat({Corvex::platformProperties().giftBoxSecret, player ? player->internalId() : 0});
    }
    ~SigningKey() { wipe(text); }

    static void wipe(std::string& secret)
    {
        for (volatile char& letter : secret)
            letter = 0;
    }

    std::string text;
};

} // namespace

std::string sign(std::initializer_list<TextPart> texts)
{
    SigningKey key;
    std::string message = concat(texts) + key.text;
    std::string signature = device::toBase64(device::hmacSha1(key.text, message));
    SigningKey::wipe(message);
    return signature;
}

bool signsInsteadOfChecking()
{
    return Corvex::platformProperties().isDevelopment();
}

} // namespace zezuvuro
