// Calls back after each file that the game has stored or removed. The game may be closed at any of
// these moments; a copy of the folder then holds what its next start finds.
#pragma once

#include <functional>
#include <utility>

#include "engine/Disk.h"

class NotifyingDisk : public Disk {
public:
    explicit NotifyingDisk(std::function<void()> onStored) : onStored(std::move(onStored)) {}
    ~NotifyingDisk() override { Instance = previous; }

    bool Flush(const std::string&) override { return true; }
    bool Rename(const std::string& from, const std::string& to) override {
        bool isStored = Disk::Rename(from, to);
        if (!to.ends_with(".previous")) onStored();
        return isStored;
    }
    bool Remove(const std::string& path) override {
        bool isRemoved = Disk::Remove(path);
        if (isRemoved) onStored();
        return isRemoved;
    }

private:
    Disk* const previous = std::exchange(Instance, this);
    const std::function<void()> onStored;
};
