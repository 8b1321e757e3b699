#include "engine/render/camera.h"

#include <algorithm>

#include "engine/core/per_run.h"
#include "engine/input/screen.h"
#include "engine/render/elsewhere.h"
#include "engine/render/render_texture.h"
#include "engine/scene/scene.h"

namespace engine {

DESCRIBE(Camera, fieldOfView, near, far, viewport, layers, order, clear, background)
DESCRIBE(Elsewhere)

namespace {

constexpr std::string_view kMainCameraTag = "MainCamera";
PerRun<Ref<Camera>> knownMainCamera;  // a search goes through every object, and many ask in each frame

}  // namespace

Ref<Camera> Camera::Main() {
    Ref<Camera>& known = *knownMainCamera;
    if (known && known->IsActive() && known->Object().Tag() == kMainCameraTag) return known;
    if (const Ref<SceneObject> tagged = FindWithTag(kMainCameraTag))
        if (const Ref<Camera> camera = tagged->Get<Camera>(); camera && camera->IsActive())
            return known = camera;
    for (const Ref<Camera>& camera : AllActive())
        if (!camera->target) return camera;
    return {};
}

std::vector<Ref<Camera>> Camera::AllActive() {
    std::vector<Ref<Camera>> cameras = FindAll<Camera>();
    std::erase_if(cameras, [](const Ref<Camera>& camera) { return !camera->IsActive(); });
    std::ranges::stable_sort(cameras, {}, [](const Ref<Camera>& camera) { return camera->order; });
    return cameras;
}

const Colour& Camera::Background() const { return background; }
void Camera::SetBackground(const Colour& colour) { background = colour; }

void Camera::SetTarget(Ref<RenderTexture> next) { target = std::move(next); }

void Camera::SetStage(std::uint64_t next, const Air& air, bool hasSky) {
    stage = next;
    stageAir = air;
    clear = hasSky ? CameraClear::Sky : CameraClear::Colour;
    background = Colour::Clear();
}

CameraView Camera::MakeView() const {
    const Vec2 whole = target ? target->Size() : Screen::Size();
    const Rect area{viewport.x * whole.x, viewport.y * whole.y, viewport.z * whole.x, viewport.w * whole.y};
    const Elsewhere::Seat seat = Elsewhere::Of(Object());
    return {seat.eye, seat.turn, seat.fieldOfView, near, far, area};
}

CameraShot Camera::MakeShot() const {
    CameraShot shot;
    shot.view = MakeView();
    shot.layers = layers;
    shot.clear = clear;
    shot.background = background;
    shot.target = target.Get();
    shot.stage = stage;
    shot.air = stage ? stageAir : Environment::Current();
    shot.veil = veil;
    return shot;
}

Vec3 Camera::ToScreen(Vec3 world) const {
    const CameraView view = MakeView();
    const Vec3 seen = view.turn.Inverse() * (world - view.eye);
    const Rect& area = view.screen;
    // Behind the camera x and y are mirrored; what lies beside it is infinitely far away.
    const float scale = view.PixelsPerMetre() / (seen.z == 0 ? 1e-6f : seen.z);
    return {area.Centre().x + seen.x * scale, area.Centre().y + seen.y * scale, seen.z};
}

Vec3 Camera::ToWorld(Vec3 screen) const {
    const CameraView view = MakeView();
    const Vec2 offset = (screen.XY() - view.screen.Centre()) * (screen.z / view.PixelsPerMetre());
    return view.eye + view.turn * Vec3(offset, screen.z);
}

Elsewhere::Seat Elsewhere::Of(const SceneObject& camera) {
    const Ref<Elsewhere> elsewhere = camera.Get<Elsewhere>();
    if (elsewhere && elsewhere->seat) return *elsewhere->seat;
    return {camera.Position(), camera.Turn(), camera.Get<Camera>()->FieldOfView()};
}

Vec3 Camera::DirectionAt(Vec2 screen) const {
    return (ToWorld(Vec3(screen, 1)) - MakeView().eye).Normalized();
}

}  // namespace engine
