#include "backend/SignedForm.h"

#include "base/Error.h"
#include "base/Text.h"
#include "device/Crypto.h"

#include <algorithm>
#include <openssl/crypto.h>

namespace backend {

using base::Error;

namespace {

constexpr int maxFields = 100;

/// The value of a hexadecimal digit.
int valueOf(char digit)
{
    if (digit >= '0' && digit <= '9')
        return digit - '0';
    const char letter = static_cast<char>(digit | 32);
    if (letter < 'a' || letter > 'f')
        throw Error("This is no form.");
    return letter - 'a' + 10;
}

std::string decode(std::string_view text)
{
    std::string decoded(text.size(), '\0');
    char* end = decoded.data();
    for (std::size_t i = 0; i < text.size(); ++i)
        if (text[i] == '%' && text.size() - i > 2) {
            *end++ = static_cast<char>(valueOf(text[i + 1]) * 16 + valueOf(text[i + 2]));
            i += 2;
        } else {
            *end++ = text[i] == '+' ? ' ' : text[i];
        }
    decoded.resize(static_cast<std::size_t>(end - decoded.data()));
    return decoded;
}

} // namespace

SignedForm::SignedForm(std::string_view text, std::string_view secret)
{
    // Counted first: taking a form apart is work that strangers could ask for.
    if (std::ranges::count(text, '&') >= maxFields)
        throw Error("This form has too many fields.");
    std::string signedText, signature;
    while (!text.empty()) {
        const std::string_view pair = text.substr(0, text.find('&'));
        text.remove_prefix(std::min(pair.size() + 1, text.size()));
        const std::size_t equals = std::min(pair.find('='), pair.size());
        std::string key = decode(pair.substr(0, equals));
        std::string value = decode(pair.substr(std::min(equals + 1, pair.size())));
        if (key == "signature") {
            signature = std::move(value);
            continue;
        }
        if (!signedText.empty())
            signedText += '&';
        signedText += pair;
        _params[std::move(key)] = std::move(value);
    }
    signedText += secret;
    const std::string wanted = device::toBase64(device::hmacSha1(secret, signedText));
    // Takes equally long wherever the first difference is, so that a signature cannot be guessed piece by piece.
    if (signature.size() != wanted.size() || CRYPTO_memcmp(signature.data(), wanted.data(), wanted.size()) != 0)
        throw Error("The signature is wrong.");
    for (const auto& [key, value] : _params)
        if (base::findBrokenUtf8(value) != value.npos)
            throw Error("\"", key, "\" is not UTF-8.");
}

const std::string& SignedForm::operator[](std::string_view key) const
{
    const auto place = _params.find(key);
    if (place == _params.end())
        throw Error("\"", key, "\" is missing.");
    return place->second;
}

std::string SignedForm::textOr(std::string_view key, std::string_view otherwise) const
{
    const auto place = _params.find(key);
    return place == _params.end() ? std::string(otherwise) : place->second;
}

} // namespace backend
