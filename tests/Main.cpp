#define DOCTEST_CONFIG_IMPLEMENT
#include <doctest/doctest.h>

#include "engine/Files.h"
#include "tests/TestFolder.h"

int main(int count, char** words) {
    SetDataFolder(TestFolder() + "/data");
    return doctest::Context(count, words).run();
}
