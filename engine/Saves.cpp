#include "engine/Saves.h"

#include <map>

#include "engine/Clock.h"
#include "engine/Crypto.h"
#include "engine/Disk.h"
#include "engine/Files.h"
#include "engine/Json.h"
#include "engine/Log.h"
#include "engine/StartOver.h"
#include "engine/Steps.h"

static constexpr std::string_view ChecksumPrefix = "{\"Checksum\":\"";

static std::string PreviousOf(const std::string& path) {
    return path + ".previous";
}

// The checksum is the document's first member and covers every byte after it.
static std::string WithChecksum(std::string_view rest) {
    return Text(ChecksumPrefix, ToHex(Md5(rest)), '"', rest);
}

static Json ParseSave(const std::string& text, const std::string& path) {
    Json document = Json::Parse(text, path);
    if (!document.IsMap()) throw JsonError(Text(path, ": not a save file"));
    if (!document.Has("Checksum")) return document;
    size_t length = std::min(text.size(), ChecksumPrefix.size() + 33);
    if (WithChecksum(std::string_view(text).substr(length)) != text)
        throw JsonError(Text(path, " is damaged (if you edited it by hand, remove \"Checksum\")"));
    document.Remove("Checksum");
    return document;
}

bool LoadSave(const std::string& path, const std::function<void(const Json&)>& read) {
    std::string damage;
    for (const std::string& file : {path, PreviousOf(path)}) {
        std::optional<std::string> text = ReadFile(file);
        if (!text) continue;
        try {
            read(ParseSave(*text, file));
        } catch (const JsonError& error) {
            damage += Text(error.what(), ". ");
            continue;
        }
        if (damage.empty()) return true;
        LogError(damage, "Using the previous version instead");
        SetAside(path);
        return true;
    }
    if (damage.empty()) return false;
    throw FileError(Text(damage, "Nothing was changed. To start over, move ", path, "* away"));
}

// Call before the new document replaces the old one, so that a complete one always exists.
static void KeepPrevious(const std::string& path) {
    Disk& disk = *Disk::Instance;
    std::string link = path + ".link", previous = PreviousOf(path);
    disk.Remove(link);
    if (!disk.Link(path, link)) return;
    disk.Rename(link, previous);
    disk.Remove(link);  // renaming does nothing if both names already belong to the same file
}

bool WriteSave(const std::string& path, const Json& document) {
    std::string members = document.Write().substr(1);
    std::string text = WithChecksum(document.Size() > 0 ? "," + members : members);
    Json::Parse(text, path);  // what can't be read back must not replace what can
    KeepPrevious(path);
    return WriteFile(path, text);
}

struct PendingSave {
    Json document;
    int64_t nextTry = 0;  // a frame number
};
static std::map<std::string, PendingSave> pendingSaves;  // by path
static const bool savesStartOver = AtStartOver([] { pendingSaves.clear(); });

void SaveLater(const std::string& path, Json document) {
    pendingSaves[path] = {std::move(document)};
}

void WritePendingSaves() {
    for (auto& [path, save] : std::map(pendingSaves)) {
        if (FrameNumber() < save.nextTry) continue;
        bool isDone = true;  // stays true for a document that can never be stored
        Guarded(nullptr, "a save", [&] { isDone = WriteSave(path, save.document); });
        if (isDone)
            pendingSaves.erase(path);
        else
            pendingSaves[path].nextTry = FrameNumber() + Disk::FramesBetweenTries;
    }
}
