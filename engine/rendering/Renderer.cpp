#include "engine/rendering/Renderer.h"

#include <malloc.h>

#include <climits>

#include "engine/Screen.h"
#include "engine/canvas/Brush.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/Rect.h"
#include "engine/rendering/Camera.h"
#include "engine/rendering/Figure.h"
#include "engine/rendering/FlatPainter.h"
#include "engine/rendering/Ground.h"
#include "engine/rendering/GroundPainter.h"
#include "engine/rendering/Line.h"
#include "engine/rendering/Particles.h"
#include "engine/rendering/RenderSettings.h"
#include "engine/rendering/ShapePainter.h"
#include "engine/rendering/Sprite.h"
#include "engine/rendering/Trail.h"

// An off-screen render target, with several samples per pixel if requested.
class MultisampledImage {
public:
    GLuint Begin(int width, int height, int samples);  // returns the framebuffer to paint on
    const Surface& Finish();

private:
    std::unique_ptr<Surface> finished, sampled;
};

struct ShadowMap {
    std::unique_ptr<Surface> surface;
    Matrix sunView;
};

// The framebuffer to paint on. At reduced detail, the world gets a coarser one, which is scaled up
// to `finer` before the first canvas is painted. Each camera paints solid things before its
// canvases, so pages show them through a camera with a target.
struct RenderTarget {
    GLuint framebuffer;
    Vector2 pixels;
    const RenderTarget* finer = nullptr;  // for the interface
};

struct Renderer::Parts {
    ShapePainter shapes;
    GroundPainter ground;
    FlatPainter drawing;
    Particles particles;
    MultisampledImage screen, world;
    ShadowMap shadows, newest, late;
    bool isSoftware = false;  // no graphics card: antialiasing would halve the frame rate
    bool isInMotion = false;  // live, without a graphics card: shadows may lag by a frame
    int samples = 1;          // per pixel
    Vector2 detail{1, 1};     // resolution of the world, relative to that of the interface
    std::map<std::string, MultisampledImage> targets;
    std::set<const Camera*> paintedCameras;  // cameras whose targets are done for this frame
    struct Still {
        Ref<Camera> camera;
        int width, height, samples;
        bool operator==(const Still&) const = default;
    };
    std::map<std::string, Still> stills;  // targets that need not be painted again

    void PaintAll(GLuint framebuffer, int width, int height);
    const Surface& PaintOffscreen(int width, int height);
    bool PaintTargets();
    void PaintView(const Camera& camera, RenderTarget& renderTarget, bool isFirst);
    void PaintShadowMap(const Camera& camera, Shading& shading, bool mayBeLate);
    void Collect(const Camera& camera, const RenderTarget& renderTarget);
    void CollectFlat(const Camera& camera);
    void SwitchToFinerTarget(RenderTarget& renderTarget);
};

Renderer::Renderer() {
    if (epoxy_gl_version() < 33) throw std::runtime_error("the game needs OpenGL 3.3 or later");
    parts = std::make_unique<Parts>();
    std::string card = reinterpret_cast<const char*>(glGetString(GL_RENDERER));
    parts->isSoftware = card.find("llvmpipe") != card.npos || card.find("softpipe") != card.npos;
    if (parts->isSoftware) {  // it allocates and frees megabytes for every frame
        mallopt(M_TRIM_THRESHOLD, 256 << 20);
        mallopt(M_MMAP_THRESHOLD, 32 << 20);
    }
    glFrontFace(GL_CW);  // z points into the screen
}
Renderer::~Renderer() = default;

// Returns the sun's view of all the ground that the camera can see, and of the objects on it.
static Matrix SunView(const Camera& camera, Vector3 toSun, int shadowSize) {
    Quaternion rotation = Quaternion::Look(-toSun, Vector3::Forward());
    Vector3 low{1e9f, 1e9f, 1e9f}, high = -low;
    for (int corner = 0; corner < 8; ++corner) {
        float x = corner & 1 ? 1 : 0, y = corner & 2 ? 1 : 0, height = corner & 4 ? 3 : 0;
        Vector3 point = camera.OnGround({x, y}, height);
        float depth = Dot(point - camera.object->Position(), camera.object->Forward());
        if (depth < camera.nearClip || depth > camera.farClip)  // the camera looks past the ground
            point = camera.FromViewport({x, y, std::clamp(depth, camera.nearClip, camera.farClip)});
        Vector3 seen = rotation.Inverse() * point;
        low = {std::min(low.x, seen.x), std::min(low.y, seen.y), std::min(low.z, seen.z)};
        high = {std::max(high.x, seen.x), std::max(high.y, seen.y), std::max(high.z, seen.z)};
    }
    // Snapped to whole texels; otherwise shadow edges would crawl as the camera moves.
    Vector2 size{std::ceil(high.x - low.x), std::ceil(high.y - low.y)};
    auto snap = [&](float value, float extent) {
        float texel = extent / float(shadowSize);
        return std::floor(value / texel) * texel;
    };
    Vector3 middle{snap((low.x + high.x) / 2, size.x), snap((low.y + high.y) / 2, size.y),
                   low.z - 10};
    return Matrix::Orthographic(size.y / 2, size.x / size.y, 0, high.z - low.z + 20) *
           Matrix::View(rotation * middle, rotation);
}

