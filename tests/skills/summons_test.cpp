// Companions and things that a skin calls into the fight, as far as the sweep of all skins does not see it.
#include <gtest/gtest.h>

#include <set>

#include "engine/data/content_bundle.h"
#include "engine/text/text.h"
#include "loading/bundle_util.h"
#include "skills/companions/zombie_chief_item.h"
#include "skills/frame/companion.h"
#include "skills/frame/rhythm.h"
#include "tests/support/skill_battle.h"

namespace {

using namespace Orvale;
using engine::Vec3;
using test::SkillBattle;
using Enemy = test::Arena::Enemy;

void EndBattle(SkillBattle& game) {
    DSystem::instance()->endBattle = true;
    game.Run(0.3f);
    EXPECT_TRUE(SkillBattle::Out().empty());
    EXPECT_EQ(Holds::Count(), 0u);
}

// ---- The records that no player reaches

struct Skin {
    DamageType kind;
    const char* gun;
    int index;
};
void PrintTo(const Skin& skin, std::ostream* out) { *out << engine::ToText(skin.kind); }

class LesserSummons : public testing::TestWithParam<Skin> {};

TEST_P(LesserSummons, HurtAndEndWithTheBattle) {
    const auto& [kind, gun, index] = GetParam();
    SkillBattle game(gun, index, kind);
    const Enemy enemy = game.Stand(12);
    game.Stand(12, 2);
    for (const int tier : {0, 1}) {
        SkillManager::PlayedTier() = tier;
        const double before = game.Taken(*enemy);
        game.SetOff(*enemy);
        game.Run(7);
        EXPECT_GT(game.Taken(*enemy), before) << "tier " << tier;
    }
    EndBattle(game);
}

INSTANTIATE_TEST_SUITE_P(
    Each, LesserSummons,
    testing::Values(Skin{DamageType::MonkeyKing, "AK47", 40}, Skin{DamageType::SummonChief, "P90", 41},
                    Skin{DamageType::SerpentsGaze, "Magnum", 41}, Skin{DamageType::RoyalRoar, "P90", 40},
                    Skin{DamageType::Necromancer, "M1911", 40}, Skin{DamageType::PlagueChain, "M3S90", 42},
                    Skin{DamageType::PotOfGold, "M1911", 41}, Skin{DamageType::Megalodon, "AC12", 40},
                    Skin{DamageType::MechinaryCrash, "M249", 40}, Skin{DamageType::Slasher, "M4A1", 41},
                    Skin{DamageType::NewYearResolution, "MP5", 41},
                    Skin{DamageType::ScorchedEarth, "AK47", 41},
                    Skin{DamageType::PulseCannon, "Blaster", 40}),
    [](const auto& info) { return engine::ToText(info.param.kind); });

// ---- Bursts, a moment after the hit

class Bursts : public testing::TestWithParam<Skin> {};

TEST_P(Bursts, ComeWhereTheyStrikeSomebodyThoughTheFirstFalls) {
    constexpr int kWalker = 1, kBoss = 450;
    const auto& [kind, gun, index] = GetParam();
    SkillBattle game(gun, index, kind, {kWalker, kBoss});
    const Enemy first = game.Stand(9), far = game.Stand(9, -7);
    game.SetOff(*first);
    EXPECT_TRUE(SkillBattle::Out().empty());

    const Enemy near = game.Stand(9, 3.5f);
    game.SetOff(*first);
    game.Hit(*first, ZombiePart::Head, 1e9);
    game.RunUntilAllIsOver();
    EXPECT_GT(game.Taken(*near), 0);
    EXPECT_EQ(game.Taken(*far), 0);

    game.SetOff(*game.Enter(kBoss, 25));
    EXPECT_FALSE(SkillBattle::Out().empty());
}

INSTANTIATE_TEST_SUITE_P(Each, Bursts,
                         testing::Values(Skin{DamageType::ArcaneDetonation, "MGL", 21},
                                         Skin{DamageType::Necromancer, "M1911", 40},
                                         Skin{DamageType::GravitonSurge, "Blaster", 21},
                                         Skin{DamageType::ArcticGlacier, "Laser", 21},
                                         Skin{DamageType::FinalJudgement, "M1911", 21},
                                         Skin{DamageType::AtomicStrike, "Blaster", 20},
                                         Skin{DamageType::YokaiStrength, "Blaster", 11}),
                         [](const auto& info) { return engine::ToText(info.param.kind); });

// ---- Companions

TEST(Summons, EachMonkeyKingSweepsWithHisOwnDoubles) {
    SkillBattle game("AK47", 40, DamageType::MonkeyKing);
    const Enemy enemy = game.Stand(9);
    game.Stand(10, 2);
    game.SetOff(*enemy);
    game.Run(0.5f);
    game.SetOff(*enemy);
    game.RunUntil([] { return SkillBattle::Out().size() == 10; }, "two kings with four doubles each", 15);
    game.RunUntil([] { return SkillBattle::Out().empty(); }, "the end of both", 25);
}

TEST(Summons, ChiefsKeepComingWithTheDamageOfTheFirst) {
    SkillBattle game("P90", 41, DamageType::SummonChief);
    const Enemy enemy = game.Stand(8);
    PlayerController& player = game.Player();
    player.SetCurHP(player.maxHP() / 2);
    game.SetOff(*enemy);
    game.Run(1.5f);
    EXPECT_EQ(game.Taken(*enemy), 2);
    EXPECT_NEAR(player.CurrentHpRate(), 0.55, 0.02);
    game.SetOff(*enemy, 9 * SkillBattle::kDamage);
    game.Run(2.2f);
    EXPECT_EQ(game.Taken(*enemy), 4);
    EndBattle(game);
}

TEST(Summons, AChiefWhoLeavesEnemiesBehindHealsToo) {
    SkillBattle game("P90", 41, DamageType::SummonChief);
    const Enemy enemy = game.Stand(8);
    for (const float aside : {-4.0f, -2.0f, 2.0f, 4.0f}) game.Stand(9, aside);
    PlayerController& player = game.Player();
    player.SetCurHP(player.maxHP() / 2);
    game.SetOff(*enemy);
    game.Run(2.1f);
    EXPECT_NEAR(player.CurrentHpRate(), 0.55, 0.02);
    EndBattle(game);
}

TEST(Summons, AChiefComesHomeFromFarNoLargerThanHeStruck) {
    SkillBattle game("P90", 41, DamageType::SummonChief);
    const Enemy enemy = game.Stand(24);
    game.SetOff(*enemy);
    const auto chief = SkillBattle::Out().at(0);
    game.Run(0.6f);
    const float size = chief->Object().LocalScale().x;
    float largest = 0;
    for (; chief->IsOut(); game.Frame()) largest = std::max(largest, chief->Object().LocalScale().x);
    EXPECT_GT(game.Taken(*enemy), 0);
    EXPECT_FLOAT_EQ(largest, size);
}

TEST(Summons, AChiefBesideThePlayerSendsThemOut) {
    SkillBattle game("P90", 41, DamageType::SummonChief);
    const Enemy enemy = game.Stand(8);
    const std::string text = R"({ "ZombieChiefItem": { "_animator": ".", "_firePos": "Hand" }, "Animator": {},
                                  "children": [ { "name": "Hand", "at": [0, 2, 0] } ] })";
    BundleUtil::PushSkillBundleToList(engine::ContentBundle::Open(
        "Skill_Chief.qzobj", engine::ContentBundle::Pack({{"Chief.json", text}})));
    const Vec3 place = game.Player().Position() + Vec3(4, 0, 0);
    const auto chief =
        BundleUtil::LoadSkillGameObject("Skill_Chief", "Chief")->Clone(place)->Get<ZombieChiefItem>();
    chief->ActiveSkill();  // nobody has asked him
    chief->Init(game.Player());
    game.SetOff(*enemy);
    EXPECT_TRUE(SkillBattle::Out().empty());
    chief->ActiveSkill();
    ASSERT_EQ(SkillBattle::Out().size(), 1u);
    EXPECT_LT(Distance(SkillBattle::Out()[0]->Position(), place + Vec3::Up() * 2), 0.5f);
}

