// Each kind of enemy against all that skills do to one: he strikes less or not at all meanwhile, and goes on
// afterwards.
#include <array>
#include <cstdio>
#include <cstdlib>

#include "config/tables/guns/config_skill_sp_ab.h"
#include "skills/frame/holds.h"
#include "skills/frame/targets.h"
#include "terms/skill_type.h"
#include "tests/zombies/row_battle.h"
#include "zombies/zombie_sb_ap_eff_control.h"

namespace Orvale::test {
namespace {

using engine::Time, engine::Vec3;

enum class Blows { None, Fewer, Any };

struct Thing {
    const char* name;
    Blows blows;
    void (*begin)(ZombieBase&, float seconds);
    bool (*holds)(const ZombieBase&);
};

PlayerController& Player() { return GunBattle::Player(); }

constexpr float kSlow = 0.1f;  // no pause between two blows hides that

template <Hold::Kind kind>
void Begin(ZombieBase& enemy, float seconds) {
    Holds::Begin(enemy, {.kind = kind, .seconds = seconds, .strength = kSlow, .to = enemy.Position()},
                 Player());
}
template <Hold::Kind kind>
bool Has(const ZombieBase& enemy) {
    return Holds::Has(enemy, kind);
}

void Lay(ZombieBase& enemy, Skill_Type type, float seconds) {
    SkillSpAbConfig config = type == Skill_Type::Lightning ? DSystem::instance()->GetTotalLightningSkill()
                                                           : DSystem::instance()->GetTotalIceSkill();
    config.totalDam = 1;
    config.timeAlive = static_cast<decltype(config.timeAlive)>(seconds + 1);
    config.specialEff = kSlow * 100;
    enemy.zombieSbApEffControl->InitializeSpAb(Player(), config, enemy.Position(), type, false);
}

constexpr Thing kThings[] = {
    {"stunned", Blows::None, Begin<Hold::Stun>, Has<Hold::Stun>},
    {"frozen", Blows::None, Begin<Hold::Freeze>, Has<Hold::Freeze>},
    {"in ice", Blows::None, [](ZombieBase& enemy, float seconds) { Lay(enemy, Skill_Type::Ice, seconds); },
     [](const ZombieBase& enemy) { return enemy.beingFrozen; }},
    {"turned to stone", Blows::None,
     [](ZombieBase& enemy, float seconds) {
         Holds::Begin(enemy, {.kind = Hold::Slow, .seconds = seconds, .strength = 0.02}, Player());
     },
     Has<Hold::Slow>},
    {"slow", Blows::Fewer, Begin<Hold::Slow>, Has<Hold::Slow>},
    {"struck by lightning", Blows::Fewer,
     [](ZombieBase& enemy, float seconds) { Lay(enemy, Skill_Type::Lightning, seconds); },
     [](const ZombieBase& enemy) { return enemy.animSpeed < 1; }},
    {"weak", Blows::Fewer, Begin<Hold::Weaken>, Has<Hold::Weaken>},
    {"lifted", Blows::None, Begin<Hold::Lift>, Has<Hold::Lift>},
    {"tossed up", Blows::None, Begin<Hold::Toss>, Has<Hold::Toss>},
    {"tossed up, then lifted", Blows::None,
     [](ZombieBase& enemy, float seconds) {
         Begin<Hold::Toss>(enemy, seconds);
         if (Targets::CanLift(enemy)) Begin<Hold::Lift>(enemy, seconds);
     },
     Has<Hold::Toss>},
    {"lifted, then tossed up", Blows::None,
     [](ZombieBase& enemy, float seconds) {
         Begin<Hold::Lift>(enemy, 1);
         Begin<Hold::Toss>(enemy, seconds);
     },
     Has<Hold::Toss>},
    {"pulled", Blows::Any, Begin<Hold::Pull>, Has<Hold::Pull>},
    {"drawn in", Blows::Any,
     [](ZombieBase& enemy, float) {
         for (int i = 0; i < 10; ++i) Holds::DrawIn({&enemy}, Player().Position(), 2, 2);
     },
     [](const ZombieBase&) { return true; }},
    {"pushed", Blows::Any,
     [](ZombieBase& enemy, float) {
         Holds::Push(enemy, (enemy.Position() - Player().Position()).Flat().Normalized(), 150);
     },
     [](const ZombieBase& enemy) { return enemy.isPushBack; }},
    {"afraid", Blows::Any, Begin<Hold::Fear>, Has<Hold::Fear>},
    {"rooted", Blows::Any,
     [](ZombieBase& enemy, float seconds) { enemy.WildLotusEffect(Player(), 1, seconds); },
     [](const ZombieBase& enemy) { return enemy.beingRoot; }},
    {"trapped", Blows::Any,
     [](ZombieBase& enemy, float seconds) { enemy.LockZombieInDuration(seconds, nullptr, true, nullptr); },
     [](const ZombieBase& enemy) { return enemy.beLocked; }},
};

class HeldEnemies : public RowBattle, public testing::WithParamInterface<int> {
protected:
    // What the player loses. He gets it back at once.
    double Loss() {
        game.Frame();
        PlayerController& player = game.Player();
        const double lost = player.maxHP() - player.curHP();
        player.SetCurHP(player.maxHP());
        return lost;
    }
    double LossIn(float seconds) {
        double lost = 0;
        for (const float end = Time::Now() + seconds; Time::Now() < end;) lost += Loss();
        return lost;
    }
    float SecondsToABlow() {
        const float start = Time::Now();
        while (Loss() <= 0 && Time::Now() < start + kLongest) {
        }
        return Time::Now() - start;
    }
    // The genius's bottle is as strong as ever.
    static bool IsOwnOfGear(const Thing& thing, const ZombieBase& enemy) {
        return thing.holds == Has<Hold::Weaken> && enemy.ZOMBIE_TYPE() == ZombieModel::MadGenius;
    }
    // Some refuse it for a moment.
    bool Take(const Thing& thing, ZombieBase& enemy, float seconds) {
        for (int frame = 0; frame < 300; ++frame, Loss()) {
            thing.begin(enemy, seconds);
            if (thing.holds(enemy)) return true;
        }
        return false;
    }
    void MeasurePace(ZombieBase& enemy) {
        constexpr int kBlows = 6;
        const auto life = enemy.uuid;
        game.Run(1);
        SecondsToABlow();
        diesOfItsBlow = enemy.uuid != life || !enemy.IsLiving();
        if (diesOfItsBlow) return;
        const float start = Time::Now();
        for (int i = 0; i < kBlows; ++i) SecondsToABlow();
        pause = (Time::Now() - start) / kBlows;
        usual = LossIn(kMany * pause);
        SecondsToABlow();
    }
    // So near that it would strike at once.
    Enemy NextToStrike() {
        const Enemy enemy = WaitForNext();
        game.MakeTough(*enemy);
        game.RunUntil([&] { return enemy->curDistanceToTarget < enemy->GetAttackRange() + 1; }, "it");
        return enemy;
    }

