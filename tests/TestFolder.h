// A folder for this process alone, so that several tests can run at once and none touches the real
// player's data. It is removed when the process ends. If there is room, it is kept in memory,
// because tests write a lot.
#pragma once

#include <cstdlib>
#include <filesystem>
#include <string>

inline const std::string& TestFolder() {
    struct Folder {
        std::string name;
        Folder() {
            namespace files = std::filesystem;
            std::error_code error;
            bool hasRoom = files::space("/dev/shm", error).available > 1'000'000'000 && !error;
            files::path parent = hasRoom ? files::path("/dev/shm") : files::temp_directory_path();
            name = (parent / "vextarion-XXXXXX").string();
            if (!mkdtemp(name.data())) throw std::runtime_error("cannot make " + name);
        }
        ~Folder() { std::filesystem::remove_all(name); }
    };
    static const Folder folder;
    return folder.name;
}