TEST(Summons, WhoDiesUnderTheSerpentsGazeBursts) {
    SkillBattle game("Magnum", 41, DamageType::SerpentsGaze);
    const Enemy first = game.Stand(8), near = game.Stand(8, 2), far = game.Stand(8, -6);
    game.SetOff(*first);
    game.Run(2.9f);  // the look has arrived, and the poison
    const double before = game.Taken(*near), beforeFar = game.Taken(*far);
    game.Hit(*first, ZombiePart::Head, 1e9);
    game.Run(0.2f);
    EXPECT_NEAR(game.Taken(*near) - before, 5, 0.3);
    EXPECT_NEAR(game.Taken(*far) - beforeFar, 0, 0.3);
    EndBattle(game);
}

TEST(Summons, TheMarkOfTheGazeLastsAsLongAsItsSlowness) {
    SkillBattle game("Magnum", 41, DamageType::SerpentsGaze);
    const Enemy enemy = game.Stand(8);
    const auto isMarked = [] {
        return std::ranges::any_of(engine::FindAll<SkillMark>(),
                                   [](const auto& mark) { return mark->IsOut(); });
    };
    game.SetOff(*enemy);
    int slow = 0, unmarked = 0;  // frames
    for (const float end = engine::Time::Now() + 13; engine::Time::Now() < end; game.Frame()) {
        if (!Holds::Has(*enemy, Hold::Slow)) continue;
        ++slow;
        if (!isMarked()) ++unmarked;
    }
    EXPECT_GT(slow, 400);
    EXPECT_LE(unmarked, 1);
}

