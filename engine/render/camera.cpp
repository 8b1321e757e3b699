#include "engine/render/camera.h"

#include <algorithm>

#include "engine/core/per_run.h"
#include "engine/input/screen.h"
#include "engine/render/elsewhere.h"
#include "engine/render/render_texture.h"
#include "engine/scene/scene.h"

namespace engine {

DESCRIBE(Camera, fieldOfView, near, far, viewport, layers, order, clear, background)
DESCRIBE(Elsewhere)  // elsewhere.h has no source file of its own

namespace {

constexpr std::string_view kMainCameraTag = "MainCamera";
// Camera::Main is called many times in each frame, and a search looks at every object. So the result is kept.
PerRun<Ref<Camera>> lastMainCamera;

}  // namespace

Ref<Camera> Camera::Main() {
    Ref<Camera>& last = *lastMainCamera;
    if (last && last->IsActive() && last->Object().Tag() == kMainCameraTag) return last;
    if (const Ref<SceneObject> tagged = FindWithTag(kMainCameraTag)) {
        const Ref<Camera> camera = tagged->Get<Camera>();
        if (camera && camera->IsActive()) {
            last = camera;
            return camera;
        }
    }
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
    const Vec2 size = target ? target->Size() : Screen::Size();
    const Rect area{viewport.x * size.x, viewport.y * size.y, viewport.z * size.x, viewport.w * size.y};
    const Elsewhere::Seat seat = Elsewhere::Of(Object());  // usually the place of the camera's own object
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
    // For a point behind the camera, z is negative, which mirrors x and y. A point exactly beside the camera
    // would be infinitely far outside of the picture. The small number keeps its coordinates finite.
    const float distance = seen.z == 0 ? 1e-6f : seen.z;
    const float scale = view.PixelsPerMetre() / distance;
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
    constexpr float kAnyDistance = 1;
    return (ToWorld(Vec3(screen, kAnyDistance)) - MakeView().eye).Normalized();
}

}  // namespace engine
