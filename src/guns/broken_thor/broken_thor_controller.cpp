#include "guns/broken_thor/broken_thor_controller.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "battle/film/view_flight.h"
#include "engine/core/time.h"
#include "engine/input/input.h"
#include "engine/input/mouse_aim.h"
#include "engine/physics/physics.h"
#include "engine/render/camera.h"
#include "engine/render/display.h"
#include "engine/render/solids.h"
#include "game/game_hub.h"
#include "game/helpers/d_define.h"
#include "guns/bullet_controller.h"
#include "guns/card_equipment_behavior.h"
#include "guns/gun_controller.h"
#include "guns/touch_handler.h"
#include "player/auto_aim_manager.h"
#include "player/camera_controller.h"
#include "player/firing_data.h"
#include "player/player_controller.h"
#include "terms/effect_id.h"
#include "ui/screens/hud/main_ui_event.h"
#include "zombies/pool/zombie_pool_manager.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using namespace engine;

namespace {

constexpr const char* kThorParts = "GunHandPos/GunCenter/Dummy001/";
constexpr Colour kGlowing{1, 0.42f, 0.2f, 1};            // the heat bar while the gun can fire
constexpr Colour kBurning{0.75f, 0, 0, 1};               // the heat bar of an overheated gun
constexpr float kFocusWidth = 0.35f, kIdleWidth = 0.2f;  // of the rays, times the width in their template
constexpr float kCools = 4, kCoolsOverheated = 2;  // how much faster the gun cools down than it heats up

SceneObject& ThorPart(SceneObject& model, const std::string& path) { return *model.Find(kThorParts + path); }

}  // namespace

BrokenThorController::BrokenThorController(GunController& gun, SceneObject& model)
    : gun(gun),
      player(gun.playerController),
      rays(SceneObject::Create("Rays", &player->Object())),
      Sound(model),
      barRenderer(ThorPart(model, "Energy").Get<Solids>()),
      focusParticle(ThorPart(model, "FocusParticle")) {
    CreateBodyEffect(ThorPart(model, "Dummy002/Effect1"));
    CreateBodyEffect(ThorPart(model, "Pos_Mag/Effect2"));
    const auto ray = Template::Named("Effects/EF_LightingEffect_0003");
    for (int i = 0; i < gun.gunConfig->bulletCount; ++i)
        lighttings.push_back(std::make_unique<BrokenThorRayMain>(*this, ray));
    // The table's clip size says how long the gun can fire: a tenth of that number, in seconds, until full
    // heat.
    heatRate = 10 / static_cast<float>(std::max<int>(gun.gunConfig->maxClip, 1));
    focusParticle->SetActive(false);
    ShowHeat(kGlowing);
}

BrokenThorController::~BrokenThorController() = default;

// There are three equal effects around the barrel. The template contains one, and this function adds two.
void BrokenThorController::CreateBodyEffect(SceneObject& effect) const {
    SceneObject& first = effect.Child(0);
    for (const float degrees : {120.0f, 240.0f}) {
        const auto copy = SceneObject::Clone(first, &effect);
        copy->SetLocalPosition(Rotation::Euler(degrees, 0, 0) * first.LocalPosition());
        copy->SetLocalAngles({degrees, 0, 0});
    }
}

float BrokenThorController::FireRate() const { return static_cast<float>(gun->fireRate) / 1000; }

// ---- Taking the gun out, and putting it away

void BrokenThorController::Show() {
    if (std::exchange(isActive, true)) return;
    isFocus = false;
    heat = 0;
    fovShiftValue = 0;
    for (const auto& ray : lighttings) {
        ray->Show(true);
        ray->SetWidth(kIdleWidth);
        ray->Reset();
    }
    SetupDmgTime();
    Sound.PlaySoundIdle();
}

