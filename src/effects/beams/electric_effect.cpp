#include "effects/beams/electric_effect.h"

#include <algorithm>
#include <cmath>
#include <map>

#include "battle/camera_slow_motion.h"
#include "battle/film/view_flight.h"
#include "engine/core/per_run.h"
#include "engine/core/time.h"
#include "game/helpers/utils.h"
#include "guns/gun_controller.h"
#include "player/player_controller.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using namespace engine;

DESCRIBE(ElectricEffect, deadLine)

namespace {

PerRun<std::map<Ref<const ZombieBase>, Ref<ElectricEffect>>> ZombieMap;

Ref<SceneObject> ObjectOfPart(const Ref<ZombiePartDetectOnHit>& part) {
    return part ? &part->Object() : nullptr;
}

// Of an upright body that has lost this leg there is none. Other bodies stand on paws, hang on wings or lie.
Ref<SceneObject> FootOf(const ZombieBase& zombie, ZombiePart shin) {
    if (const Ref<SceneObject> leg = ObjectOfPart(zombie.GetPart(shin)))
        return leg->ChildCount() > 0 ? &leg->Child(0) : leg;
    const std::string side = shin == ZombiePart::LeftLegBelow ? "L" : "R";
    const auto bone = [&](const std::string& name) { return Utils::FindChildByName(&zombie.Object(), name); };
    if (bone("Foot" + side)) return nullptr;
    for (const std::string& name : {"Shin" + side, "HindShin" + side, "WingTip" + side, std::string("Tail3")})
        if (const auto end = bone(name)) return end;
    return nullptr;
}

}  // namespace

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
    if (IsOver()) return Despawn();
    if (!zombie || Time::Delta() == 0) return;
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

// Its points crowd towards the muzzle, which a film doesn't show.
void ElectricEffect::DrawDeadLine() {
    const bool isMuzzleSeen = !gun->playerController->IsMain() || !ViewFlight::IsAway();
    deadLine->Object().SetActive(isMuzzleSeen);
    if (!isMuzzleSeen) return;
    const Vec3 body = middle ? middle->Position() : zombie->Position(), muzzle = gun->OBFire().Position();
    const int count = std::max(3, ToInt(std::pow(Distance(body, muzzle), 0.75f)));
    std::vector<Vec3> points{body};
    for (int k = 1; k < count - 1; ++k)
        points.push_back(
            Lerp(body, muzzle, std::pow(static_cast<float>(k) / static_cast<float>(count), 0.25f)) +
            Jitter(0.075f));
    points.push_back(muzzle);
    deadLine->SetPoints(std::move(points));
}

// Switched off with its body, it goes back to the pool as soon as that body is seen again.
void ElectricEffect::OnDisable() {
    std::erase_if(*ZombieMap, [this](const auto& shown) { return !shown.second || shown.second == this; });
    time = 0;
}

}  // namespace Orvale