TEST(Summons, TheRoyalSwordComesHomeAndItsRoarReachesAll) {
    SkillBattle game("P90", 40, DamageType::RoyalRoar);
    const Enemy enemy = game.Stand(9);
    game.SetOff(*enemy);
    game.Run(12);
    const double charge = game.Taken(*enemy);
    EXPECT_GT(charge, 0.15);
    game.RunUntil([&] { return game.Taken(*enemy) >= charge + 2; }, "the roar", 8);
    EXPECT_EQ(SkillBattle::Out().size(), 1u);
    EndBattle(game);
}

// ---- Things

TEST(Summons, ThePoolsClocksKillTheWeak) {
    SkillBattle game("M1911", 40, DamageType::Necromancer);
    const Enemy strong = game.Stand(9), weak = game.Stand(9, 2);
    weak->SetCurTotalHP(0.25 * weak->TotalHP());
    game.SetOff(*strong);
    game.Run(4.5f);
    EXPECT_TRUE(Holds::Has(*strong, Hold::Slow));
    EXPECT_FALSE(weak->isDead());
    game.Run(0.6f);
    EXPECT_TRUE(weak->isDead());
    EXPECT_FALSE(strong->isDead());
    EXPECT_FALSE(Holds::Has(*strong, Hold::Slow));
}

TEST(Summons, TheSharkPutsThemDownWhereTheyStoodAlsoWhenTheBattleEnds) {
    SkillBattle game("AC12", 40, DamageType::Megalodon);
    const Enemy enemy = game.Stand(12);
    const Vec3 place = enemy->Position();
    game.SetOff(*enemy);
    game.Run(2.5f);
    EXPECT_GT(enemy->Position().y, place.y + 0.3f);
    EndBattle(game);
    EXPECT_FALSE(enemy->isAffectZeroGravity);
    EXPECT_LT(Distance(enemy->Position(), place), 0.2f);
}

TEST(Summons, BladesGiveEachHisShareAndTheGunItsPaceBack) {
    SkillBattle game("M4A1", 41, DamageType::Slasher);
    const Enemy enemy = game.Stand(9);
    GunController& gun = game.Gun();
    const int pace = gun.fireRate;
    game.SetOff(*enemy);
    EXPECT_EQ(gun.fireRate, pace / 2);
    game.Run(5.2f);
    EXPECT_EQ(gun.fireRate, pace);
    const double share = game.Taken(*enemy) * SkillBattle::kDamage / gun.damage;
    EXPECT_GE(share, 4.9);
    EXPECT_LE(share, 5.5);
    game.SetOff(*enemy);
    EndBattle(game);
    EXPECT_EQ(gun.fireRate, pace);
}

TEST(Summons, WhomTheBeamAndThePlayerHitIsSlowForAWhile) {
    SkillBattle game("Blaster", 40, DamageType::PulseCannon);
    const Enemy shot = game.Stand(9), other = game.Stand(9, 1.2f);
    game.SetOff(*shot);
    game.Run(0.3f);
    game.Hit(*shot, ZombiePart::BodyUpper, 1);
    game.RunUntil([] { return SkillBattle::Out().empty(); }, "the beam's end", 6);
    game.Frame();
    EXPECT_TRUE(Holds::Has(*shot, Hold::Slow));
    EXPECT_FALSE(Holds::Has(*other, Hold::Slow));
    game.Run(4.2f);
    EXPECT_FALSE(Holds::Has(*shot, Hold::Slow));
}

TEST(Summons, CrystalsDifferAndBurstWhenTheirTimeIsUp) {
    SkillBattle game("Laser", 40, DamageType::Prisma);
    std::vector<Enemy> crowd;
    for (int i = 0; i < 6; ++i) crowd.push_back(game.Stand(9, 4.0f * static_cast<float>(i) - 10));
    game.SetOff(*crowd[0]);
    std::set<std::string> colours;
    for (const auto& crystal : SkillBattle::Out())
        for (const engine::SceneObject* colour : crystal->Find("Crystals")->Children())
            if (colour->IsActiveSelf()) colours.insert(colour->Name());
    EXPECT_EQ(colours.size(), 5u);
    game.Run(10.5f);
    double lost = 0;
    for (const Enemy& enemy : crowd) lost += game.Taken(*enemy);
    EXPECT_GT(lost, 6);
    EndBattle(game);
}

struct PeekAtPrey : Companion {
    static ZombieHandle Of(const Companion& companion) { return companion.*&PeekAtPrey::enemy; }
};