// Without a graphics card, using a shadow map that is still being painted would stall the frame. In
// motion, nobody notices that the shadows lag one frame behind.
void Renderer::Parts::PaintShadowMap(const Camera& camera, Shading& shading, bool mayBeLate) {
    int size = RenderSettings::quality.shadowSize;
    if (size <= 0 || shading.sun == Vector3{} || !shapes.HasShadows()) return;
    if (mayBeLate) std::swap(newest, late);
    ShadowMap& map = mayBeLate ? newest : shadows;
    if (!map.surface || map.surface->width != size)
        map.surface = std::make_unique<Surface>(Surface::Kind::Depths, size, size);
    map.sunView = SunView(camera, shading.toSun, size);
    glBindFramebuffer(GL_FRAMEBUFFER, map.surface->framebuffer);
    glViewport(0, 0, size, size);
    glClear(GL_DEPTH_BUFFER_BIT);
    glCullFace(GL_FRONT);
    shapes.PaintShadows(map.sunView);
    glCullFace(GL_BACK);
    const ShadowMap& shown = mayBeLate && late.surface ? late : map;
    glBindTexture(GL_TEXTURE_2D, shown.surface->texture);
    shading.sunView = shown.sunView;
    shading.shadowTexel = 1 / float(size);
}

static void AddBlobShadow(FlatPainter& drawing, const Figure& figure) {
    if (figure.shadow <= 0) return;
    Vector3 place = figure.object->Position(), scale = figure.object->Scale();
    place.y += scale.y * figure.pose.position.y;
    float height = std::max(place.y, 0.0f), size = figure.shadow * scale.x * figure.pose.scale.x;
    float strength = 0.45f * figure.material.color.a / (1 + height);
    if (place.y < -0.5f) return;  // below the ground
    drawing.Form(FlatForm::Shade, {place.x, 0.015f, place.z}, Vector3::Right() * (size * 1.35f),
                 Vector3::Forward() * (size * 1.35f), {},
                 ToPremultiplied(Color::FromHex(0x21434A, strength)));
}

static void AddLine(FlatPainter& drawing, const Line& line) {
    std::vector<FlatPainter::BandPoint> points;
    Color end = line.endColor.a < 0 ? line.color : line.endColor;
    float endWidth = line.endWidth < 0 ? line.width : line.endWidth;
    for (size_t i = 0; i < line.points.size(); ++i) {
        float part = float(i) / float(std::max<size_t>(line.points.size() - 1, 1));
        Color color = Lerp(line.color, end, part), tint = line.material.color;
        color = {color.r * tint.r, color.g * tint.g, color.b * tint.b, color.a * tint.a};
        Vector3 place = line.isInWorld ? line.points[i] : line.object->ToWorld(line.points[i]);
        points.push_back({place, Lerp(line.width, endWidth, part),
                          ToPremultiplied(Lerp(color, Color{1, 1, 1, color.a}, line.core)),
                          ToPremultiplied(color)});
    }
    drawing.Band(points);
}

static void AddTrail(FlatPainter& drawing, const Trail& trail) {
    std::vector<FlatPainter::BandPoint> points;
    for (const Trail::Point& point : trail.Points()) {
        float left = 1 - float(GameTime() - point.time) / std::max(trail.seconds, 0.01f);
        Color color = trail.color;
        color.a *= Clamp01(left) * trail.material.color.a;
        points.push_back({point.position, trail.width * Clamp01(left), ToPremultiplied(color),
                          ToPremultiplied(color)});
    }
    drawing.Band(points);
}

