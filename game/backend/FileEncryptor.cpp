#include "game/backend/FileEncryptor.h"

#include <filesystem>
#include <map>

#include "engine/Crypto.h"
#include "engine/Files.h"
#include "engine/Json.h"
#include "engine/Log.h"
#include "engine/StartOver.h"

STARTS_OVER(FileEncryptor, PasswordHash, SaltKey, ViKey)

namespace fs = std::filesystem;

namespace {
struct Store {
    std::map<std::string, Json> entries;  // each is a map with one member, named like the entry
    bool isEncryptedRead = false, isPlainRead = false;
};
Store store;
}  // namespace

static std::string FolderOf(bool encrypted) {
    return DataFolder() + (encrypted ? "/torvaneData/enc/" : "/torvaneData/");
}
static std::string PathOf(const std::string& name, bool encrypted) {
    return FolderOf(encrypted) + name + ".dat";
}

// With an IV of the wrong length, every file would look damaged and be deleted; other readers of
// these files reject a shorter salt.
static bool HasKeyMaterial() {
    if (FileEncryptor::SaltKey.size() >= 8 && FileEncryptor::ViKey.size() == 16) return true;
    LogError("TorvanePlayerPrefs: the keys have the wrong length");
    return false;
}
static std::string Key() {
    return DeriveKey(FileEncryptor::PasswordHash, FileEncryptor::SaltKey, 1000, 32);
}

static std::optional<std::string> Encrypt(std::string text, bool encrypt) {
    if (!encrypt) return ToBase64(text);
    if (!HasKeyMaterial()) return std::nullopt;
    text.resize((text.size() + 15) / 16 * 16, '\0');
    std::optional<std::string> secret = EncryptAes(text, Key(), FileEncryptor::ViKey);
    return secret ? std::optional(ToBase64(*secret)) : std::nullopt;
}

static std::optional<std::string> Decrypt(std::string_view text, bool encrypt) {
    std::optional<std::string> bytes = FromBase64(text);
    if (bytes && encrypt) bytes = DecryptAes(*bytes, Key(), FileEncryptor::ViKey);
    if (bytes) bytes->resize(bytes->find_last_not_of('\0') + 1);
    return bytes;
}

static std::string ReadEntry(const fs::path& file, const std::string& name, bool encrypted) {
    std::optional<std::string> text = Decrypt(ReadFile(file).value_or(""), encrypted);
    if (!text) return Text("Collection ", name, " cannot be null");
    try {
        Json entry = Json::Parse(*text, name);
        if (!entry.IsMap()) return Text("Collection ", name, " cannot be null");
        store.entries[name] = std::move(entry);
        return "";
    } catch (const JsonError& error) {
        return error.what();
    }
}

// Deletes damaged files: their contents will be downloaded again.
static bool ReadFolder(bool encrypted) {
    std::string folder = FolderOf(encrypted);
    std::error_code failure;
    if (!fs::is_directory(folder, failure)) {
        LogInfo(folder, " not found. Creating it...");
        fs::create_directories(folder, failure);
        return false;
    }
    bool isFine = true;
    for (const fs::directory_entry& file : fs::directory_iterator(folder, failure)) {
        if (!file.is_regular_file(failure) || file.path().extension() != ".dat") continue;
        std::string name = file.path().stem(), error;
        try {
            error = ReadEntry(file.path(), name, encrypted);
        } catch (const FileError& unreadable) {  // the file may be intact, so it is kept
            LogError("TorvanePlayerPrefs:ReadFile:", unreadable.what());
            isFine = false;
            continue;
        }
        if (error.empty()) continue;
        isFine = false;
        store.entries.erase(name);
        if (!fs::remove(file.path(), failure))
            LogError("TorvanePlayerPrefs:ReadFile:DeleteFile", failure.message());
        LogError("TorvanePlayerPrefs:ReadFile:", encrypted ? " " : "", error);
    }
    return isFine;
}

static Store& Opened() {
    if (!store.isPlainRead) {
        store.isPlainRead = true;
        ReadFolder(false);
    }
    return store;
}

void FileEncryptor::ReadEncFile() {
    if (!Opened().isEncryptedRead && HasKeyMaterial()) store.isEncryptedRead = ReadFolder(true);
}

// An integer read from a file may have been saved as a float, so it counts as either.
static bool HasSameType(const Json& value, const Json& wanted) {
    return value.IsText() == wanted.IsText() && (value.IsInteger() || !wanted.IsInteger());
}

static void SetData(const std::string& name, Json value) {
    Json& entry = Opened().entries[name];
    if (entry.Has(name) && !HasSameType(entry[name], value))
        return LogError("TorvanePlayerPrefs: Key already exist but has a different value TYPE");
    entry[name] = std::move(value);
}

static Json GetData(const std::string& name, Json fallback) {
    auto entry = Opened().entries.find(name);
    if (entry == store.entries.end() || !entry->second.Has(name)) return fallback;
    const Json& value = std::as_const(entry->second)[name];
    if (HasSameType(value, fallback)) return value;
    LogError("TorvanePlayerPrefs: Key exists but value is of a different TYPE");
    return fallback;
}

void FileEncryptor::SetString(const std::string& name, const std::string& value) {
    SetData(name, value);
}
void FileEncryptor::SetInt(const std::string& name, int value) {
    SetData(name, value);
}
void FileEncryptor::SetFloat(const std::string& name, float value) {
    SetData(name, value);
}
std::string FileEncryptor::GetString(const std::string& name, const std::string& fallback) {
    return GetData(name, fallback).Text();
}
int FileEncryptor::GetInt(const std::string& name, int fallback) {
    return GetData(name, fallback).Int();
}
float FileEncryptor::GetFloat(const std::string& name, float fallback) {
    return float(GetData(name, fallback).Number());
}

void FileEncryptor::Save(const std::string& name, bool encrypted) {
    std::optional<std::string> text = Encrypt(Opened().entries[name].Write(), encrypted);
    if (text && !WriteFile(PathOf(name, encrypted), *text))
        LogError("TorvanePlayerPrefs:WriteFile:", name);
}

void FileEncryptor::DeleteFile(const std::string& name, bool encrypted) {
    if (encrypted) ::DeleteFile(PathOf(name, true));
}

bool FileEncryptor::FileExists(const std::string& name, bool encrypted) {
    return fs::exists(PathOf(name, encrypted));
}

static const bool storeStartsOver = AtStartOver([] { store = {}; });
