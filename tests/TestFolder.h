// A folder of this process alone, so that several tests can run at once and none touches the real
// player's. It goes when the process ends. Where there is one it lies in memory: tests store a lot.
#pragma once

#include <cstdlib>
#include <filesystem>
#include <string>

inline const std::string& TestFolder() {
    struct Folder {
        std::string name = "/dev/shm/vextarion-XXXXXX";
        Folder() {
            if (mkdtemp(name.data())) return;
            name = (std::filesystem::temp_directory_path() / "vextarion-XXXXXX").string();
            if (!mkdtemp(name.data())) throw std::runtime_error("cannot make " + name);
        }
        ~Folder() { std::filesystem::remove_all(name); }
    };
    static const Folder folder;
    return folder.name;
}
