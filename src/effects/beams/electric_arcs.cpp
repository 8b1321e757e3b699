#include "effects/beams/electric_arcs.h"

#include <algorithm>

#include "engine/scene/spawn_pool.h"
#include "game/game_hub.h"
#include "guns/gun_controller.h"

namespace Orvale {

using namespace engine;

DESCRIBE(ElectricArcs, leftLine, rightLine, burstVFX, headOffset, randValue)

void ElectricArcs::Begin(SceneObject& body, GunController& source, float seconds) {
    gun = source;
    time = seconds;
    Object().SetParent(&body);
    Object().SetLocalPosition({});
    Object().SetLocalTurn({});
    SetupLines();
    if (!burstVFX || !middle) return;
    // Near the muzzle the burst is smaller, down to half its size.
    constexpr float kDistanceOfFullSize = 10;  // metres
    const float distance = Distance(gun->OBFire().Position(), body.Position());
    burstVFX->SetPosition(middle->Position());
    burstVFX->Object().SetLocalScale(Vec3::One() * std::clamp(distance / kDistanceOfFullSize, 0.5f, 1.0f));
    burstVFX->Play();
}

bool ElectricArcs::IsOver() const { return !gun || time <= 0 || GameHub::instance()->IsGameEnd(); }

void ElectricArcs::Despawn() { GunController::spawnPool().GiveBack(Object()); }

Vec3 ElectricArcs::Jitter(float reach) {
    return Vec3{random.Range(-1.0f, 1.0f), random.Range(-1.0f, 1.0f), random.Range(-1.0f, 1.0f)} * reach;
}

void ElectricArcs::SetupLines() {
    if (leftLine) SetupLine(*leftLine, left);
    if (rightLine) SetupLine(*rightLine, right);
}

// Without a foot, the arc ends at the middle. Without a top or a middle there is no arc.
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

}  // namespace Orvale
