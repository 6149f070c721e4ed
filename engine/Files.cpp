#include "engine/Files.h"

#include <fcntl.h>
#include <unistd.h>

#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <sstream>

#include "engine/Log.h"

namespace fs = std::filesystem;

std::optional<std::string> ReadFile(const std::string& path) {
    std::ifstream file(path, std::ios::binary);
    if (!file) return std::nullopt;
    std::ostringstream text;
    text << file.rdbuf();
    return std::move(text).str();
}

static bool WriteWhole(const std::string& path, std::string_view text) {
    int file = open(path.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, 0600);
    if (file < 0) return false;
    bool isFine = true;
    while (isFine && !text.empty()) {
        ssize_t written = write(file, text.data(), text.size());
        isFine = written > 0;
        if (isFine) text.remove_prefix(size_t(written));
    }
    return close(file) == 0 && isFine;
}

bool WriteFile(const std::string& path, std::string_view text) {
    std::error_code failure;
    fs::create_directories(fs::path(path).parent_path(), failure);
    std::string beside = path + ".new";
    if (WriteWhole(beside, text) && std::rename(beside.c_str(), path.c_str()) == 0) return true;
    LogError("cannot write ", path);
    fs::remove(beside, failure);
    return false;
}

bool DeleteFile(const std::string& path) {
    std::error_code failure;
    return fs::remove(path, failure);
}

static std::string& Folder() {
    static std::string folder = [] {
        const char* data = std::getenv("XDG_DATA_HOME");
        const char* home = std::getenv("HOME");
        if (data && *data) return Text(data, "/vextarion");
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
