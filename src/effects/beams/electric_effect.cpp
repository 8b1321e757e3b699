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

PerRun<std::map<Ref<const ZombieBase>, Ref<ElectricEffect>>> ZombieMap;  // the arcs on each enemy

Ref<SceneObject> ObjectOfPart(const Ref<ZombiePartDetectOnHit>& part) {
    return part ? &part->Object() : nullptr;
}

// The end of an arc. Usually this is a foot; if an upright enemy has lost this leg, there is none. Animals
// have no feet, so their arcs end at a paw, the tip of a wing or the tail.
Ref<SceneObject> FootOf(const ZombieBase& zombie, ZombiePart shin) {
    if (const Ref<SceneObject> leg = ObjectOfPart(zombie.GetPart(shin)))
        return leg->ChildCount() > 0 ? &leg->Child(0) : leg;  // the first object below the shin is the foot
    const std::string side = shin == ZombiePart::LeftLegBelow ? "L" : "R";
    const auto bone = [&](const std::string& name) { return Utils::FindChildByName(&zombie.Object(), name); };
    if (bone("Foot" + side)) return nullptr;  // an upright enemy who has lost this leg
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
    // During the kill cam, the arcs get a new shape only after this time, otherwise in each frame.
    constexpr float kShapeSecondsOfKillCam = 0.2f;
    constexpr float kMostSecondsAfterDeath = 1;
    constexpr float kFarthest = 50;  // metres from the player, for the arcs on a dead enemy
    if (IsOver()) return Despawn();
    if (!zombie || Time::Delta() == 0) return;
    timeCounter += Time::Delta();
    if (timeCounter >= (CameraSlowMotion::IsRunning() ? kShapeSecondsOfKillCam : 0)) {
        timeCounter = 0;
        SetupLines();
    }
    time -= Time::Delta();
    const bool diesNow = zombie->isDead() && !hasDead;
    if (diesNow) {
        hasDead = true;
        time = std::min(time, kMostSecondsAfterDeath);
    }
    if (!hasDead) return;
    if (showDeadLine && deadLine) DrawDeadLine();
    if (Distance(zombie->Position(), gun->playerController->Position()) > kFarthest) Despawn();
}

// Draws the arc from the body to the muzzle. While a film shows the body from another place, the user's own
// gun is invisible, so its arc is hidden, too. The guns of other players, and their arcs, stay visible.
void ElectricEffect::DrawDeadLine() {
    const bool isMuzzleSeen = !gun->playerController->IsMain() || !ViewFlight::IsAway();
    deadLine->Object().SetActive(isMuzzleSeen);
    if (!isMuzzleSeen) return;
    const Vec3 body = middle ? middle->Position() : zombie->Position();
    const Vec3 muzzle = gun->OBFire().Position();
    // A longer arc has more bends. Most of them are near the muzzle.
    constexpr float kStray = 0.075f;  // metres
    const int count = std::max(3, ToInt(std::pow(Distance(body, muzzle), 0.75f)));
    std::vector<Vec3> points{body};
    for (int k = 1; k < count - 1; ++k) {
        const float share = std::pow(static_cast<float>(k) / static_cast<float>(count), 0.25f);
        points.push_back(Lerp(body, muzzle, share) + Jitter(kStray));
    }
    points.push_back(muzzle);
    deadLine->SetPoints(std::move(points));
}

// The arcs are switched off together with the body. If the body appears again, the old arcs must not go on:
// because `time` is 0, they go back to the pool in the body's first frame.
void ElectricEffect::OnDisable() {
    std::erase_if(*ZombieMap, [this](const auto& shown) { return !shown.second || shown.second == this; });
    time = 0;
}

}  // namespace Orvale