// An overheated gun that is put away stays marked as overheated. Show sets its heat to 0, so the gun recovers
// in its first frame.
void BrokenThorController::Hide() {
    if (!std::exchange(isActive, false)) return;
    for (const auto& ray : lighttings) ray->Hide();
    isFocus = false;
    isRefect = false;
    Release();
    Sound.StopSound();
    gun->SetLightFx(false);
    if (!player->IsMain()) return;
    gun->Object().SetLocalScale(Vec3::One());
    if (const auto hud = MainUIEvent::Current()) {
        hud->ShowOverheat(false);
        hud->brokenThorArrows->SetActive(false);
    }
    focusParticle->SetActive(false);
    gun->RestView();
}

// ---- Frame by frame

void BrokenThorController::Update(Vec3 firePoint) {
    // While the camera flies elsewhere, the main player's rays are hidden, as his hands are.
    const bool isCameraAway = player->IsMain() && ViewFlight::IsAway();
    rays->SetActive(!isCameraAway);
    if (GameHub::instance()->gameCurState == GameState::GAME_STATE_IGM) return;  // a pause
    if (player->IsMain()) UpdateInput();
    transitionCheckTime = std::max(transitionCheckTime - Time::Delta(), 0.0f);
    if (focusLoopSoundTimer > 0) {
        focusLoopSoundTimer -= Time::UnscaledDelta();
        if (focusLoopSoundTimer <= 0 && isFocus) Sound.PlaySoundLoop(EffectID::BrokenThorFocusFireLoop);
    }
    constexpr float kEyeHeight = 1.6f;  // metres; the main player's position is already that of his eyes
    PlayerForward = player->Object().Forward();
    PlayerPos = player->Position() + (player->IsMain() ? Vec3() : Vec3::Up() * kEyeHeight);
    if (isFocus)
        UpdateFocused(firePoint);
    else
        UpdateIdle(firePoint);
    Sound.Update();
    UpdateHeat();
    if (!player->IsMain()) return;
    gun->curAccuracy = heat * 100;  // the spread in per cent: a hot gun is less accurate
    gun->UpdateAccuracy();
    UpdateFovShift();
}

void BrokenThorController::UpdateFocused(Vec3 firePoint) {
    const SceneObject& eye = player->mainCamera->Object();
    const Vec3 aim = player->IsMain() ? PlayerForward : eye.Forward();
    // The HUD finds out where the beam ends, and has FocusShotStraight or FocusShotReflect called.
    MainUIEvent::Current()->FireDoneBrokenThorExe(*player, eye.Position(),
                                                  eye.Position() + aim * player->autoAimManager->lenghtTest,
                                                  shotFreeze, powerFirstBullet);
    if (isRefect) {  // a wall throws the beam back: the sub rays go on from there
        FindTargets(reflectVector, reflectPoint, /*forSubRays=*/true);
        for (const auto& ray : lighttings)
            if (ray->sub.IsShown()) ray->sub.Update(firePoint, reflectPoint);
    }
    constexpr float kAlways = 0;  // seconds
    FlashNow(kAlways);
}

void BrokenThorController::UpdateIdle(Vec3 firePoint) {
    constexpr float kLooksAhead = 5;  // metres
    constexpr float kFree = 7.5f;     // metres; the distance that counts when no wall is found
    constexpr float kPause = 1;       // seconds between two flashes
    const auto near = Physics::Raycast(firePoint, PlayerForward, kLooksAhead, DDefine::WallLayerMask);
    DistanceToNearObject = near ? near->distance : kFree;
    FindTargets(PlayerForward, firePoint, /*forSubRays=*/false);
    for (const auto& ray : lighttings) ray->Idle(firePoint);
    FlashNow(kPause);
}

void BrokenThorController::FlashNow(float pause) {
    constexpr float kLasts = 0.005f;  // seconds
    const float since = Time::Now() - lastTimeLightFX;
    if (isFlashing && since >= kLasts) {
        isFlashing = false;
        gun->SetLightFx(false);
    }
    if (since < pause) return;
    isFlashing = true;
    gun->SetLightFx(true);
    lastTimeLightFX = Time::Now();
}

// ---- Focus: the player fires, and all rays go to the point at which he aims

void BrokenThorController::FireDone(bool freezeBySkin, bool isPowerBullet) {
    SetFocus(true);
    shotFreeze = freezeBySkin;
    powerFirstBullet = isPowerBullet;
}

