// Whoever closes the window has what his battle had already decided, in each mode and at each of its last
// moments.
#include <ostream>

#include "battle/camera_slow_motion.h"
#include "battle/film/fall_film.h"
#include "battle/gameplay.h"
#include "battle/kill_cam/last_shot_action.h"
#include "config/tables/battles/config_xray_slowmotion_mission.h"
#include "engine/core/enum_info.h"
#include "engine/core/frame_loop.h"
#include "engine/text/format.h"
#include "liveops/raid_boss/raid_boss_manager_qz2.h"
#include "meta/boxes/owed_prizes.h"
#include "meta/tower/tower_info_view.h"
#include "tests/modes/modes_game.h"
#include "tests/support/arena.h"
#include "tests/support/outbreak.h"
#include "ui/screens/result/control_result.h"
#include "ui/screens/wrappers/popups.h"
#include "zombies/bosses/boss_frame.h"

namespace Orvale::test {
namespace {

DSystem& Me() { return *DSystem::instance(); }
// Reached through the singleton on each call, so it gives the battle of the game that runs now,
// also after a test has started a second one.
Gameplay& Battle() { return *Gameplay::instance(); }

// The order has to match kMoments, which is indexed by the enumerator when a comparison fails.
// Result stands in no mode's list, as it is what the other moments are compared with.
enum class Moment { BulletFlies, BoneBreaks, BossFalls, Decided, FilmBegins, Film, Result };
constexpr const char* kMoments[] = {"the bullet flies",    "the bone breaks", "the boss falls",
                                    "the boss lies there", "the film begins", "the film runs",
                                    "the result"};

// One parameter of the suite. A start brings a new game into a battle; win then pushes that battle
// to its end, and moments names where the window gets closed.
struct Mode {
    const char* name;
    std::vector<Moment> moments;  // before the result
    std::function<std::unique_ptr<RealGame>()> start;
    // It may be called in many frames, so it has to bear repetition. The two kill-cam missions
    // leave it empty, because their start has already fired the deadly shot.
    std::function<void(RealGame&)> win;  // in each frame until it is decided

