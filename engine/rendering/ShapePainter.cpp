#include "engine/rendering/ShapePainter.h"

#include "engine/rendering/BuiltMesh.h"
#include "engine/rendering/Camera.h"
#include "engine/rendering/Figure.h"
#include "engine/rendering/RenderSettings.h"
#include "engine/rendering/Shapes.h"
#include "engine/rendering/Theme.h"

static const std::string VertexCode = R"(
layout(location = 0) in vec3 core;
layout(location = 1) in vec3 direction;
layout(location = 2) in vec4 poseX;
layout(location = 3) in vec4 poseY;
layout(location = 4) in vec4 poseZ;
layout(location = 5) in vec4 halfAndBevel;
layout(location = 6) in vec4 paint;   // linear colour, glow
layout(location = 7) in vec4 extras;  // opacity, height of the feet, outline

vec3 place, normal;
void PlaceVertex() {
    vec4 local = vec4(core * halfAndBevel.xyz + direction * halfAndBevel.w, 1.0);
    place = vec3(dot(poseX, local), dot(poseY, local), dot(poseZ, local));
    vec3 squares = poseX.xyz * poseX.xyz + poseY.xyz * poseY.xyz + poseZ.xyz * poseZ.xyz;
    vec3 unscaled = direction / max(squares, 1e-8);
    normal = normalize(vec3(dot(poseX.xyz, unscaled), dot(poseY.xyz, unscaled),
                            dot(poseZ.xyz, unscaled)));
}
)";

static const std::string ShadedVertexCode = VertexCode + R"(
uniform mat4 view;
uniform vec3 eye;
out vec3 towardsEye, worldNormal;
out vec4 color;
out float opacity, height;
void main() {
    PlaceVertex();
    PassPlace(place, normal);
    towardsEye = eye - place;
    worldNormal = normal;
    color = paint;
    opacity = extras.x;
    height = place.y - extras.y;
    gl_Position = view * vec4(place, 1.0);
}
)";

static const char* const ShadedCode = R"(
uniform vec3 toSun, sun, ambientUp, ambientSide, ambientDown;
in vec3 towardsEye, worldNormal;
in vec4 color;
in float opacity, height;
out vec4 result;

vec3 Ambient(vec3 normal) {
    return normal.y > 0.0 ? mix(ambientSide, ambientUp, normal.y)
                          : mix(ambientSide, ambientDown, -normal.y);
}

void main() {
    vec3 normal = normalize(worldNormal), toEye = normalize(towardsEye);
    float lit = smoothstep(-0.15, 0.75, dot(normal, toSun)) * Sunlight();
    float nearGround = mix(0.62, 1.0, smoothstep(0.0, 0.7, height));
    vec3 shown = color.rgb * (Ambient(normal) * nearGround + sun * lit);
    float away = 1.0 - max(dot(normal, toEye), 0.0);
    float rim = away * away * away * smoothstep(-0.3, 0.6, normal.y);
    shown += 0.6 * rim * ambientUp * (0.35 + 0.65 * color.rgb);
    float gloss = smoothstep(0.90, 0.99, dot(normal, normalize(toEye + toSun)));
    shown += 0.35 * gloss * lit * (0.4 + 0.6 * color.rgb);
    shown = mix(shown, color.rgb * 1.6 + 0.15 * color.a, clamp(color.a, 0.0, 1.0));
    result = vec4(Finish(shown), 1.0) * opacity;
}
)";

// Back faces of a slightly larger copy, pushed away from the eye: what sticks out is the outline.
static const std::string OutlineVertexCode = VertexCode + R"(
uniform mat4 view;
uniform vec3 eye;
out vec3 ink;
void main() {
    PlaceVertex();
    place += normal * extras.z;
    place += normalize(place - eye) * 0.22;
    ink = sqrt(mix(vec3(0.013, 0.02, 0.063), paint.rgb, 0.12));
    gl_Position = view * vec4(place, 1.0);
}
)";
static const std::string OutlineCode = R"(
in vec3 ink;
out vec4 result;
void main() { result = vec4(ink, 1.0); }
)";

static const std::string ShadowVertexCode = VertexCode + R"(
uniform mat4 view;
void main() {
    PlaceVertex();
    gl_Position = view * vec4(place, 1.0);
}
)";