void BrokenThorController::SetFocus(bool focus) {
    constexpr float kUntilLoop = 2;              // seconds
    constexpr float kTransitionMayBegin = 0.1f;  // seconds; a bent beam has no transition
    if (isFocus == focus) return;
    isFocus = focus;
    transitionCheckTime = IsStraight ? kTransitionMayBegin : 0;
    if (focus) {
        focusLoopSoundTimer = kUntilLoop;
        Sound.PlaySound(EffectID::BrokenThorFocusFire);
    } else if (!isOverHeat) {
        Sound.PlaySoundIdle();
    }
    SetupDmgTime();
    if (player->IsMain()) focusParticle->SetActive(focus);
    for (const auto& ray : lighttings) {
        ray->SetWidth(focus ? kFocusWidth : kIdleWidth);
        if (focus) continue;
        if (isRefect)
            ray->RemoveReflect(/*immediately=*/false);
        else
            ray->ReturnToIdle();
    }
}

void BrokenThorController::Shot(Vec3 origin, Vec3 destination, ZombiePartDetectOnHit* hitPart,
                                bool isPowerBullet) {
    SetFocus(true);
    int index = 0;
    for (const auto& ray : lighttings) {
        ray->Aim({.from = origin,
                  .to = destination,
                  .part = hitPart,
                  .handsOver = transitionCheckTime > 0,
                  .powerFirstBullet = isPowerBullet},
                 index);
        ++index;
    }
}

void BrokenThorController::FocusShotStraight(Vec3 origin, Vec3 destination, ZombiePartDetectOnHit* hitPart,
                                             bool isPowerBullet) {
    Shot(origin, destination, hitPart, isPowerBullet);
    RemoveReflectRay(/*immediately=*/true);
}

void BrokenThorController::FocusShotReflect(Vec3 origin, Vec3 destination, Vec3 normal) {
    Shot(origin, destination, /*hitPart=*/nullptr, /*isPowerBullet=*/false);
    reflectVector = normal;
    reflectPoint = destination;
    isRefect = true;
    for (const auto& ray : lighttings) ray->Reflect(transitionCheckTime > 0, normal);
}

void BrokenThorController::RemoveReflectRay(bool immediately) {
    if (!std::exchange(isRefect, false)) return;
    for (const auto& ray : lighttings) ray->RemoveReflect(immediately);
}

void BrokenThorController::SetupDmgTime() {
    float share = 0;  // the part of the interval after which the ray strikes
    for (const auto& ray : lighttings) {
        const float offset = FireRate() * (share - 1);
        ray->SetupDamTime(offset);
        ray->sub.SetupDamTime(offset);
        share += 1 / static_cast<float>(NumOfRay());
    }
}

// Other guns count a shot when they fire. This gun fires in every frame, so its strikes are counted instead.
void BrokenThorController::CountStrike() const {
    MainUIEvent::Current()->CountShot(*gun, /*bullets=*/1);
    player->bulletController->DescreaseBullet();
}

// The interval is rounded up to whole frames at sixty frames a second, so the gun strikes equally often at
// any frame rate.
bool BrokenThorController::TakeStrike(float& next) const {
    const float late = Time::SinceSceneLoad() - next;
    if (late <= 0) return false;
    const float interval = (std::floor(60 * FireRate()) + 1) / 60;
    // If the strike is more than a frame late, the gun does not catch up on the strikes that it has missed.
    next += interval + (late < Time::Delta() ? 0 : late);
    return true;
}

bool BrokenThorController::TakeStrikeOnThings() { return TakeStrike(nextStrikeOnThings); }

// ---- The enemies whom the rays strike

void BrokenThorController::FindTargets(Vec3 forward, Vec3 centre, bool forSubRays) {
    std::vector<ZombieHandle> zombies;
    for (const auto& zombie : ZombiePoolManager::Instance()->zombiesSpawned)
        if (!zombie->isDead() && zombie->InRangeBrokenThor(forward, centre, NormalRange))
            zombies.push_back(zombie);
    std::ranges::stable_sort(
        zombies, {}, [&](const ZombieHandle& zombie) { return Distance(zombie->Position(), centre); });
    zombies.resize(std::min(zombies.size(), MaxZombie));
    GiveTargets(zombies, forSubRays);
}

