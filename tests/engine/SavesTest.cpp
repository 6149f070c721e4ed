#include "engine/Saves.h"

#include <doctest/doctest.h>

#include "engine/Files.h"
#include "engine/Json.h"
#include "tests/TestDisk.h"
#include "tests/TestFolder.h"
#include "tests/TestLog.h"

static const std::string folder = TestFolder() + "/saves";
static const std::string after = folder + "-after";

static int Load(const std::string& path) {
    int number = 0;
    LoadSave(path, [&](const Json& document) {
        if (!document["Number"].IsInteger()) throw JsonError("no number");
        number = document["Number"].Int();
    });
    return number;
}

TEST_CASE("A power cut at any step leaves what was stored last, or what was on its way") {
    TestLog log;
    TestDisk disk(folder);
    for (int number = 1; number <= 4; ++number) {
        REQUIRE(WriteSave(folder + "/new/save.json", {{"Number", number}}));
        REQUIRE(WriteFile(folder + "/new/plain.txt", std::to_string(number)));
        disk.Acknowledge();
    }
    Random random(3);
    for (int step = 0; step < disk.StepCount(); ++step)
        for (int draw = 0; draw < 20; ++draw) {
            disk.Cut(step, random, after);
            int stored = disk.AcknowledgedAt(step);
            CAPTURE(step);
            int save = Load(after + "/new/save.json");
            CHECK((save == stored || save == stored + 1));
            int plain = std::stoi(ReadFile(after + "/new/plain.txt").value_or("0"));
            CHECK((plain == stored || plain == stored + 1));
        }
    std::filesystem::remove_all(after);
}
