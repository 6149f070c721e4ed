#include "engine/Saves.h"

#include <doctest/doctest.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <thread>

#include "engine/Files.h"
#include "engine/Json.h"
#include "tests/TestDisk.h"
#include "tests/TestFolder.h"
#include "tests/TestLog.h"

static const std::string folder = TestFolder() + "/saves";
static const std::string folderAfterCut = folder + "-after";

static int Load(const std::string& path) {
    int number = 0;
    LoadSave(path, [&](const Json& document) {
        if (!document["Number"].IsInteger()) throw JsonError("no number");
        number = document["Number"].Int();
    });
    return number;
}

TEST_CASE("A power cut at any step leaves the last stored version or the one being written") {
    TestLog log;
    TestDisk disk(folder);
    for (int number = 1; number <= 4; ++number) {
        REQUIRE(WriteSave(folder + "/new/save.json", {{"Number", number}}));
        REQUIRE(WriteFile(folder + "/new/plain.txt", std::to_string(number)));
        disk.Acknowledge();
        // An earlier power cut may have left a second link to the file.
        disk.Link(folder + "/new/plain.txt", folder + "/new/plain.txt.new");
    }
    Random random(3);
    for (int step = 0; step < disk.StepCount(); ++step)
        for (int draw = 0; draw < 20; ++draw) {
            disk.RebuildAfterPowerCut(step, random, folderAfterCut);
            int stored = disk.AcknowledgedAt(step);
            CAPTURE(step);
            int save = Load(folderAfterCut + "/new/save.json");
            CHECK((save == stored || save == stored + 1));
            int plain = std::stoi(ReadFile(folderAfterCut + "/new/plain.txt").value_or("0"));
            CHECK((plain == stored || plain == stored + 1));
        }
    std::filesystem::remove_all(folderAfterCut);
}

TEST_CASE("A flipped bit never changes a stored value, and unreadable saves aren't overwritten") {
    TestLog log;
    std::filesystem::remove_all(folder);
    std::string path = folder + "/save.json";
    REQUIRE(WriteSave(path, {{"Number", 11}}));
    REQUIRE(WriteSave(path, {{"Number", 12}, {"Word", "kept"}}));
    const std::string good = ReadFile(path).value();
    for (size_t at = 0; at < good.size(); ++at)
        for (int bit = 0; bit < 8; ++bit) {
            std::string flipped = good;
            flipped[at] = char(flipped[at] ^ (1 << bit));
            Disk().Write(path, flipped);
            int number = Load(path);
            CHECK((number == 12 || number == 11));
        }

    for (const char* file : {"/save.json", "/save.json.previous"})
        WriteFile(folder + file, R"({"Number": "twelve"})");
    CHECK_THROWS_AS(Load(path), FileError);
    CHECK(ReadFile(path).has_value());
    WriteFile(path, R"({"Number": 13})");  // written by hand, without a checksum
    CHECK(Load(path) == 13);
    for (const char* file : {"/save.json", "/save.json.previous"}) DeleteFile(folder + file);
    std::filesystem::create_directory(path);  // can be opened, but not read
    CHECK_THROWS_AS(Load(path), FileError);
    CHECK(std::filesystem::is_directory(path));
    std::filesystem::remove(path);
    std::filesystem::create_symlink(path, path);  // cannot even be opened
    CHECK_THROWS_AS(Load(path), FileError);
    std::filesystem::remove_all(folder);
}

TEST_CASE("A second instance can't touch the progress until the first has ended or crashed") {
    const std::string before = DataFolder();
    SetDataFolder(folder + "/claimed");
    int claimed[2];
    REQUIRE(pipe(claimed) == 0);
    pid_t first = fork();
    if (first == 0) {
        ClaimDataFolder();
        if (write(claimed[1], "!", 1) == 1) pause();
        _exit(1);
    }
    char mark;
    REQUIRE(read(claimed[0], &mark, 1) == 1);
    CHECK_THROWS_AS(ClaimDataFolder(0), FileError);
    std::thread end([first] {
        usleep(200'000);
        kill(first, SIGKILL);
    });
    CHECK_NOTHROW(ClaimDataFolder());
    end.join();
    waitpid(first, nullptr, 0);
    for (int end : claimed) close(end);
    SetDataFolder(before);
    std::filesystem::remove_all(folder);
}
