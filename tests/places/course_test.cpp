// What happens in a place besides the fight: opening scenes, walks and portals.
#include "battle/cut_scenes/cut_scene_manager.h"
#include "battle/cut_scenes/cut_scene_ui_event.h"
#include "battle/cut_scenes/zombie_cutscene.h"
#include "battle/gameplay.h"
#include "battle/portals/portal.h"
#include "battle/portals/portal_in.h"
#include "battle/portals/portal_out.h"
#include "battle/portals/teleport_blocker.h"
#include "battle/props/obj_door.h"
#include "config/tables/battles/config_player_moving.h"
#include "core/event_manager.h"
#include "effects/timeline_info.h"
#include "engine/audio/sound_source.h"
#include "engine/core/time.h"
#include "engine/physics/collider.h"
#include "engine/render/camera.h"
#include "game/events/battle_events.h"
#include "game/user_data.h"
#include "tests/places/place_battle.h"
#include "tests/support/arena.h"
#include "tests/support/battles.h"
#include "ui/screens/hud/main_ui_event.h"

namespace {

using namespace Orvale;
using namespace Orvale::test;
using engine::Vec3;

class Opening : public testing::TestWithParam<std::tuple<Place, bool>> {};

TEST_P(Opening, LeadsIntoTheFirstWaveOnceInARun) {
    const auto [place, skips] = GetParam();
    PlaceBattle game(place);
    game.Send(1, 0);
    game.StartBattle(game.kMission);
    game.RunUntil(CutSceneManager::isPlayingCutScene, "the opening scene", 5);
    if (skips) game.Play("tap Skipbtn");
    game.RunUntil([] { return !CutSceneManager::isPlayingCutScene(); }, "its end", skips ? 1 : 8);
    CutSceneManager::instance()->CutSceneDone();

    game.FirstEnemy();
    EXPECT_EQ(Gameplay::instance()->GetCurrentWave(), 0);
    EXPECT_FALSE(engine::FindFirst<CutSceneUIEvent>());
    EXPECT_TRUE(game.Player().mainCamera->IsEnabled());
    EXPECT_LT(Distance(game.Player().mainCamera->Position(), Vec3{0, 1.7f, 0}), 0.2f);
    GiveUp(game);

    game.StartBattle(game.kMission);
    EXPECT_FALSE(CutSceneManager::isPlayingCutScene());
}

TEST_P(Opening, GunsThatActByThemselvesBeginAtItsEnd) {
    const auto hums = [] { return GunBattle::Gun().Find<engine::SoundSource>("LoopSound")->IsPlaying(); };
    const auto sparks = [] { return GunBattle::Gun().IsBrokenThorActive(); };
    const auto [place, skips] = GetParam();
    for (const auto& [gun, acts] :
         {std::pair<const char*, bool (*)()>{"Blaster", hums}, {"BrokenThor", sparks}}) {
        SCOPED_TRACE(gun);
        PlaceBattle game(place);
        game.Equip(0, gun);
        game.StartBattle(game.kMission);
        game.Run(2);
        ASSERT_TRUE(CutSceneManager::isPlayingCutScene());
        EXPECT_FALSE(acts());
        if (skips) game.Play("tap Skipbtn");
        game.RunUntil([] { return !CutSceneManager::isPlayingCutScene(); }, "its end", 8);
        game.Run(2);
        EXPECT_TRUE(acts());
    }
}

TEST(OpeningScene, BeginsNoFightWhoseBattleIsLeft) {
    PlaceBattle game(kRailRoad);
    game.StartBattle(game.kMission);
    game.RunUntil(CutSceneManager::isPlayingCutScene, "the opening scene", 5);
    const auto film = engine::FindFirst<TimelineInfo>();
    game.RunUntil([&] { return film->currTime > film->maxLength - 0.5f; }, "its last moments", 8);
    game.Play("back\ntap GiveUp\ntap Yes");
    game.GoToMap();
    EXPECT_FALSE(CutSceneManager::isPlayingCutScene());
}

// Its HUD and the film's frame go as soon as the map loads: who still moved would ask for them.
TEST(AbandonedBattle, StandsStillUntilItsSceneHasGone) {
    PlaceBattle game(kHarbour);
    for (const bool isInFilm : {true, false}) {
        game.Send(1, 0);
        game.StartBattle(game.kMission);
        if (isInFilm) game.RunUntil(CutSceneManager::isPlayingCutScene, "the opening scene", 5);
        game.Run(1);
        game.Play("back\ntap GiveUp\ntap Yes");
        int frames = 0;
        const auto isGone = [&] {
            if (Gameplay::IsInstanceValid() && !MainUIEvent::Current()) {
                ++frames;
                EXPECT_EQ(engine::Time::Delta(), 0);
            }
            return !Gameplay::IsInstanceValid();
        };
        game.RunUntil(isGone, "the scene's end");
        EXPECT_GT(frames, 10);
        game.GoToMap();
        EXPECT_EQ(engine::Time::Scale(), 1);
    }
}

INSTANTIATE_TEST_SUITE_P(All, Opening,
                         testing::Combine(testing::Values(kHarbour, kRailRoad), testing::Bool()));

// A scenario of the test's own, in a place that has none.
class Scenario : public testing::Test {
protected:
    // Up to its first frame.
    void Start(const std::string& manager, const std::string& children = {}) {
        game.Send(1, 0);
        CutSceneManager::demo() = true;
        game.StartBattle(game.kMission);
        CutSceneManager::demo() = false;
        Gameplay::instance()->currWaveBattle = -1;  // as the load has left it
        CutSceneManager::instance()->DestroyNow();
        top = game.FromJson(
            R"({"CutSceneV1": {}, "CutSceneManager": {"cutScene": ".", )" + manager +
            R"(}, "children": [{"name": "Here"}, {"name": "Aside", "turn": [0, 90, 0]}, {"name": "Ahead", "at": [0, 0, 3]})" +
            children + "]}");
        CutSceneManager::instance()->ForcePlayCutScene();
    }
    float SecondsToItsEnd() {
        const float start = engine::Time::Now();
        game.RunUntil([] { return !CutSceneManager::isPlayingCutScene(); }, "its end", 20);
        return engine::Time::Now() - start;
    }

