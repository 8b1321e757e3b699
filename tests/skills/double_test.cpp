// Each fighter has his own skills, also the double who shoots with the player's gun.
#include <gmock/gmock.h>

#include "battle/gameplay.h"
#include "engine/scene/bones.h"
#include "player/bot_controller.h"
#include "player/firing_data.h"
#include "skills/companions/hologram_skill.h"
#include "skills/frame/launched_skills.h"
#include "tests/support/skill_battle.h"

namespace {

using namespace Orvale;
using Enemy = test::Arena::Enemy;

// Reaches a protected member of any SkillItem. Named through the derived class, the member may be
// accessed, yet the pointer to it still belongs to SkillItem and so works on items that are no
// Peek.
struct Peek : SkillItem {
    static bool IsOf(const SkillItem& item, const PlayerController& player) {
        return (item.*&Peek::launch)->player == &player;
    }
};

// The player holds a gun with a skill, and has the one with the double as well.
class DoublesBattle : public test::Arena {
public:
    DoublesBattle(const std::string& gun, int skin)
        : Arena({1}, gun, [&] {
              Equip(0, gun, skin);
              Equip(1, "M1911", 22);
          }) {}

    // As soon as he has rested. He doesn't shoot by himself.
    void Send() {
        // Calling him may be refused, so it is tried again until he is there.
        const auto comes = [this] {
            skill->Activate();
            return skill->IsActivated();
        };
        RunUntil(comes, "the double", 40);
        // Done at every coming, so that his shots set nothing off by chance. A test that wants
        // them must enable them after Send.
        bot->gun->DisableShoting();
    }
    void CallBack() {
        skill->Reset();
        Frame();
    }
    // The cheat is on only around this one launch. Whatever comes later goes by the ordinary rules
    // again.
    static void SetOff(PlayerController& fighter, DamageType kind, ZombieBase& enemy) {
        fighter.skillMng->FailToInitSkill(kind);
        FastPlay::SetIsCheatSkill(true);
        fighter.skillMng->InitSkill(kind, HitBy(fighter, enemy));
        FastPlay::SetIsCheatSkill(false);
    }
    // An ordinary hit from a gun. It serves both to launch a skill directly and as an event that
    // the skills of the fighter answer to.
    static ZombieBehitEvent HitBy(PlayerController& fighter, ZombieBase& enemy) {
        return {.player = fighter,
                .zombie = enemy,
                .damage = 100,
                .pointHit = enemy.Position(),
                .damageType = DamageType::Normal,
                .fromGun = true};
    }
    // Tells whose a thing is by the player in its launch, not by where it stands or what it is
    // called, since both fighters may have the same things out.
    static std::vector<std::string> ThingsOf(const PlayerController& fighter) {
        std::vector<std::string> names;
        for (const auto& item : test::SkillBattle::Out())
            if (Peek::IsOf(*item, fighter)) names.push_back(item->Name());
        return names;
    }
    // So many come within a while.
    int Count(const PlayerController& fighter, float seconds) {
        // Adds up each rise from one frame to the next: 1, 3, 2, 3 gives 3. What is out at the
        // start isn't counted, and one that comes in the very frame in which another goes is
        // missed, so the tests ask for at least so many.
        int count = 0;
        std::size_t before = ThingsOf(fighter).size();
        for (const float end = engine::Time::Now() + seconds; engine::Time::Now() < end; Frame()) {
            const std::size_t now = ThingsOf(fighter).size();
            if (now > before) count += static_cast<int>(now - before);
            before = now;
        }
        return count;
    }

