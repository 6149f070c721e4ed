// Most tests store a lot and lose no power: whoever includes this does not wait for the disk.
#pragma once

#include "engine/Disk.h"

class QuickDisk : public Disk {
public:
    QuickDisk() { Instance = this; }
    bool Flush(const std::string&) override { return true; }
};
inline QuickDisk quickDisk;
