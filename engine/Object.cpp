#include "engine/Object.h"

#include <cstdio>
#include <cstdlib>
#include <stdexcept>
#include <string>
#include <vector>

// The numbers of one place over time: 2 alive, 3 destroyed, 5 free, 6 the next object alive, 7 ...
// Places are reused, numbers never are.
static std::vector<uint32_t>& FreePlaces() {
    static auto* places = new std::vector<uint32_t>;  // outlives every static object
    return *places;
}
static uint32_t unusedPlace = 1;

Object::Object() {
    auto& freePlaces = FreePlaces();
    if (!freePlaces.empty()) {
        life.place = freePlaces.back();
        freePlaces.pop_back();
    } else if (unusedPlace < Life::Most) {
        life.place = unusedPlace++;
    } else {
        std::fputs("error: more than a million objects exist; something is leaking them\n", stderr);
        std::abort();
    }
    uint32_t& number = Life::numbers[life.place];
    life.number = number = (number | 1) + 1;
}

Object::~Object() {
    Life::numbers[life.place] = life.number + 3;
    FreePlaces().push_back(life.place);
}

void Object::MarkDestroyed() {
    if (IsAlive()) ++Life::numbers[life.place];
}

void Object::Destroy() {
    MarkDestroyed();
}

void ThrowNullDereference(const char* where) {
    throw std::runtime_error(std::string("dereferenced a null Ref in ") + where);
}
