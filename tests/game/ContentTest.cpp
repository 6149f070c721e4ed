#include <doctest/doctest.h>

#include "engine/Content.h"

TEST_CASE("Every file of the game's content can be read and makes sense") {
    std::string errors;
    for (const std::string& error : Content::CheckAll().errors) errors += error + "\n";
    CHECK(errors == "");
}
