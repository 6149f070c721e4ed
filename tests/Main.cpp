#define DOCTEST_CONFIG_IMPLEMENT
#include <doctest/doctest.h>

#include "engine/Disk.h"
#include "engine/Files.h"
#include "engine/StartOver.h"
#include "game/services/FinishedTutorial.h"
#include "tests/TestFolder.h"
#include "tests/TestLog.h"

// Tests store a lot, and but for those with a TestDisk they lose no power: nobody waits for the
// disk.
struct QuickDisk : Disk {
    bool Flush(const std::string&) override { return true; }
};

int main(int count, char** words) {
    QuickDisk disk;
    Disk::Instance = &disk;
    ShowOnlyErrors();
    SetDataFolder(TestFolder() + "/data");
    StoreFinishedTutorial();
    StartOver();
    int result = doctest::Context(count, words).run();
    StartOver();  // what the last test has left would count as leaked
    return result;
}
