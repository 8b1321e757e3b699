#include "guns/static_bow/static_bow_ride.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "effects/effect_pool_manager.h"
#include "engine/core/ease.h"
#include "engine/core/time.h"
#include "engine/input/input.h"
#include "engine/physics/physics.h"
#include "engine/render/camera.h"
#include "game/game_hub.h"
#include "game/helpers/d_define.h"
#include "game/user_data.h"
#include "guns/gun_controller.h"
#include "guns/static_bow/static_bow_arrow.h"
#include "player/camera_controller.h"
#include "player/player_controller.h"
#include "ui/host/older_gui_manager.h"
#include "ui/screens/hud/main_ui_controller.h"
#include "ui/screens/hud/overlays/battle_overlay_controllers.h"

namespace Orvale {

using namespace engine;

namespace {

constexpr float MODIFY_CAMERA_DURATION = 8;  // seconds of the longest ride
constexpr float kNearest = 0.95f;            // the part of the way to the arrow that the view goes at most
constexpr float kStaysBehind = 2.5f;         // metres that the view is behind the arrow at least

// What the camera sees looks larger in proportion to 1 / HalfTangent(its field of view).
float HalfTangent(float degrees) { return std::tan(degrees * std::numbers::pi_v<float> / 360); }
float AngleOf(float halfTangent) { return std::atan(halfTangent) * 360 / std::numbers::pi_v<float>; }

}  // namespace

Vec3 StaticBowRide::RestPlace() const { return gun->CameraController->DefaultCameraLocalPos(); }

// ---- The ride. `way` tells how near the view is to the arrow at each moment.

void StaticBowRide::ModifyCamera(GunController& source, const Ref<StaticBowArrow>& arrow, const Curve& ease) {
    End();
    gun = source;
    newArrow = arrow;
    way = ease;
    state = State::Rides;
    age = voidCounter = 0;
    cameraPostitionZCorrected.reset();
    startFov = gun->playerController->mainCamera->FieldOfView();
    clear = Environment::Current();
    HideUI();
    OverrideHealthBarScale(0);
}

void StaticBowRide::Update() {
    if (state == State::Rides) Follow();
    if (state == State::Returns) GlideBack();
    if (fogShare > 0) UpdateFog();
}

void StaticBowRide::Follow() {
    constexpr float kWidenTime = 2;            // seconds
    constexpr float kWide = 75, kNarrow = 35;  // degrees
    age += Time::Delta();
    if (!newArrow || !newArrow->IsFlying() || age >= MODIFY_CAMERA_DURATION) return ResetCamera(*gun);

    PlayerController& player = *gun->playerController;
    const float far = Distance(newArrow->Position(), gun->OBFire().Position());
    const float share = way.At(age / MODIFY_CAMERA_DURATION * way.Length());
    Camera& camera = *player.mainCamera;
    const float depth = std::max(std::min(far * share * kNearest, far - kStaysBehind), 0.0f);
    // The minus moves the view ahead, because the camera's parent looks back.
    camera.Object().SetLocalPosition(RestPlace() - Vec3::Forward() * UnblockedDepth(depth));
    LeaveHands();
    // The view first gets wider, and then closes in until the ride ends.
    if (age < kWidenTime) {
        camera.SetFieldOfView(Lerp(startFov, kWide, Eased(Ease::OutSine, age / kWidenTime)));
    } else {
        const float narrowing = (age - kWidenTime) / (MODIFY_CAMERA_DURATION - kWidenTime);
        camera.SetFieldOfView(Lerp(kWide, kNarrow, Eased(Ease::InSine, narrowing)));
    }

    // The farther away the arrow is, the more slowly the player turns.
    constexpr float kHalvesAt = 200;  // metres
    constexpr float kLeast = 0.25f;   // the lowest sensitivity, unless the player has set a lower one
    const float own = GameHub::instance()->userData->sensitivity;
    player.dragFactor = std::max(1 / (1 + far / kHalvesAt), std::min(kLeast / own, 1.0f));
    Steer();

    // Where the world ends below the arrow, the fog closes in around it.
    constexpr float kDeep = 100;  // metres
    if (Physics::Raycast(newArrow->Position(), -Vec3::Up(), kDeep, DDefine::WallLayerMask)) return;
    voidCounter += Time::Delta();
    // The fog is thickest after two seconds without ground.
    fogShare = std::min(1.0f, voidCounter * voidCounter / 4);
    fogDistance = std::max(Distance(camera.Position(), newArrow->Position()), 1.0f);
}

// Keeps the gun and the hands where the player stands, although they belong to the moving view.
void StaticBowRide::LeaveHands() const {
    const SceneObject& view = gun->playerController->mainCamera->Object();
    gun->Object().SetLocalPosition(view.LocalTurn().Inverse() * (RestPlace() - view.LocalPosition()));
}

// The depth is how many metres the view is ahead of the player. Gives `wish`, or a greater depth if a wall
// would stand between the view and the arrow. When no wall is in the way any more, the view falls back
// slowly.
float StaticBowRide::UnblockedDepth(float wish) {
    constexpr float kBeyond = 0.2f, kAway = 0.1f;  // metres
    const SceneObject& eye = gun->playerController->Object();
    const Vec3 arrow = newArrow->Position(), place = eye.ToWorld(RestPlace() + Vec3::Forward() * wish);
    const auto wall =
        Physics::Raycast(arrow, place - arrow, Distance(arrow, place) + kBeyond, DDefine::WallLayerMask);
    if (wall) {
        cameraPostitionZCorrected = eye.ToLocal(wall->point).z - RestPlace().z + kAway;
        return *cameraPostitionZCorrected;
    }
    if (!cameraPostitionZCorrected) return wish;
    float& depth = *cameraPostitionZCorrected;
    depth = depth > wish ? Lerp(depth, wish, Clamp01(Time::Delta())) : wish;
    return depth;
}

// Turns the player by touches. Usually the HUD does that, but it is hidden during the ride.
void StaticBowRide::Steer() const {
    for (const Touch& touch : Input::WorldTouches()) gun->playerController->NewUpdateCamera(touch.moved);
}

void StaticBowRide::UpdateFog() {
    constexpr float kOpaque = 4;  // the density of a fog that hides the arrow, times the metres to the arrow
    if (state != State::Rides) fogShare = std::max(fogShare - Time::Delta(), 0.0f);
    Air& air = Environment::Changeable();
    air.hasFog = clear.hasFog || fogShare > 0;
    air.fogDensity = Lerp(clear.hasFog ? clear.fogDensity : 0, kOpaque / fogDistance, fogShare);
    air.fogThinning = Lerp(clear.fogThinning, 0.0f, fogShare);
    if (clear.fogEnd != 0) {  // the place's fog has fixed distances
        air.fogStart = Lerp(clear.fogStart, fogDistance / 2, fogShare);
        air.fogEnd = Lerp(clear.fogEnd, fogDistance, fogShare);
    }
    // Air without fog has a density, too. The line with Lerp above has set it to 0.
    if (fogShare == 0) air.fogDensity = clear.fogDensity;
}

// ---- The way back

// Ends the ride, if there is one, and lets the view glide back from wherever it is.
void StaticBowRide::ResetCamera(GunController& source, Return how) {
    gun = source;
    if (state == State::Rides) GiveBack();
    Camera& camera = *gun->playerController->mainCamera;
    SceneObject& view = camera.Object();
    // After a jump back the arrow is farther away. The view zooms in by as much, so the arrow looks as large
    // as before.
    if (how == Return::Jump && newArrow) {
        const float near = Distance(newArrow->Position(), view.Position());
        view.SetLocalPosition(RestPlace());
        const float far = std::max(Distance(newArrow->Position(), view.Position()), 0.1f);
        camera.SetFieldOfView(AngleOf(HalfTangent(camera.FieldOfView()) * near / far));
    }
    state = State::Returns;
    age = 0;
    startFov = camera.FieldOfView();
    startPlace = view.LocalPosition();
}

void StaticBowRide::GlideBack() {
    constexpr float RESET_CAMERA_DURATION = 0.5f;  // seconds
    age += Time::Delta();
    const float share = Eased(Ease::OutSine, Clamp01(age / RESET_CAMERA_DURATION));
    Camera& camera = *gun->playerController->mainCamera;
    SceneObject& view = camera.Object();
    camera.SetFieldOfView(Lerp(startFov, gun->CameraController->DefaultCameraFov(), share));
    view.SetLocalPosition(Lerp(startPlace, RestPlace(), share));
    // The view must not sink through the ground, even if the player now looks elsewhere.
    if (newArrow && newArrow->IsOut()) {
        const float muzzle = gun->OBFire().Position().y;
        Vec3 place = view.Position();
        place.y = std::max(place.y, Lerp(std::min(newArrow->Position().y, muzzle), muzzle, share));
        if (share < 1) view.SetPosition(place);
    }
    LeaveHands();
    if (age >= RESET_CAMERA_DURATION) state = State::Rests;
}

void StaticBowRide::End() {
    if (state == State::Rests && fogShare == 0) return;
    if (state == State::Rides) GiveBack();
    state = State::Rests;
    gun->RestView();
    gun->Object().SetLocalPosition({});
    if (fogShare > 0) {
        fogShare = 0;
        UpdateFog();
    }
}

// Gives the player his usual sensitivity, the health bars and the HUD back.
void StaticBowRide::GiveBack() {
    gun->playerController->dragFactor = 1;
    OverrideHealthBarScale(1);
    ShowHiddenUI();
}

// ---- The HUD and the health bars

void StaticBowRide::OverrideHealthBarScale(float scale) {
    EffectPoolManager::instance()->ScaleAllHealthBars(scale);
}

void StaticBowRide::HideUI() const {
    GuiManager& host = *GuiManager::instance();
    host.Hide(host.radaController);  // the radar
    host.Hide(host.comboController);
    host.Hide(host.mainUIController);
}

// A lost battle has a screen of its own, over which the HUD must not show. When the game is paused, the pause
// screen shows the HUD as it closes.
void StaticBowRide::ShowHiddenUI() const {
    const GameHub& system = *GameHub::instance();
    if (system.IsGameEnd() && !system.isWin) return;
    GuiManager& host = *GuiManager::instance();
    host.Show(host.radaController);
    host.Show(host.comboController);
    if (system.gameCurState != GameState::GAME_STATE_IGM) host.Show(host.mainUIController);
}

}  // namespace Orvale
