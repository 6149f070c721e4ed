#define DOCTEST_CONFIG_IMPLEMENT
#include <doctest/doctest.h>

#include "engine/Disk.h"
#include "engine/Files.h"
#include "engine/StartOver.h"
#include "game/services/FinishedTutorial.h"
#include "tests/TestFolder.h"
#include "tests/TestLog.h"

// Tests write a lot, and only those with a TestDisk simulate power cuts, so nothing waits for the
// disk.
struct QuickDisk : Disk {
    bool Flush(const std::string&) override { return true; }
};

int main(int count, char** arguments) {
    QuickDisk disk;
    Disk::Instance = &disk;
    ShowOnlyErrors();
    SetDataFolder(TestFolder() + "/data");
    StoreFinishedTutorial();
    StartOver();
    int result = doctest::Context(count, arguments).run();
    StartOver();  // anything left by the last test would count as a leak
    return result;
}