// Distributes the rays evenly among the enemies; the last enemy also gets the rays that are left over. If
// there is only one enemy, half of the rays strike him and the other half wander.
void BrokenThorController::GiveTargets(const std::vector<ZombieHandle>& zombies, bool forSubRays) {
    const int rays = NumOfRay(), last = static_cast<int>(zombies.size()) - 1;
    const float share = static_cast<float>(rays) / static_cast<float>(std::max(last + 1, 1));
    const int each = std::max(static_cast<int>(std::nearbyint(share)), 1);
    for (int i = 0; i < rays; ++i) {
        const bool isFree = last < 0 || (last == 0 && i < rays / 2);
        const int target = i == rays - 1 ? last : std::min(i / each, last);
        BrokenThorRayMain& ray = *lighttings[static_cast<std::size_t>(i)];
        ZombieHandle& targetOfRay = forSubRays ? ray.sub.zombie : ray.zombie;
        targetOfRay = isFree ? ZombieHandle() : zombies[static_cast<std::size_t>(target)];
    }
}

// ---- Heat

void BrokenThorController::UpdateHeat() {
    if (!player->IsActiveSkillExplosiveTouch()) {  // during this skill the heat stays as it is
        const float change = isFocus ? 1 : -(isOverHeat ? kCoolsOverheated : kCools);
        heat = Clamp01(heat + heatRate * change * Time::Delta());
    }
    if (heat >= 1 && !isOverHeat) Overheat();
    if (heat <= 0 && isOverHeat) Recover();
    barRenderer->OwnMaterial().Set("_ControlEngergy", heat);
}

void BrokenThorController::Overheat() {
    isOverHeat = true;
    RemoveReflectRay(/*immediately=*/false);
    ShowHeat(kBurning);
    gun->StopShotting();  // the call also ends the focus
    Sound.PlaySound(EffectID::BrokenThorOverheated);
    if (player->IsMain()) MainUIEvent::Current()->ShowOverheat(true);
}

void BrokenThorController::Recover() {
    isOverHeat = false;
    ShowHeat(kGlowing);
    Sound.PlaySoundIdle();
    player->cardEquipment->ChargeBullets();  // for the cards, cooling down counts as a reload
    if (player->IsMain()) MainUIEvent::Current()->ShowOverheat(false);
    player->firingData->SetEnd();  // the gun may fire at once
}

void BrokenThorController::ShowHeat(const Colour& colour) {
    barRenderer->OwnMaterial().Set("_Color0", colour);
    barRenderer->OwnMaterial().Set("_ControlEngergy", heat);
}

// ---- Bending the beam. The finger that turns the view also bends the beam. A mouse does not bend it,
// because a mouse is never lifted, so the beam could not become straight again.

void BrokenThorController::UpdateInput() {
    const bool isMouse = MouseAim::IsOn();
    MainUIEvent::Current()->brokenThorArrows->SetActive(!isMouse);
    if (isMouse) return Release();
    for (const Touch& touch : Input::Touches()) {
        const bool isOnDragSide = TouchHandler::IsOnControlHalf(touch.position);
        const bool isOurs = isHold && touch.finger == dragIdx;
        if (!isHold && isOnDragSide && touch.Began()) {
            isHold = true;
            isModified = false;
            dragAmount = {};
            firstTouchPos = touch.position;
            dragIdx = touch.finger;
        } else if (isOurs && (touch.Ended() || !isOnDragSide)) {
            Release();
        } else if (isOurs) {
            Drag(touch.position);
        }
    }
    if (Input::Touches().empty()) Release();
}

