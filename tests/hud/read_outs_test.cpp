// The floating numbers, and the read-outs of battles and their loading screens.
#include <gtest/gtest.h>

#include "battle/gameplay.h"
#include "config/config_manager.h"
#include "config/tables/battles/config_battle.h"
#include "config/tables/cards/config_card.h"
#include "config/tables/guns/config_upgrade_weapon.h"
#include "config/tables/loading/config_boss_loading.h"
#include "effects/par_num_controler.h"
#include "effects/text_change_eff.h"
#include "game/d_system.h"
#include "guns/gun_controller.h"
#include "guns/gun_skin_manager.h"
#include "liveops/raid_boss/raid_boss_manager_qz2.h"
#include "player/player_controller.h"
#include "terms/trade_feature.h"
#include "tests/config/table_rows.h"
#include "tests/support/arena.h"
#include "tests/support/gun_battle.h"
#include "ui/gui_manager.h"
#include "ui/parts/hint_arrow.h"
#include "ui/parts/my_progress_bar.h"
#include "ui/screens/hud/weakpoint_ui.h"
#include "ui/screens/hud/widgets/boss_hp_raid_boss_qz2.h"
#include "ui/screens/hud/widgets/gun_hud.h"
#include "ui/screens/loading/loading_card.h"
#include "ui/screens/loading/view_boss.h"

