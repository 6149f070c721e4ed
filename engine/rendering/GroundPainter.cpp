#include "engine/rendering/GroundPainter.h"

#include "engine/rendering/Ground.h"

static const char* GroundVertexCode = R"(
uniform mat4 view;
uniform vec3 middle;
out vec3 place;
void main() {
    vec2 corner = vec2(gl_VertexID & 1, gl_VertexID >> 1) * 2.0 - 1.0;
    place = middle + vec3(corner.x, 0.0, corner.y) * 80.0;
    gl_Position = view * vec4(place, 1.0);
}
)";

static const char* const GroundCode = R"(
uniform vec3 middle, color, otherColor, edgeColor;
uniform vec2 halfSize;
uniform float tile, edgeShade;
in vec3 place;
out vec4 result;

float Chance(vec2 cell) { return fract(sin(dot(cell, vec2(12.99, 78.23))) * 43758.5); }

void main() {
    vec2 at = place.xz - middle.xz;
    vec2 inside = halfSize - abs(at);  // how far from the wall, each way
    vec2 cell = (at + halfSize) / tile;
    // Soft steps as wide as a pixel keep the edges between the tiles from crawling.
    vec2 soft = fwidth(cell) * 0.75 + 0.004, wave = abs(fract(cell * 0.5 + 0.25) - 0.5) * 2.0;
    vec2 side = smoothstep(0.5 - soft, 0.5 + soft, wave);
    float other = mix(side.x, 1.0 - side.x, side.y);
    vec3 floorColor = mix(color, otherColor, other);
    floorColor *= 0.985 + 0.03 * Chance(floor(cell));
    vec2 joint = min(fract(cell), 1.0 - fract(cell));
    floorColor *= 1.0 + 0.05 * (1.0 - smoothstep(0.0, 0.06, min(joint.x, joint.y)));
    float wall = min(inside.x, inside.y);
    floorColor *= 1.0 - edgeShade * (1.0 - smoothstep(0.0, 1.3, wall));
    floorColor = wall < 0.0 ? edgeColor : floorColor;
    vec3 up = vec3(0.0, 1.0, 0.0);
    float lit = smoothstep(-0.15, 0.75, toSun.y) * Sunlight(place);
    result = vec4(Finish(floorColor * (Ambient(up) + sun * lit), place), 1.0);
}
)";

GroundPainter::GroundPainter() : program("the ground", GroundVertexCode, GroundCode) {
    glGenVertexArrays(1, &layout);
}

void GroundPainter::Paint(const Matrix& view, const Shading& shading, uint32_t layers) {
    const Program* used = nullptr;
    for (const Drawable* drawn : Drawable::All()) {
        auto* ground = dynamic_cast<const Ground*>(drawn);
        if (!ground || !ground->IsAlive() || !(layers >> ground->object->layer & 1)) continue;
        if (!used) used = &program.Use(shading);
        used->Set("view", view);
        used->Set("middle", ground->object->Position());
        used->Set("halfSize", ground->size * 0.5f);
        used->Set("tile", ground->tile);
        used->Set("edgeShade", ground->edgeShade);
        used->Set("color", ToLinear(ground->color.Get()));
        used->Set("otherColor", ToLinear(ground->otherColor.Get()));
        used->Set("edgeColor", ToLinear(ground->edgeColor.Get()));
        glBindVertexArray(layout);
        glDisable(GL_CULL_FACE);
        glDrawArrays(GL_TRIANGLE_STRIP, 0, 4);
        glEnable(GL_CULL_FACE);
    }
}