    // GoogleTest prints a failing parameter with this; without it the message would show the bytes
    // of the struct.
    friend std::ostream& operator<<(std::ostream& out, const Mode& mode) { return out << mode.name; }
};

void KillAll(RealGame&) { Me().zombilePool->KillAllActiveZombies(Me().player.Get()); }

// Brings a mission to its last shot. The x-ray is allowed in each row of the table and LastShot100
// is set before the hit, so that the slow motion doesn't hang on the table's own choice. The part
// decides which bone is hit.
std::unique_ptr<RealGame> StartKillCam(ZombiePart part) {
    auto game = std::make_unique<Arena>();
    for (auto* row : *ConfigManager::instance()->configXraySlowmotionMission()) row->CanActiveXray = 1;
    CameraSlowMotion::instance()->LastShot100 = true;
    const auto enemy = game->Enter(1, 8);
    // Makes this enemy the last one: with 0 destroyed so far the total becomes 1, and his death
    // completes it. It has to stand before the hit.
    Battle().totalZombie = Battle().currentZombieDestroyed + 1;
    // Ten times his whole health, since this one hit must kill him at the arm as well as at the
    // head.
    Arena::Hit(*enemy, part, enemy->TotalHP() * 10);
    return game;
}

constexpr int kRockysMission = 15, kTrollsMission = 20;

// The boss exists some time before he acts, so the wait asks for both, in this order, as boss()
// may still be null. Four more seconds pass before a test touches him.
std::unique_ptr<RealGame> StartBoss(int mission) {
    auto game = std::make_unique<GunBattle>("mission11");
    game->StartBattle(mission);
    game->RunUntil([] { return Me().boss() && Me().boss()->isStartedAction; }, "the boss", 20);
    game->Run(4);
    return game;
}

void WinAgainstBoss(RealGame&) {
    // Healed in each frame, or he could die before the battle is won and the test would see a
    // defeat.
    Me().player->SetCurHP(Me().player->maxHP());
    for (const auto& enemy : ZombiePoolManager::Instance()->ZombiesActive())
        if (enemy->IsActing() && !enemy->isDead())
            enemy->Dead(ZombiePart::BodyUpper, AnimSkill::None, AnimStrength::Normal);
}

std::unique_ptr<RealGame> StartRaid() {
    auto game = std::make_unique<RealGame>("raid");
    game->GoToMap();
    game->Play("tap RaidBossIcon\nwait 1 seconds\ntap startBtn");
    game->WaitForBattle();
    RaidBossManager_QZ2& raid = *RaidBossManager_QZ2::instance();
    game->RunUntil([&] { return raid.startCountDown; }, "the boss", 30);
    // The damage of the current milestone is counted before the clock is run out, so that the raid
    // has a result that closing could lose.
    raid.CountDamage(raid.current_Damage_MileStone);
    return game;
}

std::unique_ptr<RealGame> StartOutbreak() {
    auto game = std::make_unique<OutbreakGame>();
    game->Enter();
    game->StartNextBattle();
    return game;
}

std::unique_ptr<RealGame> StartOnMap(const char* way) {
    auto game = std::make_unique<ModesGame>();
    game->Play(std::string("tap ") + way + "\nwait 1 seconds");
    game->Start();
    return game;
}

// For the modes that are tested without slow motion or a boss's fall: just the film after the
// outcome.
const std::vector<Moment> kInFilm{Moment::FilmBegins, Moment::Film};

const std::vector<Mode>& Modes() {
    using enum Moment;
    // Mission has to stay first: the test about minimising takes front() and waits for its flying
    // bullet. A mode may list just moments that it reaches, else AfterClosing waits in vain.
    static const std::vector<Mode> modes = {
        {"Mission",
         {BulletFlies, BoneBreaks, FilmBegins, Film},
         [] { return StartKillCam(ZombiePart::Head); },
         [](RealGame&) {}},
        {"MissionByArm",
         {BulletFlies, BoneBreaks, FilmBegins},
         [] { return StartKillCam(ZombiePart::RightArmBelow); },
         [](RealGame&) {}},
        {"Boss",
         {BossFalls, Decided, FilmBegins, Film},
         [] { return StartBoss(kTrollsMission); },
         WinAgainstBoss},
        {"Tower", kInFilm, [] { return StartOnMap("TowerModeIcon"); }, KillAll},
        {"Hijack", kInFilm, [] { return StartOnMap("Battle_FarmModeIcon"); },
         [](RealGame&) { ModesGame::Wear(1); }},
        {"Raid", kInFilm, StartRaid,
         [](RealGame&) { RaidBossManager_QZ2::instance()->raidBoss_TimeCountDown = 0; }},
        {"Outbreak", kInFilm, StartOutbreak, KillAll}};
    return modes;
}

// Reads the moment from the live state of the battle, without remembering anything, so a moment
// can also be missed if nobody asks while it lasts.
bool HasCome(Moment moment) {
    switch (moment) {
        case Moment::BulletFlies:
            // The time scale parts the two stages of the kill-cam: at exactly 0 the bullet flies,
            // at 0.2, say, the bone breaks, and at 1 neither holds.
            return CameraSlowMotion::IsRunning() && engine::Time::Scale() == 0;
        case Moment::BoneBreaks:
            return CameraSlowMotion::IsRunning() && engine::Time::Scale() > 0 && engine::Time::Scale() < 1;
        case Moment::BossFalls:
            // IsWin parts this from Decided: the last boss is falling already, but the win isn't
            // declared yet.
            return FallFilm::Current() && FallFilm::Current()->HasLastBossFallen() && !Me().IsWin();
        case Moment::Decided:
            return Me().IsWin() && !Battle().showwingame;
        case Moment::FilmBegins:
            // Either flag counts, so a battle that was lost by mistake also stops the wait and
            // then shows in the comparison.
            return Battle().showwingame || Battle().Showlosegame;
        default:
            // Film and Result both end here. That is why AfterClosing waits for FilmBegins when it
            // is asked for Film.
            return ControlResult::Instance && ControlResult::Instance->groupExit->IsActive();
    }
}

// One text for what a battle can change, so that a single comparison covers it and a failure shows
// both states side by side. Of the boxes just the number counts, not what is in them.
std::string Held() {
    const auto& user = *Me().userData;
    std::string all =
        engine::Format("cash {0} and {1}, gold {2}, mission {3}, floor {4}, boxes {5}, quests",
                       user.gameMoney, user.EST_gameMoney, Me().payMoney(), user.battleCompleted.Max(),
                       TowerInfoView::CurTower(), OwedPrizes::All().size());
    // The plain and the EST_ quests are both read, as money is above, so a reward that reached one
    // of the two records alone shows up.
    for (const auto* quests : {&user.dailyQuestDataMain, &user.EST_dailyQuestData})
        for (const DailyQuestData& quest : *quests) all += engine::Format(" {0}", quest.curCounter);
    return all;
}

// Plays a new battle up to the moment, takes the store as a closed window would leave it, starts
// again from that and reads what he has on the map. What was merely in memory is lost on the way.
std::string AfterClosing(const Mode& mode, Moment moment) {
    const auto game = mode.start();
    const auto reached = [&] {
        // Nothing more is killed once the moment has come or the win is shown, so that the battle
        // is closed just as it stood then.
        if (!Battle().showwingame && !HasCome(moment)) mode.win(*game);
        return HasCome(moment == Moment::Film ? Moment::FilmBegins : moment);
    };
    game->RunUntil(reached, "the moment", 60);
    // Half a second into the film, to tell it from its first frame.
    if (moment == Moment::Film) game->Run(0.5f);
    game->RestartFrom(game->StoreIfClosed());
    game->GoToMap();
    return Held();
}

// As AfterClosing, but the player dies at once. Without the result the game is closed 0.2 seconds
// after his death, else when the result is on the screen.
std::string AfterLosing(const Mode& mode, bool seesResult) {
    const auto game = mode.start();
    Me().player->DoDead();
    game->Run(0.2f);
    if (seesResult) game->RunUntil([] { return HasCome(Moment::Result); }, "the result");
    game->RestartFrom(game->StoreIfClosed());
    game->GoToMap();
    return Held();
}

class Closing : public testing::TestWithParam<Mode> {};
// The mode's name becomes part of the test's name, so it has to be unique and made of letters and
// digits.
INSTANTIATE_TEST_SUITE_P(Each, Closing, testing::ValuesIn(Modes()),
                         [](const auto& mode) { return std::string(mode.param.name); });

TEST_P(Closing, AtAnyMomentAfterTheLastHitLeavesTheSameAsAtTheResult) {
    // The result is played first as the measure, then one new battle for each moment: Mission
    // takes five in all. This needs battles that pay the same each time.
    const std::string whole = AfterClosing(GetParam(), Moment::Result);
    for (const Moment moment : GetParam().moments)
        EXPECT_EQ(AfterClosing(GetParam(), moment), whole) << kMoments[engine::Index(moment)];
}

TEST_P(Closing, DuringALossLeavesTheSameAsAtTheResult) {
    EXPECT_EQ(AfterLosing(GetParam(), false), AfterLosing(GetParam(), true));
}

// A fallen boss, whose escort the player still fires at.
std::unique_ptr<RealGame> LeaveEscort() {
    auto game = StartBoss(kRockysMission);
    const auto rocky = Me().boss();
    rocky->Dead(ZombiePart::BodyUpper, AnimSkill::None, AnimStrength::Normal);
    const auto isDecided = [] {
        // The escort and the boss's last blows may still hurt him, and a death here would turn the
        // win into a defeat.
        Me().player->SetCurHP(Me().player->maxHP());
        return HasCome(Moment::Decided);
    };
    game->RunUntil(isDecided, "the outcome", 20);
    constexpr int kPlainOne = 1;
    // Spawned after the outcome, so that somebody is surely left, whatever the mission itself has
    // sent. He waits at the hidden place until StartAction puts him where the boss lies.
    const auto next = ZombiePoolManager::Instance()
                          ->SpawnZombieType(ZombieModel::Homeless, kPlainOne, Gameplay::ZOMBIE_HIDDEN_PLACE,
                                            true, 1, nullptr, 0)
                          ->Get<ZombieBase>();
    next->StartAction(kPlainOne, AppearanceType::Normal, rocky->Position(), 0, 180);
    game->RunUntil(BossFrame::IsEscortLeft, "the escort", 3);
    return game;
}

// Leaves by the buttons and then through the result, so the game itself has to settle the win
// while it runs; no store is taken and nothing restarts.
void LeaveByPause(RealGame& game) {
    game.Play("call MainUIEvent.IGMBtnOnClick\nwait 0.5 seconds\ncall PauseGameUI.OnButtonExitClick");
    LeaveResult(game);
}

TEST(Closing, WhileAFallenBosssEscortIsLeftHasWon) {
    const auto game = LeaveEscort();
    // Away and back with no frame between. The win is decided, but with an escort left this must
    // not begin the film.
    engine::FrameLoop::TellPause(true), engine::FrameLoop::TellPause(false);
    EXPECT_FALSE(Battle().showwingame) << "minimising only pauses";
    game->RestartFrom(game->StoreIfClosed());
    game->GoToMap();
    EXPECT_TRUE(Me().userData->battleCompleted.Contains(kRockysMission));
}

TEST(Closing, LeavingByThePauseWhileAFallenBosssEscortIsLeftHasWon) {
    const auto game = LeaveEscort();
    LeaveByPause(*game);
    EXPECT_TRUE(Me().userData->battleCompleted.Contains(kRockysMission));
}

TEST(Closing, LeavingByThePauseWhileTheLastBossFallsHasWon) {
    const auto game = StartBoss(kTrollsMission);
    const auto falls = [&] {
        // Kills until the fall begins and then stops, since BossFalls holds just as long as IsWin
        // is still false.
        if (!HasCome(Moment::BossFalls)) WinAgainstBoss(*game);
        return HasCome(Moment::BossFalls);
    };
    game->RunUntil(falls, "the boss's fall", 60);
    LeaveByPause(*game);
    EXPECT_TRUE(Me().userData->battleCompleted.Contains(kTrollsMission));
}

// A phone may end a game in the background without a word; else he comes back to his win.
TEST(Closing, MinimisingWhileTheLastBulletFliesHasWonAndGoesOn) {
    const Mode& mission = Modes().front();
    const std::string whole = AfterClosing(mission, Moment::Result);
    const auto game = mission.start();
    game->RunUntil([] { return HasCome(Moment::BulletFlies); }, "the kill-cam");
    game->Frame();
    // The last bullet has decided the mission, so the button for the pause must open nothing.
    game->Play("call MainUIEvent.IGMBtnOnClick");
    EXPECT_FALSE(Popup_PauseGameView::Live()) << "there is nothing to give up any more";
    // The last store written on the way into the background is all that remains if the phone ends
    // the game there. It is kept for the second half of the test.
    const auto stores = game->FlushesDuring([] { engine::FrameLoop::TellPause(true); });
    engine::FrameLoop::TellPause(false);
    EXPECT_FALSE(Popup_PauseGameView::Live());
    LeaveResult(*game);
    EXPECT_EQ(Held(), whole);
    // The kill-cam had stopped the time; a scale that stayed at 0 would freeze the map.
    EXPECT_EQ(engine::Time::Scale(), 1);
    // Now the other outcome: the game never came back, and the store from the background alone has
    // to give him the same.
    game->RestartFrom(stores.back());
    game->GoToMap();
    EXPECT_EQ(Held(), whole);
}

}  // namespace
}  // namespace Orvale::test
