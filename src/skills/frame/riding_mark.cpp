#include "skills/frame/riding_mark.h"

#include "engine/core/per_run.h"
#include "engine/core/time.h"
#include "player/player_controller.h"
#include "zombies/zombie_base.h"
#include "zombies/zombie_traits.h"

namespace Orvale {

using namespace engine;

DESCRIBE(RidingMark)

Routine<> RidingMark::Live() {
    co_await Until([this] { return IsDue(); });
    co_await NextBlast();
    Burst();
}

void RidingMark::OnLateFrame() {
    SkillMark::OnLateFrame();
    ZombieBase* const enemy = Enemy().Get();
    if (!enemy) return;
    const Rotation turn = Rotation::Look((launch->player->Position() - enemy->Position()).Flat());
    SetPosition(Seat(*enemy, turn));
    SetTurn(turn);
}

Vec3 RidingMark::Seat(ZombieBase& enemy, const Rotation& turn) const {
    constexpr Vec3 kBeforeHim{0, 0, 0.5f};  // metres towards the player
    return Targets::PartOf(enemy, ZombiePart::BodyUpper).Position() +
           turn * (enemy.traits->chestMark + kBeforeHim) * enemy.Object().LocalScale().z;
}

Routine<> NextBlast() {
    constexpr int kMostInFrame = 3;
    struct Blasts {
        std::int64_t frame = -1;  // the last frame in which a blast was asked for
        int count = 0;            // how many blasts were asked for in that frame
    };
    static PerRun<Blasts> blasts;
    for (;; co_await NextFrame()) {
        if (blasts->frame != Time::Frame()) blasts->count = 0;
        blasts->frame = Time::Frame();
        ++blasts->count;
        if (blasts->count <= kMostInFrame) co_return;
    }
}

}  // namespace Orvale
