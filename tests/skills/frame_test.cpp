// The frame of skills, in a real battle: docs/skills.md.
#include <gtest/gtest.h>

#include "battle/gameplay.h"
#include "engine/core/time.h"
#include "engine/data/content_bundle.h"
#include "engine/render/figure.h"
#include "guns/gun_buffs.h"
#include "loading/bundle_util.h"
#include "skills/frame/launched_skills.h"
#include "skills/frame/skill_item.h"
#include "skills/frame/skill_manager.h"
#include "tests/support/arena.h"

namespace Orvale {

// Tells what it has been launched with, and lives for a second. One that is after nobody fails at that.
class ProbeItem : public SkillItem {
    DESCRIBED(SkillItem)
public:
    const SkillLaunch& Launch() const { return *launch; }
    using SkillItem::Hold;
    int launches = 0, ends = 0;
    std::optional<ZombieHandle> prey;

private:
    engine::Routine<> Live() override {
        co_await engine::Seconds(1);
        if (prey) Hit(**prey);
    }
    void Launched() override { ++launches; }
    void OnEnd() override { ++ends; }
};
DESCRIBE(ProbeItem)

namespace {

using engine::Vec3;
using Enemy = engine::Ref<ZombieBase>;

struct SkillFrame : testing::Test {
    test::Arena game;
    std::shared_ptr<SkillLaunch> launch = std::make_shared<SkillLaunch>();
    engine::TemplateRef probe = Bring("Skill_Probe", "Probe", "ProbeItem"),
                        mark = Bring("Skill_Mark", "Mark", "SkillMark");

