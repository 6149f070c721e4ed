#include "engine/Crypto.h"

#include <openssl/evp.h>
#include <openssl/rand.h>

#include <memory>

static const unsigned char* Bytes(std::string_view text) {
    return reinterpret_cast<const unsigned char*>(text.data());
}
static unsigned char* Bytes(std::string& text) {
    return reinterpret_cast<unsigned char*>(text.data());
}

static std::optional<std::string> RunAes(std::string_view text, std::string_view key,
                                         std::string_view iv, bool encrypts) {
    if (key.size() != 32 || iv.size() != 16) return std::nullopt;
    std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)> cipher(EVP_CIPHER_CTX_new(),
                                                                           EVP_CIPHER_CTX_free);
    std::string result(text.size() + 16, '\0');
    int length = 0, rest = 0;
    bool isFine =
        EVP_CipherInit_ex(cipher.get(), EVP_aes_256_cbc(), nullptr, Bytes(key), Bytes(iv),
                          encrypts) &&
        EVP_CIPHER_CTX_set_padding(cipher.get(), 0) &&
        EVP_CipherUpdate(cipher.get(), Bytes(result), &length, Bytes(text), int(text.size())) &&
        EVP_CipherFinal_ex(cipher.get(), Bytes(result) + length, &rest);
    if (!isFine) return std::nullopt;
    result.resize(size_t(length + rest));
    return result;
}

std::optional<std::string> EncryptAes(std::string_view plaintext, std::string_view key,
                                      std::string_view iv) {
    return RunAes(plaintext, key, iv, true);
}

std::optional<std::string> DecryptAes(std::string_view ciphertext, std::string_view key,
                                      std::string_view iv) {
    return RunAes(ciphertext, key, iv, false);
}

std::string DeriveKey(std::string_view password, std::string_view salt, int rounds, int bytes) {
    std::string key(size_t(bytes), '\0');
    PKCS5_PBKDF2_HMAC(password.data(), int(password.size()), Bytes(salt), int(salt.size()), rounds,
                      EVP_sha1(), bytes, Bytes(key));
    return key;
}

std::string Md5(std::string_view text) {
    std::string digest(16, '\0');
    EVP_Digest(text.data(), text.size(), Bytes(digest), nullptr, EVP_md5(), nullptr);
    return digest;
}

std::string NewID() {
    std::string id = ToHex(RandomBytes(16));
    for (size_t dash : {8, 13, 18, 23}) id.insert(dash, 1, '-');
    return id;
}

std::string ToHex(std::string_view bytes) {
    std::string hex;
    for (unsigned char byte : bytes) {
        hex += "0123456789abcdef"[byte >> 4];
        hex += "0123456789abcdef"[byte & 15];
    }
    return hex;
}

std::string ToBase64(std::string_view bytes) {
    std::string text((bytes.size() + 2) / 3 * 4 + 1, '\0');
    text.resize(size_t(EVP_EncodeBlock(Bytes(text), Bytes(bytes), int(bytes.size()))));
    return text;
}

std::optional<std::string> FromBase64(std::string_view text) {
    if (text.size() % 4) return std::nullopt;
    std::string bytes(text.size() / 4 * 3 + 1, '\0');
    int length = EVP_DecodeBlock(Bytes(bytes), Bytes(text), int(text.size()));
    if (length < 0) return std::nullopt;
    if (text.ends_with("=="))
        length -= 2;
    else if (text.ends_with('='))
        length -= 1;
    bytes.resize(size_t(length));
    return bytes;
}

std::string RandomBytes(int count) {
    std::string bytes(size_t(count), '\0');
    RAND_bytes(Bytes(bytes), count);
    return bytes;
}