ShapePainter::GpuMesh::GpuMesh() {
    glGenVertexArrays(1, &layout);
    glBindVertexArray(layout);
    glGenBuffers(1, &vertices);
    glBindBuffer(GL_ARRAY_BUFFER, vertices);
    for (int place = 0; place < 2; ++place) {
        glEnableVertexAttribArray(place);
        glVertexAttribPointer(place, 3, GL_FLOAT, GL_FALSE, sizeof(MeshVertex),
                              reinterpret_cast<void*>(place * sizeof(Vector3)));
    }
    glGenBuffers(1, &triangles);
}

ShapePainter::GpuMesh::~GpuMesh() {
    glDeleteVertexArrays(1, &layout);
    glDeleteBuffers(1, &vertices);
    glDeleteBuffers(1, &triangles);
}

void ShapePainter::GpuMesh::Load(const Mesh& mesh) {
    count = GLsizei(mesh.triangles.size());
    glBindVertexArray(layout);
    glBindBuffer(GL_ARRAY_BUFFER, vertices);
    glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(mesh.vertices.size() * sizeof(MeshVertex)),
                 mesh.vertices.data(), GL_STATIC_DRAW);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, triangles);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, GLsizeiptr(mesh.triangles.size() * sizeof(uint16_t)),
                 mesh.triangles.data(), GL_STATIC_DRAW);
}

ShapePainter::ShapePainter()
    : shaded("shapes", ShadedVertexCode, ShadedCode),
      outline("outlines", OutlineVertexCode, OutlineCode),
      shadow("shadows", ShadowVertexCode, "void main() {}") {
    for (int i = 0; i < MeshCount; ++i) {
        meshes[i].Load(MakeMesh(Primitive(i / 2), i % 2));
        for (int place = 2; place < 8; ++place) {
            glEnableVertexAttribArray(place);
            glVertexAttribDivisor(place, 1);
        }
    }
}

void ShapePainter::Begin(const Camera& camera, Vector2 pixels) {
    for (auto& group : instances)
        for (auto& list : group) list.clear();
    built.clear();
    halos.clear();
    isUploaded = false;
    view = camera.Projection() * camera.View();
    eye = camera.object->Position();
    forward = camera.object->Forward();
    isOrthographic = camera.isOrthographic;
    pixelsPerUnit = pixels.y / camera.HeightAt(1);
    auto row = [&](int i, int j) { return view.cells[size_t(j) * 4 + i]; };
    for (int edge = 0; edge < 4; ++edge) {
        float sign = edge % 2 ? -1.0f : 1.0f;
        Vector3 normal{row(3, 0) + sign * row(edge / 2, 0), row(3, 1) + sign * row(edge / 2, 1),
                       row(3, 2) + sign * row(edge / 2, 2)};
        float length = normal.Length();
        edges[edge] = {normal.x / length, normal.y / length, normal.z / length,
                       (row(3, 3) + sign * row(edge / 2, 3)) / length};
    }
}

bool ShapePainter::IsSeen(Vector3 middle, float radius) const {
    for (const auto& [x, y, z, distance] : edges)
        if (x * middle.x + y * middle.y + z * middle.z + distance < -radius) return false;
    return true;
}

void ShapePainter::Add(Primitive primitive, const ShapeInstance& instance, bool hasShadow) {
    if (instance.opacity < 0.004f) return;
    Group group = instance.outline > 0 ? Figures : hasShadow ? Scenery : Shadowless;
    if (instance.opacity < 0.996f) group = Transparent;
    Vector3 middle{instance.pose[3], instance.pose[7], instance.pose[11]};
    float away = isOrthographic ? 1 : std::max(Dot(middle - eye, forward), 0.1f);
    float growth = Vector3{instance.pose[0], instance.pose[4], instance.pose[8]}.Length();
    const Vector3& half = instance.half;
    float pixels = growth * pixelsPerUnit / away;
    // Shapes smaller than an outline don't need one: they are part of something larger.
    float size = std::max({half.x, half.y, half.z}) + instance.bevel;
    if (group == Figures && size * growth < 0.16f) group = Details;
    if (group == Details && size * pixels < 3.5f) group = Shadowless;
    float width = (std::max(half.x, half.z) + instance.bevel) * pixels;
    if (primitive == Primitive::Ball && width > 60) primitive = Primitive::Globe;
    if (primitive == Primitive::Cylinder && width > 60) primitive = Primitive::Disc;
    bool isFine = width > 11;
    instances[group][size_t(primitive) * 2 + isFine].push_back(instance);
}

