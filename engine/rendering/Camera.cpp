#include "engine/rendering/Camera.h"

#include "engine/Content.h"
#include "engine/Layers.h"
#include "engine/Screen.h"

DESCRIBE(Camera, Component, fieldOfView, isOrthographic, orthographicSize, nearClip, farClip,
         isOverlay, beneath, stack, layers, hiddenLayers, background, hasEffects, target,
         targetSize, isStill)

static std::vector<Camera*> cameras;

const std::vector<Camera*>& Camera::All() {
    return cameras;
}

Camera* Camera::Main() {
    for (Camera* camera : cameras)
        if (camera->IsAlive() && !camera->isOverlay && camera->target.empty()) return camera;
    return nullptr;
}

std::vector<Camera*> Camera::OnScreen() {
    Camera* main = Main();
    if (!main) return {};
    std::vector<Camera*> painting;
    auto add = [&](const std::vector<Ref<Camera>>& cameras) {
        for (auto& camera : cameras)
            if (camera && camera->IsActiveAndEnabled()) painting.push_back(camera.Get());
    };
    add(main->beneath);
    painting.push_back(main);
    add(main->stack);
    return painting;
}

void Camera::OnEnable() {
    cameras.push_back(this);
}
void Camera::OnDisable() {
    std::erase(cameras, this);
}

float Camera::Aspect() const {
    return target.empty() ? Screen::Aspect() : targetSize.x / targetSize.y;
}

float Camera::HeightAt(float distance) const {
    if (isOrthographic) return 2 * orthographicSize;
    return 2 * distance * std::tan(fieldOfView * 0.5f * DegreesToRadians);
}

Vector3 Camera::ToViewport(Vector3 worldPoint) const {
    Vector3 local = object->Rotation().Inverse() * (worldPoint - object->Position());
    float height = HeightAt(local.z);
    if (height == 0) return {0.5f, 0.5f, 0};
    return {local.x / (height * Aspect()) + 0.5f, local.y / height + 0.5f, local.z};
}

Vector3 Camera::FromViewport(Vector3 point) const {
    float height = HeightAt(point.z);
    Vector3 local{(point.x - 0.5f) * height * Aspect(), (point.y - 0.5f) * height, point.z};
    return object->Position() + object->Rotation() * local;
}

Vector3 Camera::ToScreen(Vector3 worldPoint) const {
    Vector3 point = ToViewport(worldPoint);
    return {point.x * Screen::Width, point.y * Screen::Height(), point.z};
}

Vector3 Camera::FromScreen(Vector3 point) const {
    return FromViewport({point.x / Screen::Width, point.y / Screen::Height(), point.z});
}

Vector3 Camera::OnGround(Vector2 viewportPoint, float height) const {
    Vector3 from = FromViewport({viewportPoint.x, viewportPoint.y, nearClip});
    Vector3 along = FromViewport({viewportPoint.x, viewportPoint.y, farClip}) - from;
    if (along.y == 0) return from;
    return from + along * ((height - from.y) / along.y);
}

static uint32_t MaskOf(const std::vector<std::string>& names) {
    uint32_t mask = 0;
    for (const std::string& name : names)
        if (int layer = LayerNamed(name); layer >= 0) mask |= LayerMask(layer);
    return mask;
}

uint32_t Camera::SeenLayers() const {
    return (layers.empty() ? ~0u : MaskOf(layers)) & ~MaskOf(hiddenLayers);
}

Matrix Camera::View() const {
    return Matrix::View(object->Position(), object->Rotation());
}

Matrix Camera::Projection() const {
    if (isOrthographic) return Matrix::Orthographic(orthographicSize, Aspect(), nearClip, farClip);
    return Matrix::Perspective(fieldOfView, Aspect(), nearClip, farClip);
}
