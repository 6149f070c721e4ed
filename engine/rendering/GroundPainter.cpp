#include "engine/rendering/GroundPainter.h"

#include "engine/rendering/Ground.h"

// With only four vertices, it is fastest to pass all values on from them, instead of reading
// uniforms for every pixel.
static const char* const PassedValues = R"(
flat in Shading passed;
#define shading passed
)";

static const std::string FloorCode = R"(
struct Floor {
    vec3 color, otherColor, edgeColor;
    vec2 halfSize;
    float tile, edgeShade;
};
)";

static const std::string GroundVertexCode = FloorCode + R"(
uniform Floor ground;
uniform mat4 view;
uniform vec3 middle, toSun, sun, ambientUp;
flat out Shading passed;
flat out Floor tiles;
flat out vec3 ambient, sunshine;
out vec2 at;
void main() {
    vec2 corner = vec2(gl_VertexID & 1, gl_VertexID >> 1) * 2.0 - 1.0;
    at = corner * 80.0;
    vec3 place = middle + vec3(at.x, 0.0, at.y);
    PassPlace(place, vec3(0.0));
    passed = shading;
    tiles = ground;
    ambient = ambientUp;
    sunshine = sun * smoothstep(-0.15, 0.75, toSun.y);
    gl_Position = view * vec4(place, 1.0);
}
)";

static const std::string GroundCode = FloorCode + R"(
flat in Floor tiles;
flat in vec3 ambient, sunshine;
in vec2 at;
out vec4 result;

float Chance(vec2 cell) { return fract(sin(dot(cell, vec2(12.99, 78.23))) * 43758.5); }

void main() {
    vec2 inside = tiles.halfSize - abs(at);  // how far from the wall, each way
    vec2 cell = (at + tiles.halfSize) / tiles.tile;
    // Soft steps as wide as a pixel keep the edges between the tiles from crawling.
    vec2 soft = fwidth(cell) * 0.75 + 0.004, wave = abs(fract(cell * 0.5 + 0.25) - 0.5) * 2.0;
    vec2 side = smoothstep(0.5 - soft, 0.5 + soft, wave);
    float other = mix(side.x, 1.0 - side.x, side.y);
    vec3 floorColor = mix(tiles.color, tiles.otherColor, other);
    floorColor *= 0.985 + 0.03 * Chance(floor(cell));
    vec2 joint = min(fract(cell), 1.0 - fract(cell));
    floorColor *= 1.0 + 0.05 * (1.0 - smoothstep(0.0, 0.06, min(joint.x, joint.y)));
    float wall = min(inside.x, inside.y);
    floorColor *= 1.0 - tiles.edgeShade * (1.0 - smoothstep(0.0, 1.3, wall));
    floorColor = wall < 0.0 ? tiles.edgeColor : floorColor;
    result = vec4(Finish(floorColor * (ambient + sunshine * Sunlight())), 1.0);
}
)";

GroundPainter::GroundPainter() : program("the ground", GroundVertexCode, GroundCode, PassedValues) {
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
        used->Set("ground.halfSize", ground->size * 0.5f);
        used->Set("ground.tile", ground->tile);
        used->Set("ground.edgeShade", ground->edgeShade);
        used->Set("ground.color", ToLinear(ground->color.Get()));
        used->Set("ground.otherColor", ToLinear(ground->otherColor.Get()));
        used->Set("ground.edgeColor", ToLinear(ground->edgeColor.Get()));
        glBindVertexArray(layout);
        glDisable(GL_CULL_FACE);
        glDrawArrays(GL_TRIANGLE_STRIP, 0, 4);
        glEnable(GL_CULL_FACE);
    }
}
