#include "battle/kill_cam/last_shot_bullet_shot_gun.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/scene/scene_object.h"

namespace Orvale {

using engine::Random, engine::Rotation, engine::Time, engine::Vec3;

DESCRIBE(LastShotBulletShotGun, ListBullets, ListRotate, coneAngle, coneHeight, minRadius, maxTryPerPoint,
         spinSpeed, timeMove)

void LastShotBulletShotGun::SetMyState(MyState next) {
    if (myState == next) return;
    myState = next;
    if (next == MyState::Start) {
        ListDesLocalPos.clear();
        while (ListDesLocalPos.size() < ListBullets.size()) ListDesLocalPos.push_back(FindRoom());
        SetMyState(MyState::Move);
    } else if (next == MyState::Move) {
        for (const auto& pellet : ListBullets) pellet->SetPlace(Position(), Turn());
        for (const auto& part : ListRotate)
            part->SetTurn(Turn() * Rotation::Euler(0, 0, Random::Range(0.0f, 360.0f)));
        counter = 0;
    }
}

Vec3 LastShotBulletShotGun::FindRoom() const {
    for (int i = 0; i < maxTryPerPoint; ++i) {
        const float along = Random::Range(0.0f, coneHeight);
        const Vec3 point(Random::InsideUnitCircle() * along * std::tan(coneAngle / engine::kDegreesPerRadian),
                         along);
        const auto isTooNear = [&](Vec3 taken) { return Distance(taken, point) < minRadius; };
        if (std::ranges::none_of(ListDesLocalPos, isTooNear)) return point;
    }
    return {};
}

void LastShotBulletShotGun::OnFrame() {
    if (myState == MyState::None) return;
    for (const auto& part : ListRotate)
        part->SetLocalTurn(part->LocalTurn() * Rotation::Euler(-spinSpeed * Time::UnscaledDelta(), 0, 0));
    if (myState != MyState::Move) return;
    counter += Time::UnscaledDelta();
    for (std::size_t i = 0; i < ListBullets.size(); ++i)
        ListBullets[i]->SetLocalPosition(ListDesLocalPos[i] * engine::Clamp01(counter / timeMove));
    if (counter >= timeMove) SetMyState(MyState::Stand);
}

}  // namespace Orvale
