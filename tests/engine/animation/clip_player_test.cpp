#include "engine/animation/clip_player.h"

#include "engine/core/frame_loop.h"
#include "engine/data/files.h"
#include "engine/data/resources.h"
#include "engine/test/game.h"

using engine::Clip, engine::ClipPlayer, engine::Ref, engine::SceneObject, engine::WrapMode;

namespace {

class Counter : public engine::Component {
    DESCRIBED(Component)
public:
    void Count(int number) { sum += number; }
    int sum = 0;
};
DESCRIBE(Counter, Count)

class ClipPlayerTest : public testing::Test {
protected:
    ClipPlayerTest() {
        Write("Open", R"({"length": 0.5, "at": [0, 1], "turn": {"Wing": [[0, 0, 0], [0, 90, 0]]}})");
        Write("Tremble", R"({"length": 0.2, "loop": true, "turn": {"Wing": [[0, 40, 0]], "Knob": 30}})");
        Write("Blink",
              R"({"length": 1, "loop": true, "laps": 2, "at": [0, 0.5], "on": {"Lamp": [true, false]}})");
        Write("OpenSlowly", R"({"like": "Open", "length": 2})");
        Write("OpenOtherSide", R"({"mirrors": "OpenSlowly"})");
        engine::Resources::SetRoot(folder.Path());
        door = game.FromJson(R"({"ClipPlayer": {"clips": ["Door/Open", "Door/Tremble"]}, "Counter": {},
                                 "children": [{"name": "Wing", "at": [1, 0, 0], "children": [{"name": "Knob"}]}]})");
        player = door->Get<ClipPlayer>();
    }

    void Write(const std::string& name, std::string_view json) {
        engine::WriteFile(folder.Path() + "/Door/" + name + ".json", json);
    }
    float Angle() const { return door->Find("Wing")->LocalAngles().y; }

    engine::TemporaryFolder folder;
    engine::test::Game game;
    Ref<SceneObject> door;
    Ref<ClipPlayer> player;
};

}  // namespace

TEST_F(ClipPlayerTest, PlaysToTheEndAndStaysThere) {
    player->Play("Open");
    game.Run(0.25f);
    EXPECT_NEAR(Angle(), 45, 4);
    EXPECT_TRUE(player->IsPlaying("Open"));
    game.Run(0.3f);
    EXPECT_FALSE(player->IsPlaying());
    EXPECT_NEAR(Angle(), 90, 0.1f);

    player->Play("Nonsense");
    player->CrossFade("Tremble", 0.2f);  // from where the last clip left it
    game.Run(0.1f);
    EXPECT_NEAR(Angle(), 65, 5);
    game.Run(0.5f);
    EXPECT_NEAR(Angle(), 40, 0.1f);
    EXPECT_TRUE(player->IsPlaying());  // a loop
}

TEST_F(ClipPlayerTest, AMirrorImageIsAsLongAsItsOriginal) {
    EXPECT_EQ(engine::Assets::Load<Clip>("Door/OpenOtherSide")->Length(), 2);
}

TEST_F(ClipPlayerTest, ALapAlsoHoldsForWhatItShows) {
    const auto sign =
        game.FromJson(R"({"ClipPlayer": {"clips": ["Door/Blink"]}, "children": [{"name": "Lamp"}]})");
    sign->Get<ClipPlayer>()->Play("Blink");
    for (const bool isOn : {true, false, true, false, true}) {
        game.Run(0.125f);
        EXPECT_EQ(sign->Find("Lamp")->IsActiveSelf(), isOn);
        game.Run(0.125f);
    }
}

TEST_F(ClipPlayerTest, WaitsForTheOthersToEnd) {
    player->Play("Open");
    player->PlayAfterwards("Tremble");
    player->PlayAfterwards("Open");
    game.Run(0.4f);
    EXPECT_FALSE(player->IsPlaying("Tremble"));
    game.Run(0.2f);
    EXPECT_TRUE(player->IsPlaying("Tremble"));
    game.Run(1);
    EXPECT_FALSE(player->IsPlaying("Open"));  // a loop never ends
    player->Find("Tremble")->wrap = WrapMode::Once;
    game.Run(0.3f);
    EXPECT_TRUE(player->IsPlaying("Open"));
}

TEST_F(ClipPlayerTest, CallsEventsAddedAtRunTime) {
    const Ref<Clip> clip = player->Find("Open")->clip;
    clip->AddEvent({0, "Count", 1});
    clip->AddEvent({1, "Count", 10});
    player->Play("Open");
    game.Run(1);
    EXPECT_EQ(door->Get<Counter>()->sum, 11);

    player->SetWrap(WrapMode::Loop);
    player->SetSpeed(2);
    player->Play("Open");
    game.Run(0.65f);  // two and a half times
    EXPECT_EQ(door->Get<Counter>()->sum, 11 + 3 + 20);
}

TEST_F(ClipPlayerTest, TheLastEventIsCalledAlsoWhenAFrameEndsWithTheClip) {
    player->Find("Open")->clip->AddEvent({1, "Count", 1});
    player->Play("Open");
    for (int i = 0; i < 6; ++i) engine::FrameLoop::Step(0.125f);
    EXPECT_EQ(door->Get<Counter>()->sum, 1);
}

TEST_F(ClipPlayerTest, AClipCanStartAgainOutOfItself) {
    player->Play("Open");
    game.Run(0.4f);
    const float before = Angle();
    player->PlayAgain("Open", 0.2f);
    game.Frame();
    EXPECT_NEAR(Angle(), before, 12);
    game.Run(0.25f);
    EXPECT_LT(Angle(), before - 15);
    EXPECT_EQ(player->Tracks().size(), 2u);
}

TEST_F(ClipPlayerTest, AHigherLayerCoversTheLowerOnes) {
    player->Play("Tremble");
    player->Add(engine::Assets::Load<Clip>("Door/Open"), "Push").layer = 1;
    player->Find("Push")->wrap = WrapMode::Hold;
    player->Play("Push");
    game.Run(1);
    EXPECT_NEAR(Angle(), 90, 0.1f);
    EXPECT_NEAR(door->Find("Wing/Knob")->LocalAngles().x, 30, 0.1f);
    player->Blend("Push", 0, 0.1f);
    game.Run(0.2f);
    EXPECT_NEAR(Angle(), 40, 0.1f);
}

// The bones keep their places at rest for the next player, wherever this one left them.
TEST_F(ClipPlayerTest, AnotherPlayerBeginsFromTheSamePlaces) {
    player->Play("Open");
    game.Run(0.3f);
    player->DestroyNow();
    const Ref<ClipPlayer> next = door->Add<ClipPlayer>();
    next->Add(engine::Assets::Load<Clip>("Door/Open"));
    next->Play("Open");
    game.Run(1);
    EXPECT_NEAR(Angle(), 90, 0.1f);
}
