#include "effects/beams/electric_effect.h"

#include <algorithm>
#include <cmath>
#include <map>

#include "battle/camera_slow_motion.h"
#include "engine/core/per_run.h"
#include "engine/core/time.h"
#include "engine/scene/spawn_pool.h"
#include "game/d_system.h"
#include "guns/gun_controller.h"
#include "player/player_controller.h"
#include "services/auto_detect_country.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using namespace engine;

DESCRIBE(ElectricArcs, leftLine, rightLine, burstVFX, headOffset, randValue)
DESCRIBE(ElectricEffect, deadLine)
DESCRIBE(ElectricEffectDismember)
DESCRIBE(Line_ChangeColor, lineRenderer, gradientChange, colorChange)

namespace {

PerRun<std::map<Ref<const ZombieBase>, Ref<ElectricEffect>>> ZombieMap;

Ref<SceneObject> ObjectOfPart(const Ref<ZombiePartDetectOnHit>& part) {
    return part ? &part->Object() : nullptr;
}

// A body without such a leg has none.
Ref<SceneObject> FootOf(const ZombieBase& zombie, ZombiePart shin) {
    const Ref<SceneObject> leg = ObjectOfPart(zombie.GetPart(shin));
    return leg && leg->ChildCount() > 0 ? &leg->Child(0) : leg;
}

}  // namespace

void ElectricArcs::Begin(SceneObject& body, GunController& source, float seconds) {
    gun = source;
    time = seconds;
    Object().SetParent(&body);
    Object().SetLocalPosition({});
    Object().SetLocalTurn({});
    SetupLines();
    if (!burstVFX || !middle) return;
    burstVFX->SetPosition(middle->Position());
    burstVFX->Object().SetLocalScale(
        Vec3::One() * std::clamp(Distance(gun->OBFire().Position(), body.Position()) / 10, 0.5f, 1.0f));
    burstVFX->Play();
}

bool ElectricArcs::GoesOn() {
    const bool goesOn = gun && time > 0 && !DSystem::instance()->IsGameEnd();
    if (!goesOn) Despawn();
    return goesOn;
}

void ElectricArcs::Despawn() { GunController::spawnPool().GiveBack(Object()); }

Vec3 ElectricArcs::Jitter(float reach) {
    return Vec3{chance.Range(-1.0f, 1.0f), chance.Range(-1.0f, 1.0f), chance.Range(-1.0f, 1.0f)} * reach;
}

void ElectricArcs::SetupLines() {
    if (leftLine) SetupLine(*leftLine, left);
    if (rightLine) SetupLine(*rightLine, right);
}

void ElectricArcs::SetupLine(Line& line, const Place& foot) {
    std::vector<Vec3> points;
    const auto runTo = [&](Vec3 from, Vec3 to) {
        for (const float share : {0.2f, 0.4f, 0.6f, 0.8f})
            points.push_back(Lerp(from, to, share) + Jitter(randValue * radius));
    };
    if (top && middle) {
        const Vec3 head = Object().ToLocal(top->Position()), pelvis = Object().ToLocal(middle->Position());
        points.push_back(head + headOffset);
        runTo(head, pelvis);
        if (foot) {
            points.push_back(pelvis + Jitter(randValue * radius));
            runTo(pelvis, Object().ToLocal(foot->Position()));
            points.push_back(Object().ToLocal(foot->Position()));
        }
    }
    line.SetPoints(std::move(points));
}

// ---- On an enemy

bool ElectricEffect::Has(const ZombieBase& zombie) { return ZombieMap->contains(&zombie); }

void ElectricEffect::Init(ZombieBase& struck, GunController& source, bool hasDeadLine) {
    zombie = struck;
    (*ZombieMap)[&struck] = this;
    showDeadLine = hasDeadLine;
    hasDead = false;
    middle = ObjectOfPart(struck.pelvis ? struck.pelvis : struck.bodyPart);
    top = struck.headPart ? ObjectOfPart(struck.headPart) : middle;
    left = FootOf(struck, ZombiePart::LeftLegBelow);
    right = FootOf(struck, ZombiePart::RightLegBelow);
    radius = struck.GetRadius();
    if (deadLine) deadLine->Object().SetActive(false);
    Begin(struck.Object(), source, ActiveTime);
}

void ElectricEffect::OnFrame() {
    if (!GoesOn() || !zombie || Time::Delta() == 0) return;
    if ((timeCounter += Time::Delta()) >= (CameraSlowMotion::IsRunning() ? 0.2f : 0)) {
        timeCounter = 0;
        SetupLines();
    }
    time -= Time::Delta();
    if (zombie->isDead() && !std::exchange(hasDead, true)) time = std::min(time, 1.0f);
    if (!hasDead) return;
    if (showDeadLine && deadLine) DrawDeadLine();
    if (Distance(zombie->Position(), gun->playerController->Position()) > 50) Despawn();
}

// Its points crowd towards the muzzle.
void ElectricEffect::DrawDeadLine() {
    const Vec3 body = middle ? middle->Position() : zombie->Position(), muzzle = gun->OBFire().Position();
    const int count = std::max(3, ToInt(std::pow(Distance(body, muzzle), 0.75f)));
    std::vector<Vec3> points{body};
    for (int k = 1; k < count - 1; ++k)
        points.push_back(
            Lerp(body, muzzle, std::pow(static_cast<float>(k) / static_cast<float>(count), 0.25f)) +
            Jitter(0.075f));
    points.push_back(muzzle);
    deadLine->SetPoints(std::move(points));
    deadLine->Object().SetActive(true);
}

// Switched off with its body, it goes back to the pool as soon as that body is seen again.
void ElectricEffect::OnDisable() {
    std::erase_if(*ZombieMap, [this](const auto& shown) { return !shown.second || shown.second == this; });
    time = 0;
}

// ---- On a piece

void ElectricEffectDismember::Init(SceneObject& parentGO, const std::vector<Place>& points,
                                   GunController& source) {
    top = points[0], middle = points[1], right = points[2], left = points[3];
    Begin(parentGO, source, ActiveTime);
}

void ElectricEffectDismember::OnFrame() {
    if (!GoesOn() || Time::Delta() == 0) return;
    SetupLines();
    time -= Time::Delta();
}

void ElectricEffectDismember::OnDisable() { time = 0; }

void Line_ChangeColor::OnCreate() {
    gradient = lineRenderer->Colours();
    color = lineRenderer->OwnMaterial().Colour("_Color0");
}

void Line_ChangeColor::OnEnable() {
    lineRenderer->SetColours(AutoDetectCountry::IsKR() ? gradientChange : gradient);
    lineRenderer->OwnMaterial().Set("_Color0", AutoDetectCountry::IsKR() ? colorChange : color);
}

}  // namespace Orvale