namespace Orvale::test {
namespace {

// Gathers the texts of the notices on show and passes over those without a label, so an empty list
// means that no number is written out as text.
std::vector<std::string> FloatingNumbers() {
    std::vector<std::string> texts;
    for (const auto& notice : engine::FindAll<TextChangeEff>())
        if (notice->textlb) texts.push_back(notice->textlb->Text());
    return texts;
}

TEST(FloatingNumbers, ComeOneAfterTheOtherAndGo) {
    RealGame game("mission11", R"({"payMoney": "100"})");
    game.GoToMap();
    game.Run(3);
    DSystem::instance()->AddGameMoney(-150, TradeFeature::BuyGun);
    DSystem::instance()->AddPayMoney(-5, TradeFeature::BuyGun);
    DSystem::instance()->AddGameMoneyInvi(70, TradeFeature::VideoAds);
    game.Run(0.3f);
    // Three changes of money were booked in the same frame, yet after 0.3 seconds only the first
    // is up. At 0.7 seconds there are two, so a later number doesn't wait until the earlier one
    // has gone.
    EXPECT_EQ(FloatingNumbers(), std::vector<std::string>{"-150"});
    game.Run(0.4f);
    EXPECT_EQ(FloatingNumbers().size(), 2u);
    game.Run(3);
    EXPECT_TRUE(FloatingNumbers().empty());
}

TEST(FloatingNumbers, AreParticlesInABattle) {
    GunBattle game("mission11");
    game.Begin(11);
    DSystem::instance()->AddGameMoney(-50, TradeFeature::BuyGun);
    game.Run(0.2f);
    // The same change of money takes another way in a battle: no notice with a label appears, and
    // one particle number stands in its place.
    EXPECT_TRUE(FloatingNumbers().empty());
    EXPECT_EQ(engine::FindAll<ParNumControler>().size(), 1u);
}

TEST(HintArrow, StandsBesideOneTargetUntilThatGoes) {
    RealGame game("mission11");
    game.GoToMap();
    const auto target = engine::SceneObject::Create("Target", GUIManager::instance()->OverlayCanvas().Get())
                            ->GetOrAdd<engine::Box>();
    target->SetSize({200, 100});
    const auto hint = GUIManager::instance()->hintArrow();
    EXPECT_TRUE(hint->ShowHint(*target, HintArrow::Side::Left, 10));
    // The first hint still holds the arrow, so a second request is turned down, even for the same
    // target.
    EXPECT_FALSE(hint->ShowHint2(*target, 0));
    game.Run(0.5f);
    const engine::Vec3 way = hint->Object().Find("Arrow")->Position() - target->Position();
    // The target is 200 wide, so its left edge lies 100 from its middle. Positions are in the
    // scene's measure and the size is in the target's own, hence the factor of its scale.
    EXPECT_LT(way.x, -100 * target->Object().Scale().x);
    EXPECT_NEAR(way.y, 0, 1);
    // Nobody tells the hint to close. It has to notice by itself that its target is no longer
    // active.
    target->Object().SetActive(false);
    game.Run(0.1f);
    EXPECT_FALSE(hint->IsActive());
}

TEST(LoadingCard, HasAPictureAndANameForEveryCard) {
    RealGame game("mission11");
    game.GoToMap();
    const auto card =
        game.Spawn("UI/Static_NewLoading/Static_NewLoading")->GetAllBelow<LoadingCard>(true).at(0);
    // One card is filled with one row after the other, as each Init replaces the picture and the
    // name of the row before.
    for (const ConfigCardRecord* row : *ConfigManager::instance()->ConfigCard()) {
        card->Init(*row);
        EXPECT_TRUE(card->CardImage->ShownPicture()) << row->Image;
        EXPECT_NE(card->CardName->Text(), "") << row->Image;
    }
}

TEST(GunSelector, NeitherShowsNorGivesWithoutCheats) {
    GunBattle game("mission11");
    game.Begin(11);
    const auto selector = game.Spawn<GunHUD>("Prefab/UI/Hud/GunHUD");
    game.Run(0.1f);
    EXPECT_FALSE(selector->IsActive());
    // With cheats off the selector not only hides itself; a direct call must not hand out the gun
    // either.
    selector->ForceEquipGun(11, -1);
    EXPECT_FALSE(DSystem::instance()->CheckHaveGun(11));

    DSystem::instance()->isUseCheat = true;
    selector->Show();
    selector->BackGun();  // from the table's first to its last
    game.Run(2);
    EXPECT_EQ(game.Player().gun->gunConfig->idItem,
              ConfigManager::instance()->configItem()->records.back()->idItem);

    // Starts from skin 0, so that one step forward has to give 1. The two seconds after each step
    // let the change of gun run to its end.
    selector->ForceEquipGun(10, 0);
    game.Run(2);
    selector->NextSkin();
    game.Run(2);
    EXPECT_EQ(GunSkinManager::GetCurSkinIndex(10), 1);
}

TEST(WeakpointMarker, WithDurationsGoesByTime) {
    GunBattle game("mission11");
    game.Begin(11);
    engine::SpawnPool& pool = engine::SpawnPool::Named("Markers");
    const auto marker = pool.Spawn(engine::Template::Named("Prefab/Battle/Weakpoint"))->Get<WeakpointUI>();
    // This form of Init takes times, and the marker then changes without any damage. It is looked
    // at after 0.5, 1.5 and 2.5 seconds, which finds it green, yellow and red; at 3.5 seconds,
    // past the 3 given here, it is back in the pool.
    marker->Init(3, 2.8f, nullptr, ZombiePart::Stone, pool);
    game.Run(0.5f);
    for (const auto state :
         {WeakpointUI::State::Green, WeakpointUI::State::Yellow, WeakpointUI::State::Red}) {
        // Called before each look to show that it doesn't set the state back: the state goes on
        // following the time.
        marker->SetStartColor(1);
        EXPECT_EQ(marker->CurrentState(), state);
        game.Run(1);
    }
    EXPECT_FALSE(pool.IsSpawned(marker->Object()));
}

TEST(BossBar, ShowsOneLayerAfterTheOther) {
    Arena game;
    const auto boss = game.Stand(8);
    boss->totalHP = 1000;
    game.Hud().ShowBossHp(true);
    // The 1000 points are shown as ten layers of 100. At 950 the top layer is half full. Exactly
    // 900 is still drawn as a full bar with x10, and one point less gives 0.99 of x9. A hit from
    // 130 to 80 starts at 1.3, because 130 reaches 0.3 into the layer above the one that is left.
    const struct {
        double from, to;
        float before, after;
        const char* layers;
    } hits[] = {{1000, 1000, 1, 1, "x10"},
                {1000, 950, 1, 0.5f, "x10"},
                {950, 900, 1, 1, "x10"},
                {900, 899, 1, 0.99f, "x9"},
                {130, 80, 1.3f, 0.8f, "x1"}};
    for (const auto& hit : hits) {
        // The health is set twice so that the bar finds this row's starting value as the one
        // before the hit, and not the end of the previous row.
        boss->SetCurTotalHP(hit.from);
        boss->SetCurTotalHP(hit.to);
        game.Hud().UpdateBossHeathBar(*boss, hit.from == hit.to);
        const auto bar = engine::FindFirst<BossHP>();
        EXPECT_NEAR(bar->oldBossRatio, hit.before, 1e-4) << hit.to;
        EXPECT_NEAR(bar->bossHP->Value(), hit.after, 1e-4) << hit.to;
        EXPECT_EQ(bar->RaidBossMulText->Text(), hit.layers) << hit.to;
        game.Run(0.1f);
    }
}

TEST(BossBar, OfARaidFillsTowardsEachMilestone) {
    Arena game;
    const auto boss = game.Stand(8);
    boss->totalHP = 1000;
    const auto bar = game.Hud().Object().GetBelow<BossHP_RaidBoss_QZ2>(true);
    bar->SetBoss(*boss);
    bar->SetupHP();
    RaidBossManager_QZ2& raid = *RaidBossManager_QZ2::instance();
    // This bar grows with the damage done instead of shrinking with the health: 250 of the boss's
    // 1000 fill a quarter.
    raid.damage_PerMilestone = 250;
    bar->UpdateBossHeathBar(false);
    EXPECT_EQ(bar->bossHP->Value(), 0.25f);
    // The milestone has to be set before the call below, which makes the bar read it. The bar
    // itself isn't called here, so it must have hooked itself to that action when it was set up.
    raid.bossMilestone_inBattle = 2;
    raid.action_ResetBossHP();
    EXPECT_EQ(bar->bossHP->Value(), 0);
    EXPECT_EQ(bar->RaidBossMulText->Text(), "x2");
}

TEST(BossPage, LightsTheSkillsOfThisBattle) {
    RealGame game("mission11");
    game.GoToMap();
    ConfigManager& tables = *ConfigManager::instance();
    // Battle 11 names skill number 2. Boss 1 has the skills 1 and 2, and the third row belongs to
    // boss 2 and must not appear on the page.
    tables.configBossLoading()->LoadFromString(
        TableText<ConfigBossLoadingRecord>("battleInfoId description skillNumbers", {"11 27102 2"}));
    tables.configBossLoadingSkill()->LoadFromString(TableText<ConfigBossLoadingSkillRecord>(
        "id bossId skillNumber skillName", {"1 1 1 27203", "2 1 2 27204", "3 2 1 27204"}));
    // A copy, so that the changed boss stays out of the game's own table.
    BattleConfig battle = *DSystem::instance()->GetConfigByID(11);
    battle.bossID = 1;
    const auto page = game.Spawn("UI/Static_NewLoading/Static_NewLoading")->GetBelow<ViewBoss>(true);
    page->Init(battle);
    // The second Init must reuse or replace the rows of the first; if it added to them, four
    // alphas would be found below instead of two.
    page->Init(battle);
    std::vector<float> alphas;
    for (const auto& row : page->Object().GetAllBelow<BossLoadingSkillInfo>(true))
        if (row->Object().IsActiveSelf())
            alphas.push_back(row->Object().GetBelow<engine::Image>(true)->Colour().a);
    // Skill 1 isn't part of this battle and is dimmed to a half, while skill 2 is fully lit.
    // Inactive rows were left out above.
    EXPECT_EQ(alphas, (std::vector{0.5f, 1.0f}));
    EXPECT_NE(page->_txtBossDescription->Text(), "");
}

TEST(WeakpointMarker, TurnsRedCracksAndGoesBackASecondAfterItBroke) {
    GunBattle game("mission11");
    game.Begin(11);
    engine::SpawnPool& pool = engine::SpawnPool::Named("Markers");
    const auto marker = pool.Spawn(engine::Template::Named("Prefab/Battle/Weakpoint"))->Get<WeakpointUI>();
    marker->Init(nullptr, ZombiePart::Stone, pool);
    using enum WeakpointUI::State;
    // The crack moves on with each third of 300 and the colour changes at the half and at the end.
    // So 99 is still frame 1, 149 is frame 2 but green, 150 is frame 2 and yellow, and 300 gives
    // frame 4 and red.
    for (const auto& [damage, frame, state] :
         {std::tuple(99, 1, Green), {149, 2, Green}, {150, 2, Yellow}, {299, 3, Yellow}, {300, 4, Red}}) {
        marker->ShowWear(damage, 300);
        EXPECT_EQ(marker->breakFrame, frame) << damage;
        EXPECT_EQ(marker->CurrentState(), state) << damage;
    }
    // The marker was given no times, so it is Break that starts its last second: it is still out
    // at 0.9 and back in the pool at 1.1.
    marker->Break();
    game.Run(0.9f);
    EXPECT_TRUE(pool.IsSpawned(marker->Object()));
    game.Run(0.2f);
    EXPECT_FALSE(pool.IsSpawned(marker->Object()));
}

}  // namespace
}  // namespace Orvale::test