    SkillFrame() {
        launch->player = game.Player();
        launch->kind = DamageType::Devotion;
        launch->damage = 10.9;
    }
    static engine::TemplateRef Bring(const std::string& bundle, const std::string& asset,
                                     const std::string& component) {
        const std::string packed =
            engine::ContentBundle::Pack({{asset + ".json", R"({")" + component + R"(": {}})"}});
        BundleUtil::PushSkillBundleToList(engine::ContentBundle::Open(bundle + ".qzobj", packed));
        return BundleUtil::LoadSkillGameObject(bundle, asset);
    }
    static std::vector<engine::Ref<ProbeItem>> Out() {
        auto items = engine::FindAll<ProbeItem>();
        std::erase_if(items, [](const auto& item) { return !item->IsOut(); });
        return items;
    }
};

TEST_F(SkillFrame, AnEnemyIsFreeWhenTheLastHoldLetsGo) {
    const Enemy enemy = game.Stand(8);
    const double blow = enemy->damage;
    const auto item = launch->Spawn<ProbeItem>(probe, Vec3());
    item->Hold(*enemy, {.kind = Hold::Stun});
    launch->Hold(*enemy, {.kind = Hold::Stun, .seconds = 3});
    launch->Hold(*enemy, {.kind = Hold::Weaken, .seconds = 2, .strength = 0.5, .look = "Shocked"});
    item->Hold(*enemy, {.kind = Hold::Weaken, .strength = 0.25});
    EXPECT_EQ(enemy->damage, blow / 4);
    game.Run(1.5f);  // the item has ended
    EXPECT_TRUE(enemy->beingFrozen);
    EXPECT_EQ(enemy->damage, blow / 2);
    EXPECT_TRUE(enemy->Get<engine::Figure>()->Shows("Shocked"));
    game.Run(1);
    EXPECT_EQ(enemy->damage, blow);
    game.Run(1);
    EXPECT_FALSE(enemy->beingFrozen);
    EXPECT_EQ(Holds::Count(), 0u);
}

TEST_F(SkillFrame, AnEnemyCanDieUnderTwoHoldsOfAKind) {
    for (const Hold::Kind kind : {Hold::Weaken, Hold::Stun, Hold::Slow, Hold::Expose, Hold::Lift}) {
        const Enemy enemy = game.Enter(1, 8);
        const double blow = enemy->damage;
        for (const float seconds : {2.0f, 3.0f})
            launch->Hold(*enemy, {.kind = kind, .seconds = seconds, .strength = 0.5});
        launch->Hit(*enemy, 1, {.kills = true});
        game.Frame();
        EXPECT_EQ(enemy->damage, blow);
        EXPECT_EQ(Holds::Count(), 0u);
    }
}

TEST_F(SkillFrame, AThingGoesBackOnceAndLetsGo) {
    const Enemy enemy = game.Stand(8);
    const auto item = launch->Spawn<ProbeItem>(probe, Vec3());
    item->Hold(*enemy, {.kind = Hold::Slow, .strength = 0.5});
    item->End();
    item->End();
    EXPECT_EQ(item->ends, 1);
    EXPECT_EQ(Holds::Count(), 0u);
    EXPECT_EQ(launch->Spawn<ProbeItem>(probe, Vec3()), item);
    game.Run(1.1f);
    EXPECT_EQ(item->ends, 2);
    DSystem::instance()->endBattle = true;
    launch->Spawn<ProbeItem>(probe, Vec3());
    game.Frame();
    EXPECT_TRUE(Out().empty());
}

TEST_F(SkillFrame, AThingThatFailsEndsOnceAndTellsOfIt) {
    const Enemy enemy = game.Stand(8);
    const auto item = launch->Spawn<ProbeItem>(probe, Vec3());
    item->Hold(*enemy, {.kind = Hold::Slow, .strength = 0.5});
    item->prey = ZombieHandle(game.Enter(1, 8));
    (*item->prey)->DoDespawn();
    game.ExpectError("a ZombieBase is absent");
    game.Run(1.1f);
    EXPECT_FALSE(item->IsOut());
    EXPECT_EQ(item->ends, 1);
    EXPECT_EQ(Holds::Count(), 0u);
    EXPECT_EQ(launch->Spawn<ProbeItem>(probe, Vec3()), item);
}

TEST_F(SkillFrame, HitsAreCutAndCappedAndSetOffNothing) {
    const Enemy enemy = game.Stand(8);
    const auto lost = [&, before = enemy->CurTotalHP()] { return before - enemy->CurTotalHP(); };
    launch->Hit(*enemy);
    EXPECT_EQ(lost(), 10);
    launch->Hit(*enemy, 1, {.rounds = true});
    EXPECT_EQ(lost(), 21);
    DamageCap cap{15, {}};
    for (int i = 0; i < 5; ++i) launch->Hit(*enemy, 1, {.cap = &cap});
    EXPECT_EQ(lost(), 41);
}

TEST_F(SkillFrame, AMarkBurstsOnceWithItsBearerOrItsTime) {
    const Enemy first = game.Enter(1, 8), second = game.Enter(1, 8, 3);
    std::vector<bool> bursts;
    const auto tell = [&](Vec3, ZombieBase* alive) { bursts.push_back(alive); };
    EXPECT_TRUE(launch->Mark(*first, mark, tell));
    EXPECT_FALSE(launch->Mark(*first, mark, tell));
    launch->Mark(*second, mark, tell, 1);
    launch->Hit(*first, 1, {.kills = true});
    game.Run(0.1f);
    EXPECT_EQ(bursts, std::vector{false});
    game.Run(1);
    EXPECT_EQ(bursts, (std::vector{false, true}));
    launch->EndMarks();
    EXPECT_EQ(bursts.size(), 2u);
}

TEST_F(SkillFrame, BuffsOfAGunMultiplyAndOutlastAReload) {
    GunController& gun = game.Gun();
    const int before = gun.fireRate;
    GunBuffs::SetPace(gun, "Phoenix", 0.5);
    GunBuffs::SetPace(gun, "Sights", 1.2);
    GunBuffs::SetPace(gun, "Sights", 1);
    EXPECT_EQ(gun.fireRate, before / 2);
    game.Player().bulletController->SetBullets(1);
    gun.DoReload();
    game.RunUntil([&] { return game.Bullets() > 1; }, "the reload", 10);
    EXPECT_EQ(gun.fireRate, before / 2);
    GunBuffs::SetPace(gun, "Phoenix", 1);
    EXPECT_EQ(gun.fireRate, before);
}

// ---- The older skills

TEST_F(SkillFrame, AnOlderSkillStandsWhereItsRowSays) {
    Bring("Skill_DeathRose", "EF_DeathRose", "ProbeItem");
    Bring("SnowMan", "FX_Snowman_Smash", "ProbeItem");
    const Enemy enemy = game.Stand(8);
    game.Gun().deathRoseDmgRate = 3;
    game.Player().LaunchSkill(DamageType::DeathRose, enemy.Get(), {}, 7);
    ASSERT_EQ(Out().size(), 1u);
    EXPECT_LT(Distance(Out()[0]->Position(), enemy->Position()), 0.5f);
    EXPECT_EQ(Out()[0]->Launch().damage, 21);
    game.Run(1.1f);
    game.Player().LaunchSkill(DamageType::SnowMan, enemy.Get(), {}, 7);
    ASSERT_EQ(Out().size(), 1u);
    EXPECT_NEAR(Out()[0]->Object().LocalScale().x, 2.2f * enemy->Object().LocalScale().x, 0.01f);
    game.Player().LaunchSkill(DamageType::NavalMine, enemy.Get(), {}, 7);  // not there yet
    EXPECT_EQ(Out().size(), 1u);
}

TEST_F(SkillFrame, SpearsRainOnTheTargetAndHandsRiseOnceAGroup) {
    Bring("Skill_Spartan", "FX_SpartanSpear", "ProbeItem");
    Bring("HellBeckon", "FX_HellBeckon", "ProbeItem");
    const Enemy enemy = game.Stand(12);
    game.Player().LaunchSkill(DamageType::Spartan, enemy.Get(), {}, 7);
    ASSERT_EQ(Out().size(), 16u);
    for (const auto& spear : Out()) EXPECT_LT(Distance(spear->Launch().place, enemy->Position()), 4.6f);
    game.Run(1.1f);

    for (const float aside : {0.4f, -0.4f, -3.3f, -3.6f}) game.Stand(12, aside);
    game.Player().LaunchSkill(DamageType::HellBeckon, enemy.Get(), {}, 7);
    game.Run(0.6f);
    ASSERT_EQ(Out().size(), 2u);
    EXPECT_EQ(Out()[0]->Launch().group.size() + Out()[1]->Launch().group.size(), 5u);
}

TEST_F(SkillFrame, AnyHitBurstsABloodMarkWhileTheLatestSeekerLasts) {
    Bring("BloodSeeker", "FX_BloodSeeker_Marker", "SkillMark");
    const Enemy first = game.Stand(8), second = game.Stand(8, 2);
    game.Gun().bloodSeekerDuration = 2;
    const auto marks = [] {
        return std::ranges::count_if(engine::FindAll<SkillMark>(),
                                     [](const auto& mark) { return mark->IsOut(); });
    };
    game.Player().LaunchSkill(DamageType::BloodSeeker, first.Get(), {}, 7);
    EXPECT_EQ(marks(), 2);
    launch->Hit(*second);
    EXPECT_EQ(marks(), 1);
    game.Run(1.5f);
    game.Player().LaunchSkill(DamageType::BloodSeeker, first.Get(), {}, 7);
    game.Run(1);
    EXPECT_EQ(marks(), 2) << "the first one's end leaves the second alone";
    game.Run(1.1f);
    EXPECT_EQ(marks(), 0);  // they go with it
}

TEST_F(SkillFrame, AHeldThingIsOneAndHearsOfEachLaunch) {
    SkillManager& skills = *game.Player().skillMng;
    Bring("WindWall", "EF_WindWall", "ProbeItem");
    const Enemy enemy = game.Stand(8);
    game.Player().LaunchSkill(DamageType::WindWall, enemy.Get(), {}, 7);
    game.Player().LaunchSkill(DamageType::WindWall, enemy.Get(), {}, 9);
    ASSERT_EQ(Out().size(), 1u);
    EXPECT_EQ(Out()[0]->launches, 2);
    EXPECT_TRUE(skills.launched->Held(DamageType::WindWall));
    game.Run(1.1f);
    EXPECT_FALSE(skills.launched->Held(DamageType::WindWall));
}

}  // namespace
}  // namespace Orvale
