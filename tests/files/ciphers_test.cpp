/*
 * Checks the ciphers, the hash and Base64 against known results, by round trips and with damaged
 * input. The known results are written as hexadecimal digits and turned into bytes first. What
 * cannot be read back has to give nullopt, which differs from an empty text.
 */
#include "engine/files/ciphers.h"

#include <gmock/gmock.h>

namespace {

std::string Bytes(std::string_view digits) {
    std::string bytes;
    for (size_t i = 0; i < digits.size(); i += 2)
        bytes += static_cast<char>(std::stoi(std::string(digits.substr(i, 2)), nullptr, 16));
    return bytes;
}

// The copy checks no bounds, so the digits must not give more bytes than the key holds; the 32
// used below give 16.
AesKey Key(std::string_view digits) {
    AesKey key;
    std::ranges::copy(Bytes(digits), key.begin());
    return key;
}

}  // namespace

TEST(Ciphers, MatchThePublishedExamples) {
    const AesKey key = Key("2b3f4c92420bce57e3989dce43c2c7c5");
    const AesKey start = Key("009e604a6e419cd6a010ed980eea3d8a");
    const std::string plain = Bytes("6bc1bee22e409f96e93d7e117393172a");
    const std::string enciphered = AesEncrypt(plain, key, start);
    EXPECT_EQ(enciphered.substr(0, 16), Bytes("7649abac8119b246cee98e9b12e9197d"));
    EXPECT_EQ(enciphered.size(), 32u) << "a full block is followed by one of padding";
    EXPECT_EQ(AesDecrypt(enciphered, key, start), plain);
    EXPECT_EQ(Sha256("abc"), "ba7816bf8f01cfea414140de5dae2223b00361a396177a9cb410ff61f20015ad");
}

TEST(Ciphers, RefuseWhatDoesNotDecipher) {
    const AesKey key{1};
    const std::string enciphered = AesEncrypt("소환사", key, key);
    EXPECT_EQ(AesDecrypt(enciphered, key, key), "소환사");
    // The text has 9 bytes and fills one block of 16; without its first byte 15 are left, which is
    // no whole block.
    EXPECT_EQ(AesDecrypt(enciphered.substr(1), key, key), std::nullopt);
    EXPECT_EQ(AesDecrypt("", key, key), std::nullopt);
    EXPECT_EQ(AesDecrypt(enciphered, AesKey{2}, AesKey{2}), std::nullopt);
}

TEST(Base64, WritesLinesOf76AndReadsThemBack) {
    // 57 bytes become exactly 57 / 3 * 4 = 76 characters, so 58 is the first size that needs a
    // second line.
    for (size_t size : {0, 1, 2, 3, 56, 57, 58, 114, 200}) {
        std::string bytes(size, '\0');
        for (size_t i = 0; i < size; ++i) bytes[i] = static_cast<char>(i * 37);
        const std::string lines = ToBase64(bytes, Base64Lines::Of76);
        EXPECT_EQ(FromBase64(lines + "\n"), bytes) << size;
        EXPECT_EQ(FromBase64(ToBase64(bytes)), bytes) << size;
        EXPECT_EQ(lines.find("\r\n"), size > 57 ? 76 : std::string::npos) << size;
        EXPECT_FALSE(lines.ends_with("\n")) << size;
    }
    EXPECT_EQ(ToBase64("any carnal pleas"), "YW55IGNhcm5hbCBwbGVhcw==");
    // These have a wrong length, padding in the wrong place or characters outside the alphabet.
    for (const char* text : {"YW5", "YW55I", "YW=5", "Y===", "YW=a", "YW5*", "YW5-", "한글"})
        EXPECT_EQ(FromBase64(text), std::nullopt) << text;
}