// Objects outside the view may be so close to the camera that their letters would fill the atlas.
static bool IsInView(const Camera& camera, const SceneObject& object, Vector2 size) {
    Vector3 place = camera.ToViewport(object.Position());
    if (place.z <= 0) return false;
    float radius = size.Length() / 2 * object.Scale().y / camera.HeightAt(place.z);
    return std::abs(place.y - 0.5f) < 0.5f + radius &&
           std::abs(place.x - 0.5f) < 0.5f + radius / camera.Aspect();
}

// Rounds up in steps; otherwise an approaching sprite would be redrawn every frame and fill the
// atlas.
static float DensityFor(float exact) {
    return std::exp2(std::ceil(std::log2(std::max(exact, 0.05f)) * 2) / 2);
}

static void AddSprite(FlatPainter& drawing, const Camera& camera, const Sprite& sprite) {
    Vector2 size = sprite.DrawnSize(), drawn = sprite.sprite.Size();
    if (drawn.x <= 0 || drawn.y <= 0 || !IsInView(camera, *sprite.object, size)) return;
    Vector3 right = sprite.object->Right(), up = sprite.object->Up();
    if (sprite.facesCamera) {
        right = drawing.Right();
        up = drawing.Up();
    }
    Vector3 scale = sprite.object->Scale();
    float seen = camera.HeightAt(camera.ToViewport(sprite.object->Position()).z);
    float pixels =
        size.y * scale.y / std::max(seen, 0.01f) * Screen::Size().y * Screen::PixelsPerPoint();
    const AtlasRegion& part = Atlas::Sprite(sprite.sprite.name, DensityFor(pixels / drawn.y));
    Brush brush(1, {});
    Color tint = sprite.material.color, color = sprite.color;
    brush.Sprite(part, {0, 0}, {1, 1}, size * -0.5f, size * 0.5f, {},
                 {color.r * tint.r, color.g * tint.g, color.b * tint.b, color.a * tint.a});
    drawing.Sprites(brush, sprite.object->Position(), right * scale.x, up * scale.y);
}

void Renderer::Parts::CollectFlat(const Camera& camera) {
    for (const Halo& halo : shapes.Halos()) {
        drawing.StartGroup(0, halo.middle);
        drawing.Form(FlatForm::Glow, halo.middle, drawing.Right() * halo.radius,
                     drawing.Up() * halo.radius, {}, ToPremultiplied(halo.color, 0.1f));
    }
    uint32_t layers = camera.SeenLayers();
    for (const Drawable* drawn : Drawable::All()) {
        if (!drawn->IsAlive() || !(layers >> drawn->object->layer & 1)) continue;
        if (auto* figure = dynamic_cast<const Figure*>(drawn)) {
            drawing.StartGroup(INT_MIN, {});
            AddBlobShadow(drawing, *figure);
            continue;
        }
        drawing.StartGroup(drawn->sortingOrder, drawn->object->Position());
        if (auto* line = dynamic_cast<const Line*>(drawn)) AddLine(drawing, *line);
        if (auto* trail = dynamic_cast<const Trail*>(drawn)) AddTrail(drawing, *trail);
        if (auto* sprite = dynamic_cast<const Sprite*>(drawn)) AddSprite(drawing, camera, *sprite);
    }
}

static void AddCanvases(FlatPainter& drawing, const Camera& camera,
                        const RenderTarget& renderTarget) {
    for (const Canvas* canvas : Canvas::All()) {
        const SceneObject& object = *canvas->object;
        const Rect* rect = Rect::Of(object);
        if (!rect) continue;
        if (!canvas->isInWorld) {
            if (canvas->Eye() != &camera) continue;
            Vector2 size = rect->Size(),
                    pixels = (renderTarget.finer ? *renderTarget.finer : renderTarget).pixels;
            // Slightly further away, so that objects on the canvas are in front of it.
            float distance = (object.Position() - drawing.Eye()).Length() * 1.01f;
            drawing.Interface(canvas->Paint(pixels.x / size.x, pixels), canvas->sortingOrder,
                              distance, {1 / size.x, 1 / size.y});
            continue;
        }
        if (!(camera.SeenLayers() >> object.layer & 1)) continue;
        if (!IsInView(camera, object, rect->Size())) continue;
        float seen = camera.HeightAt(camera.ToViewport(object.Position()).z);
        Vector3 scale = object.Scale();
        drawing.StartGroup(canvas->sortingOrder, object.Position());
        drawing.Sprites(canvas->Paint(DensityFor(scale.y * renderTarget.pixels.y / seen), {}),
                        object.Position(), object.Right() * scale.x, object.Up() * scale.y);
    }
}