    static constexpr float kMany = 12, kLongest = 60;
    bool diesOfItsBlow = false;
    float pause = 2;  // seconds from blow to blow
    double usual = 0;
};

TEST_P(HeldEnemies, StrikeLessAndGoOnAfterwards) {
    constexpr float kUnderWay = 3;  // seconds that a shot flies
    Begin(GetParam());
    Enemy enemy = WaitForNext();
    game.MakeTough(*enemy);
    WaitUntilHurt(*enemy);
    MeasurePace(*enemy);
    for (const Thing& thing : kThings) {
        SCOPED_TRACE(thing.name);
        if (diesOfItsBlow && thing.blows == Blows::Fewer) continue;
        if (diesOfItsBlow) enemy = NextToStrike();
        const float seconds = (thing.blows == Blows::Fewer ? kMany : 2) * pause;
        const bool isHeld = Take(thing, *enemy, kUnderWay + seconds + 1);
        if (!diesOfItsBlow) LossIn(kUnderWay);
        const double loss = LossIn(seconds);
        Holds::EndAllOf(Player());
        const float next = SecondsToABlow();
        if (std::getenv("ORVALE_HELD"))
            std::printf("%s: %s%.2f, and again after %.0f s\n", thing.name, isHeld ? "" : "not held, ",
                        usual > 0 ? loss / usual : loss, next);
        EXPECT_TRUE(isHeld || thing.blows == Blows::Any);
        if (thing.blows == Blows::None) EXPECT_EQ(loss, 0);
        if (thing.blows == Blows::Fewer && !IsOwnOfGear(thing, *enemy)) EXPECT_LT(loss, 0.9 * usual);
        EXPECT_LT(next, kLongest) << "he never strikes again";
    }
}

INSTANTIATE_TEST_SUITE_P(Kinds, HeldEnemies, testing::ValuesIn(RowsOfKinds()),
                         testing::PrintToStringParamName());

}  // namespace
}  // namespace Orvale::test
