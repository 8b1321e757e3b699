#include "game/time_scale_manager.h"

#include "core/event_manager.h"
#include "engine/data/settings_store.h"
#include "engine/test/game.h"
#include "game/d_system.h"

using engine::SettingsStore;
using namespace Orvale;

namespace {

int announcements = 0;
void CountAnnouncement(const TimeScaleEvent&) { ++announcements; }

class TimeScaleManagerTest : public testing::Test {
protected:
    TimeScaleManagerTest() {
        announcements = 0;
        DSystem::Events().AddEventHandler<&CountAnnouncement>();
        game.Frame();
    }

    engine::test::Game game;
    const engine::Ref<DSystem> system = game.Add<DSystem>();
    const engine::Ref<TimeScaleManager> time = TimeScaleManager::instance();
};

}  // namespace

TEST_F(TimeScaleManagerTest, PausesScaledTimeOnly) {
    TimeScaleManager::SetTimeScale(0);
    game.Frame();
    EXPECT_EQ(TimeScaleManager::ScaleDeltaTime(), 0);
    EXPECT_GT(TimeScaleManager::UnScaleDeltaTime(), 0);
    TimeScaleManager::ResumeTimeScale();
    game.Frame();
    EXPECT_GT(TimeScaleManager::ScaleDeltaTime(), 0);
}

TEST_F(TimeScaleManagerTest, ThePauseWinsOverSlowMotionsWhichEndWithTheirOwners) {
    SlowMotion mild;
    mild.Set(0.5f);
    {
        SlowMotion strong;
        strong.Set(0.25f);
        TimeScaleManager::SetTimeScale(0);
        strong.Set(0.3f);
        EXPECT_EQ(TimeScaleManager::TimeScale(), 0);
        TimeScaleManager::ResumeTimeScale();
        EXPECT_EQ(TimeScaleManager::TimeScale(), 0.3f);
    }
    EXPECT_EQ(TimeScaleManager::TimeScale(), 0.5f);
    TimeScaleManager::SetTimeScale(0);
    mild.End();
    EXPECT_EQ(TimeScaleManager::TimeScale(), 0);
    TimeScaleManager::ResumeTimeScale();
    EXPECT_EQ(TimeScaleManager::TimeScale(), 1);
}

TEST_F(TimeScaleManagerTest, KeepsTheBattleSpeedButDoesNotApplyIt) {
    system->battleTimeScale = 0.5f;
    for (int i = 0; i < 2; ++i) time->NextBattleSpeedMode();
    EXPECT_EQ(TimeScaleManager::CurrentSpeedInBattle(), 2);
    EXPECT_EQ(SettingsStore::GetFloat("pref_currentSpeedInBattle"), 2);
    EXPECT_EQ(announcements, 2);
    EXPECT_EQ(TimeScaleManager::TimeScale(), 1);
    EXPECT_EQ(system->battleTimeScale, 1);
}

TEST_F(TimeScaleManagerTest, TogglesTheHomeSceneSpeed) {
    time->ToggleHomeSceneSpeedMode();
    EXPECT_EQ(TimeScaleManager::TimeScale(), 2);
    EXPECT_EQ(SettingsStore::GetFloat("pref_currentSpeedInHomeScene"), 2);
    EXPECT_FALSE(time->IsFasterModeOn());  // never unlocked
    time->ToggleHomeSceneSpeedMode();
    EXPECT_EQ(TimeScaleManager::TimeScale(), 1);
    EXPECT_EQ(announcements, 2);
    EXPECT_TRUE(time->HasShowHomeScenePopup());
}

TEST_F(TimeScaleManagerTest, HearsWhatTheRestOfTheGameAnnounces) {
    using Action = TimeScaleManager::EventAction;
    time->ToggleHomeSceneSpeedMode();
    const auto post = [](Action action, std::string data = {}) {
        DSystem::Events().HandleEvent(TimeScaleEvent{.EventAct = action, .Data = std::move(data)});
    };
    post(Action::ActiveInBattle, "True");
    EXPECT_TRUE(TimeScaleManager::ShowBtnChangeSpeedInBattle());
    post(Action::ActiveInBattle, "False");
    EXPECT_FALSE(TimeScaleManager::ShowBtnChangeSpeedInBattle());
    EXPECT_EQ(TimeScaleManager::CurrentSpeedInHomeScene(), 2);
    post(Action::Init);
    EXPECT_EQ(TimeScaleManager::CurrentSpeedInHomeScene(), 1);
}

TEST_F(TimeScaleManagerTest, OffersSpeedsInMainAndTowerBattles) {
    for (const auto& [type, supported] : {std::pair(MissionType::Normal, true),
                                          {MissionType::Extreme, true},
                                          {MissionType::Endless, false}}) {
        system->SetMissiontype(type);
        EXPECT_EQ(time->IsSupportModeBattle(), supported) << engine::ToText(type);
    }
}
