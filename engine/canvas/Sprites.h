// The pictures of the interface: icons, panels, rings. Each is described in content/sprites by its
// shapes and drawn as finely as the screen asks, so that it is sharp at every size.
#pragma once

#include <string>

#include "engine/Math.h"

class ContentReader;
class Json;

// The name of a sprite, or none. Content is checked for names that do not exist.
struct SpriteName {
    SpriteName() = default;
    SpriteName(const char* name) : name(name) {}
    SpriteName(std::string name) : name(std::move(name)) {}
    explicit operator bool() const { return !name.empty(); }
    bool operator==(const SpriteName&) const = default;

    Vector2 Size() const;  // in the units of the canvas; nothing for an unknown one

    std::string name;
};
void ReadField(SpriteName& field, const Json& json, ContentReader& reader);
Json WriteField(const SpriteName& field);
