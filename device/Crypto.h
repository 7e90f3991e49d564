#pragma once

#include <optional>
#include <string>
#include <string_view>

// All texts here hold plain bytes.
namespace device {

/// 20 bytes.
std::string hmacSha1(std::string_view key, std::string_view message);

/// With padding, in one line.
std::string toBase64(std::string_view bytes);
/// Nothing when the text is no Base64.
std::optional<std::string> fromBase64(std::string_view text);
/// In lower case.
std::string toHex(std::string_view bytes);
std::optional<std::string> fromHex(std::string_view text);

/// Blowfish in CBC mode, with 1 to 8 bytes of padding that tell their number. The vector has 8 bytes, a key 1 to 56.
std::string encryptBlowfish(std::string_view bytes, std::string_view key, std::string_view vector);
/// Throws when the length or the padding is wrong: a wrong key, or damaged data.
std::string decryptBlowfish(std::string_view bytes, std::string_view key, std::string_view vector);
/// Encrypts and decrypts.
std::string rc4(std::string_view bytes, std::string_view key);

/// Without header and checksum.
std::string deflateRaw(std::string_view bytes);
/// As in HTTP's "Content-Encoding: gzip".
std::string gzip(std::string_view bytes);
/// Throws when the data is damaged, or larger than `maxBytes`.
std::string inflateRaw(std::string_view bytes, std::size_t maxBytes = std::size_t(1) << 30);

/// From the system's cryptographic source.
std::string randomBytes(std::size_t count);
/// "3f2b8c1e-9d4a-4c7b-8e21-5a6f0c9d7b13"
std::string newUuid();

} // namespace device
