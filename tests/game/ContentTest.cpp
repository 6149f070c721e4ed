#include <doctest/doctest.h>

#include "engine/Content.h"

TEST_CASE("Every content file of the game can be read and is valid") {
    std::string errors;
    for (const std::string& error : Content::CheckAll().errors) errors += error + "\n";
    CHECK(errors == "");
}
