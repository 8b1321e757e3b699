// The films of a battle: a boss's entrance, and the last one's fall.
#include <algorithm>

#include "battle/camera_slow_motion.h"
#include "battle/film/entrance_film.h"
#include "battle/film/fall_film.h"
#include "battle/film/view_flight.h"
#include "battle/gameplay.h"
#include "battle/kill_cam/last_shot_action.h"
#include "config/config_manager.h"
#include "config/tables/battles/config_xray_slowmotion_mission.h"
#include "config/tables/enemies/config_zombie.h"
#include "core/event_manager.h"
#include "engine/core/per_run.h"
#include "engine/input/input.h"
#include "engine/physics/collider.h"
#include "engine/physics/physics.h"
#include "engine/render/elsewhere.h"
#include "game/events/battle_events.h"
#include "player/firing_data.h"
#include "terms/d_layer.h"
#include "tests/support/arena.h"
#include "tests/support/battles.h"
#include "tests/support/gun_battle.h"
#include "zombies/bosses/boss_frame.h"

namespace Orvale::test {
namespace {

using engine::Vec3;

constexpr int kRockysMission = 15, kTrollsMission = 20, kButchersMission = 40, kSurgeonsMission = 45,
              kRippersMission = 70;

// The place that the picture is taken from, which a film can move while the camera's object stays
// with the player.
Vec3 EyeOfView() { return engine::Elsewhere::Of(GunBattle::Player().mainCamera->Object()).eye; }
engine::Ref<ZombieBase> Boss() { return DSystem::instance()->boss(); }

// Kept outside the test because the handler is named as a template argument and is a plain
// function, which can't capture a local count.
engine::PerRun<int> heard;
void OnLastFall(const LastFallEvent&) { ++*heard; }

TEST(Film, ABossComesOnOnceAndNobodyIsHurtMeanwhile) {
    GunBattle game{"mission11"};
    game.StartBattle(kRockysMission);
    game.RunUntil(EntranceFilm::IsRunning, "the entrance", 20);
    game.Run(1);
    EXPECT_LT(Distance(EyeOfView(), Boss()->HeadPosition()), 10);
    const double health = game.Player().curHP();
    // The same hit is given during the film and after it. That it hurts the second time shows that
    // the film kept it off, not the hit's own weakness.
    game.Player().BeHit(20, ZombieModel::None, Boss().Get());
    EXPECT_EQ(game.Player().curHP(), health);
    game.PullTrigger(true);
    game.Run(0.5f);
    // The trigger is held down, yet the press doesn't reach the player's firing.
    EXPECT_FALSE(game.Player().firingData->isFireBtnPressed);

    // Waits for the view and not for the film, as the view still has to fly home.
    game.RunUntil([] { return !ViewFlight::IsAway(); }, "its end", 3);
    EXPECT_EQ(EyeOfView(), game.Player().mainCamera->Position());
    game.Player().BeHit(20, ZombieModel::None, Boss().Get());
    EXPECT_LT(game.Player().curHP(), health);
    // Another 3 seconds, in which no second entrance may begin.
    game.Run(3);
    EXPECT_FALSE(ViewFlight::IsAway());
}

TEST(Film, ANewTouchEndsAnEntrance) {
    GunBattle game{"mission11"};
    // Two touches are down before the entrance, one from before the battle and one from its start.
    // Neither is new to the film.
    engine::Input::Press(0, {600, 300});
    game.StartBattle(kRockysMission);
    engine::Input::Press(1, {600, 300});
    game.RunUntil(EntranceFilm::IsRunning, "the entrance", 20);
    game.Run(1);
    EXPECT_TRUE(EntranceFilm::IsRunning()) << "a held one doesn't";
    engine::Input::Release(1);
    // Time has to pass between release and press, so that the finger is seen to have left and its
    // return counts as a new touch.
    game.Run(0.1f);
    engine::Input::Press(1, {600, 300});
    game.Run(0.1f);
    EXPECT_FALSE(EntranceFilm::IsRunning());
}

TEST(Film, TheViewStaysWithTheLastOneUntilTheResult) {
    GunBattle game{"mission11"};
    // Added before the battle starts, so that no fall can go unheard and a second report would
    // show in the count.
    DSystem::Events().AddEventHandler<&OnLastFall>();
    game.StartBattle(12);
    RunBattle(game, [&] {
        // Only those who act and live are hit, with ten times their health, so that one hit to the
        // body is enough.
        for (const auto& enemy : ZombiePoolManager::Instance()->ZombiesActive())
            if (enemy->IsActing() && !enemy->isDead())
                Arena::Hit(*enemy, ZombiePart::BodyUpper, enemy->TotalHP() * 10);
    });
    // 2 seconds after the win the view must still be away, and the fall must have been reported
    // once.
    game.Run(2);
    ASSERT_TRUE(ViewFlight::IsAway());
    EXPECT_EQ(*heard, 1);
    EXPECT_TRUE(FallFilm::Current()->Fallen());
    LeaveResult(game);
}

TEST(Film, TheViewStaysWithThePlayerWhenNothingIsLeftOfTheLastOne) {
    constexpr int kBurningHazmat = 172, kMachinist = 7;
    for (const int row : {kBurningHazmat, kMachinist}) {
        Arena game({row});
        const auto enemy = game.Enter(row, 8);
        game.Run(1);
        Gameplay& battle = *Gameplay::instance();
        // Makes the next death the last one that the battle needs, without a whole mission being
        // played.
        battle.totalZombie = battle.currentZombieDestroyed + 1;
        // The two need different deaths to leave no body: one is poisoned for all his health, the
        // other shot in the head.
        row == kMachinist ? enemy->CrystalToxicEffect(game.Player(), enemy->TotalHP(), 10, 0)
                          : game.Hit(*enemy, ZombiePart::Head, enemy->TotalHP() * 10);
        game.RunUntil([&] { return battle.showwingame; }, "the win", 10);
        game.Run(1);
        EXPECT_FALSE(ViewFlight::IsAway()) << enemy->Name();
        // The battle must still come to its end when no film was shown.
        game.RunUntil([] { return DSystem::instance()->isGameEnded; }, "the banner", 10);
    }
}

TEST(Film, TheViewStaysWhereItIsWhenTheLastOneLiesBelowAHut) {
    Arena game;
    const auto enemy = game.Enter(1, 8);
    game.Hit(*enemy, ZombiePart::Head, enemy->TotalHP() * 10);
    game.Run(1);
    const auto hut = engine::SceneObject::Create("Hut");
    hut->SetLayer(engine::Index(DLayer::StaticObject));
    hut->SetPosition(enemy->Position());
    // The box is 5 wide each way and centred on the body, so it covers him from above and from the
    // sides.
    hut->Add<engine::BoxCollider>()->SetSize({5, 5, 5});
    // Lets the new collider reach the physics before the film looks for a free place; the same
    // goes for its removal below.
    game.Run(0.1f);
    // Called directly, so both attempts differ in the hut alone. That the second one succeeds
    // shows what held the first one back.
    FallFilm::Current()->Begin();
    EXPECT_FALSE(ViewFlight::IsAway());
    hut->Destroy();
    game.Run(0.1f);
    FallFilm::Current()->Begin();
    EXPECT_TRUE(ViewFlight::IsAway());
}

TEST(Film, WhomSomethingHidesIsSeenFromAnotherSide) {
    Arena game;
    const auto enemy = game.Enter(1, 8);
    game.Hit(*enemy, ZombiePart::Head, enemy->TotalHP() * 10);
    game.Run(2);
    // The film runs a second without hindrance first, which gives a viewpoint to compare with.
    FallFilm::Current()->Begin();
    game.Run(1);
    const Vec3 before = EyeOfView(), body = enemy->bodyPart->Position();
    const auto post = engine::SceneObject::Create("Post");
    post->SetLayer(engine::Index(DLayer::DynamicObject));
    // Halfway between eye and body, so the post is sure to stand in the line of sight.
    post->SetPosition(Lerp(before, body, 0.5f));
    post->Add<engine::BoxCollider>()->SetSize({0.5f, 4, 0.5f});
    game.Run(0.5f);
    const Vec3 eye = EyeOfView();
    EXPECT_GT(Distance(eye, before), 1);
    // The ray tests the post's layer only, so the ground and the body itself can't block it.
    EXPECT_FALSE(engine::Physics::Raycast(eye, body - eye, Distance(eye, body),
                                          engine::LayerMask::Of(DLayer::DynamicObject)));
}

TEST(Film, AKillCamGlidesBackToWhereTheLastOneLies) {
    Arena game({1}, "AK47");
    // Allows the kill cam for each row, and the flag below asks for it, so that the last shot is
    // certain to have one.
    for (auto* row : *ConfigManager::instance()->configXraySlowmotionMission()) row->CanActiveXray = 1;
    CameraSlowMotion::instance()->LastShot100 = true;
    Gameplay& battle = *Gameplay::instance();
    const auto enemy = game.Enter(1, 8);
    battle.totalZombie = battle.currentZombieDestroyed + 1;
    game.Hit(*enemy, ZombiePart::Head, enemy->TotalHP() * 10);
    // The first look is taken on the way out of the kill cam and the second after it has ended.
    // The same bound for both shows that the view doesn't go home to the player in between.
    game.RunUntil(
        [] { return LastShotAction::instance()->MyStateVal == LastShotAction::MyState::SmoothCameraOut; },
        "its way back", 10);
    EXPECT_LT(Distance(EyeOfView(), enemy->Position()), 7);
    game.RunUntil([] { return !CameraSlowMotion::IsRunning(); }, "its end", 5);
    game.Run(0.5f);
    EXPECT_LT(Distance(EyeOfView(), enemy->Position()), 7);
}

// Also when he has called his escort anew, which counts each of the old one once.
TEST(Film, TheTrollsWinComesWithHisRemoval) {
    constexpr float kRemoval = 8;
    GunBattle game{"mission11"};
    game.StartBattle(kTrollsMission);
    game.RunUntil([] { return Boss() && Boss()->isStartedAction; }, "the troll", 20);
    const auto troll = Boss();
    // He is healed again and again instead of being made immortal, as the fight lasts long enough
    // to kill him.
    const auto keepAlive = [&] { game.Player().SetCurHP(game.Player().maxHP()); };
    // The troll himself is one of the active ones, so more than 1 means that others are there as
    // well.
    const auto othersThere = [&] {
        return BossFrame::IsEscortLeft() && Gameplay::instance()->currZombieActive > 1;
    };
    // The escort is called anew twice, with time for it to arrive and to be cleared away. An old
    // one counted twice would bring the win too soon.
    for (int call = 0; call < 2; ++call) {
        game.RunUntil([&] { return keepAlive(), othersThere(); }, "his escort", 30);
        game.Run(4);
        Gameplay::instance()->TrollCallServant();
        game.Run(4);
    }
    keepAlive();
    troll->Dead(ZombiePart::BodyUpper, AnimSkill::None, AnimStrength::Normal);
    const float fell = engine::Time::Now();
    game.RunUntil(
        [&] {
            keepAlive();
            // Repeated while waiting, because members of the escort may start to act only after
            // the troll has fallen.
            for (const auto& enemy : ZombiePoolManager::Instance()->ZombiesActive())
                if (enemy->IsActing() && !enemy->isDead())
                    enemy->Dead(ZombiePart::BodyUpper, AnimSkill::None, AnimStrength::Normal);
            return Gameplay::instance()->showwingame;
        },
        "the win", 30);
    // The win may not come before his removal, even though nobody else is left alive.
    EXPECT_GT(engine::Time::Now() - fell, kRemoval);
    EXPECT_TRUE(ViewFlight::IsAway());
    LeaveResult(game);
}

// Else the battle would have no end: the view goes back to him, with his controls.
TEST(Film, WhoComesAfterTheBossHasFallenIsLeftToThePlayer) {
    GunBattle game{"mission11"};
    game.StartBattle(kRockysMission);
    game.RunUntil(
        [] {
            // More than 2 active means the boss and at least two others, so somebody is left when
            // he falls.
            return Boss() && BossFrame::IsEscortLeft() &&
                   ZombiePoolManager::Instance()->ZombiesActive().size() > 2;
        },
        "Rocky and his escort", 60);
    const auto rocky = Boss();
    rocky->Dead(ZombiePart::BodyUpper, AnimSkill::None, AnimStrength::Normal);
    game.Run(2);
    // He has fallen, but his escort lives, so the view has to be back with the player.
    EXPECT_FALSE(ViewFlight::IsAway());
    // The bot must be able to finish the rest, which it couldn't without the controls.
    EXPECT_TRUE(FightWithBot(game, [&] { game.Player().SetCurHP(game.Player().maxHP()); }).isWin);
    // The film still belongs to the boss, though others died after him.
    EXPECT_EQ(FallFilm::Current()->Fallen(), rocky->zombieConfig);
    LeaveResult(game);
}

// His win is on its way.
TEST(Film, NewEscortDoesNotBreakOffTheRippersFall) {
    GunBattle game{"mission11"};
    game.StartBattle(kRippersMission);
    // Works on a copy of the list, from which the boss and the dead are struck out, so the
    // battle's own list is untouched.
    const auto escort = [] {
        auto others = ZombiePoolManager::Instance()->ZombiesActive();
        std::erase_if(others, [](const auto& enemy) { return enemy == Boss() || enemy->isDead(); });
        return others;
    };
    game.RunUntil([&] { return Boss() && Boss()->isStartedAction && !escort().empty(); }, "his escort", 60);
    // Noted while one of them is alive, so that a new one of the same row can be made later.
    const int row = escort().front()->zombieID;
    const auto ripper = Boss();
    ripper->Dead(ZombiePart::BodyUpper, AnimSkill::None, AnimStrength::Normal);
    // Kills the escort at each look until the film begins, since more may come after the first
    // ones.
    const auto begins = [&] {
        for (const auto& enemy : escort())
            if (enemy != ripper) enemy->Dead(ZombiePart::BodyUpper, AnimSkill::None, AnimStrength::Normal);
        return FallFilm::IsRunning();
    };
    game.RunUntil(begins, "the film", 6);

    // He is made out of sight and then enters at the place where the ripper lies, which puts a
    // living enemy into the running film.
    const auto next =
        ZombiePoolManager::Instance()
            ->SpawnZombieType(
                ZombieModel{ConfigManager::instance()->configZombie()->GetZombieRecord(row)->zombieType}, row,
                Gameplay::ZOMBIE_HIDDEN_PLACE, true, 1, nullptr, 0)
            ->Get<ZombieBase>();
    next->StartAction(row, AppearanceType::Normal, ripper->Position(), 0, 180);
    game.RunUntil([&] { return BossFrame::IsEscortLeft(); }, "the new escort", 3);
    // Each look demands that the film still runs or the win is there. After a failure the wait
    // ends at once and doesn't repeat the message until its time is up.
    const auto hasWon = [] {
        EXPECT_TRUE(FallFilm::IsRunning() || Gameplay::instance()->showwingame);
        return Gameplay::instance()->showwingame || testing::Test::HasFailure();
    };
    game.RunUntil(hasWon, "the win", 10);
    LeaveResult(game);
}

// However he dies, he lies there until the result.
TEST(Film, ThePoisonedAndTheFrozenSurgeonAreSeenToFall) {
    GunBattle game{"mission11"};
    for (const bool isPoisoned : {true, false}) {
        SCOPED_TRACE(isPoisoned ? "poisoned" : "frozen");
        game.StartBattle(kSurgeonsMission);
        game.RunUntil([] { return Boss() && Boss()->isStartedAction && !Boss()->IsOutOfReach(); }, "him", 20);
        game.Run(8);
        game.Player().SetCurHP(game.Player().maxHP());
        const auto surgeon = Boss();
        (isPoisoned ? surgeon->deadByToxic : surgeon->isDeadByIceExplosion) = true;
        surgeon->Dead(ZombiePart::BodyUpper, AnimSkill::None, AnimStrength::Normal);
        // Eight looks over 4 seconds, because a body that vanished early might be missed by a
        // single look at the end.
        for (float left = 4; left > 0; left -= 0.5f) {
            game.Run(0.5f);
            EXPECT_FALSE(surgeon->isDespawned || surgeon->isDissolve);
        }
        game.RunUntil([] { return Gameplay::instance()->showwingame; }, "the win", 10);
        LeaveResult(game);
    }
}

// ORVALE_BUTCHERS=50 makes it long.
TEST(Film, TheButcherStaysDead) {
    // Without the variable there are three fights. Text that isn't a number gives 0, and then none
    // is fought.
    const char* const asked = std::getenv("ORVALE_BUTCHERS");
    GunBattle game{"mission11"};
    for (int fight = asked ? std::atoi(asked) : 3; fight > 0; --fight) {
        game.StartBattle(kButchersMission);
        game.RunUntil([] { return Boss() && Boss()->isStartedAction; }, "the butcher", 20);
        const auto butcher = Boss();
        // At any moment of what he does.
        game.Run(engine::Random::Range(4.0f, 20.0f));
        // The player is healed just before the butcher dies, so that his own death doesn't decide
        // the battle in the meantime.
        game.Player().SetCurHP(game.Player().maxHP());
        butcher->Dead(ZombiePart::BodyUpper, AnimSkill::None, AnimStrength::Normal);
        game.Run(3);
        // Looks again up to 20 times within 2 seconds, and stops when the body begins to dissolve.
        for (int look = 0; look < 20 && !butcher->isDissolve; ++look) {
            game.Run(0.1f);
            EXPECT_NEAR(butcher->Position().y, 0, 0.05f);
            EXPECT_EQ(butcher->GetCurrentState(), ZombieState::Dead);
            // A head below 1.3 means that he lies. The state alone would still say Dead if his
            // animation had brought him to his feet.
            EXPECT_LT(butcher->HeadPosition().y, 1.3f);
        }
        LeaveResult(game);
    }
}

}  // namespace
}  // namespace Orvale::test
