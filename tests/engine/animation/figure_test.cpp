/*
 * Poses and moves whole figures and then measures their bones. Some tests spawn prefabs, others
 * write small clips and controllers into a temporary folder and point the resource root there
 * before anything is loaded. Time passes through Frame and Run, while the tests that need an exact
 * moment set a track's time and call PoseNow instead.
 */
#include "engine/animation/animator.h"
#include "engine/animation/clip_player.h"
#include "engine/data/resources.h"
#include "engine/physics/collider.h"
#include "engine/physics/ragdoll.h"
#include "engine/scene/bones.h"
#include "engine/test/game.h"

using engine::Assets, engine::Clip, engine::ClipPlayer, engine::FindBone, engine::Vec3;

class Figures : public testing::Test {
protected:
    // Runs before each test, so a root that an earlier test left behind is replaced first.
    Figures() { engine::Resources::SetRoot(""); }
};

TEST_F(Figures, SkeletonsMirrorChainAndMeasure) {
    engine::test::Game game;
    const auto hound = game.Spawn("Prefab/Sample/Hound");
    const Vec3 left = FindBone(*hound, "ShinL")->Position();
    EXPECT_EQ(FindBone(*hound, "ShinR")->Position(), Vec3(-left.x, left.y, left.z));
    EXPECT_EQ(FindBone(*hound, "Tail3")->Parent()->Name(), "Tail2");
    EXPECT_EQ(FindBone(*hound, "Chest")->Get<engine::BoxCollider>()->Size(), Vec3(0.32f, 0.34f, 0.42f));
    EXPECT_GT(FindBone(*hound, "Chest")->Get<engine::RigidBody>()->Mass(),
              FindBone(*hound, "PawL")->Get<engine::RigidBody>()->Mass());
}

TEST_F(Figures, AFigureThatGoesLimpKeepsItsSpeed) {
    engine::test::Game game;
    const auto hound = game.Spawn("Prefab/Sample/Hound");
    for (int frame = 0; frame < 5; ++frame) {
        // Moved by hand 0.05 a frame, which at 60 frames a second is the speed of 3 expected
        // below. The body must take it over from the motion of its bone.
        hound->SetPosition(hound->Position() + Vec3(0, 0, 0.05f));
        game.Frame();
    }
    hound->Get<engine::Ragdoll>()->GoLimp();
    EXPECT_NEAR(FindBone(*hound, "Chest")->Get<engine::RigidBody>()->Velocity().z, 3, 0.01);
}

TEST_F(Figures, TheOtherLegAndTheNextLinkFollowLater) {
    engine::test::Game game;
    const auto hound = game.Spawn("Prefab/Sample/Hound");
    const auto player = hound->Add<ClipPlayer>();
    ClipPlayer::Track& trot = player->Add(Assets::Load<Clip>("Animation/Sample/Trot"));
    player->Play("Trot");
    // Poses the figure at a fraction of the clip without letting a frame pass, so two moments can
    // be compared exactly.
    const auto turnAt = [&](const char* bone, float progress) {
        trot.time = progress * trot.clip->Length();
        player->PoseNow();
        return FindBone(*hound, bone)->LocalTurn();
    };
    EXPECT_GT(Angle(turnAt("ArmL", 0.1f), turnAt("ArmR", 0.1f)), 20);
    // The right arm does at 0.6 what the left did at 0.1, half a lap earlier. The thigh on the
    // opposite side moves with the left arm, and Tail3 trails Tail2 by 0.15 of a lap.
    EXPECT_LT(Angle(turnAt("ArmL", 0.1f), turnAt("ArmR", 0.6f)), 1);
    EXPECT_LT(Angle(turnAt("ArmL", 0.1f), turnAt("ThighR", 0.1f)), 1);
    EXPECT_LT(Angle(turnAt("Tail2", 0.3f), turnAt("Tail3", 0.45f)), 1);
}