struct Form {
    Primitive primitive = Primitive::Ball;
    Vector3 half;
    float bevel = 0;
};

static Form FormOf(const Shape& shape) {
    auto edged = [&](Primitive primitive, Vector3 half, float roundness) {
        float most = std::min({half.x, half.y, half.z});
        float bevel = std::clamp(shape.bevel < 0 ? most * roundness : shape.bevel, 0.0f, most);
        return Form{primitive, half - Vector3::One() * bevel, bevel};
    };
    auto turned = [&](Primitive primitive, Vector2 size, float roundness) {
        return edged(primitive, {size.x, size.y / 2, size.x}, roundness);
    };
    if (shape.box != Vector3{}) return edged(Primitive::Box, shape.box / 2, 0.3f);
    if (shape.wedge != Vector3{}) return edged(Primitive::Wedge, shape.wedge / 2, 0.1f);
    if (shape.cylinder != Vector2{}) return turned(Primitive::Cylinder, shape.cylinder, 0.25f);
    if (shape.cone != Vector2{}) return turned(Primitive::Cone, shape.cone, 0.15f);
    if (shape.capsule != Vector2{}) {
        auto [radius, height] = shape.capsule;
        return {Primitive::Capsule, {0, std::max(height / 2 - radius, 0.0f), 0}, radius};
    }
    if (shape.ring != Vector2{})
        return {Primitive::Ring, {shape.ring.x, 0, shape.ring.x}, shape.ring.y};
    return {Primitive::Ball, {}, shape.ball};
}

// Transforms points and directions of a figure by its pose.
struct PoseTransform {
    const Figure* figure;  // null if there is no pose to apply

    explicit PoseTransform(const Shapes& part, const Figure* of)
        : figure(part.hasShadow && of && of->pose != Figure::Pose() ? of : nullptr) {}

    Vector3 Direction(Vector3 direction) const {
        if (!figure) return direction;
        Quaternion rotation = figure->object->Rotation();
        return rotation *
               (figure->pose.rotation * (figure->pose.scale * (rotation.Inverse() * direction)));
    }
    Vector3 Point(Vector3 point) const {
        if (!figure) return point;
        const SceneObject& object = *figure->object;
        Vector3 moved = object.Rotation() * (object.Scale() * figure->pose.position);
        return object.Position() + moved + Direction(point - object.Position());
    }
};

static Color Tinted(Color color, Color tint) {
    return {color.r * tint.r, color.g * tint.g, color.b * tint.b, color.a * tint.a};
}

// Only compact shapes get a round glow: around a marker on the ground, a ring or a beam it would
// flood the room.
static bool IsCompact(const Vector3 (&columns)[3], const Form& form) {
    auto side = [&](int i, float half) { return columns[i].Length() * (half + form.bevel); };
    auto [least, most] =
        std::minmax({side(0, form.half.x), side(1, form.half.y), side(2, form.half.z)});
    return most <= 4 * least;
}

