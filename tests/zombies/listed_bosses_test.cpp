// The second Rocky, Sailor and Chief, what they share, and the lists of all five bosses who follow one.
#include "battle/gameplay.h"
#include "config/tables/enemies/config_boss_action.h"
#include "config/tables/enemies/config_zombie.h"
#include "debug/cheats/cheat_manager.h"
#include "engine/animation/animator.h"
#include "engine/data/resources.h"
#include "engine/data/value.h"
#include "engine/render/camera.h"
#include "engine/render/solids.h"
#include "engine/scene/tree_tools.h"
#include "engine/text/format.h"
#include "engine/text/text.h"
#include "tests/support/battles.h"
#include "tests/zombies/phase_bosses.h"
#include "unused/zombies/bosses/boss_area.h"
#include "zombies/body/weak_points.h"
#include "zombies/bosses/chief/zombie_chief2023.h"
#include "zombies/bosses/queen/zombie_queen2024.h"
#include "zombies/bosses/rocky/zombie_rocky2022.h"
#include "zombies/bosses/sailor/zombie_sailor2022.h"
#include "zombies/gear/protector.h"
#include "zombies/ob_throw_by_zombie.h"

namespace Orvale {

// The smallest one who follows a list. What the real ones do in their own ways, or are immune to, runs in him
// alone.
class SmallBoss final : public ZombieBossBase {
    DESCRIBED(ZombieBossBase)
public:
    DESCRIBED_NESTED_ENUM(ActionState, int, None, Idle, Appear, SpawnZombies)
    ZombieModel ZOMBIE_TYPE() const override { return ZombieModel::Sailor; }

private:
    Action ActionNamed(const std::string& name) const override {
        return engine::ParseEnum<ActionState>(name);
    }
    void InitStateMachine() override {}
    void BeginFight() override {}
    void OnBlow(bool) override {}
    void OnBreakWeakPoint() override {}
    void OnDeadHandler() override { MyDoDead(); }
};
DESCRIBE(SmallBoss)

namespace test {
namespace {

constexpr int kRocky = 344, kSailor = 343, kChief = 347, kOldSailor = 327;

struct Listed {
    int row;
    const char* point;  // of the battle's ground
    const char* blow;   // one that can be broken
};
constexpr Listed kListed[] = {{kRocky, "18", "MeleeLeftHand"},
                              {kSailor, "16", "AttackRangedFront"},
                              {kChief, "15", "MeleeAttackRightDropBaton"}};

// ---- Their lists

struct List {
    const char *path, *type;
    const engine::EnumInfo* actions;  // each has a row of its own; or none
};
const List kLists[] = {
    {"bundles/Z_Rocky2022/Rocky2022", "ZombieRocky2022", &DescribedEnum(ZombieRocky2022::ActionState{})},
    {"bundles/Z_Sailor2022/Sailor2022", "ZombieSailor2022", &DescribedEnum(ZombieSailor2022::ActionState{})},
    {"bundles/Z_Chief2023/Chief2023", "ZombieChief2023", &DescribedEnum(ZombieChief2023::ActionState{})},
    {"bundles/Z_Ripper2023/RipperBoss2023", "ZombieRipperBoss2023", nullptr},
    {"bundles/Z_Queen2024/Queen2024", "ZombieQueen2024", nullptr},
};

bool IsMarker(const std::string& action) { return action == "BeginLoop" || action.starts_with("End"); }

TEST(BossLists, LeadOnFromEachAction) {
    engine::test::Game game;
    for (const List& list : kLists) {
        const engine::Value boss = engine::Value::ParseJson(*engine::Resources::Text(list.path));
        for (const engine::Value& set : boss.Find(list.type)->Find("actionDatas")->AsList()) {
            SCOPED_TRACE(list.path);
            std::vector<std::string> actions;
            for (const engine::Value& action : set.Find("ActionPhases")->AsList())
                actions.push_back(action.AsText());
            EXPECT_FALSE(IsMarker(actions.front()));
            EXPECT_TRUE(actions.back().starts_with("End"));
            EXPECT_EQ(std::ranges::count(actions, "Idle"), 0);
            for (std::size_t i = 1; i < actions.size(); ++i)
                EXPECT_FALSE(IsMarker(actions[i - 1]) && IsMarker(actions[i])) << i;
            const auto phases =
                std::ranges::count_if(actions, [](const auto& name) { return name.starts_with("End"); });
            EXPECT_EQ(std::ranges::count(actions, "BeginLoop"), phases) << "each phase has its own";
            // The Ripper fights in another way, with the same list.
            if (std::string_view(list.type) != "ZombieRipperBoss2023")
                EXPECT_EQ(phases, std::ssize(set.Find("PhaseHp")->AsList()));
        }
    }
}

TEST(BossLists, HaveNumbersForEachAction) {
    engine::test::Game game;
    const ConfigBossAction& table = *ConfigManager::instance()->ConfigBossAction();
    for (const List& list : kLists) {
        if (!list.actions) continue;
        const engine::Value boss = engine::Value::ParseJson(*engine::Resources::Text(list.path));
        const auto model =
            engine::ParseEnum<ZombieModel>(boss.Find(list.type)->Find("zombieModel")->AsText());
        for (const engine::Value& set : boss.Find(list.type)->Find("actionDatas")->AsList())
            for (const engine::Value& action : set.Find("ActionPhases")->AsList())
                EXPECT_TRUE(IsMarker(action.AsText()) ||
                            table.GetRecord(engine::Index(model), 0,
                                            static_cast<int>(list.actions->Parse(action.AsText()))))
                    << list.path << " " << action.AsText();
    }
}

// ---- Their fights

TEST_F(PhaseBosses, ABrokenBlowDoesNoHarmAndAnotherDoes) {
    for (const Listed& each : kListed) {
        SCOPED_TRACE(each.blow);
        Arena game{{each.row}, "AK47", [&] { Prepare(std::string(each.point) + ";0;0"); }};
        const auto boss = game.Enter(each.row, 12).As<ZombieBossBase>();
        Await(
            game, [&] { return boss->Does(each.blow) && !boss->GetWeakpointParts().empty(); }, each.blow);
        game.Run(0.5f);
        const double enough = 3 * DSystem::instance()->GetBossWeapointHpRate();
        const std::vector<ZombiePart> open = boss->GetWeakpointParts();
        for (const ZombiePart part : open) game.Hit(*boss, part, enough);
        EXPECT_TRUE(boss->GetWeakpointParts().empty());
        game.Player().SetCurHP(game.Player().maxHP());
        game.Run(2.4f);
        EXPECT_EQ(game.Player().CurrentHpRate(), 1);
        game.RunUntil([&] { return game.Player().CurrentHpRate() < 1; }, "a blow that lands", 90);
    }
}

// In the order of his list: each phase follows when his health has fallen, and nothing keeps him for ever.
TEST_F(PhaseBosses, EachDoesAllThatHisListsSay) {
    for (const Listed& each : kListed)
        for (const char* actions : {";0;0", ";1;0"}) {
            SCOPED_TRACE(each.blow + std::string(actions));
            Arena game{{each.row}, "AK47", [&] { Prepare(each.point + std::string(actions)); }};
            const auto boss = game.Enter(each.row, 20).As<ZombieBossBase>();
            const BossActionSet& list = boss->List();
            std::size_t phase = 0;
            for (const std::string& action : list.ActionPhases) {
                if (action == "EndPhase" && ++phase < list.PhaseHp.size())
                    boss->SetCurTotalHP(boss->totalHP * (list.PhaseHp[phase] - 0.02));
                if (IsMarker(action)) continue;
                const auto begins = [&] {
                    if (!boss->isImmune()) game.Hit(*boss, ZombiePart::BodyUpper, 0.001);
                    return boss->Does(action);
                };
                Await(game, begins, action, 90);
            }
        }
}

TEST_F(PhaseBosses, RockysArmourTakesWhatMissesHisOpenParts) {
    Arena game{{kRocky}, "AK47", [] { Prepare("18;0;0"); }};
    const Enemy rocky = game.Enter(kRocky, 16);
    Await(
        game, [&] { return IsOpen(*rocky, ZombiePart::RightArmUpper); }, "a blow");
    game.Hit(*rocky, ZombiePart::BodyUpper, 20);
    EXPECT_EQ(rocky->CurTotalHP(), rocky->totalHP);
    EXPECT_TRUE(rocky->IsHitShield());
    game.Hit(*rocky, ZombiePart::RightArmUpper, 20);
    EXPECT_LT(rocky->CurTotalHP(), rocky->totalHP);
    EXPECT_FALSE(rocky->IsHitShield());
}

// A blow that breaks his armour as he shuts his eye leaves it set.
TEST_F(PhaseBosses, RockysChargeEndsThoughAnOldTriggerIsSet) {
    Arena game{{kRocky}, "AK47", [] { Prepare("18;1;0"); }};
    const auto rocky = game.Enter(kRocky, 16).As<ZombieBossBase>();
    Await(
        game, [&] { return rocky->Does("Showoff1"); }, "his show");
    rocky->Get<engine::Animator>()->SetTrigger("ConditionAwait");
    Await(
        game, [&] { return rocky->Does("ShoulderCharge"); }, "his charge");
    Await(
        game, [&] { return !rocky->Does("ShoulderCharge"); }, "its end", 20);
}

TEST_F(PhaseBosses, TheChiefStrikesFirstWhenHisArmourBreaksAndIsStunnedThen) {
    Arena game{{kChief}, "AK47", [] { Prepare("15;0;0"); }};
    const auto chief = game.Enter(kChief, 16).As<ZombieBossBase>();
    Await(
        game, [&] { return chief->Does("RangedAttack"); }, "his lightning");
    game.Run(0.5f);
    chief->protector->BreakImmediate();
    game.RunUntil([&] { return game.Player().CurrentHpRate() < 1; }, "its blow", 5);
    EXPECT_TRUE(chief->Does("RangedAttack"));
    game.RunUntil([&] { return chief->Does("Stun"); }, "his stun", 2);
    Await(
        game, [&] { return chief->Does("HeadWeakPoint"); }, "what comes next", 10);
}

TEST_F(PhaseBosses, RockysBoulderSplitsBeforeAnySmallStoneWasInHisHand) {
    Arena game{{kRocky}, "AK47", [] {
                   Prepare("18;0;0");
                   engine::Resources::Mount("Prefab/SplittingRocky.json", R"({
            "template": "bundles/Z_Rocky2022/Rocky2022",
            "ZombieRocky2022": { "actionDatas": [{ "PhaseHp": [1], "ActionPhases":
                ["Appear", "SpawnZombies", "BeginLoop", "ThrowStonesSplit", "EndPhase"] }] } })");
                   ZombieRecord& row = *ConfigManager::instance()->configZombie()->GetZombieRecord(kRocky);
                   row.resourcesPath = "Prefab/SplittingRocky";
                   row.bundleName.clear();
               }};
    game.Enter(kRocky, 16);
    const OBThrowByZombie::List& flying = OBThrowByZombie::CurActivated();
    Await(
        game, [&] { return !flying.empty(); }, "the boulder");
    const auto boulder = flying.front();
    boulder->Behit(boulder->Position(), boulder->health, DamageType::Normal, nullptr, false);
    game.Run(0.1f);
    EXPECT_EQ(flying.size(), 4u);
}

TEST_F(PhaseBosses, WhoLeavesInTheMiddleLeavesTheViewAsItWas) {
    Arena game{{kSailor}, "AK47", [] { Prepare("16;0;0"); }};
    const auto sailor = game.Enter(kSailor, 12).As<ZombieSailor2022>();
    Await(
        game, [&] { return !sailor->isImmune(); }, "the fight");
    game.Run(1);
    const engine::Camera& camera = *game.Player().mainCamera;
    const float view = camera.FieldOfView();
    const engine::Vec3 place = camera.Object().LocalPosition();
    sailor->CheckActiveFov(0);
    game.Run(1.6f);
    EXPECT_LT(camera.FieldOfView(), view - 5);
    sailor->Object().SetActive(false);
    EXPECT_EQ(camera.FieldOfView(), view);
    EXPECT_LT(Distance(camera.Object().LocalPosition(), place), 0.01f);
}

TEST_F(PhaseBosses, TheSailorsAnchorGoesAndComesBackSlowly) {
    Arena game{{kSailor}, "AK47", [] { Prepare("16;0;0"); }};
    const auto sailor = game.Enter(kSailor, 12);
    const engine::SceneObject& anchor = *engine::FindNearestBelow(sailor->Object(), "Anchor");
    const auto shown = [&] {
        const float gone = anchor.Get<engine::Solids>()->OwnMaterial().Number("_DissolveThreshold");
        return anchor.IsActive() ? 1 - gone : 0;
    };
    float before = shown();
    EXPECT_EQ(before, 1);
    for (const float end : {0.0f, 1.0f, 0.0f, 1.0f}) {
        const auto isDone = [&] {
            EXPECT_NEAR(shown(), before, 0.2f);
            return (before = shown()) == end;
        };
        Await(game, isDone, "a barrel");
    }
}

// At another moment in each round.
TEST(PhaseBossBattles, LeftInTheMiddleLeaveNothingBehind) {
    GunBattle game("mission11");
    CheatManager::instance()->SetIsImmortal(true);
    constexpr int kRounds = kIsSanitized ? 1 : 5;
    std::int64_t warm = 0;
    for (int round = 0; round < kRounds; ++round) {
        for (const int mission : {35, 55, 65, 75, 80}) {
            game.StartBattle(mission);
            const auto isThere = [] {
                return DSystem::instance()->boss() && DSystem::instance()->boss()->isStartedAction;
            };
            game.RunUntil(isThere, "the boss");
            game.Run(8 + 3.0f * static_cast<float>(round));
            GiveUp(game);
            game.Run(1);
            EXPECT_TRUE(engine::FindAll<OBThrowByZombie>().empty()) << mission;
            EXPECT_EQ(engine::Time::Scale(), 1) << mission;
        }
        game.ForgetFlushes();
        if (round == 1) warm = BytesInUse();
    }
    if (!kIsSanitized) EXPECT_LT(BytesInUse() - warm, 2'500'000);
}

// He fires at whatever is open, and does three times what the mission asks for.
TEST(PhaseBossBattles, StrikeAlsoWhoTakesEverything) {
    constexpr double kPower = 3;
    GunBattle game("mission11");
    DSystem& system = *DSystem::instance();
    for (const int mission : {35, 55, 65, 75, 78, 80})
        for (const std::string list : {"0", "1"}) {
            SCOPED_TRACE(engine::Format("mission {0}, list {1}", mission, list));
            std::string& says = ConfigManager::instance()
                                    ->configBattle()
                                    ->GetConfigByID(mission, true, MissionType::Normal)
                                    ->bossStr;
            std::vector<std::string> values = engine::Split(says, ";");
            values[1] = list;
            says = engine::Join(values, ";");
            game.StartBattle(mission);
            game.RunUntil([&] { return system.boss() && system.boss()->isStartedAction; }, "the boss");
            ZombieBase& boss = *system.boss();
            const auto isOver = [&] {
                const double damage = kPower * system.GetBossWeapointHpRate() * engine::Time::Delta();
                for (const Arena::Enemy& enemy : ZombiePoolManager::Instance()->ZombiesActive())
                    if (!enemy->IsBoss() && !enemy->isDead()) enemy->DeadImmediately();
                if (const auto& thrown = OBThrowByZombie::CurActivated(); !thrown.empty())
                    thrown.front()->Behit(thrown.front()->Position(), damage, DamageType::Normal, nullptr,
                                          false);
                else if (const auto part = boss.OpenPart(); part && !boss.isImmune())
                    Arena::Hit(boss, part->part, damage);
                return game.Player().CurrentHpRate() < 1 || boss.isDeadAlready;
            };
            game.RunUntil(isOver, "his first blow");
            EXPECT_FALSE(boss.isDeadAlready);
            GiveUp(game);
        }
}

// ---- What they share

TEST_F(PhaseBosses, SmallBossFreezesAndHisFallWinsTheBattle) {
    Arena game{{kOldSailor}, "AK47", [] {
                   Prepare("3;0;0");
                   engine::Resources::Mount("Prefab/SmallBoss.json", R"({
            "template": "Prefab/Zombie/ClassicBody",
            "Solids": { "model": "Models/Boss/Chief2023", "material": "Materials/Cloth" },
            "Animator": { "controller": "Animation/Boss/Chief2023" },
            "SmallBoss": { "zombieModel": "Sailor", "headCollider": "Head", "_baseUIWeakpoint": "Prefab/Battle/Weakpoint",
                "_soundPrefab": "Prefab/Boss/ChiefSounds",
                "actionDatas": [{ "PhaseHp": [1], "ActionPhases": ["Appear", "SpawnZombies", "EndPhase"] }] },
            "BossLook": {} })");
                   ZombieRecord& row =
                       *ConfigManager::instance()->configZombie()->GetZombieRecord(kOldSailor);
                   row.resourcesPath = "Prefab/SmallBoss";
                   row.bundleName.clear();
               }};
    const auto boss = game.Enter(kOldSailor, 12).As<ZombieBossBase>();
    boss->FreezeZombie("ice", nullptr);
    EXPECT_TRUE(boss->beingFrozen);
    EXPECT_FLOAT_EQ(boss->animSpeed, 0.01f);
    boss->UnfreezeZombie("ice");
    EXPECT_FLOAT_EQ(boss->animSpeed, 1);

    EXPECT_FALSE(boss->AppearPos()) << "this ground has no such place";
    const auto place =
        game.FromJson(R"({"children": [{"name": "id_1"}, {"name": "Gate id_3"}]})", "RockyAppear");
    EXPECT_EQ(boss->AppearPos()->Name(), "Gate id_3");

    boss->Dead(ZombiePart::BodyUpper, AnimSkill::None, AnimStrength::Normal);
    game.Run(3.7f);
    EXPECT_FALSE(Gameplay::instance()->showwingame);
    game.RunUntil([] { return Gameplay::instance()->showwingame; }, "the result", 1);
}

TEST(BossArea, HandsOutPlacesOnItsRim) {
    engine::test::Game game;
    game.Run(1);
    const auto area =
        game.FromJson(R"({"BossArea": {"radius": 3, "target": "Mark"}, "children": [{"name": "Mark"}]})");
    const engine::Vec3 first = area->Get<BossArea>()->getTarget()->Position();
    EXPECT_NEAR(Distance(first, area->Position()), 3, 0.001f);
    EXPECT_NE(first, area->Get<BossArea>()->getTarget()->Position());
}

}  // namespace
}  // namespace test
}  // namespace Orvale