TEST_F(Figures, AWalksPaceComesFromItsTravel) {
    const engine::TemporaryFolder files;
    engine::WriteFile(files.Path() + "/A/Walk.json", R"({"length": 3, "loop": true, "travel": 0.5})");
    // Speed is 2, so two seconds must bring the walker to 4, although the clip has its own length
    // and travel.
    engine::WriteFile(files.Path() + "/A/Walker.json", R"({"parameters": {"floats": {"Speed": 2}},
        "layers": {"Body": {"states": {"Move": {"clip": "Walk", "paceBy": "Speed"}}}}})");
    engine::Resources::SetRoot(files.Path());
    {
        // The inner block ends the game before the root is set back and the folder is removed.
        engine::test::Game game;
        const auto walker = game.FromJson(R"({"Animator": {"controller": "A/Walker", "movesObject": true}})");
        game.Run(2);
        EXPECT_NEAR(walker->Position().z, 4, 0.1);
    }
    engine::Resources::SetRoot("");
}

TEST_F(Figures, ALoopGoesThroughItsKeysInEachLap) {
    const engine::TemporaryFolder files;
    // Three laps in 3 seconds make each lap one second long, and the key at 0.5 falls at 0.5, 1.5
    // and 2.5 seconds. The other foot is half a lap away, so it is at 0 whenever FootL is at 1.
    engine::WriteFile(files.Path() + "/Step.json", R"({"length": 3, "loop": true, "laps": 3, "at": [0, 0.5],
        "move": {"FootL": [0, 1]}, "otherSide": 0.5})");
    engine::Resources::SetRoot(files.Path());
    {
        engine::test::Game game;
        const auto figure = game.FromJson(R"({"children": [{"name": "FootL"}, {"name": "FootR"}]})");
        const auto player = figure->Add<ClipPlayer>();
        ClipPlayer::Track& track = player->Add(Assets::Load<Clip>("Step"));
        player->Play("Step");
        for (const float seconds : {0.5f, 1.5f, 2.5f}) {
            track.time = seconds;
            player->PoseNow();
            EXPECT_NEAR(figure->Find("FootL")->Position().y, 1, 0.01);
            EXPECT_NEAR(figure->Find("FootR")->Position().y, 0, 0.01);
        }
    }
    engine::Resources::SetRoot("");
}

TEST_F(Figures, HandsFindThePlacesOfTheGunThatIsOutAndFollowAStretchedReload) {
    engine::test::Game game;
    const auto hands = game.Spawn("Prefab/Hands/Hands");
    const auto rifle = engine::Template::Named("Prefab/Hands/Rifle");
    // An inactive gun comes first under the holder, so hands that took the first one found would
    // reach for the wrong places.
    rifle->Clone(hands->Find("Holder").Get())->SetActive(false);
    const auto gun = rifle->Clone(hands->Find("Holder").Get());
    // The stretch moves the gun's places, which shows whether the hand goes to where they really
    // are.
    gun->SetLocalScale({1, 1, 1.4f});
    const auto isAt = [&](const char* place) {
        return Distance(hands->Find("LeftArm")->Position(), gun->Find(place)->Position()) < 0.005f;
    };
    game.Frame();
    EXPECT_TRUE(isAt("ForeEnd"));

    const auto player = hands->Add<ClipPlayer>();
    player->Play(player->Add(Assets::Load<Clip>("Animation/Hands/Rifle/HandReload")->Stretched(5)).name);
    // 2.5 is the middle of the reload, with the hand at the magazine. The later 2.6 brings the
    // time to 5.1, just past the 5 given to Stretched, and the hand must be back.
    game.Run(2.5f);
    EXPECT_TRUE(isAt("Magazine"));
    const auto sleeve = hands->Find("LeftArm/LeftHand/Sleeve");
    EXPECT_LT(Angle(sleeve->Forward(), hands->Find("LeftElbow")->Position() - sleeve->Position()), 0.1f);
    game.Run(2.6f);
    EXPECT_TRUE(isAt("ForeEnd"));
}