void ShapePainter::Add(const Shapes& part, const Figure* figure, const Palette::Colors& colors) {
    const PoseTransform posed(part, figure);
    const SceneObject& object = *part.object;
    Vector3 position = object.Position(), scale = object.Scale();
    Quaternion rotation = object.Rotation();
    const Material& own = part.material;
    const Material& shared = figure ? figure->material : own;
    const Material& shining = own.glow > shared.glow ? own : shared;
    Color tint = own.color;
    if (figure) tint = Tinted(tint, shared.color);

    const auto& effect = RenderSettings::Current().effects.bloom;
    float bloom = effect.isOn ? effect.strength : 0;
    for (const Shape& shape : part.shapes) {
        Form form = FormOf(shape);
        Color color = Tinted(shape.color.In(colors), tint);
        color = Lerp(color, shining.flash.WithAlpha(color.a), shining.glow);

        ShapeInstance instance;
        instance.half = form.half;
        instance.bevel = form.bevel;
        instance.color = ToLinear(color);
        instance.glow = std::max(shape.glow, shining.glow);
        instance.opacity = color.a;
        instance.feet = figure ? figure->object->Position().y : 0;
        instance.outline = figure ? figure->outline : 0;

        for (int turn = 0; turn < shape.around * (shape.mirror ? 2 : 1); ++turn) {
            Vector3 at = shape.at;
            Quaternion turned = shape.turn;
            if (turn >= shape.around) {
                at.x = -at.x;
                turned = {turned.x, -turned.y, -turned.z, turned.w};
            }
            if (shape.around > 1) {
                Quaternion about =
                    Quaternion::Euler(0, 360.0f * float(turn) / float(shape.around), 0);
                at = about * at;
                turned = about * turned;
            }
            Vector3 middle = posed.Point(position + rotation * (scale * at));
            Vector3 columns[3] = {Vector3::Right() * shape.stretch.x,
                                  Vector3::Up() * shape.stretch.y,
                                  Vector3::Forward() * shape.stretch.z};
            float growth = 0;
            for (Vector3& column : columns) {
                column = posed.Direction(rotation * (scale * (turned * column)));
                growth = std::max(growth, column.SquaredLength());
            }
            float radius = (form.half.Length() + form.bevel) * std::sqrt(growth);
            if (!IsSeen(middle, radius + (part.hasShadow ? 1.5f : 0))) continue;
            float halo = shape.halo * scale.x, light = 0.75f;
            if (bloom > 0 && shape.glow > 0.5f && IsCompact(columns, form)) {
                halo = std::max(halo, radius * 2.2f);
                light = std::min(light + bloom * 0.5f, 1.0f);
            }
            if (halo > 0) {
                Color around = shape.haloColor.value_or(shape.color).In(colors);
                halos.push_back({middle, halo, around.WithAlpha(light * color.a)});
            }
            instance.pose = {columns[0].x, columns[1].x, columns[2].x, middle.x,
                             columns[0].y, columns[1].y, columns[2].y, middle.y,
                             columns[0].z, columns[1].z, columns[2].z, middle.z};
            Add(form.primitive, instance, part.hasShadow);
        }
    }
}

void ShapePainter::Add(const BuiltMesh& thing, const Palette::Colors& colors) {
    if (thing.mesh.triangles.empty()) return;
    const SceneObject& object = *thing.object;
    Vector3 scale = object.Scale(), at = object.Position();
    Vector3 x = object.Right() * scale.x, y = object.Up() * scale.y, z = object.Forward() * scale.z;
    Color color = Tinted(thing.color.In(colors), thing.material.color);
    ShapeInstance instance;
    instance.pose = {x.x, y.x, z.x, at.x, x.y, y.y, z.y, at.y, x.z, y.z, z.z, at.z};
    instance.half = Vector3::One();
    instance.bevel = 0;
    instance.color = ToLinear(color);
    instance.glow = thing.material.glow;
    instance.opacity = color.a;
    instance.feet = -1;  // it may lie on the ground, and is not darkened there
    instance.outline = 0;
    built.push_back({&thing.mesh, thing.material.part, instance});
}

template <class T>
using Owners = std::unordered_map<const SceneObject*, const T*>;

template <class T>
static const T* FindOwner(const SceneObject* object, const Owners<T>& owners) {
    if (owners.empty()) return nullptr;
    for (; object; object = object->Parent())
        if (auto found = owners.find(object); found != owners.end()) return found->second;
    return nullptr;
}

void ShapePainter::Collect(uint32_t layers) {
    Owners<Figure> figures;
    for (const Drawable* drawn : Drawable::All())
        if (auto* figure = dynamic_cast<const Figure*>(drawn)) figures[figure->object] = figure;
    Owners<Palette::Colors> themes;
    for (const LocalTheme* local : LocalTheme::All())
        themes[local->object] = &Palette::Of(local->theme);
    const Palette::Colors& sceneColors = Palette::Of(Palette::Theme());
    for (const Drawable* drawn : Drawable::All()) {
        if (!drawn->IsAlive() || !(layers >> drawn->object->layer & 1)) continue;
        const auto* part = dynamic_cast<const Shapes*>(drawn);
        const auto* thing = part ? nullptr : dynamic_cast<const BuiltMesh*>(drawn);
        if (!part && !thing) continue;
        const Palette::Colors* own = FindOwner(drawn->object, themes);
        const Palette::Colors& colors = own ? *own : sceneColors;
        if (part) Add(*part, FindOwner(part->object, figures), colors);
        if (thing) Add(*thing, colors);
    }
}

