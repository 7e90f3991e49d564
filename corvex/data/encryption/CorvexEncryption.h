#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace corvex {

/// The encrypted form of data files, and the one signature that requests and saved records carry.
///
/// A file begins with the length of its mark in two bytes and the mark itself. What follows is encrypted with Blowfish
/// under a vector of its own, which stands in front, and then compressed. Only the reader's settings decide whether it
/// is compressed.
class CorvexEncryption {
public:
    struct Form {
        bool isSigned = true;
        bool isCompressed = true;
    };
    static std::string encryptBytes(std::string_view bytes, std::string_view key, Form form = {true, true});
    /// Nothing when the mark is missing. Throws when the key is wrong or the data damaged.
    static std::optional<std::string> decryptBytes(
        std::string_view bytes, std::string_view key, Form form = {true, true});
    static bool checkForSignature(std::string_view bytes);

    /// HMAC-SHA1 in Base64.
    static std::string hashMessageAuthenticationSha1(std::string_view secret, std::string_view body);
};

} // namespace corvex