void Renderer::Parts::Collect(const Camera& camera, const RenderTarget& renderTarget) {
    uint32_t layers = camera.SeenLayers();
    shapes.Begin(camera, renderTarget.pixels);
    drawing.Begin(camera);
    shapes.Collect(layers);
    particles.Paint(shapes, drawing, layers);
    CollectFlat(camera);
    AddCanvases(drawing, camera, renderTarget);
}

// Scales the world up to the full resolution, at which everything else is painted.
void Renderer::Parts::SwitchToFinerTarget(RenderTarget& renderTarget) {
    if (!renderTarget.finer) return;
    const Surface& painted = world.Finish();
    renderTarget = *renderTarget.finer;
    GLsizei width = GLsizei(renderTarget.pixels.x), height = GLsizei(renderTarget.pixels.y);
    glBindFramebuffer(GL_READ_FRAMEBUFFER, painted.framebuffer);
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, renderTarget.framebuffer);
    glBlitFramebuffer(0, 0, painted.width, painted.height, 0, 0, width, height, GL_COLOR_BUFFER_BIT,
                      GL_LINEAR);
    glBindFramebuffer(GL_FRAMEBUFFER, renderTarget.framebuffer);
    glViewport(0, 0, width, height);
    glDisable(GL_DEPTH_TEST);  // the world's depth buffer was not copied
}

void Renderer::Parts::PaintView(const Camera& camera, RenderTarget& renderTarget, bool isFirst) {
    uint32_t layers = camera.SeenLayers();
    int generation = Atlas::Generation();
    Collect(camera, renderTarget);
    if (PaintTargets() || generation != Atlas::Generation())
        Collect(camera, renderTarget);  // the first collection is now out of date
    drawing.Finish();

    Shading shading = Shading::For(camera, renderTarget.pixels);
    // On the small figures shown on pages, shadows would only look like stains.
    if (camera.target.empty()) PaintShadowMap(camera, shading, isFirst && isInMotion);
    glBindFramebuffer(GL_FRAMEBUFFER, renderTarget.framebuffer);
    glViewport(0, 0, GLsizei(renderTarget.pixels.x), GLsizei(renderTarget.pixels.y));
    Color behind = camera.background;
    if (shading.fogReach.y > 0) behind = ToScreenColor(shading.fog);
    float cover = camera.target.empty() ? 1 : camera.background.a;  // targets can be transparent
    glClearColor(behind.r * cover, behind.g * cover, behind.b * cover, cover);
    glClear(GL_DEPTH_BUFFER_BIT | (isFirst ? GL_COLOR_BUFFER_BIT : 0));

    shapes.PaintSolid(shading);
    if (RenderSettings::quality.hasOutlines) shapes.PaintOutlines(shading);
    ground.Paint(camera.Projection() * camera.View(), shading, layers);
    shapes.PaintTransparent(shading);

    glEnable(GL_BLEND);
    glDepthMask(GL_FALSE);
    glDisable(GL_CULL_FACE);
    drawing.PaintBeneathInterface();
    if (drawing.HasInterface()) SwitchToFinerTarget(renderTarget);
    drawing.PaintInterface();
    glEnable(GL_DEPTH_TEST);
    glEnable(GL_CULL_FACE);
    glDepthMask(GL_TRUE);
    glDisable(GL_BLEND);
}

// Paints the cameras that render to textures for the interface: once per frame, and only those
// whose textures are shown. Returns true if it painted any.
bool Renderer::Parts::PaintTargets() {
    bool isAny = false;
    for (Camera* camera : Camera::All()) {
        const std::string& name = camera->target;
        if (!drawing.shownTextures.contains(name) || !paintedCameras.insert(camera).second)
            continue;
        // At reduced detail the texture has fewer pixels, but never fewer than it is shown with.
        float shown = std::min(Screen::PixelsPerPoint(), 1.0f);
        int width = int(camera->targetSize.x * std::max(detail.x, shown));
        int height = int(camera->targetSize.y * std::max(detail.y, shown));
        Still still{camera, width, height, samples};
        if (camera->isStill && std::exchange(stills[name], still) == still) continue;
        MultisampledImage& target = targets[name];
        RenderTarget renderTarget{target.Begin(width, height, samples),
                                  {float(width), float(height)}};
        PaintView(*camera, renderTarget, true);
        drawing.renderTextures[name] = target.Finish().texture;
        isAny = true;
    }
    return isAny;
}

