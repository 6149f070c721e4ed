#define DOCTEST_CONFIG_IMPLEMENT
#include <doctest/doctest.h>

#include "engine/Files.h"
#include "engine/StartOver.h"
#include "tests/TestFolder.h"

int main(int count, char** words) {
    SetDataFolder(TestFolder() + "/data");
    StartOver();
    return doctest::Context(count, words).run();
}