// With eight enemies there.
TEST(Summons, EachScorpionAndSpiderHasAnEnemyOfItsOwn) {
    for (const auto& [gun, skin, kind, count] :
         {std::tuple("AK47", 23, DamageType::DustDevil, 8), {"MP5", 22, DamageType::BioArachnid, 2}}) {
        SkillBattle game(gun, skin, kind);
        std::vector<Enemy> crowd;
        for (int i = 0; i < 8; ++i)
            crowd.push_back(game.Stand(9 + 2 * static_cast<float>(i / 4), 2 * static_cast<float>(i % 4) - 3));
        game.SetOff(*crowd[5]);
        std::map<engine::Ref<Companion>, ZombieHandle> first;
        for (const float end = engine::Time::Now() + 7; engine::Time::Now() < end; game.Frame())
            for (const auto& companion : engine::FindAll<Companion>())
                if (const ZombieHandle prey = PeekAtPrey::Of(*companion); companion->IsOut() && prey)
                    first.emplace(companion, prey);
        std::set<ZombieHandle> chosen;
        for (const auto& [companion, prey] : first) chosen.insert(prey);
        EXPECT_EQ(std::ssize(first), count) << gun;
        EXPECT_EQ(std::ssize(chosen), count) << gun;
        if (kind == DamageType::BioArachnid) EXPECT_TRUE(chosen.contains(crowd[5]));
    }
}

// It tosses him, which no scorpion does.
TEST(Summons, AWhirlwindGoesThroughWhomHeShootsAt) {
    for (const float aside : {0.0f, 3.0f, -4.0f}) {
        SkillBattle game("AK47", 23, DamageType::DustDevil);
        const Enemy enemy = game.Stand(12, aside);
        game.AimAt(enemy->bodyPart->Position());
        game.SetOff(*enemy);
        bool isTossed = false;
        for (const float end = engine::Time::Now() + 4; engine::Time::Now() < end; game.Frame())
            isTossed |= Holds::Has(*enemy, Hold::Toss);
        EXPECT_TRUE(isTossed) << aside << " m aside";
    }
}

TEST(Summons, EachStampedeStrikesAsTheFirst) {
    test::Arena game({1}, "XM1014", [] { test::Arena::Equip(0, "XM1014", 40); });
    const Enemy enemy = game.Stand(9);
    std::vector<double> taken;
    for (int i = 0; i < 4; ++i) {
        const double before = enemy->CurTotalHP();
        game.Player().skillMng->BrutalBeastDelayMin = 0;
        DSystem::Events().HandleEvent(ZombieBehitEvent{.player = game.Player(),
                                                       .zombie = enemy,
                                                       .damage = 1,
                                                       .damageType = DamageType::Normal,
                                                       .fromGun = true});
        game.Run(0.1f);
        EXPECT_TRUE(enemy->beingFrozen);
        game.Run(6);
        taken.push_back(before - enemy->CurTotalHP());
    }
    EXPECT_GT(taken[0], 0);
    EXPECT_EQ(taken, std::vector(4, taken[0]));
}

TEST(Claims, FallBackOnTheFirstOrOnTheBoss) {
    test::Arena game({1});
    const Targets::Zombies all = {game.Stand(6), game.Stand(9, 2), game.Stand(9, -2)};
    Claims claims;
    for (int i = 0; i < 3; ++i) claims.NextOrFirst(all, {});
    for (int i = 0; i < 8; ++i) EXPECT_EQ(claims.NextOrFirst(all, {}), all[0]);
}

TEST(Summons, TwentyAreMarkedAsSoonAsEight) {
    SkillBattle game("Magnum", 40, DamageType::ExplosiveTouch);
    std::vector<Enemy> crowd;
    for (int i = 0; i < 20; ++i)
        crowd.push_back(game.Stand(9 + static_cast<float>(i % 4), static_cast<float>(i / 4) - 2));
    game.SetOff(*crowd[0]);
    const float begin = engine::Time::Now();
    game.RunUntil([] { return !SkillBattle::Out().empty(); }, "the marks", 3);
    EXPECT_NEAR(engine::Time::Now() - begin, 0.5f + 0.8f, 0.05f);
}

TEST(Rhythm, IsOverWithItsTimeNotWithItsLastBeat) {
    engine::test::Game game;
    const float begin = engine::Time::Now();
    int beats = 0;
    for (Rhythm tick(0.62f, 6.5f); !tick.IsOver(); game.Frame())
        for (; tick.IsDue(); ++tick) ++beats;
    EXPECT_EQ(beats, 11);
    EXPECT_NEAR(engine::Time::Now() - begin, 6.5f, 0.02f);
}

TEST(Rhythm, StandsAPaceOfZero) {
    engine::test::Game game;
    game.ExpectError("needs a pause above 0");
    int beats = 0;
    for (Rhythm tick(0, 1); !tick.IsOver(); game.Frame())
        for (; tick.IsDue(); ++tick) ++beats;
    EXPECT_EQ(beats, 61);
}

}  // namespace