void ShapePainter::Upload() {
    if (isUploaded) return;
    // From front to back, because what is already covered needs no shading.
    auto distance = [&](const ShapeInstance& shape) {
        return Dot({shape.pose[3], shape.pose[7], shape.pose[11]}, forward);
    };
    for (int group = 0; group < Transparent; ++group)
        for (auto& list : instances[group]) std::ranges::stable_sort(list, {}, distance);
    std::vector<ShapeInstance> all;
    for (int group = 0; group < GroupCount; ++group)
        for (int kind = 0; kind < MeshCount; ++kind) {
            starts[group][kind] = all.size();
            const auto& list = instances[group][kind];
            all.insert(all.end(), list.begin(), list.end());
        }
    buffer.Fill(all);
    isUploaded = true;
}

void ShapePainter::Paint(Group group, bool isShadow) {
    Upload();
    glBindBuffer(GL_ARRAY_BUFFER, buffer.id);
    for (int kind = 0; kind < MeshCount; ++kind) {
        size_t count = instances[group][kind].size();
        if (count == 0) continue;
        const GpuMesh& mesh = meshes[isShadow ? kind & ~1 : kind];
        glBindVertexArray(mesh.layout);
        size_t start = starts[group][kind] * sizeof(ShapeInstance);
        for (int place = 2; place < 8; ++place)
            glVertexAttribPointer(place, 4, GL_FLOAT, GL_FALSE, sizeof(ShapeInstance),
                                  reinterpret_cast<void*>(start + size_t(place - 2) * 16));
        glDrawElementsInstanced(GL_TRIANGLES, mesh.count, GL_UNSIGNED_SHORT, nullptr,
                                GLsizei(count));
    }
}

void ShapePainter::PaintBuilt(bool isTransparent) {
    for (auto& [mesh, part, instance] : built) {
        if ((instance.opacity < 0.996f) != isTransparent) continue;
        builtGpuMesh.Load(*mesh);
        const auto* values = reinterpret_cast<const float*>(&instance);
        for (GLuint place = 2; place < 8; ++place, values += 4) glVertexAttrib4fv(place, values);
        int triangles = int(float(builtGpuMesh.count / 3) * Clamp01(part));
        glDrawElements(GL_TRIANGLES, 3 * triangles, GL_UNSIGNED_SHORT, nullptr);
    }
}

bool ShapePainter::HasShadows() const {
    return std::ranges::any_of(std::array{Scenery, Figures}, [&](Group group) {
        return std::ranges::any_of(instances[group], [](auto& list) { return !list.empty(); });
    });
}

void ShapePainter::PaintShadows(const Matrix& sunView) {
    shadow.Use();
    shadow.Set("view", sunView);
    Paint(Scenery, true);
    Paint(Figures, true);
}

void ShapePainter::PaintSolid(const Shading& shading) {
    shaded.Use(shading.OfFigures()).Set("view", view);
    for (Group group : {Figures, Details}) Paint(group);
    shaded.Use(shading);
    for (Group group : {Scenery, Shadowless}) Paint(group);
    PaintBuilt(false);
}

void ShapePainter::PaintOutlines(const Shading& shading) {
    outline.Use();
    outline.Set("view", view);
    outline.Set("eye", shading.eye);
    glCullFace(GL_FRONT);
    for (Group group : {Figures, Details}) Paint(group);
    glCullFace(GL_BACK);
}

void ShapePainter::PaintTransparent(const Shading& shading) {
    shaded.Use(shading.OfFigures()).Set("view", view);    // mostly figures that are fading out
    glColorMask(GL_FALSE, GL_FALSE, GL_FALSE, GL_FALSE);  // so that no part shows through another
    Paint(Transparent);
    glColorMask(GL_TRUE, GL_TRUE, GL_TRUE, GL_TRUE);
    glEnable(GL_BLEND);
    glDepthFunc(GL_LEQUAL);
    Paint(Transparent);
    PaintBuilt(true);
    glDepthFunc(GL_LESS);
    glDisable(GL_BLEND);
}
