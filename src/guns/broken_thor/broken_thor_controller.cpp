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
constexpr Colour kGlowing{1, 0.42f, 0.2f, 1}, kBurning{0.75f, 0, 0, 1};  // the heat bar
constexpr float kFocusWidth = 0.35f, kIdleWidth = 0.2f;
constexpr float kCools = 4, kCoolsOverheated = 2;  // times as fast as it heats up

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
    heatRate = 10 / static_cast<float>(std::max<int>(gun.gunConfig->maxClip, 1));
    focusParticle->SetActive(false);
    ShowHeat(kGlowing);
}

BrokenThorController::~BrokenThorController() = default;

// Three of them stand around the barrel.
void BrokenThorController::CreateBodyEffect(SceneObject& effect) const {
    SceneObject& first = effect.Child(0);
    for (const float degrees : {120.0f, 240.0f}) {
        const auto copy = SceneObject::Clone(first, &effect);
        copy->SetLocalPosition(Rotation::Euler(degrees, 0, 0) * first.LocalPosition());
        copy->SetLocalAngles({degrees, 0, 0});
    }
}

float BrokenThorController::FireRate() const { return static_cast<float>(gun->fireRate) / 1000; }

// ---- In the hands, and away

void BrokenThorController::Show() {
    if (std::exchange(isActive, true)) return;
    isFocus = false;
    heat = fovShiftValue = 0;
    for (const auto& ray : lighttings) {
        ray->Show(true);
        ray->SetWidth(kIdleWidth);
        ray->Reset();
    }
    SetupDmgTime();
    Sound.PlaySoundIdle();
}

// One that is put away hot comes back cold, and recovers in its first frame.
void BrokenThorController::Hide() {
    if (!std::exchange(isActive, false)) return;
    for (const auto& ray : lighttings) ray->Hide();
    isFocus = isRefect = false;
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
    rays->SetActive(!player->IsMain() || !ViewFlight::IsAway());  // unseen, as his hands
    if (GameHub::instance()->gameCurState == GameState::GAME_STATE_IGM) return;
    if (player->IsMain()) UpdateInput();
    transitionCheckTime = std::max(transitionCheckTime - Time::Delta(), 0.0f);
    if (focusLoopSoundTimer > 0 && (focusLoopSoundTimer -= Time::UnscaledDelta()) <= 0 && isFocus)
        Sound.PlaySoundLoop(EffectID::BrokenThorFocusFireLoop);
    PlayerForward = player->Object().Forward();
    PlayerPos = player->Position() + (player->IsMain() ? Vec3() : Vec3::Up() * 1.6f);
    isFocus ? UpdateFocused(firePoint) : UpdateIdle(firePoint);
    Sound.Update();
    UpdateHeat();
    if (!player->IsMain()) return;
    gun->curAccuracy = heat * 100;
    gun->UpdateAccuracy();
    UpdateFovShift();
}

void BrokenThorController::UpdateFocused(Vec3 firePoint) {
    const SceneObject& eye = player->mainCamera->Object();
    const Vec3 aim = player->IsMain() ? PlayerForward : eye.Forward();
    MainUIEvent::Current()->FireDoneBrokenThorExe(*player, eye.Position(),
                                                  eye.Position() + aim * player->autoAimManager->lenghtTest,
                                                  shotFreeze, powerFirstBullet);
    if (isRefect) {
        FindTargets(reflectVector, reflectPoint, true);
        for (const auto& ray : lighttings)
            if (ray->sub.IsShown()) ray->sub.Update(firePoint, reflectPoint);
    }
    FlashNow(0);  // steadily
}

void BrokenThorController::UpdateIdle(Vec3 firePoint) {
    constexpr float kFree = 7.5f, kLooksAhead = 5;
    const auto near = Physics::Raycast(firePoint, PlayerForward, kLooksAhead, DDefine::WallLayerMask);
    DistanceToNearObject = near ? near->distance : kFree;
    FindTargets(PlayerForward, firePoint, false);
    for (const auto& ray : lighttings) ray->Idle(firePoint);
    FlashNow(1);
}

