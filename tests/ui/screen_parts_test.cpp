/*
 * Checks components that block input, mix colours, limit label sizes, count down the day and play
 * sounds. Most tests build a small screen from JSON, let frames pass and read what the components
 * have written to their widgets. The player's data comes from the DSystem that the fixture adds,
 * and tests change it to steer the blocker and the sounds. Data that a component reads, such as
 * the text table and the clock, is set before the frame that shows the result.
 */
#include "config/config_manager.h"
#include "config/tables/screens/config_resource_string.h"
#include "effects/sound_manager.h"
#include "engine/data/wall_clock.h"
#include "engine/test/game.h"
#include "engine/ui/widgets.h"
#include "game/d_system.h"
#include "game/server_config_manager.h"
#include "game/user_data.h"
#include "ui/parts/block_ray_cast.h"
#include "unused/effects/sound_trigger.h"

using engine::Ref, engine::SceneObject;
using Orvale::BlockRayCast, Orvale::DSystem;

namespace {

class ScreenParts : public testing::Test {
protected:
    // The clock set in TheDayRunsOut does not belong to the game object, so it has to be handed
    // back to the system here or later tests would see the set time.
    ~ScreenParts() override { engine::WallClock::FollowSystem(); }
    engine::test::Game game;
    // Must stay declared after game: members are initialised in the order of their declaration,
    // and this initialiser calls game.Add.
    DataNetworkTransfer::UserData& user = *game.Add<DSystem>()->userData;
};

TEST_F(ScreenParts, ABlockIsNeverCutShort) {
    // With no mission won the blocker ignores Block, as the next test shows.
    user.HighestMissionWonId() = 1;
    const Ref<BlockRayCast> blocker = game.Add<BlockRayCast>();
    game.Run(2);
    EXPECT_FALSE(blocker->IsActive());
    blocker->Block(2);
    game.Run(0.5f);
    // Called at 0.5 s, this block would end at 1.5 s, but the first one lasts until 2 s, so the
    // blocker is still active at 1.8 s. Block(3) then moves the end to 4.8 s, between the checks
    // at 4.7 s and 4.9 s.
    blocker->Block(1);
    game.Run(1.3f);
    EXPECT_TRUE(blocker->IsActive());
    blocker->Block(3);
    game.Run(2.9f);
    EXPECT_TRUE(blocker->IsActive());
    game.Run(0.2f);
    EXPECT_FALSE(blocker->IsActive());
}

TEST_F(ScreenParts, TheFirstBattleIsNeverBlocked) {
    const Ref<BlockRayCast> blocker = game.Add<BlockRayCast>();
    game.Run(2);
    blocker->Block(5);
    EXPECT_FALSE(blocker->IsActive());
}

TEST_F(ScreenParts, ColoursAreMixedByWeight) {
    // The source of weight 9 has no graphic and must not count. White and black at weight 1 give
    // (1 + 0) / 2 = 0.5.
    const Ref<SceneObject> screen = game.FromJson(R"({"Canvas": {}, "children": [
        {"name": "Mixed", "Image": {}, "ColorConstraint": {"targetGraphic": ".", "sources": [
            {"graphic": "../White", "weight": 1}, {"weight": 9}, {"graphic": "../Black", "weight": 1}]}},
        {"name": "White", "Image": {"colour": "#FFFFFF"}}, {"name": "Black", "Image": {"colour": "#000000"}},
        {"name": "Copy", "Image": {}, "ImgCopy": {"targetImg": "../Mixed"}}]})");
    game.Frame();
    EXPECT_EQ(screen->Find<engine::Image>("Mixed")->Colour(), engine::Colour(0.5f, 0.5f, 0.5f, 1));
    EXPECT_EQ(screen->Find<engine::Image>("Copy")->Colour(), engine::Colour(0.5f, 0.5f, 0.5f, 1));
}

