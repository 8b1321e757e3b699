// The HUD of a real battle: what it shows of the player, his gun and the battle, and its rarer buttons.
#include <gtest/gtest.h>

#include <algorithm>

#include "battle/battle_statistics.h"
#include "battle/gameplay.h"
#include "engine/input/screen.h"
#include "engine/render/camera.h"
#include "engine/render/free_middle.h"
#include "engine/scene/tree_tools.h"
#include "engine/ui/canvas.h"
#include "engine/ui/widgets.h"
#include "meta/boosters/booster_manager.h"
#include "meta/cards/hud/card_system_ingame.h"
#include "tests/support/arena.h"
#include "ui/parts/my_progress_bar.h"
#include "ui/screens/hud/button_layout.h"
#include "ui/screens/hud/target_panel.h"
#include "ui/screens/hud/view_switch.h"
#include "ui/screens/hud/widgets/boss_hp.h"
#include "ui/screens/hud/widgets/segment_ring.h"

namespace Orvale::test {
namespace {

engine::SceneObject& OnHud(const char* name) {
    return *engine::FindNearestBelow(Arena::Hud().Object(), name);
}

TEST(Hud, AShotToTheHeadCountsOnceWithEveryGun) {
    for (const char* gun : {"AK47", "Blaster"}) {
        Arena game({1}, gun);
        game.AimAt(game.Stand(4)->headPart->Position());
        game.Run(1);
        game.Shoot();
        EXPECT_EQ(*BattleStatistics::shotBulletCount, 1) << gun;
        EXPECT_EQ(*BattleStatistics::hitBulletCount, 1) << gun;
        EXPECT_EQ(*BattleStatistics::headshotCount, 1) << gun;
    }
}

TEST(Hud, ADronesShotDoesItsOwnDamageAndShowsNoMarker) {
    Arena game;
    const auto enemy = game.Stand(4);
    const auto muzzle = engine::SceneObject::Create("Muzzle");
    muzzle->SetPosition(game.Player().Position());
    for (const GunType type : {GunType::Normal, GunType::ShotGun}) {
        const double before = enemy->CurTotalHP();
        MainUIEvent::hitSource() = muzzle;
        game.Hud().FireDoneEventByOther(game.Player(), *muzzle, enemy->bodyPart->Position(), 7, type,
                                        &game.Gun());
        MainUIEvent::hitSource() = nullptr;
        EXPECT_FALSE(OnHud("hitZombiePanel").IsActive());
        game.Run(0.5f);
        EXPECT_GT(before - enemy->CurTotalHP(), 0);
        EXPECT_LE(before - enemy->CurTotalHP(), type == GunType::Normal ? 7 : 5 * 7 * 1.5);
    }
    EXPECT_EQ(*BattleStatistics::hitBulletCount, 0) << "the player has not shot";
}

TEST(Hud, WarnsFromHalfHealthOn) {
    Arena game;
    for (const auto& [share, isForced, warns] :
         {std::tuple(0.501, false, false), {0.5, false, true}, {0.9, true, true}, {0.9, false, false}}) {
        game.Hud().ForceShowDangerWarning(isForced);
        game.Player().SetCurHP(game.Player().maxHP() * share);
        game.Frame();
        EXPECT_EQ(OnHud("LowHPPanel").IsActive(), warns) << share;
        EXPECT_EQ(Gameplay::instance()->isPlayerLowHP, warns) << share;
    }
}

TEST(Hud, MarksEveryHundredOfTheShield) {
    Arena game;
    for (const auto& [most, left, marks] :
         {std::tuple(100, 100, 0), {250, 250, 2}, {250, 200, 1}, {450, 450, 4}, {250, 250, 2}, {0, 0, 0}}) {
        game.Player().MaxShield = most;
        game.Player().SetCurShield(left);
        game.Hud().ActivePlayerBar(true);
        EXPECT_EQ(std::ssize(OnHud("NewShieldBar").GetAllBelow<engine::Image>()) - 1, marks)
            << left << " of " << most;
    }
}

TEST(Hud, TheReloadRingOutlastsAPause) {
    Arena game;
    game.Shoot();
    game.Play("tap BtnReload\nwait 0.3 seconds\ntap pauseBtn\nwait 1 seconds\ntap Resume\nwait 0.2 seconds");
    EXPECT_TRUE(OnHud("reloadPanel").IsActive());
    EXPECT_EQ(OnHud("reloadPanel").Get<SegmentRing>()->count, game.Player().bulletController->clipSize);
    game.WaitUntilReady();
    game.Run(0.5f);
    EXPECT_FALSE(OnHud("reloadPanel").IsActive());
    EXPECT_FALSE(game.Gun().isReloading);
}

TEST(Hud, TheCrosshairShowsThePiecesOfItsKind) {
    Arena game;
    TargetPanel& crosshair = *game.Hud().targetPanel;
    game.Run(0.5f);
    int kind = 0;
    for (const int pieces : {5, 5, 4, 4, 8, 9, 1, 0}) {
        crosshair.ChangeTypeTarget(eTypeTarget{kind++});
        game.Run(0.6f);
        EXPECT_EQ(std::ssize(crosshair.Object().GetAllBelow<engine::Image>()), pieces) << kind;
    }
}

TEST(Hud, AHowlChargesLastsAndChargesAgain) {
    Arena game;
    game.Gun().howlDamageRate = 5;
    game.Gun().howlReduceRate = 0.75f;
    game.Hud().GunUp(game.Player());
    const auto button = OnHud("HowlButton").Get<engine::Button>();
    const auto glows = [] { return engine::FindObject("HowlGlow") != nullptr; };
    game.Run(9.5f);
    EXPECT_FALSE(button->IsInteractable());
    game.Play("wait 1 seconds\ntap HowlButton\nwait 9 seconds\nkey M");
    EXPECT_TRUE(game.Gun().IsHowl());
    EXPECT_TRUE(glows());
    game.Run(1.5f);
    EXPECT_FALSE(game.Gun().IsHowl());
    EXPECT_FALSE(glows());
    EXPECT_FALSE(button->IsInteractable());
    game.Run(10);
    EXPECT_TRUE(button->IsInteractable());
}

TEST(Hud, ItsButtonsAndReadOutsLieClearOfEachOtherOnEitherSide) {
    Arena game;
    const std::vector<const char*> names{
        "playerBars", "_buff",        "btnSwitch",        "hologramBtnUI", "timeLb", "howlGroup", "BtnFire",
        "BtnReload",  "BtnChangeGun", "BtnAimDownSights", "gunPicIngame",  "Small1", "Slot0",     "Slot2",
        "Slot3",      "Slot5"};
    for (int side = 0; side < 2; ++side) {
        ButtonLayout::SwitchSides(DSystem::instance()->userData->CBDCurrent);
        DSystem::instance()->SaveCBD();
        for (const char* name : names) OnHud(name).SetActive(true);
        OnHud("timeLb").Get<engine::Label>()->SetText("01 : 23");
        engine::Canvas::LayoutNow();
        std::vector<engine::Rect> areas;
        for (const char* name : names) {
            const engine::Rect area = OnHud(name).Get<engine::Box>()->AreaOnScreen();
            const engine::Rect seen = area.Common(engine::Rect::Between({}, engine::Screen::Size()));
            EXPECT_FALSE(area.IsEmpty()) << name;
            EXPECT_EQ(seen.Size(), area.Size()) << name << " leaves the screen";
            for (std::size_t i = 0; i < areas.size(); ++i)
                EXPECT_TRUE(area.Common(areas[i]).IsEmpty()) << name << " lies over " << names[i];
            areas.push_back(area);
        }
    }
}

// Six at once, whatever the battle shows of itself.
TEST(Hud, TheSignsOfCardsLieClearOfTheMiddleAndOfWhatEachKindOfBattleShows) {
    Arena game({1}, "AK47", [] {
        for (const BoosterType kind : BoosterManager::kKinds)
            BoosterManager::Claim(kind, BoosterManager::Payment::Free);
    });
    for (const auto& boss : {game.Stand(6), game.Stand(6, 2)}) game.Hud().UpdateBossHeathBar(*boss, true);
    for (const engine::Vec2 screen : {engine::Vec2{1280, 720}, {1024, 768}, {1720, 720}}) {
        engine::Screen::SetSize(screen);
        for (const char* name :
             {"playerBars", "shieldRow", "tweenLowHPTip", "Boosters", "EventBuffs", "missionProgress", "boss",
              "ProgressGroupObj", "bossHP_RaidBoss_QZ2", "beaconHpBar", "txt_CountDown", "cashPos_FarmMode",
              "cardSmallIngames", "pauseBtn"})
            for (const auto& box : OnHud(name).GetAllBelow<engine::Box>(true)) box->Object().SetActive(true);
        OnHud("txt_CountDown").Get<engine::Label>()->SetText("30");
        engine::Canvas::LayoutNow();
        for (const auto& slot : OnHud("slots").Children()) {
            const engine::Rect sign = slot->Get<engine::Box>()->AreaOnScreen();
            const engine::Vec2 middle = screen / 2;
            const engine::Vec2 next{std::clamp(middle.x, sign.Left(), sign.Right()),
                                    std::clamp(middle.y, sign.Bottom(), sign.Top())};
            EXPECT_GT((next - middle).Length(), engine::FreeMiddle::kReach * screen.y) << slot->Name();
            for (const auto& part : OnHud("ReadOuts").GetAllBelow<engine::ColouredWidget>())
                if (!part->Object().GetAbove<CardSystemIngame>() ||
                    part->Object().GetAbove<CardSmallIngame>())
                    EXPECT_TRUE(sign.Common(part->Box().AreaOnScreen()).IsEmpty())
                        << slot->Name() << " lies over " << part->Name();
        }
    }
}

TEST(Hud, StacksTheBarsOfBosses) {
    Arena game;
    const std::vector bosses{game.Stand(6, -2), game.Stand(6), game.Stand(6, 2)};
    const auto heightOf = [&](int boss) {
        return game.Hud().FindBossHP(*bosses[boss])->Get<engine::Box>()->Offset().y;
    };
    for (const auto& boss : bosses) game.Hud().UpdateBossHeathBar(*boss, true);
    EXPECT_EQ(heightOf(2), -140);
    game.Hud().RemoveBossHp(*bosses[0]);
    game.Frame();
    EXPECT_EQ(heightOf(2), -70);
    game.Hud().UpdateBossHeathBar(*bosses[0], true);
    EXPECT_EQ(heightOf(0), -140);
}

TEST(Hud, FillsTheBarsOfSpecialMissions) {
    Arena game;
    MainUIEvent& hud = game.Hud();
    hud.ShowTripleBarProgress(true);
    hud.UpdateTripleBar(TripleBarType::Sub1, 25, 100, 50, false);
    hud.UpdateTripleBar(TripleBarType::Sub2, -5, 0, 50, false);
    EXPECT_EQ(hud.GetBar(TripleBarType::Sub1)->Value(), 0.25f);
    EXPECT_EQ(hud.GetBar(TripleBarType::Sub2)->Value(), 0);

    hud.UpdateBeaconHpBar(30, 100, 100, true);
    hud.UpdateBeaconProgress(1, 4, 0, true);
    EXPECT_FALSE(OnHud("boss").IsActive());
    EXPECT_FLOAT_EQ(OnHud("beaconHpBar").Find<MyProgressBar>("hp")->Value(), 0.3f);

    const auto scanned = [] { return OnHud("ScanningText").Get<engine::Label>()->Text(); };
    hud.HighlightScanningProgressBar();
    hud.UpdateScanningProgress(0.3f, false);
    EXPECT_TRUE(scanned().ends_with(" 100%")) << scanned();
    hud.ResetScanningProgressBar();
    hud.UpdateScanningProgress(0.3f, false);
    EXPECT_TRUE(scanned().ends_with(" 30%")) << scanned();
    EXPECT_FALSE(scanned().starts_with("E:")) << scanned();
}

TEST(Hud, TurnsThePlayerToAnEntranceAndGivesTheControlsBack) {
    Arena game({1}, "AK47");
    const auto boss = game.Stand(6, 4);
    const engine::SceneObject& camera = game.Player().mainCamera->Object();
    const engine::Vec3 rest = camera.LocalPosition();
    game.Hud().ToggleDead(true, true, boss->Object());
    game.Run(3);
    EXPECT_FALSE(game.Hud().ControllUI()->IsActive());
    EXPECT_NEAR(Distance(camera.LocalPosition(), rest), 3.5f, 0.1f);
    EXPECT_LT(
        Angle(game.Player().Object().Forward().Flat(), (boss->Position() - game.Player().Position()).Flat()),
        3);
    game.Hud().ToggleDead(false);
    game.Run(1);
    EXPECT_LT(Distance(camera.LocalPosition(), rest), 0.01f);
    game.Shoot();
}

TEST(ViewSwitch, TurnsToTheNextStopOrTheOtherSide) {
    constexpr int kStops[] = {0, 106, 180, 235};
    for (const auto& [from, to] :
         {std::pair(0.f, 235.f), {10, 235}, {235, 180}, {200, 180}, {190, 106}, {106, 0}})
        EXPECT_EQ(ViewSwitch::NextStopToTheLeft(from, kStops), to) << from;
    for (const auto& [from, to] : {std::pair(120.f, 30.f), {60, 150}, {90, 90}})
        EXPECT_EQ(ViewSwitch::OtherSide(from, 30, 90, 150), to) << from;
    EXPECT_EQ(ViewSwitch::OtherSide(10, 300, 360, 420), 300);
    EXPECT_EQ(ViewSwitch::OtherSide(320, 300, 360, 420), 420);
}

}  // namespace
}  // namespace Orvale::test