    // Found once the arena is built, and the bot is taken from it, so these two must stay in this
    // order.
    const engine::Ref<HologramSkill> skill = engine::FindAll<HologramSkill>().at(0);
    const engine::Ref<BotController> bot = skill->HoloBot();
};

TEST(Double, HasChiefsOfHisOwnAndThePlayersGoOn) {
    DoublesBattle game("P90", 41);
    const Enemy enemy = game.Stand(9);
    PlayerController &player = game.Player(), &bot = *game.bot;
    game.Send();
    game.SetOff(bot, DamageType::SummonChief, *enemy);
    game.SetOff(player, DamageType::SummonChief, *enemy);
    EXPECT_GE(game.Count(player, 10), 4);
    // Either one of his is out now or one comes within 3 seconds. The time runs only if there is
    // none.
    EXPECT_FALSE(game.ThingsOf(bot).empty() && game.Count(bot, 3) == 0);

    // One of his must be out when he is called back, or the empty list afterwards would prove
    // nothing.
    game.RunUntil([&] { return !game.ThingsOf(bot).empty(); }, "his next chief", 5);
    game.CallBack();
    EXPECT_THAT(game.ThingsOf(bot), testing::IsEmpty());
    EXPECT_GE(game.Count(player, 10), 4);

    game.Send();
    // What he had set off before he left must not go on by itself when he returns.
    game.Run(3);
    EXPECT_THAT(game.ThingsOf(bot), testing::IsEmpty());
    DSystem::Events().HandleEvent(game.HitBy(bot, *enemy));  // without a roll
    EXPECT_GE(game.Count(bot, 5) + std::ssize(game.ThingsOf(bot)), 2);
}

TEST(Double, BringsHisDartAndWallAndTakesThemAlong) {
    for (const auto& [gun, skin, thing] : {std::tuple("M4A1", 21, "EF_Exterminatus"),
                                           {"M4A1", 22, "EF_ExterminatusPre"},
                                           {"M249", 22, "EF_WindWall"}}) {
        DoublesBattle game(gun, skin);
        // Exactly one of it, so a second that came with the double but was given to the player
        // fails too.
        const auto hisOwn = testing::ElementsAre(thing);
        EXPECT_THAT(game.ThingsOf(game.Player()), hisOwn);
        EXPECT_THAT(game.ThingsOf(*game.bot), testing::IsEmpty());
        game.Send();
        EXPECT_THAT(game.ThingsOf(game.Player()), hisOwn);
        EXPECT_THAT(game.ThingsOf(*game.bot), hisOwn);
        game.CallBack();
        EXPECT_THAT(game.ThingsOf(game.Player()), hisOwn);
        EXPECT_THAT(game.ThingsOf(*game.bot), testing::IsEmpty());
    }
}

TEST(Double, IsHitWithoutSpoilingItForHisOwner) {
    DoublesBattle game("AK47", 0);
    game.Send();
    const auto enemy = game.Stand(5);
    // A reference, so that both expectations read the count as it is then.
    const int& hits = Gameplay::instance()->CountPlayerBehit;
    game.bot->BeHit(1, ZombieModel::None, enemy.Get(), false, nullptr);
    EXPECT_EQ(hits, 0);
    game.Player().BeHit(1, ZombieModel::None, enemy.Get(), false, nullptr);
    EXPECT_EQ(hits, 1);
}

TEST(Double, ChangesHisGunWithHisOwner) {
    DoublesBattle game("M4A1", 21);
    game.Send();
    const int before = game.bot->gun->gunID;
    game.Hud().BtnChangeGunOnClick();
    game.RunUntil([&] { return game.Gun().gunID != before; }, "the other gun", 5);
    // One more frame for the double to follow his owner's change.
    game.Frame();
    EXPECT_EQ(game.bot->gun->gunID, game.Gun().gunID);
    EXPECT_THAT(game.ThingsOf(*game.bot), testing::IsEmpty());  // it has no dart
}

TEST(Double, LeavesHisOwnersStampedeRunning) {
    // The same charge of the player is measured twice, with the double staying and with him
    // leaving while it runs. The player's must do the same damage both times.
    DoublesBattle game("XM1014", 40);
    const Enemy enemy = game.Stand(9);
    const auto charge = [&](PlayerController& fighter) {
        // Without a delay each hit can set off a charge.
        fighter.skillMng->BrutalBeastDelayMin = 0;
        DSystem::Events().HandleEvent(game.HitBy(fighter, *enemy));
    };
    std::vector<double> taken;
    for (const bool hasGone : {false, true}) {
        game.Send();
        charge(*game.bot);
        game.Run(4);
        // Read 4 seconds after the double's charge, so that what it took until then is left out.
        const double before = enemy->CurTotalHP();
        charge(game.Player());
        game.Run(0.1f);
        // The player's charge is only 0.1 seconds old here, so most of the 4 seconds come after
        // the double has gone.
        if (hasGone) game.CallBack();
        game.Run(4);
        taken.push_back(before - enemy->CurTotalHP());
        game.CallBack();
    }
    EXPECT_GT(taken[0], 0);
    EXPECT_EQ(taken[0], taken[1]);
}

TEST(Double, PullsATriggerOfHisOwn) {
    DoublesBattle game("AK47", 0);
    game.Stand(9);
    game.Send();
    // Undoes what Send has done, for here he must shoot.
    game.bot->gun->EnableShoting();
    game.RunUntil([&] { return game.bot->firingData->isFireBtnPressed; }, "his first shot", 5);
    // The player fires once and lets go while the double goes on. If the double's trigger were
    // also the player's, the bullets would go on falling in the 2 seconds below.
    game.FireOneBullet();
    game.Run(0.5f);
    const int left = game.Bullets();
    game.Run(2);
    EXPECT_EQ(game.Bullets(), left);
}

TEST(Double, WhomHeHasStunnedStaysStunned) {
    DoublesBattle game("P90", 41);
    const Enemy enemy = game.Stand(9);
    game.Send();
    SkillLaunch launch;
    launch.player = game.bot;
    // The hold is launched in the double's name, and he is gone a moment later. It must last its 2
    // seconds all the same, and also end by itself.
    launch.Hold(*enemy, {.seconds = 2});
    game.CallBack();
    EXPECT_TRUE(enemy->beingFrozen);
    game.Run(2.1f);
    EXPECT_FALSE(enemy->beingFrozen);
}

TEST(Double, HisForearmsReachFromHisElbowsToHisGun) {
    DoublesBattle game("AK47", 0);
    game.Send();
    game.Run(1);
    const auto bone = [&](const std::string& name) {
        return engine::FindBone(game.bot->Object(), name)->Position();
    };
    for (const std::string side : {"L", "R"}) {
        const std::string hand = side == "L" ? "LeftHand" : "RightHand";
        const auto sleeve = engine::FindBone(game.bot->Object(), hand)->Find("Sleeve");
        // The far end of the sleeve, 0.6 along its own z axis, must meet the forearm's bone. The
        // second check keeps the hand within that same length, or the sleeve couldn't span the
        // gap.
        EXPECT_LT(Distance(sleeve->ToWorld({0, 0, 0.6f}), bone("Forearm" + side)), 0.05f) << hand;
        EXPECT_LT(Distance(bone(hand), bone("Forearm" + side)), 0.6f) << hand << " holds a gun too far away";
    }
}

}  // namespace
