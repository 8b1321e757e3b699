// A table: each gun of the shop against what a battle does with a gun. A new one gets its row by itself.
#include <iostream>

#include "battle/battle_statistics.h"
#include "battle/fast_collider.h"
#include "battle/scenery/control_dynamic_object.h"
#include "core/is_one_of.h"
#include "engine/audio/sound_source.h"
#include "engine/navigation/navigation_agent.h"
#include "engine/scene/scene.h"
#include "terms/quest_type.h"
#include "tests/guns/shipped_looks.h"
#include "tests/modes/modes_game.h"
#include "tests/support/arena.h"
#include "tests/support/quests.h"
#include "zombies/body/part_groups.h"

namespace {

using namespace Orvale;
using engine::Vec3, test::Arena;
using Counted = BattleStatistics;

constexpr double kEndless = 1e15;  // health
// They fly to the chest, or burst beside him.
constexpr const char* kStrikeNoHeads[] = {"AC12", "Pinwheel", "RocketLauncher", "SoundBreaker"};

struct GunRow {
    int killed = 0, kills = 0;  // and what the result says of them
    int accuracy = 0;           // in per cent, as the result has it, and the hits behind it
    int killingHits = 0;
    int torn = 0, tornCounted = 0;         // arms and legs, and those that the quests count
    int withoutHeads = 0;                  // kills that count for the quest without headshots
    int bullets = 0, hits = 0, heads = 0;  // near him, at the head
    double boosted = 0;                    // how much more it does with a booster
    bool isRefilled = false;               // after a clip that was emptied by clicks
    bool breaksThings = false;
    std::string rings;  // what is heard of it after it has been laid aside
};

std::ostream& operator<<(std::ostream& out, const GunRow& row) {
    return out << "kills " << row.kills << "/" << row.killed << " by " << row.killingHits
               << " hits  accuracy " << row.accuracy << "  limbs " << row.tornCounted << "/" << row.torn
               << "  without heads " << row.withoutHeads << "  bullets " << row.bullets << " hits "
               << row.hits << " heads " << row.heads << "  boosted " << row.boosted << "  refilled "
               << row.isRefilled << "  breaks things " << row.breaksThings << "  rings on: " << row.rings;
}

class GunTable : public testing::TestWithParam<std::string> {};

// What each column of a row is measured by.
class GunTrial : public Arena {
public:
    explicit GunTrial(const std::string& gun)
        : Arena({1}, gun, [&] { Equip(1, gun == "AK47" ? "MP5" : "AK47"); }) {}

    // Pulled again and again, as some guns fire once for each.
    void Fire(
        float seconds, const std::function<bool()>& isEnough = [] { return false; }) {
        constexpr float kHeld = 2, kLetGo = 0.1f;
        for (float time = 0; time < seconds && !isEnough(); time += kHeld + kLetGo) {
            PullTrigger(true);
            for (float held = 0; held < kHeld && !isEnough(); held += engine::Time::Delta()) Frame();
            PullTrigger(false);
            Run(kLetGo);
        }
    }
    // With a full clip, and a bow that is hardly drawn: else it kills with each arrow.
    void Refill() {
        AimAtTheSky();
        WaitUntilReady();
        PullTrigger(true);
        Run(0.1f);
        PullTrigger(false);
        Run(0.5f);
        WaitUntilReady();
        Player().bulletController->ResetBullets();
    }

