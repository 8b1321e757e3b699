/*
 * Drives a real SkillManager with events and reads the outcome from a probe skill that notes the
 * record it was triggered with. The fixture packs three records into a bundle, writes one table
 * row that names the skill, and gives the player a gun; putting on skin 1 then makes the skill
 * available. Hits go through the event system, so the gun and its skin must be set and the manager
 * initialised before the first of them. Waits are tested by running the game on, as the row asks
 * for five seconds between triggers.
 */
#include "../config/table_rows.h"
#include "config/config_manager.h"
#include "config/tables/guns/config_upgrade_weapon.h"
#include "config/tables/guns/config_weapon_skin_extend.h"
#include "core/event_manager.h"
#include "engine/data/content_bundle.h"
#include "engine/test/game.h"
#include "game/d_system.h"
#include "game/events/battle_events.h"
#include "game/events/gun_events.h"
#include "guns/gun_controller.h"
#include "loading/bundle_util.h"
#include "player/player_controller.h"
#include "skills/frame/skill_family.h"

namespace Orvale {

struct ProbeSkillSet {
    DESCRIBED_RECORD()
    int tier = 0;
};
DESCRIBE(ProbeSkillSet, tier)

struct ProbeSkill : SkillFamily<DamageType::FrostNova, ProbeSkillSet> {
    DESCRIBED(BaseSkill)
    void ActiveSkill(SkillManager&, const ZombieBehitEvent&) override {
        tiers.push_back(currentSkillSet.tier);
    }
    int GetOtherValueCount() const override { return 1; }
    // The manager's own answer becomes true through this, so the tests can ask whether the skill
    // is at work.
    bool OnPlayerDead() override { return true; }
    std::vector<int> tiers;
};
DESCRIBE(ProbeSkill, _skillSets)

namespace {

// A player who stands still, with a gun whose first skin has one skill: sure to come, every 5 seconds.
struct Skills : testing::Test {
    engine::test::Game game;
    engine::Ref<DSystem> system = game.Add<DSystem>();
    engine::Ref<engine::SceneObject> body = game.FromJson(R"({"active": false})");
    engine::Ref<PlayerController> player = body->Add<PlayerController>();
    SkillManager skills;

    Skills() {
        // The first two records keep tier 0 and the third has 3, so a noted 3 proves which one was
        // played.
        const std::string bundle = engine::ContentBundle::Pack(
            {{"FrostNova.json", R"({"ProbeSkill": {"_skillSets": [{}, {}, {"tier": 3}]}})"}});
        BundleUtil::PushSkillBundleToList(engine::ContentBundle::Open("Skill_FrostNova.qzobj", bundle));
        test::Fill<WeaponSkinExtendRecord>(ConfigManager::instance()->configItemSkinExtend,
                                           "picName index extend", {"AK47 1 frostnova:100:2:5:7"});
        player->gun = body->Add<GunController>();
        player->gun->gunConfig = ConfigManager::instance()->configUpgradeItem()->GetConfigByIdLevel(10, 1);
        skills.Init(player.Get());
        Wear(1);
        game.Frame();
    }
    void Wear(int skin) {
        // Set before the event, so that whoever handles it sees the new skin.
        player->gun->skinIndex = skin;
        DSystem::Events().HandleEvent(OnGunInitCompleteEvent{player->gun});
    }
    void Hit(DamageType kind = DamageType::Headshot, bool fromGun = true, double damage = 10) {
        DSystem::Events().HandleEvent(
            ZombieBehitEvent{.player = player, .damage = damage, .damageType = kind, .fromGun = fromGun});
    }
    static std::vector<int> Triggers() {
        const auto live = engine::FindFirst<ProbeSkill>();
        return live ? live->tiers : std::vector<int>();
    }
};

TEST_F(Skills, OnlyABulletOfTheGunTriggersAndOneInstanceServesAll) {
    Hit(DamageType::Normal, false);
    Hit(DamageType::Fire);
    Hit(DamageType::AmmoCryoDebuff);
    EXPECT_TRUE(Triggers().empty());
    Hit();
    game.Run(4.9f);
    Hit();
    EXPECT_EQ(Triggers(), std::vector{3});
    // 4.9 and 0.2 make 5.1 seconds since the first trigger, just past the wait. Both notes are in
    // one list, so the same instance was used.
    game.Run(0.2f);
    Hit();
    EXPECT_EQ(Triggers(), (std::vector{3, 3}));
    EXPECT_EQ(skills.GetOtherValue(DamageType::FrostNova, 3), 7);
}

TEST_F(Skills, ARefusalCostsNoWait) {
    Hit(DamageType::Normal, true, 0);
    EXPECT_TRUE(Triggers().empty());
    Hit();
    EXPECT_EQ(Triggers().size(), 1u);
}

TEST_F(Skills, EndWithTheBattleAndComeOnlyWithTheirSkin) {
    Hit();
    EXPECT_TRUE(skills.OnPlayerDead());
    DSystem::Events().HandleEvent(BattleEvent{BattleEvent::BattleState::End});
    EXPECT_FALSE(skills.OnPlayerDead());
    // Longer than the wait, so only the end of the battle can keep the next hit from triggering.
    game.Run(6);
    Hit();
    Wear(0);
    Hit();
    EXPECT_TRUE(Triggers().empty());
    Wear(1);
    Hit();
    EXPECT_TRUE(skills.OnPlayerDead());
}

}  // namespace
}  // namespace Orvale
