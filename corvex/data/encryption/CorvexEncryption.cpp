#include "corvex/data/encryption/CorvexEncryption.h"

#include "base/Error.h"
#include "device/Crypto.h"

namespace corvex {

namespace {

constexpr std::size_t vectorSize = 8;

/// With its length in front.
std::string signature()
{
    const std::string mark = device::toBase64("#KORVXENCRYPTED");
    return std::string{'\0', static_cast<char>(mark.size())} + mark;
}

} // namespace

std::string CorvexEncryption::encryptBytes(std::string_view bytes, std::string_view key, Form form)
{
    const std::string vector = device::randomBytes(vectorSize);
    std::string body = vector + device::encryptBlowfish(bytes, key, vector);
    if (form.isCompressed)
        body = device::deflateRaw(body);
    return form.isSigned ? signature() + body : body;
}

std::optional<std::string> CorvexEncryption::decryptBytes(std::string_view bytes, std::string_view key, Form form)
{
    if (form.isSigned) {
        if (!checkForSignature(bytes))
            return {};
        bytes.remove_prefix(signature().size());
    }
    std::string inflated;
    if (form.isCompressed)
        bytes = inflated = device::inflateRaw(bytes);
    if (bytes.size() < vectorSize)
        throw base::Error("Encrypted data of ", bytes.size(), " bytes is too short.");
    return device::decryptBlowfish(bytes.substr(vectorSize), key, bytes.substr(0, vectorSize));
}

bool CorvexEncryption::checkForSignature(std::string_view bytes)
{
    return bytes.starts_with(signature());
}

std::string CorvexEncryption::hashMessageAuthenticationSha1(std::string_view secret, std::string_view body)
{
    return device::toBase64(device::hmacSha1(secret, body));
}

} // namespace corvex
