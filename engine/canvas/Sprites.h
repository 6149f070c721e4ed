// The images of the UI: icons, panels, rings. Each is described by shapes in content/sprites and
// rasterised at the resolution the screen needs, so that it is sharp at every size.
#pragma once

#include <string>

#include "engine/Math.h"

class ContentReader;
class Json;

// The name of a sprite, or empty. Content is checked for names that don't exist.
struct SpriteName {
    SpriteName() = default;
    SpriteName(const char* name) : name(name) {}
    SpriteName(std::string name) : name(std::move(name)) {}
    explicit operator bool() const { return !name.empty(); }
    bool operator==(const SpriteName&) const = default;

    Vector2 Size() const;  // in canvas units; zero if unknown

    std::string name;
};
void ReadField(SpriteName& field, const Json& json, ContentReader& reader);
Json WriteField(const SpriteName& field);