    void Kill(GunRow& row) {
        using enum ZombiePart;
        test::QuestsOfToday() = {
            {.questType = DailyQuestType::KillZombieArm, .counterObjective = 10'000},
            {.questType = DailyQuestType::KillZombieLeg, .counterObjective = 10'000},
            {.questType = DailyQuestType::KillZombieNoHeadshot, .counterObjective = 10'000}};
        Counted::ResetScore();
        for (const ZombiePart aim : {BodyUpper, LeftArmUpper, RightArmUpper, LeftLegUpper, BodyUpper,
                                     LeftArmUpper, RightArmUpper, RightLegUpper}) {
            const auto enemy = Enter(1, 8);
            const auto target = enemy->GetPart(aim);
            Fire(12, [&] {
                AimAt(target->fastCollider->GetWorldCenter());
                return enemy->isDead();
            });
            row.killed += enemy->isDead();
            Run(1);
            if (enemy->IsLostPart(PartGroups::Body)) continue;  // he has burst
            const int arms = enemy->IsLostPart(LeftArmUpper) + enemy->IsLostPart(RightArmUpper);
            const int legs = enemy->IsLostPart(LeftLegUpper) + enemy->IsLostPart(RightLegUpper);
            row.torn += arms + (legs == 2 ? 0 : legs);  // both: he is cut in two
        }
        row.kills = Counted::Kills();
        row.killingHits = *Counted::hitBulletCount;
        row.accuracy = Counted::Accuracy();
        row.tornCounted = test::QuestsOfToday()[0].curCounter + test::QuestsOfToday()[1].curCounter;
        row.withoutHeads = test::QuestsOfToday()[2].curCounter;
    }

    void Hit(GunRow& row) {
        victim = Enter(1, 2.5f);
        victim->Get<engine::NavigationAgent>()->SetStopped(true);
        MakeTough(*victim);
        Player().SetMaxHP(kEndless);
        Player().SetCurHP(kEndless);
        double loss = Loss();
        row.bullets = *Counted::shotBulletCount;
        row.hits = *Counted::hitBulletCount;
        row.heads = *Counted::headshotCount;

        constexpr int kShots = 16;        // of those that fire seldom, so that chance doesn't matter
        constexpr float kBooster = 1000;  // nor here
        int rounds = 1;
        for (int shots = *Counted::shotCount; shots < kShots; shots += *Counted::shotCount, ++rounds)
            loss += Loss();
        Gun().DamageRate = kBooster;
        double boosted = 0;
        for (int round = 0; round < rounds; ++round) boosted += Loss();
        row.boosted = boosted / loss / kBooster;
        Gun().DamageRate = 1;
        victim->SetPosition(victim->Position() + Vec3::Up() * 100);
    }
    double Loss() {
        Refill();
        Counted::ResetScore();
        victim->SetCurTotalHP(victim->totalHP = victim->curHeadHP = victim->curBodyHP = kEndless);
        Fire(4, [&] {
            AimAt(victim->GetPart(ZombiePart::Head)->fastCollider->GetWorldCenter());
            return false;
        });
        Run(3);
        return kEndless - victim->CurTotalHP();
    }

    void Click(GunRow& row) {
        constexpr int kMost = 8;
        Refill();
        auto& clip = *Player().bulletController;
        if (clip.curBullet() > kMost) clip.SetBullets(kMost);
        for (int click = 0; click < 2 * kMost && !clip.IsEmptyBullets(); ++click) {
            const int before = clip.curBullet() + clip.curBulletLeft();
            PullTrigger(true);
            for (int frame = 0; frame < 60 && clip.curBullet() + clip.curBulletLeft() == before; ++frame)
                Frame();
            PullTrigger(false);
            Run(0.7f);
        }
        Run(6);
        row.isRefilled = clip.curBullet() > 0;
    }

    void Break(GunRow& row) {
        const auto tank = engine::Template::Named("Prefab/Props/FuelTank")->Clone();
        const Vec3 ahead = Player().Object().Forward().Flat().Normalized();
        tank->SetPosition(Player().Position() - Vec3::Up() * PlayerController::PlayerStandHeight + ahead * 8);
        const auto prop = tank->Get<ControlDynamicObject>();
        prop->Init(ControlDynamicObject::Behaviour::Environment);
        Refill();
        AimAt(tank->Position() + Vec3::Up() * 0.5f);
        Fire(15, [&] { return prop->Destroyed(); });
        row.breaksThings = prop->Destroyed();
    }

    void LayAside(GunRow& row) {
        const auto loops = [] {
            std::vector<std::string> clips;
            for (const auto& source : engine::FindAll<engine::SoundSource>())
                if (source->IsPlaying() && source->IsLooping()) clips.push_back(source->Clip()->Path());
            return clips;
        };
        Refill();
        AimAt(Player().Position() + Player().Object().Forward().Flat() * 5 - Vec3::Up() * 1.5f);
        Hud().BtnChangeGunOnClick();
        Run(2);
        const auto before = loops();
        Hud().BtnChangeGunOnClick();
        Run(2);
        Fire(2);
        WaitUntilReady();
        Hud().BtnChangeGunOnClick();
        Run(2);
        for (const std::string& clip : loops())
            if (!IsOneOf(clip, before) && !clip.starts_with("Sound/Zombie/")) row.rings += clip + " ";
    }

private:
    Enemy victim;
};

TEST_P(GunTable, GetsWhatTheOthersHave) {
    GunTrial trial(GetParam());
    GunRow row;
    trial.Kill(row);
    trial.Hit(row);
    trial.Click(row);
    trial.Break(row);
    trial.LayAside(row);
    std::cout << GetParam() << ": " << row << std::endl;

    EXPECT_EQ(row.kills, row.killed);
    EXPECT_GE(row.killingHits, row.killed - 2) << "a blast may reach whom its rocket has missed";
    EXPECT_GE(row.accuracy, 20);
    EXPECT_GE(row.tornCounted, row.torn);
    EXPECT_GE(row.withoutHeads, row.killed / 2) << "a shot may stray to his head";
    EXPECT_GE(row.hits, row.bullets * 0.6);
    EXPECT_LT(row.heads, 150) << "a whole quest in four seconds";
    const bool strikesHeads = !IsOneOf(GetParam(), kStrikeNoHeads);
    EXPECT_EQ(row.heads > 0, strikesHeads);
    EXPECT_NEAR(row.boosted, 1, 0.4);
    EXPECT_TRUE(row.isRefilled);
    EXPECT_EQ(row.breaksThings, GetParam() != "AC12") << "that one hits only what it has locked";
    EXPECT_EQ(row.rings, "");
}

TEST_P(GunTable, WinsTheHijack) {
    test::ModesGame game(R"({"GunLevel": 36})");
    test::GunBattle::Equip(0, GetParam());
    game.OpenFarm();
    game.Start();
    const test::Outcome outcome = test::FightWithBot(game);
    std::cout << GetParam() << ": " << outcome.seconds << " s" << std::endl;
    EXPECT_TRUE(outcome.isWin);
}

INSTANTIATE_TEST_SUITE_P(Shipped, GunTable, testing::ValuesIn(test::ShippedGuns()),
                         [](const auto& info) { return info.param; });

}  // namespace
