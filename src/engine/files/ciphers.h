#pragma once

#include <array>
#include <optional>
#include <string>
#include <string_view>

// AES with a 128-bit key, CBC mode, PKCS #7 padding.
using AesKey = std::array<unsigned char, 16>;
std::string AesEncrypt(std::string_view plain, const AesKey& key, const AesKey& start);
// None when the bytes do not decipher with that key.
std::optional<std::string> AesDecrypt(std::string_view enciphered, const AesKey& key, const AesKey& start);

enum class Base64Lines {
    One,
    Of76,  // a carriage return and line feed between every 76 characters
};
std::string ToBase64(std::string_view bytes, Base64Lines lines = Base64Lines::One);
// Passes over white space; none for anything else that is not Base64.
std::optional<std::string> FromBase64(std::string_view text);

// As 64 lower-case hexadecimal digits.
std::string Sha256(std::string_view bytes);

// Hexadecimal digits that nobody can guess.
std::string RandomDigits(size_t count);
// What to keep of a password instead of the password: slow to work out, and different for every salt.
std::string HashPassword(std::string_view password, std::string_view salt);
