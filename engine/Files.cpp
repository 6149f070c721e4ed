#include "engine/Files.h"

#include <fcntl.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>

#include <cerrno>
#include <chrono>
#include <cstdio>
#include <cstdlib>
#include <cstring>
#include <filesystem>
#include <set>
#include <thread>

#include "engine/Disk.h"
#include "engine/Log.h"

namespace fs = std::filesystem;

static Disk realDisk;
Disk* Disk::Instance = &realDisk;

bool Disk::MakeFolder(const std::string& path) {
    if (mkdir(path.c_str(), 0777) == 0) return true;
    int reason = errno;
    std::error_code ignored;
    bool isThere = fs::is_directory(path, ignored);
    errno = reason;
    return isThere;
}

bool Disk::Write(const std::string& path, std::string_view text) {
    int file = open(path.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, 0600);
    if (file < 0) return false;
    bool isFine = true;
    while (isFine && !text.empty()) {
        ssize_t written = write(file, text.data(), text.size());
        isFine = written > 0;
        if (isFine) text.remove_prefix(size_t(written));
    }
    int reason = errno;
    if (close(file) != 0) return false;
    errno = reason;
    return isFine;
}

bool Disk::Flush(const std::string& path) {
    int file = open(path.c_str(), O_RDONLY | O_CLOEXEC);
    if (file < 0) return false;
    bool isFine = fsync(file) == 0 || errno == EINVAL;  // some file systems can't flush folders
    int reason = errno;
    close(file);
    errno = reason;
    return isFine;
}

bool Disk::Rename(const std::string& from, const std::string& to) {
    return std::rename(from.c_str(), to.c_str()) == 0;
}
bool Disk::Link(const std::string& from, const std::string& to) {
    std::error_code ignored;  // some file systems have no hard links
    return link(from.c_str(), to.c_str()) == 0 || fs::copy_file(from, to, ignored);
}
bool Disk::Remove(const std::string& path) {
    return std::remove(path.c_str()) == 0;
}

std::optional<std::string> ReadFile(const std::string& path) {
    int file = open(path.c_str(), O_RDONLY | O_CLOEXEC);
    if (file < 0 && (errno == ENOENT || errno == ENOTDIR)) return std::nullopt;
    std::string text;
    char buffer[16384];
    ssize_t count = file < 0 ? -1 : 0;
    while (file >= 0 && (count = read(file, buffer, sizeof buffer)) > 0)
        text.append(buffer, size_t(count));
    int reason = errno;
    if (file >= 0) close(file);
    if (count < 0) throw FileError(Text("cannot read ", path, ": ", std::strerror(reason)));
    return text;
}

static std::string FolderOf(const std::string& path) {
    std::string folder = fs::path(path).parent_path().string();
    return folder.empty() ? "." : folder;
}

// A new folder can still be lost, with all its files, until its parent is flushed.
static bool MakeFolders(const std::string& path) {
    std::error_code ignored;
    if (fs::is_directory(path, ignored)) return true;
    std::string parent = FolderOf(path);
    return parent != path && MakeFolders(parent) && Disk::Instance->MakeFolder(path) &&
           Disk::Instance->Flush(parent);
}

bool WriteFile(const std::string& path, std::string_view text) {
    static std::set<std::string> failing;
    Disk& disk = *Disk::Instance;
    std::string temporary = path + ".new", folder = FolderOf(path);
    disk.Remove(temporary);  // a power cut may have left it as a second name of `path`
    if (MakeFolders(folder) && disk.Write(temporary, text) && disk.Flush(temporary) &&
        disk.Rename(temporary, path) && disk.Flush(folder)) {
        failing.erase(path);
        return true;
    }
    std::string reason = std::strerror(errno);
    disk.Remove(temporary);
    if (failing.insert(path).second) LogError("cannot write ", path, ": ", reason);
    return false;
}

bool DeleteFile(const std::string& path) {
    return Disk::Instance->Remove(path) && Disk::Instance->Flush(FolderOf(path));
}

void SetAside(const std::string& path) {
    std::string aside = path + ".damaged";
    if (Disk::Instance->Rename(path, aside)) LogError("kept the damaged file as ", aside);
}

static std::string& Folder() {
    static std::string folder = [] {
        const char* data = std::getenv("XDG_DATA_HOME");
        const char* home = std::getenv("HOME");
        // Ignores a relative path, which would lead to a new player in each working directory.
        if (data && *data == '/') return Text(data, "/vextarion");
        return home ? Text(home, "/.local/share/vextarion") : std::string(".data");
    }();
    return folder;
}

const std::string& DataFolder() {
    return Folder();
}
void SetDataFolder(std::string folder) {
    Folder() = std::move(folder);
}

static bool Lock(int handle, float timeout) {
    constexpr float step = 0.05f;
    for (; flock(handle, LOCK_EX | LOCK_NB) != 0; timeout -= step) {
        if (errno != EWOULDBLOCK || timeout <= 0) return false;
        std::this_thread::sleep_for(std::chrono::duration<float>(step));
    }
    return true;
}

// Locks the folder itself: that works even if nothing can be written, leaves no file behind, and
// ends with the process, however it exits.
void ClaimDataFolder(float timeout) {
    const std::string& folder = DataFolder();
    if (!MakeFolders(folder))
        throw FileError(Text("cannot create the folder ", folder, ": ", std::strerror(errno)));
    int handle = open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    if (handle < 0)
        throw FileError(Text("cannot open the folder ", folder, ": ", std::strerror(errno)));
    if (Lock(handle, timeout)) return;
    if (errno == EWOULDBLOCK)
        throw FileError("The game is already open. Close its other window, then start it again.");
    LogWarning("cannot lock the folder ", folder, ": ", std::strerror(errno));
}
