/*
 * Wraps OpenSSL for enciphering, Base64, digests and random digits, with plain strings going in
 * and out. Both AES directions run through RunAes and differ only in how they report failure:
 * AesEncrypt throws, AesDecrypt gives none. Digests and random bytes leave as hexadecimal text
 * through Digits.
 */
#include "engine/files/ciphers.h"

#include <openssl/evp.h>
#include <openssl/rand.h>
#include <openssl/sha.h>

#include <algorithm>
#include <cstdint>
#include <memory>
#include <span>
#include <stdexcept>
#include <vector>

namespace {

const unsigned char* Bytes(std::string_view text) {
    return reinterpret_cast<const unsigned char*>(text.data());
}

std::string Digits(std::span<const unsigned char> bytes) {
    std::string text;
    // The upper half of a byte comes first: 0xAF becomes "af".
    for (unsigned char byte : bytes)
        for (int shift : {4, 0}) text += "0123456789abcdef"[byte >> shift & 15];
    return text;
}

std::optional<std::string> RunAes(std::string_view input, const AesKey& key, const AesKey& start,
                                  bool encrypt) {
    static constexpr size_t BLOCK = 16;
    std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)> context(EVP_CIPHER_CTX_new(),
                                                                            EVP_CIPHER_CTX_free);
    // Padding adds 1 to 16 bytes, so 16 bytes of input become 32; one spare block is enough for
    // both directions.
    std::string output(input.size() + BLOCK, '\0');
    auto* out = reinterpret_cast<unsigned char*>(output.data());
    int length = 0;
    int rest = 0;
    // The steps must run in this order, and the first to fail ends the chain. OpenSSL takes
    // lengths as int, hence the limit on the input. When deciphering, the final step fails if the
    // padding is wrong or the input is not whole blocks.
    if (!context || input.size() > INT32_MAX - BLOCK ||
        !EVP_CipherInit_ex(context.get(), EVP_aes_128_cbc(), nullptr, key.data(), start.data(), encrypt) ||
        !EVP_CipherUpdate(context.get(), out, &length, Bytes(input), static_cast<int>(input.size())) ||
        !EVP_CipherFinal_ex(context.get(), out + length, &rest))
        return std::nullopt;
    // Cuts the spare room, and after deciphering the padding too.
    output.resize(static_cast<size_t>(length + rest));
    return output;
}

}  // namespace

std::string AesEncrypt(std::string_view plain, const AesKey& key, const AesKey& start) {
    auto enciphered = RunAes(plain, key, start, true);
    if (!enciphered) throw std::runtime_error("the text cannot be enciphered");
    return std::move(*enciphered);
}

std::optional<std::string> AesDecrypt(std::string_view enciphered, const AesKey& key, const AesKey& start) {
    return RunAes(enciphered, key, start, false);
}

std::string ToBase64(std::string_view bytes, Base64Lines lines) {
    static constexpr size_t LINE = 76;
    // Four characters for each three bytes begun, and one for the zero that OpenSSL writes: 4
    // bytes need 9.
    std::string text((bytes.size() + 2) / 3 * 4 + 1, '\0');
    EVP_EncodeBlock(reinterpret_cast<unsigned char*>(text.data()), Bytes(bytes),
                    static_cast<int>(bytes.size()));
    text.pop_back();  // the zero that ends it
    if (lines == Base64Lines::One) return text;
    std::string broken;
    broken.reserve(text.size() + text.size() / LINE * 2);
    for (size_t i = 0; i < text.size(); i += LINE) {
        // Only between lines, never at the end: 100 characters become 76, a break and 24.
        if (i > 0) broken += "\r\n";
        broken.append(text, i, LINE);
    }
    return broken;
}

std::optional<std::string> FromBase64(std::string_view text) {
    static constexpr std::string_view SPACE = " \t\r\n";
    std::string digits;
    digits.reserve(text.size());
    for (size_t start = 0; (start = text.find_first_not_of(SPACE, start)) != text.npos;) {
        size_t end = std::min(text.find_first_of(SPACE, start), text.size());
        digits.append(text, start, end - start);
        start = end;
    }
    // Counts everything from the first '=' on, so a sign in the middle makes the number too large
    // or leaves another character last, as in "QQ=A".
    size_t padding = digits.size() - std::min(digits.find('='), digits.size());
    if (padding > 2 || (padding == 2 && digits.back() != '=')) return std::nullopt;
    std::string bytes(digits.size() / 4 * 3, '\0');
    int length = EVP_DecodeBlock(reinterpret_cast<unsigned char*>(bytes.data()), Bytes(digits),
                                 static_cast<int>(digits.size()));
    // OpenSSL gives -1 for a foreign character or a length that is not a multiple of four.
    if (length != static_cast<int>(bytes.size())) return std::nullopt;
    // Padding is decoded as zero bytes: "QQ==" gives three, of which one is real.
    bytes.resize(bytes.size() - padding);
    return bytes;
}

std::string Sha256(std::string_view bytes) {
    unsigned char digest[SHA256_DIGEST_LENGTH];
    SHA256(Bytes(bytes), bytes.size(), digest);
    return Digits(digest);
}

std::string RandomDigits(size_t count) {
    // Two digits per byte, rounded up: 5 digits take 3 bytes, and the sixth digit is cut off.
    std::vector<unsigned char> bytes((count + 1) / 2);
    if (RAND_bytes(bytes.data(), static_cast<int>(bytes.size())) != 1)
        throw std::runtime_error("the system gives no random numbers");
    return Digits(bytes).substr(0, count);
}

// PBKDF2 with HMAC-SHA-256, giving 64 digits. Another number of rounds gives other digits, so
// hashes that were kept would no longer match.
std::string HashPassword(std::string_view password, std::string_view salt) {
    static constexpr int ROUNDS = 100000;
    unsigned char digest[SHA256_DIGEST_LENGTH];
    PKCS5_PBKDF2_HMAC(password.data(), static_cast<int>(password.size()), Bytes(salt),
                      static_cast<int>(salt.size()), ROUNDS, EVP_sha256(), sizeof(digest), digest);
    return Digits(digest);
}
