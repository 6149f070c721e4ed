#include "engine/Object.h"

#include <cstdio>
#include <cstdlib>
#include <stdexcept>
#include <string>
#include <vector>

// How the number of one place changes: 2 while its first object is alive, 3 once that is destroyed,
// 5 when the place is free again, 6 for the next object, 7 ... Places are reused, numbers never
// are.
static std::vector<uint32_t>& FreePlaces() {
    static auto* places = new std::vector<uint32_t>;  // outlives every static object
    return *places;
}
static uint32_t unusedPlace = 1;

Object::Object() {
    auto& freePlaces = FreePlaces();
    if (!freePlaces.empty()) {
        objectID.place = freePlaces.back();
        freePlaces.pop_back();
    } else if (unusedPlace < ObjectID::MaxObjects) {
        objectID.place = unusedPlace++;
    } else {
        std::fputs("error: more than a million objects exist; something is leaking them\n", stderr);
        std::abort();
    }
    uint32_t& number = ObjectID::numbers[objectID.place];
    objectID.number = number = (number | 1) + 1;
}

Object::~Object() {
    ObjectID::numbers[objectID.place] = objectID.number + 3;
    FreePlaces().push_back(objectID.place);
}

void Object::MarkDestroyed() {
    if (IsAlive()) ++ObjectID::numbers[objectID.place];
}

void Object::Destroy() {
    MarkDestroyed();
}

void ThrowNullDereference(const char* where) {
    throw std::runtime_error(std::string("dereferenced a null Ref in ") + where);
}