void BrokenThorController::FlashNow(float pause) {
    constexpr float kLasts = 0.005f;
    const float since = Time::Now() - lastTimeLightFX;
    if (isFlashing && since >= kLasts) gun->SetLightFx(isFlashing = false);
    if (since < pause) return;
    gun->SetLightFx(isFlashing = true);
    lastTimeLightFX = Time::Now();
}

// ---- Focus

void BrokenThorController::FireDone(bool freezeBySkin, bool isPowerBullet) {
    SetFocus(true);
    shotFreeze = freezeBySkin;
    powerFirstBullet = isPowerBullet;
}

void BrokenThorController::SetFocus(bool focus) {
    constexpr float kUntilLoop = 2;
    if (std::exchange(isFocus, focus) == focus) return;
    transitionCheckTime = IsStraight ? 0.1f : 0;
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
        if (!focus) isRefect ? ray->RemoveReflect(false) : ray->ReturnToIdle();
    }
}

void BrokenThorController::Shot(Vec3 origin, Vec3 destination, ZombiePartDetectOnHit* hitPart,
                                bool isPowerBullet) {
    SetFocus(true);
    int index = 0;
    for (const auto& ray : lighttings)
        ray->Aim({origin, destination, hitPart, transitionCheckTime > 0, isPowerBullet}, index++);
}

void BrokenThorController::FocusShotStraight(Vec3 origin, Vec3 destination, ZombiePartDetectOnHit* hitPart,
                                             bool isPowerBullet) {
    Shot(origin, destination, hitPart, isPowerBullet);
    RemoveReflectRay(true);
}

void BrokenThorController::FocusShotReflect(Vec3 origin, Vec3 destination, Vec3 normal) {
    Shot(origin, destination, nullptr, false);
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
    float share = 0;  // of the interval
    for (const auto& ray : lighttings) {
        const float offset = FireRate() * (share - 1);
        ray->SetupDamTime(offset);
        ray->sub.SetupDamTime(offset);
        share += 1 / static_cast<float>(NumOfRay());
    }
}

// Each of its strikes is a shot; its fire events come in every frame.
void BrokenThorController::CountStrike() const {
    MainUIEvent::Current()->CountShot(*gun, 1);
    player->bulletController->DescreaseBullet();
}

// How late a frame comes counts for the next strike. The pace is that of sixty frames a second at any rate.
bool BrokenThorController::TakeStrike(float& next) const {
    const float late = Time::SinceSceneLoad() - next;
    if (late <= 0) return false;
    const float interval = (std::floor(60 * FireRate()) + 1) / 60;
    next += interval + (late < Time::Delta() ? 0 : late);
    return true;
}

bool BrokenThorController::StrikesThings() { return TakeStrike(nextStrikeOnThings); }

// ---- Whom the rays lash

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

// A single one is lashed by half of the rays. Of several the last gets all rays that are left over.
void BrokenThorController::GiveTargets(const std::vector<ZombieHandle>& zombies, bool forSubRays) {
    const int rays = NumOfRay(), last = static_cast<int>(zombies.size()) - 1;
    const float share = static_cast<float>(rays) / static_cast<float>(std::max(last + 1, 1));
    const int each = std::max(static_cast<int>(std::nearbyint(share)), 1);
    for (int i = 0; i < rays; ++i) {
        const bool isFree = last < 0 || (last == 0 && i < rays / 2);
        const int whom = i == rays - 1 ? last : std::min(i / each, last);
        BrokenThorRayMain& ray = *lighttings[static_cast<std::size_t>(i)];
        (forSubRays ? ray.sub.zombie : ray.zombie) =
            isFree ? ZombieHandle() : zombies[static_cast<std::size_t>(whom)];
    }
}

// ---- Heat

void BrokenThorController::UpdateHeat() {
    if (!player->IsActiveSkillExplosiveTouch()) {
        const float change = isFocus ? 1 : -(isOverHeat ? kCoolsOverheated : kCools);
        heat = Clamp01(heat + heatRate * change * Time::Delta());
    }
    if (heat >= 1 && !isOverHeat) Overheat();
    if (heat <= 0 && isOverHeat) Recover();
    barRenderer->OwnMaterial().Set("_ControlEngergy", heat);
}

void BrokenThorController::Overheat() {
    isOverHeat = true;
    RemoveReflectRay(false);
    ShowHeat(kBurning);
    gun->StopShotting();  // which ends the focus
    Sound.PlaySound(EffectID::BrokenThorOverheated);
    if (player->IsMain()) MainUIEvent::Current()->ShowOverheat(true);
}

