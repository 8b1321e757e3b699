// How far the dead fly by the same blow, and how they lie there. ORVALE_FLUNG=1 prints it.
#include <cmath>
#include <iostream>
#include <optional>

#include "engine/physics/physics.h"
#include "game/helpers/d_define.h"
#include "skills/frame/holds.h"
#include "tests/support/todays_part.h"
#include "tests/zombies/row_battle.h"
#include "zombies/zombie_normal_new.h"

namespace Orvale::test {
namespace {

using engine::Time, engine::Vec3;

struct Blow {
    const char* gun;
    float farthest;  // metres that it throws anybody
};
constexpr Blow kBlows[] = {{"SoundBreaker", 14}, {"MGL", 7}, {"Bee", 10}};

struct Thrown {
    int row;
    Blow by;
};
void PrintTo(const Thrown& thrown, std::ostream* out) { *out << thrown.row << " by " << thrown.by.gun; }

std::vector<Thrown> AllThrown() {
    std::vector<Thrown> all;
    for (const int row : RowsOfKinds())
        for (const Blow& blow : kBlows) all.push_back({row, blow});
    return all;
}

class Flung : public testing::Test {
protected:
    // He comes nine metres ahead, and has little health left when the player shoots.
    void Kill() {
        enemy = game.Enter(row, 9);
        const float shoots = Time::Now() + 1.5f;
        const auto isDead = [&] {
            game.Player().SetCurHP(game.Player().maxHP());
            if (enemy->isDeadAlready || enemy->isDespawned) return true;
            from = Middle();
            if (Time::Now() < shoots) return false;
            enemy->SetCurTotalHP(std::min(enemy->CurTotalHP(), 1.0));
            if (const auto part = enemy->GetRandomHitPart(0))
                game.AimAt(part->fastCollider->GetWorldCenter());
            game.PullTrigger(std::fmod(Time::Now(), 3) < 2.5f);
            return false;
        };
        game.RunUntil(isDead, "his death", 30);
        game.PullTrigger(false);
    }
    // Until he dissolves or has lain for a while.
    void Fall() {
        constexpr float kFalls = 0.4f, kLow = 0.45f, kWatched = 3.4f;
        for (const float died = Time::Now(); Time::Now() < died + kWatched; game.Frame()) {
            if (enemy->isDespawned || enemy->isDissolve) return;
            last = Middle();
            const auto street =
                engine::Physics::Raycast(last + Vec3::Up() * 0.3f, -Vec3::Up(), 20, DDefine::WallLayerMask);
            if (!landed && Time::Now() > died + kFalls && street && last.y - street->point.y < kLow)
                landed = last;
        }
    }
    Vec3 Middle() const { return enemy->bodyPart ? enemy->bodyPart->Position() : enemy->Position(); }

    Flung(int row, const char* gun) : game({row}, gun), row(row) {}

    Arena game;
    int row;
    Arena::Enemy enemy;
    Vec3 from, last;
    std::optional<Vec3> landed;
};

class FlungFar : public Flung, public testing::WithParamInterface<Thrown> {
protected:
    FlungFar() : Flung(GetParam().row, GetParam().by.gun) {}
};

TEST_P(FlungFar, NoFartherThanOthersAndHardlySlides) {
    constexpr float kSlides = 5;
    Kill();
    last = from;
    Fall();
    const float flew = Distance(from.Flat(), last.Flat()),
                slid = landed ? Distance(landed->Flat(), last.Flat()) : 0;
    if (std::getenv("ORVALE_FLUNG"))
        std::cout << engine::Format("FLUNG\t{0}\t{1}\t{2:F1}\t{3:F1}\n", enemy->zombieConfig->name,
                                    GetParam().by.gun, flew, slid);
    EXPECT_LT(flew, GetParam().by.farthest);
    EXPECT_LT(slid, kSlides);
}

INSTANTIATE_TEST_SUITE_P(Kinds, FlungFar, testing::ValuesIn(TodaysPart(AllThrown())));

class FallenBeasts : public Flung, public testing::WithParamInterface<int> {
protected:
    FallenBeasts() : Flung(GetParam(), "M1911") {}
};

TEST_P(FallenBeasts, LieOnTheirSide) {
    for (int time = 0; time < 3; ++time) {
        Kill();
        Fall();
        EXPECT_LT(enemy.As<ZombieNormalNew>()->Pelvis->Up().y, 0.6f);
        enemy->Despawn(true);
        game.Run(1);
    }
}

TEST_P(FallenBeasts, DropWhereTheyWereLifted) {
    enemy = game.Enter(row, 9);
    game.Run(1);
    Holds::Begin(*enemy, {.kind = Hold::Lift, .seconds = 3, .strength = 3}, &game.Player());
    game.Run(0.8f);
    from = Middle();
    game.Hit(*enemy, ZombiePart::BodyUpper, enemy->TotalHP() * 10);
    Fall();
    EXPECT_LT(Distance(from.Flat(), last.Flat()), 2.8f);
}

INSTANTIATE_TEST_SUITE_P(Kinds, FallenBeasts, testing::Values(140, 146, 148));

}  // namespace
}  // namespace Orvale::test
