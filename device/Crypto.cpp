#include "device/Crypto.h"

#include "base/Error.h"

#include <algorithm>
#include <nettle/arcfour.h>
#include <nettle/base16.h>
#include <nettle/base64.h>
#include <nettle/blowfish.h>
#include <nettle/cbc.h>
#include <nettle/hmac.h>
#include <random>
#include <zlib.h>

namespace device {

using base::Error;

namespace {

const std::uint8_t* bytesOf(std::string_view text)
{
    return reinterpret_cast<const std::uint8_t*>(text.data());
}

std::uint8_t* bytesOf(std::string& text)
{
    return reinterpret_cast<std::uint8_t*>(text.data());
}

blowfish_ctx blowfishWith(std::string_view key, std::string_view vector)
{
    if (key.empty() || key.size() > BLOWFISH_MAX_KEY_SIZE)
        throw Error("A Blowfish key has 1 to ", BLOWFISH_MAX_KEY_SIZE, " bytes, not ", key.size(), ".");
    if (vector.size() != BLOWFISH_BLOCK_SIZE)
        throw Error("A Blowfish vector has 8 bytes, not ", vector.size(), ".");
    std::string longKey(key); // The cipher repeats its key, so this is the same one. Nettle wants 8 bytes at least.
    while (longKey.size() < BLOWFISH_MIN_KEY_SIZE)
        longKey += key;
    blowfish_ctx context;
    nettle_blowfish_set_key(&context, longKey.size(), bytesOf(longKey));
    return context;
}

/// Runs zlib over all of `bytes`. Gives its last answer.
template <class Step>
int runZlib(z_stream& stream, std::string_view bytes, std::string& out, std::size_t maxBytes, Step step)
{
    stream.next_in = const_cast<Bytef*>(bytesOf(bytes));
    stream.avail_in = static_cast<uInt>(bytes.size());
    std::size_t filled = 0;
    int answer;
    do {
        if (filled >= maxBytes)
            return Z_MEM_ERROR;
        out.resize(std::min(maxBytes, filled * 2 + bytes.size() + 64));
        stream.next_out = bytesOf(out) + filled;
        stream.avail_out = static_cast<uInt>(out.size() - filled);
        answer = step(&stream, Z_FINISH);
        filled = out.size() - stream.avail_out;
    } while (answer == Z_OK || (answer == Z_BUF_ERROR && stream.avail_out == 0));
    out.erase(filled);
    return answer;
}

/// zlib chooses the format by the sign and size of `windowBits`.
std::string deflateWith(int windowBits, std::string_view bytes)
{
    z_stream stream{};
    if (deflateInit2(&stream, Z_DEFAULT_COMPRESSION, Z_DEFLATED, windowBits, 8, Z_DEFAULT_STRATEGY) != Z_OK)
        throw std::bad_alloc();
    std::string result;
    runZlib(stream, bytes, result, result.max_size(), deflate);
    deflateEnd(&stream);
    return result;
}

} // namespace

std::string hmacSha1(std::string_view key, std::string_view message)
{
    hmac_sha1_ctx context;
    nettle_hmac_sha1_set_key(&context, key.size(), bytesOf(key));
    nettle_hmac_sha1_update(&context, message.size(), bytesOf(message));
    std::string digest(SHA1_DIGEST_SIZE, '\0');
    nettle_hmac_sha1_digest(&context, digest.size(), bytesOf(digest));
    return digest;
}

std::string toBase64(std::string_view bytes)
{
    std::string text(BASE64_ENCODE_RAW_LENGTH(bytes.size()), '\0');
    nettle_base64_encode_raw(text.data(), bytes.size(), bytesOf(bytes));
    return text;
}

std::optional<std::string> fromBase64(std::string_view text)
{
    std::string bytes(BASE64_DECODE_LENGTH(text.size()), '\0');
    base64_decode_ctx context;
    nettle_base64_decode_init(&context);
    std::size_t length = bytes.size();
    if (!nettle_base64_decode_update(&context, &length, bytesOf(bytes), text.size(), text.data())
        || !nettle_base64_decode_final(&context))
        return std::nullopt;
    bytes.resize(length);
    return bytes;
}

std::string toHex(std::string_view bytes)
{
    std::string text(BASE16_ENCODE_LENGTH(bytes.size()), '\0');
    nettle_base16_encode_update(text.data(), bytes.size(), bytesOf(bytes));
    return text;
}

std::optional<std::string> fromHex(std::string_view text)
{
    std::string bytes(BASE16_DECODE_LENGTH(text.size()), '\0');
    base16_decode_ctx context;
    nettle_base16_decode_init(&context);
    std::size_t length = bytes.size();
    if (!nettle_base16_decode_update(&context, &length, bytesOf(bytes), text.size(), text.data())
        || !nettle_base16_decode_final(&context))
        return std::nullopt;
    bytes.resize(length);
    return bytes;
}

std::string encryptBlowfish(std::string_view bytes, std::string_view key, std::string_view vector)
{
    const blowfish_ctx context = blowfishWith(key, vector);
    const std::size_t padding = BLOWFISH_BLOCK_SIZE - bytes.size() % BLOWFISH_BLOCK_SIZE;
    std::string result(bytes);
    result.append(padding, static_cast<char>(padding));
    std::string chain(vector);
    nettle_cbc_encrypt(&context, reinterpret_cast<nettle_cipher_func*>(nettle_blowfish_encrypt), BLOWFISH_BLOCK_SIZE,
        bytesOf(chain), result.size(), bytesOf(result), bytesOf(result));
    return result;
}

std::string decryptBlowfish(std::string_view bytes, std::string_view key, std::string_view vector)
{
    const blowfish_ctx context = blowfishWith(key, vector);
    if (bytes.empty() || bytes.size() % BLOWFISH_BLOCK_SIZE != 0)
        throw Error("Encrypted data comes in whole blocks of 8 bytes, not in ", bytes.size(), " bytes.");
    std::string result(bytes);
    std::string chain(vector);
    nettle_cbc_decrypt(&context, reinterpret_cast<nettle_cipher_func*>(nettle_blowfish_decrypt), BLOWFISH_BLOCK_SIZE,
        bytesOf(chain), result.size(), bytesOf(result), bytesOf(result));

    const auto padding = static_cast<std::uint8_t>(result.back());
    if (padding < 1 || padding > BLOWFISH_BLOCK_SIZE
        || !std::all_of(result.end() - padding, result.end(), [&](char byte) { return byte == result.back(); }))
        throw Error("The data cannot be decrypted: it is damaged, or the key is another one.");
    result.erase(result.size() - padding);
    return result;
}

std::string rc4(std::string_view bytes, std::string_view key)
{
    if (key.empty() || key.size() > ARCFOUR_MAX_KEY_SIZE)
        throw Error("An RC4 key has 1 to ", ARCFOUR_MAX_KEY_SIZE, " bytes, not ", key.size(), ".");
    arcfour_ctx context;
    nettle_arcfour_set_key(&context, key.size(), bytesOf(key));
    std::string result(bytes);
    nettle_arcfour_crypt(&context, result.size(), bytesOf(result), bytesOf(result));
    return result;
}

std::string deflateRaw(std::string_view bytes)
{
    return deflateWith(-MAX_WBITS, bytes);
}

std::string gzip(std::string_view bytes)
{
    return deflateWith(MAX_WBITS + 16, bytes);
}

std::string inflateRaw(std::string_view bytes, std::size_t maxBytes)
{
    z_stream stream{};
    if (inflateInit2(&stream, -MAX_WBITS) != Z_OK)
        throw std::bad_alloc();
    std::string result;
    const int answer = runZlib(stream, bytes, result, maxBytes, inflate);
    inflateEnd(&stream);
    if (answer == Z_MEM_ERROR)
        throw Error("The compressed data holds more than ", maxBytes, " bytes.");
    if (answer != Z_STREAM_END)
        throw Error("The compressed data is damaged.");
    return result;
}

std::string randomBytes(std::size_t count)
{
    std::random_device source;
    std::string bytes(count, '\0');
    for (char& byte : bytes)
        byte = static_cast<char>(source());
    return bytes;
}

std::string newUuid()
{
    std::string bytes = randomBytes(16);
    bytes[6] = static_cast<char>((bytes[6] & 0x0F) | 0x40); // Version 4: random.
    bytes[8] = static_cast<char>((bytes[8] & 0x3F) | 0x80);
    std::string text = toHex(bytes);
    for (std::size_t place : {20, 16, 12, 8})
        text.insert(place, 1, '-');
    return text;
}

} // namespace device
