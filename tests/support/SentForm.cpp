/*
 * Reads a form-encoded request into a map and checks its signature. The constructor splits and
 * decodes the text. isSignedWith() encodes the decoded parameters again in the map's order, so the
 * order in which they were sent does not matter.
 */
#include "tests/support/SentForm.h"

#include "device/Crypto.h"

#include <sstream>
#include <strings.h>

namespace {

std::string decode(const std::string& text)
{
    std::string decoded;
    // At a '%', i moves on to the second hex digit: "%2B" is read as "2B", which is 43, a '+'.
    for (std::size_t i = 0; i < text.size(); ++i)
        if (text[i] == '%')
            decoded += static_cast<char>(std::stoi(text.substr((i += 2) - 1, 2), nullptr, 16));
        else
            decoded += text[i] == '+' ? ' ' : text[i];
    return decoded;
}

std::string encode(const std::string& text)
{
    std::ostringstream out;
    out << std::uppercase << std::hex;
    for (const char c : text)
        if (std::isalnum(static_cast<unsigned char>(c)) || c == '-' || c == '_' || c == '.')
            out << c;
        else if (c == ' ')
            out << '+';
        else
            out << '%' << (static_cast<unsigned char>(c) >> 4) << (c & 15);
    return out.str();
}

} // namespace

SentForm::SentForm(std::string_view text)
{
    std::istringstream pairs{std::string(text)};
    for (std::string pair; std::getline(pairs, pair, '&');) {
        const std::size_t equals = pair.find('=');
        // Split first and decoded afterwards, so an encoded '&' or '=' stays part of its value. Of
        // equal keys the last value wins: "a=1&A=2" leaves one parameter, "2".
        params[decode(pair.substr(0, equals))] = decode(pair.substr(equals + 1));
    }
}

bool SentForm::isSignedWith(const std::string& secret) const
{
    // Parameters b = "x y" and A = "1" give "A=1&b=x+y". The secret is both the key of the HMAC
    // and the end of its text. A form with no signature fails.
    std::string text;
    for (const auto& [key, value] : params)
        if (key != "signature")
            text += (text.empty() ? "" : "&") + encode(key) + "=" + encode(value);
    const auto signature = params.find("signature");
    return signature != params.end() && signature->second == device::toBase64(device::hmacSha1(secret, text + secret));
}

bool SentForm::CaseInsensitive::operator()(const std::string& a, const std::string& b) const
{
    return strcasecmp(a.c_str(), b.c_str()) < 0;
}