void BrokenThorController::Recover() {
    isOverHeat = false;
    ShowHeat(kGlowing);
    Sound.PlaySoundIdle();
    player->cardEquipment->ChargeBullets();
    if (player->IsMain()) MainUIEvent::Current()->ShowOverheat(false);
    player->firingData->SetEnd();
}

void BrokenThorController::ShowHeat(const Colour& colour) {
    barRenderer->OwnMaterial().Set("_Color0", colour);
    barRenderer->OwnMaterial().Set("_ControlEngergy", heat);
}

// ---- Bending: the finger that turns the view also bends the beam, unless it is a mouse, which never lifts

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
    constexpr float kFullBend = 200000, kUsualDots = 300;  // pixels times dots per inch
    const float dots = Display::DotsPerInch();
    const float whole = kFullBend / (dots > 100 && dots < 1000 ? dots : kUsualDots);
    const Vec2 way = finger - firstTouchPos;
    if (way == Vec2()) return;
    // The first move is the anchor of the others, and itself always bends to the same side.
    if (!std::exchange(isModified, true)) firstTouchPos = finger;
    const Vec2 back = firstTouchPos - finger;
    const auto bend = [&](float moved, float towards, float& amount) {
        if (moved != 0) amount = std::copysign(std::min(std::abs(moved) / whole, 1.0f), towards);
    };
    bend(way.x, back.x, dragAmount.x);
    bend(way.y, back.y, dragAmount.y);
    if (!std::exchange(IsStraight, false)) return;
    for (const auto& ray : lighttings) ray->StopHandOver();
}

void BrokenThorController::Release() {
    isHold = isModified = false;
    IsStraight = true;
    dragAmount = {};
}

std::vector<BrokenThorController::Vec3>& BrokenThorController::CalculateSlidePath() {
    constexpr int kSegments = 9;
    constexpr float kBend = 20, kSegment = 1.5f, kLast = 30;  // degrees; metres
    const SceneObject& view = player->Object();
    const Rotation turn = Rotation::AngleAxis(-kBend * dragAmount.x, view.Up()) *
                          Rotation::AngleAxis(kBend * dragAmount.y, view.Right());
    Vec3 point = gun->OBFire().Position(), way = PlayerForward;
    slidePath = {point};
    for (int i = 0; i < kSegments; ++i) {
        Vec3 next = turn * way;
        const bool turnsBack = Dot(PlayerForward + way, PlayerForward + next) < 0;
        if (turnsBack) next = -PlayerForward;
        slidePath.push_back(point += next * kSegment);
        way = next;
        if (turnsBack) break;
    }
    const Vec3 before = slidePath[slidePath.size() - 2];
    slidePath.back() = before + (slidePath.back() - before).Normalized() * kLast;
    return slidePath;
}

// ---- The view narrows and creeps forward, but into no wall

void BrokenThorController::UpdateFovShift() {
    constexpr float kShifts = 5, kNarrow = 30;
    fovShiftValue = Clamp01(fovShiftValue + (isFocus ? kShifts : -kShifts) * Time::Delta());
    SceneObject& eye = player->mainCamera->Object();
    const Vec3 before = eye.Position();
    gun->ShiftView(fovShiftValue, kNarrow, -Vec3::Forward());  // its rig looks back
    KeepGunsSize();
    const Vec3 way = eye.Position() - before;
    if (way.Length() < 1e-4f) return;
    const Vec3 from = before - way.Normalized() * 0.05f;
    if (const auto wall = Physics::Raycast(from, way, way.Length() + 0.05f, DDefine::WallLayerMask))
        eye.SetPosition(wall->point);
}

// A narrow view would fill itself with the gun. Stretched away from the eye, it looks as it does in the usual
// one.
void BrokenThorController::KeepGunsSize() const {
    const auto width = [](float degrees) { return std::tan(degrees * std::numbers::pi_v<float> / 360); };
    const float narrower =
        width(gun->CameraController->DefaultCameraFov()) / width(player->mainCamera->FieldOfView());
    gun->Object().SetLocalScale({1, 1, player->isAds ? 1 : narrower});
}

}  // namespace Orvale