    PlaceBattle game{kCity};
    engine::Ref<engine::SceneObject> top;
};

struct Shot {
    const char* components;
    float seconds;
};

class Shots : public Scenario, public testing::WithParamInterface<Shot> {};

TEST_P(Shots, LastAsLongAsTheySayAndGiveTheViewBack) {
    Start(R"("Scenarios": ["Item"])",
          std::string(R"(, {"name": "Item", "CutSceneItem": {"Elements": [null, "."]}, )") +
              GetParam().components + "}");
    EXPECT_NEAR(SecondsToItsEnd(), GetParam().seconds, 0.15f);
    game.Frame();
    EXPECT_LT(Distance(game.Player().mainCamera->Position(), Vec3{0, 1.7f, 0}), 0.2f);
    EXPECT_LT(Angle(game.Player().mainCamera->Object().Forward(), Vec3::Forward()), 3);
    game.FirstEnemy();
}

INSTANTIATE_TEST_SUITE_P(
    All, Shots,
    testing::Values(
        Shot{R"("CutSceneElemSimple": {"From": "../Here", "To": "../Here", "EndSceneDelay": 0.5})", 0.5f},
        Shot{R"("CutSceneElemSimple": {"From": "../Here", "To": "../Aside", "RotateDelay": 1})", 4},
        Shot{
            R"("CutSceneElemSimple": {"From": "../Aside", "To": "../Ahead", "RotSpeed": 90, "EndSceneDelay": 1})",
            4},
        Shot{R"("CutSceneElemRouteAnim": {"Anim": "bundles/Teleport/Release", "EndSceneDelay": 1})", 2.5f},
        Shot{R"("CutSceneElemRoute": {"Route": ".", "Speed": 10}, "DRoute": {},
            "children": [{"name": "0"}, {"name": "1", "at": [0, 0, 10]}, {"name": "2", "at": [0, 0, 20]}])",
             2}));

TEST_F(Scenario, WithoutOneTheFightBegins) {
    Start(R"("Scenarios": [])");
    EXPECT_FALSE(CutSceneManager::isPlayingCutScene());
    game.FirstEnemy();
}

TEST_F(Scenario, AnEmptyOneEnds) {
    Start(R"("Scenarios": ["Item"])", R"(, {"name": "Item", "CutSceneItem": {}})");
    EXPECT_LT(SecondsToItsEnd(), 0.1f);
}

TEST_F(Scenario, PropsArePutBackAndActorsGoOneByOne) {
    Start(
        R"("Scenarios": ["Item"], "ZombieActions": ["Actor", null, "Actor"], "ObjectAction": ["Kept", "Undone"])",
        R"(,
        {"name": "Item", "CutSceneItem": {"Elements": ["."]}, "CutSceneElemSimple": {"From": ".", "To": ".", "EndSceneDelay": 2}},
        {"name": "Actor", "CutSceneAction": {"ZombieCutscene": ["Prefab/Street/Cook"]}},
        {"name": "Kept", "CutSceneObjActionRotate": {"Obj": "../Here", "to": [0, 40, 0], "isStoreOriginal": false}},
        {"name": "Undone", "CutSceneObjActionRotate": {"Obj": "../Aside", "StartTime": 0.5}})");
    game.Run(1.9f);
    EXPECT_NEAR(top->Find("Aside")->Angles().y, 0, 0.1f);
    EXPECT_GT(engine::FindFirst<CutSceneUIEvent>()->Find<engine::Image>("Transparent")->Colour().a, 0.6f);
    SecondsToItsEnd();
    EXPECT_NEAR(top->Find("Here")->Angles().y, 40, 0.1f);
    EXPECT_NEAR(top->Find("Aside")->Angles().y, 90, 0.1f);
    EXPECT_FALSE(engine::FindFirst<ZombieCutscene>());
    for (const std::size_t left : {1, 0}) {
        game.Run(0.3f);
        EXPECT_EQ(engine::FindAll<ZombieCutscene>(true).size(), left);
    }
}

