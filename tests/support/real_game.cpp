#include "tests/support/real_game.h"

#include "engine/core/per_run.h"
#include "engine/data/settings_store.h"
#include "engine/data/user_files.h"
#include "engine/data/wall_clock.h"
#include "engine/host/application.h"
#include "engine/host/profile.h"
#include "engine/host/script.h"
#include "engine/input/input.h"
#include "engine/services/store.h"
#include "engine/text/format.h"
#include "engine/text/text.h"
#include "engine/ui/canvas.h"
#include "game/d_system.h"
#include "game/user_data.h"
#include "loading/loading_manager.h"
#include "loading/transition_manager.h"
#include "ui/screens/map/control_map_helper.h"

namespace Orvale::test {

namespace {

using engine::SettingsStore;

constexpr int kSpareOffer = 2;  // the map offers missions in the slots 0 to 2; StartBattle replaces the last
// The name under which a Store contains the purchases. No entry of the settings store has this name.
constexpr const char* kOrders = "(orders of the test store)";
engine::PerRun<std::vector<RealGame::Store>> flushedStores;

RealGame::Store WithOrders(RealGame::Store store) {
    store[kOrders] = engine::UserFiles::Read(engine::Store::kTestOrders).value_or("[]");
    return store;
}
void NoteFlush() { flushedStores->push_back(WithOrders(SettingsStore::Entries())); }
void NoteOrders() { flushedStores->push_back(WithOrders(flushedStores->back())); }

std::string ReadTour(const std::string& name) {
    const auto text = engine::ReadFile("tours/" + name + ".txt");
    if (!text) throw engine::Error("there is no tour " + name);
    return *text;
}

bool IsIn(GameState state) {
    const DSystem& system = *DSystem::instance();
    return system.gameCurState == state && system.gameNextState == state &&
           !LoadingManager::instance()->CurrentLoading();
}

}  // namespace

RealGame::RealGame(const std::string& profile, std::string_view entries, std::uint64_t seed) : Game(seed) {
    engine::WallClock::Set(engine::DateTime(2025, 3, 5, 12, 0, 0, engine::TimeKind::Local));
    engine::ApplyProfile(profile);
    SettingsStore::SetEntries(engine::Value::ParseJson(entries));
    Boot();
}

void RealGame::Boot() {
    SettingsStore::Flush();
    NoteFlush();
    SettingsStore::WatchFlushes(NoteFlush);
    engine::Store::Current().kept.Add(NoteOrders);  // called when the purchases have been written to the disk
    engine::Application::pretendedLanguage = "en_US";
    engine::Application::pretendedReachability = true;
    engine::Scenes::Load(0);  // the first scene, Boot
}

// ---- Getting somewhere

void RealGame::RunUntil(const std::function<bool()>& isReached, std::string_view what, float seconds) {
    const double end = engine::Time::ExactUnscaledNow() + seconds;
    while (!isReached()) {
        if (engine::Time::ExactUnscaledNow() > end)
            throw engine::Error(engine::Format("waited {0} s for {1}; {2}", seconds, what, Whereabouts()));
        Frame();
    }
}

std::string RealGame::Whereabouts() {
    if (!DSystem::instance()) return "the game has not begun";
    std::vector<std::string> canvases;
    for (const auto& canvas : engine::FindAll<engine::Canvas>())
        // A canvas within the last one is a part of the same screen.
        if (canvases.empty() || !canvas->Object().Path().starts_with(canvases.back() + "/"))
            canvases.push_back(canvas->Object().Path());
    return engine::Format("the game is in {0}, battle {1}, load step {2}, and shows {3}",
                          engine::ToText(DSystem::instance()->gameCurState),
                          DSystem::instance()->curBattleIDSelect, LoadingManager::instance()->step,
                          engine::Join(canvases, ", "));
}

void RealGame::TouchLoad() {
    if (TransitionManager::instance()->BtnPlay->IsActive()) TransitionManager::instance()->OnBtnPlayClick();
    if (LoadingManager::instance()->IsWaitingForTouch()) LoadingManager::instance()->OnTouchToPlay();
}

void RealGame::GoToMap() {
    RunUntil([] { return bool(DSystem::instance()); }, "the first scene");
    const auto isThere = [this] {
        TouchLoad();
        return IsIn(GameState::GAME_STATE_MAP) && !TransitionManager::instance()->IsBusy() &&
               !engine::Input::IsBlocked();
    };
    RunUntil(isThere, "the map");
}

void RealGame::StartBattle(int mission) {
    GoToMap();
    DSystem& system = *DSystem::instance();
    if (system.userData->GetDicByBattleId(mission).battleInfoID != mission)
        system.userData->DicMission()[kSpareOffer] = MisssionInfo(mission);
    for (auto& [slot, offer] : system.userData->DicMission())
        offer.RecheckID();  // the place on the map, which a test may have changed
    system.SetMissiontype(MissionType::Normal);
    system.curBattleIDSelect = mission;
    ControlMapHelper::ShowBattleNotification();
    WaitForBattle();
}

void RealGame::WaitForBattle() {
    const auto isThere = [this] {
        TouchLoad();
        return IsIn(GameState::GAME_STATE_ACTION_PHRASE) && DSystem::instance()->isGameStarted;
    };
    RunUntil(isThere, "the battle");
}

void RealGame::TapAgain() {
    engine::Input::Press(/*finger=*/0, *engine::Input::LastPointerPosition());
    Frame();
    engine::Input::Release(/*finger=*/0);
    for (int i = 0; i < 2; ++i) Frame();
}

// ---- Tours

std::string RealGame::ProfileOfTour(const std::string& name) {
    const auto profile = engine::Script(ReadTour(name), name).Profile();
    if (!profile) throw engine::Error("the tour " + name + " does not begin with a profile");
    return *profile;
}

// A "#" makes comments of the lines that take screenshots.
void RealGame::PlayTour(const std::string& name) { Play(engine::Replace(ReadTour(name), "\nshot ", "\n# ")); }

// ---- Restarts

RealGame::Store RealGame::StoreIfClosed() {
    engine::Application::Ending->Raise();  // the event's handlers save the game
    return WithOrders(SettingsStore::Entries());
}

void RealGame::Restart() {
    StoreIfClosed();
    BeginNextRun();
    Boot();
}

void RealGame::RestartFrom(Store store) {
    BeginNextRun();
    if (const engine::Value* orders = store.Find(kOrders))
        engine::UserFiles::Write(engine::Store::kTestOrders, orders->AsText());
    std::erase_if(store.AsObject(), [](const auto& entry) { return entry.first == kOrders; });
    SettingsStore::DeleteAll();
    SettingsStore::SetEntries(store);
    Boot();
}

std::vector<RealGame::Store> RealGame::Flushes() const { return *flushedStores; }

void RealGame::ForgetFlushes() { *flushedStores = std::vector{flushedStores->back()}; }

std::vector<RealGame::Store> RealGame::FlushesDuring(const std::function<void()>& action) const {
    const std::ptrdiff_t before = std::ssize(*flushedStores);
    action();
    // The state before the action is the first one.
    return {flushedStores->begin() + before - 1, flushedStores->end()};
}

}  // namespace Orvale::test