void BrokenThorController::Drag(Vec2 finger) {
    // Pixels times dots per inch, so on a denser display the finger moves over fewer pixels.
    constexpr float kFullBend = 200000;
    constexpr float kUsualDots = 300;  // dots per inch, for a display that tells no likely number
    const float dots = Display::DotsPerInch();
    const bool isLikely = dots > 100 && dots < 1000;
    const float pixelsToFullBend = kFullBend / (isLikely ? dots : kUsualDots);
    const Vec2 moved = finger - firstTouchPos;
    if (moved == Vec2()) return;
    // Later moves are measured from the place that the finger reaches with its first move. For the first move
    // itself `back` is therefore zero, and the beam always bends to the same side.
    const bool hadMoved = std::exchange(isModified, true);
    if (!hadMoved) firstTouchPos = finger;
    const Vec2 back = firstTouchPos - finger;
    // `towards` only gives `amount` its sign.
    const auto bend = [&](float pixels, float towards, float& amount) {
        if (pixels != 0) amount = std::copysign(std::min(std::abs(pixels) / pixelsToFullBend, 1.0f), towards);
    };
    bend(moved.x, back.x, dragAmount.x);
    bend(moved.y, back.y, dragAmount.y);
    const bool wasStraight = std::exchange(IsStraight, false);
    if (!wasStraight) return;
    for (const auto& ray : lighttings) ray->StopTransition();
}

void BrokenThorController::Release() {
    isHold = false;
    isModified = false;
    IsStraight = true;
    dragAmount = {};
}

std::vector<BrokenThorController::Vec3>& BrokenThorController::CalculateSlidePath() {
    constexpr int kSegments = 9;
    constexpr float kBend = 20;                   // degrees from one segment to the next at full bend
    constexpr float kSegment = 1.5f, kLast = 30;  // metres of a segment, and of the last one
    const SceneObject& view = player->Object();
    const Rotation turn = Rotation::AngleAxis(-kBend * dragAmount.x, view.Up()) *
                          Rotation::AngleAxis(kBend * dragAmount.y, view.Right());
    Vec3 point = gun->OBFire().Position(), direction = PlayerForward;
    slidePath = {point};
    for (int i = 0; i < kSegments; ++i) {
        Vec3 next = turn * direction;
        // The beam ends when it points back at the player.
        const bool turnsBack = Dot(PlayerForward + direction, PlayerForward + next) < 0;
        if (turnsBack) next = -PlayerForward;
        point += next * kSegment;
        slidePath.push_back(point);
        direction = next;
        if (turnsBack) break;
    }
    const Vec3 before = slidePath[slidePath.size() - 2];
    slidePath.back() = before + (slidePath.back() - before).Normalized() * kLast;
    return slidePath;
}

// ---- The view in focus: it narrows and moves forwards, but not into a wall

void BrokenThorController::UpdateFovShift() {
    constexpr float kShifts = 5;         // the view changes in a fifth of a second
    constexpr float kNarrow = 30;        // degrees
    constexpr float kBeforeEye = 0.05f;  // metres; the search for a wall begins a little behind the eye
    fovShiftValue = Clamp01(fovShiftValue + (isFocus ? kShifts : -kShifts) * Time::Delta());
    SceneObject& eye = player->mainCamera->Object();
    const Vec3 before = eye.Position();
    // Forwards, because the camera's parent looks back.
    gun->ShiftView(fovShiftValue, kNarrow, -Vec3::Forward());
    KeepGunsSize();
    const Vec3 way = eye.Position() - before;
    if (way.Length() < 1e-4f) return;
    const Vec3 from = before - way.Normalized() * kBeforeEye;
    if (const auto wall = Physics::Raycast(from, way, way.Length() + kBeforeEye, DDefine::WallLayerMask))
        eye.SetPosition(wall->point);
}

// In a narrow view the gun would look larger and fill the picture. It is stretched away from the eye, so that
// it looks as large as in the usual view.
void BrokenThorController::KeepGunsSize() const {
    // Half the width of what a view of so many degrees shows at a distance of one metre.
    const auto width = [](float degrees) { return std::tan(degrees * std::numbers::pi_v<float> / 360); };
    const float narrower =
        width(gun->CameraController->DefaultCameraFov()) / width(player->mainCamera->FieldOfView());
    gun->Object().SetLocalScale({1, 1, player->isAds ? 1 : narrower});
}

}  // namespace Orvale