TEST(Timeline, ItsSoundsAreHeardWhileTheMusicIsOn) {
    RealGame game;
    game.GoToMap();
    for (const bool isMusicOn : {true, false}) {
        DSystem::instance()->userData->SetIsEnableSoundBG(isMusicOn);
        const auto scene = game.FromJson(R"({"ZUR_CutSceneCreator": {}, "children": [{"SoundSource": {}}]})");
        EXPECT_EQ(scene->GetBelow<engine::SoundSource>()->IsMuted(), !isMusicOn);
    }
}

TEST(Walks, AMissingPointIsSkippedAndTheGateOpensOnTheWayToTheNext) {
    PlaceBattle game(kCity);
    game.Row().PlayerPos = 2;
    game.Begin();
    PlayerMovingRecord nowhere{.PlayerPos = 77, .Speed = 2},
        on{.PlayerPos = 0, .Speed = 2, .rotateSpeed = 4, .isMoveForward = true};
    game.ExpectError("no way to stand point 77");
    game.Player().MoveToNewPosition({&nowhere, &on});
    game.RunUntil([&] { return game.Player().isMoving; }, "the walk", 1);
    game.RunUntil([&] { return !game.Player().isMoving; }, "its end", 6);

    EXPECT_LT(Distance(game.Player().Position(), Vec3{0, 1.7f, 0}), 0.2f);
    EXPECT_FALSE(engine::FindFirst<ObjDoor>()->Get<engine::Collider>()->IsEnabled());
    GiveUp(game);
}

class Portals : public testing::Test {
protected:
    Portals() {
        constexpr int kMachinist = 7;
        game.Row().gift = "teleport:Lane";
        game.Send(kMachinist, 0);
        game.Begin();
        enemy = game.FirstEnemy();
        game.RunUntil([&] { return TeleportBlocker::IsProtectedZb(*enemy); }, "the bite", 20);
    }

    PlaceBattle game{kCity};
    engine::Ref<ZombieBase> enemy;
};

TEST_F(Portals, HideAWalkerFromHarmAndLetHimOutNearer) {
    Arena::Hit(*enemy, ZombiePart::Head, 1e9);
    game.RunUntil([&] { return !TeleportBlocker::IsProtectedZb(*enemy); }, "the release", 10);
    EXPECT_FALSE(enemy->isDead());
    EXPECT_LT(Distance(enemy->Position(), engine::FindFirst<PortalOut>()->Position()), 1.5f);
    game.RunUntil([&] { return game.IsAtPlayer(*enemy); }, "him to walk on", 20);
}

TEST_F(Portals, ForgetOneWhoGoesBackToThePool) {
    enemy->DoDespawn();
    EXPECT_EQ(engine::FindFirst<Portal>()->hidenZombie.Count(), 0);
}

TEST_F(Portals, ForgetOneWhoDiesInside) {
    enemy->DeadImmediately();
    EXPECT_EQ(engine::FindFirst<Portal>()->hidenZombie.Count(), 0);
    EXPECT_TRUE(engine::FindFirst<PortalIn>()->GetHidenZb().empty());
}

TEST_F(Portals, KeepWhoIsInsideAtTheBattlesEnd) {
    DSystem::Events().HandleEvent(OnBattleEndEvent{});
    game.Run(15);
    EXPECT_EQ(engine::FindFirst<Portal>()->state, PortalState::None);
    EXPECT_GT(enemy->Position().x, 900);
}

TEST(PortalSets, OnlyThoseThatAreNamedAreUsed) {
    engine::test::Game game;
    const auto set = game.Spawn<TeleportBlocker>("bundles/Teleport/Teleport_Lane");
    game.ExpectError("not the number of a portal");
    set->Init({"teleport", "Lane", "first", "9"});
    EXPECT_FALSE(engine::FindFirst<Portal>());
    set->Init({"teleport", "Lane", "0", "9"});
    ASSERT_EQ(set->activePortal.size(), 1u);

    game.Play("set Portal.BiteTime 10\ncall Portal.InitTestData\ncall TeleportBlocker.ActivePortal");
    using enum PortalState;
    for (const auto& [seconds, state] :
         {std::pair{0.9f, Begin}, {10.0f, Bite}, {0.5f, Begin}, {1.0f, Bite}}) {
        game.Run(seconds);
        EXPECT_EQ(set->activePortal[0]->state, state);
    }
}

TEST_F(Portals, LetThoseWhoFellGetUpTwoSecondsAfterARelease) {
    Portal& portal = *engine::FindFirst<Portal>();
    portal.ragdollZb = {enemy, nullptr};
    portal.ReleaseZb();
    int frames = 0;
    for (; !portal.ragdollZb.empty() && frames < 200; ++frames) {
        game.Frame();
        portal.CheckRemoveRagdoll();
    }
    EXPECT_NEAR(frames, 120, 2);
    game.RunUntil([&] { return game.IsAtPlayer(*enemy); }, "him to walk on", 20);
}

}  // namespace