TEST_F(ScreenParts, LabelsGrowUpToALimit) {
    const Ref<SceneObject> screen = game.FromJson(R"({"Canvas": {}, "children": [
        {"name": "Text", "Label": {"text": "Hi", "size": 40}, "ContentSizeFilterLimit": {"maxSize": [300, 150]}}]})");
    const auto label = screen->Find<engine::Label>("Text");
    game.Frame();
    const float small = label->Box().Width();
    EXPECT_LT(small, 100);
    EXPECT_TRUE(label->Box().HasContentSize(0));
    label->SetText("A text that is longer than its limit");
    game.Frame();
    EXPECT_EQ(label->Box().Width(), 300);
    EXPECT_GT(label->Box().Height(), 80);  // in two lines
    label->SetText(
        "A text that is so much longer than its limit that it has no room whatever one may try to do");
    game.Frame();
    EXPECT_EQ(label->Box().Size(), engine::Vec2(300, 150));
    // Reaching the limit must not leave a fixed size behind: the short text gets its first width
    // back.
    label->SetText("Hi");
    game.Frame();
    EXPECT_EQ(label->Box().Width(), small);
}

TEST_F(ScreenParts, TheDayRunsOut) {
    Orvale::ConfigManager::instance()->ConfigResourceString.NewTable().LoadFromString(
        "id\tVal\n102111\t{0}h {1}m left\n");
    // From 22:59:30 to midnight it is 1 h 0 min 30 s, and the seconds are dropped from the text.
    engine::WallClock::Set({2024, 5, 31, 22, 59, 30, engine::TimeKind::Local});
    const Ref<SceneObject> screen = game.FromJson(R"({"Canvas": {}, "children": [
        {"name": "Device", "Label": {}, "EndDayCountdown": {"txtCountdown": "."}},
        {"name": "Server", "Label": {}, "EndDayCountdown": {"txtCountdown": ".", "useServerTime": true}}]})");
    game.Frame();
    EXPECT_EQ(screen->Find<engine::Label>("Device")->Text(), "1h 0m left");
    // Until HaveServerTime is set, the countdown by server time shows dashes instead of falling
    // back on the device's clock.
    EXPECT_EQ(screen->Find<engine::Label>("Server")->Text(), "-- : -- : --");
    Orvale::ServerConfigManager::instance()->HaveServerTime = true;
    game.Frame();
    EXPECT_NE(screen->Find<engine::Label>("Server")->Text(), "-- : -- : --");
}

TEST_F(ScreenParts, SoundsFollowThePlayersSwitch) {
    const auto trigger =
        game.FromJson(R"({"SoundTrigger": {"effectID": "ClickNormal"}})")->Get<Orvale::SoundTrigger>();
    const auto playing = [] {
        int count = 0;
        for (const auto& source : engine::FindAll<engine::SoundSource>()) count += source->IsPlaying();
        return count;
    };
    for (int i = 0; i < 7; ++i) trigger->PlaySound();
    EXPECT_EQ(playing(), 5);  // of one sound at once
    user.SetIsEnableSoundEffect(false);
    // PlayAudio2D returns 0 when it starts nothing, whether the switch is off or the clip is
    // missing, and a positive number otherwise.
    EXPECT_EQ(Orvale::SoundManager::instance()->PlayAudio2D("Sound/Ui/Tap"), 0);
    user.SetIsEnableSoundEffect(true);
    EXPECT_GT(Orvale::SoundManager::instance()->PlayAudio2D("Sound/Ui/Tap"), 0);
    EXPECT_EQ(Orvale::SoundManager::instance()->PlayAudio2D("Sound/Missing"), 0);

    const auto hum =
        game.FromJson(R"({"SoundSource": {"clip": "Sound/Ui/Tap", "loop": true}, "SoundFxController": {}})");
    // The last value shows that a looping source is enabled again after it was switched off.
    for (const bool isOn : {true, false, true}) {
        user.SetIsEnableSoundEffect(isOn);
        game.Frame();
        EXPECT_EQ(hum->Get<engine::SoundSource>()->IsEnabled(), isOn);
    }
}

TEST_F(ScreenParts, LargeTextsAreShownSmaller) {
    const Ref<SceneObject> screen = game.FromJson(R"({"Canvas": {}, "children": [
        {"name": "Text", "Box": {"size": [200, 50]}, "Label": {"text": "Hi"}, "ClarifyText": {}}]})");
    game.Frame();
    // The box is doubled and then scaled by 0.32, so its 400 by 100 units are drawn as 128 by 32.
    EXPECT_EQ(screen->Find<engine::Box>("Text")->Size(), engine::Vec2(400, 100));
    EXPECT_EQ(screen->Find("Text")->LocalScale(), engine::Vec3(0.32f, 0.32f, 1));
}

}  // namespace