void Renderer::Parts::PaintAll(GLuint framebuffer, int width, int height) {
    glEnable(GL_DEPTH_TEST);
    glEnable(GL_CULL_FACE);
    glDisable(GL_BLEND);
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);  // colours are premultiplied by their opacity
    particles.Advance();
    paintedCameras.clear();
    PaintTargets();  // `shownTextures` is still that of the last frame, and most likely right
    drawing.shownTextures.clear();
    const RenderTarget whole{framebuffer, {float(width), float(height)}};
    RenderTarget renderTarget = whole;
    if (detail != Vector2{1, 1}) {
        width = int(whole.pixels.x * detail.x);
        height = int(whole.pixels.y * detail.y);
        GLuint coarse = world.Begin(width, height, samples);
        renderTarget = {coarse, {float(width), float(height)}, &whole};
    }
    const std::vector<Camera*> cameras = Camera::OnScreen();
    if (cameras.empty()) {
        glBindFramebuffer(GL_FRAMEBUFFER, renderTarget.framebuffer);
        glClearColor(0, 0, 0, 1);
        glClear(GL_COLOR_BUFFER_BIT);
    }
    for (const Camera* camera : cameras)
        PaintView(*camera, renderTarget, camera == cameras.front());
    SwitchToFinerTarget(renderTarget);
}

GLuint MultisampledImage::Begin(int width, int height, int samples) {
    auto fit = [&](std::unique_ptr<Surface>& surface, int wanted) {
        if (surface && surface->width == width && surface->height == height &&
            surface->samples == wanted)
            return;
        surface.reset();
        surface = std::make_unique<Surface>(Surface::Kind::Colors, width, height, wanted);
    };
    fit(finished, 1);
    if (samples <= 1)
        sampled.reset();
    else
        fit(sampled, samples);
    return (sampled ? sampled : finished)->framebuffer;
}

const Surface& MultisampledImage::Finish() {
    if (!sampled) return *finished;
    int width = finished->width, height = finished->height;
    glBindFramebuffer(GL_READ_FRAMEBUFFER, sampled->framebuffer);
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, finished->framebuffer);
    glBlitFramebuffer(0, 0, width, height, 0, 0, width, height, GL_COLOR_BUFFER_BIT, GL_NEAREST);
    return *finished;
}

const Surface& Renderer::Parts::PaintOffscreen(int width, int height) {
    PaintAll(screen.Begin(width, height, detail == Vector2{1, 1} ? samples : 1), width, height);
    return screen.Finish();
}

void Renderer::PaintWindow(int x, int y, int width, int height) {
    parts->isInMotion = parts->isSoftware;
    const RenderQuality& quality = RenderSettings::quality;
    parts->samples = quality.samples > 0 ? quality.samples : parts->isSoftware ? 1 : 4;
    auto part = [&](float detail) { return std::clamp(quality.resolution * detail, 0.25f, 1.0f); };
    parts->detail = {part(RenderSettings::detail.x), part(RenderSettings::detail.y)};
    bool isSmooth = parts->samples > 1 && parts->detail == Vector2{1, 1};
    if (x == 0 && y == 0 && !isSmooth) return parts->PaintAll(0, width, height);
    const Surface& painted = parts->PaintOffscreen(width, height);
    glBindFramebuffer(GL_FRAMEBUFFER, 0);
    glClearColor(0, 0, 0, 1);
    glClear(GL_COLOR_BUFFER_BIT);
    glBindFramebuffer(GL_READ_FRAMEBUFFER, painted.framebuffer);
    glBlitFramebuffer(0, 0, width, height, x, y, x + width, y + height, GL_COLOR_BUFFER_BIT,
                      GL_NEAREST);
}

std::vector<uint8_t> Renderer::PaintAndRead(int width, int height, int samples) {
    parts->isInMotion = false;
    parts->samples = samples;
    parts->detail = {1, 1};
    glBindFramebuffer(GL_FRAMEBUFFER, parts->PaintOffscreen(width, height).framebuffer);
    std::vector<uint8_t> pixels(size_t(width) * height * 3), rows(pixels.size());
    glPixelStorei(GL_PACK_ALIGNMENT, 1);
    glReadPixels(0, 0, width, height, GL_RGB, GL_UNSIGNED_BYTE, pixels.data());
    size_t row = size_t(width) * 3;
    for (int y = 0; y < height; ++y)
        std::copy_n(pixels.begin() + std::ptrdiff_t(row * (height - 1 - y)), row,
                    rows.begin() + std::ptrdiff_t(row * y));
    return rows;
}

void Renderer::Advance() {
    parts->particles.Advance();
}
