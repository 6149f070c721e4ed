// Primitives for the encrypted store. Strings hold raw bytes.
#pragma once

#include <optional>
#include <string>
#include <string_view>

// AES-256 in CBC mode over whole 16-byte blocks, with a 32-byte key and a 16-byte initialization
// vector. Returns nothing for other lengths.
std::optional<std::string> EncryptAes(std::string_view plaintext, std::string_view key,
                                      std::string_view iv);
std::optional<std::string> DecryptAes(std::string_view ciphertext, std::string_view key,
                                      std::string_view iv);
std::string DeriveKey(std::string_view password, std::string_view salt, int rounds,
                      int bytes);           // PBKDF2, SHA-1
std::string Md5(std::string_view text);     // sixteen bytes
std::string ToHex(std::string_view bytes);  // lower case
std::string ToBase64(std::string_view bytes);
std::optional<std::string> FromBase64(std::string_view text);
std::string RandomBytes(int count);  // cryptographically secure
std::string NewID();                 // a globally unique ID of 36 characters
