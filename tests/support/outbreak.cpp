#include "tests/support/outbreak.h"

#include "engine/core/enum_info.h"
#include "engine/data/wall_clock.h"
#include "game/d_system.h"
#include "game/user_data.h"
#include "liveops/real_time_controller.h"
#include "meta/boxes/owed_prizes.h"
#include "player/player_controller.h"
#include "tests/support/battles.h"
#include "ui/screens/wrappers/popups.h"
#include "zombies/pool/zombie_pool_manager.h"

namespace Orvale::test {

using State = EventShortTimeController::MyState;

std::string OutbreakForm(int form, std::string_view entries) {
    constexpr int kSecondsBetween = 3 * 86'400;
    engine::Value store = engine::Value::ParseJson(entries);
    // The game adds this number of seconds to the time that events use.
    if (form > 1) store[RealTimeController::PREF_CHEATTIME] = std::to_string((form - 1) * kSecondsBetween);
    return store.ToJson();
}

void WaitForOutbreak(RealGame& game, State state) {
    game.RunUntil([&] { return EventShortTimeController::Instance->CurMyState == state; },
                  "the event in state " + std::string(engine::ToText(state)));
}

void EnterOutbreak(RealGame& game) {
    WaitForOutbreak(game, State::InNormalSpaceEvent);
    // "17" is the place of the event's icon on the map's screen.
    game.Play("wait 0.5 seconds\ntap 17/EventIcon\nwait 0.5 seconds\ntap OnBtnExploreClick\nwait 1 seconds");
    if (engine::FindObject("OnCloseEventFirstShow"))
        game.Play("tap OnCloseEventFirstShow\nwait 1 seconds\ntap OnButtonCloseClick\nwait 1 seconds");
    game.GoToMap();
}

void StartOutbreakBattle(RealGame& game) {
    const int next = DSystem::instance()->userData->BattleCompletedVal().Max() + 1;
    game.Play("tap Mission " + std::to_string(next) +
              "\nwait 0.6 seconds\ncall MissionInfoView.OnButtonForceStart");
    game.WaitForBattle();
}

void LeaveOutbreak(RealGame& game) {
    game.Play("tap BackBtn\nwait 1 seconds\ntap OnBtnLeaveClick\nwait 1.5 seconds");
    WaitForOutbreak(game, State::InNormalSpaceEvent);
    game.GoToMap();
}

constexpr int kMostSteps = 300;  // after so many taps, the next two functions give up

// The rewards come on several screens. Each step taps what the screen of the moment offers.
void CollectOutbreak(RealGame& game) {
    game.Play("wait 1 seconds\ntap 17/EventIcon\nwait 1 seconds");
    const auto isCollecting = [] {
        return EventShortTimeController::Instance->CurMyState == State::CollectReward;
    };
    for (int step = 0; step < kMostSteps && isCollecting(); ++step) {
        const char* next = "wait 2 frames";
        if (Popup_BoxGachaView::Live())
            next = "tap 0.5 0.03";  // the upper edge of the screen, where no button is
        else if (engine::FindObject("btnOk"))
            next = "tap btnOk";
        else if (engine::FindObject("BtnClaim"))
            next = "tap BtnClaim";
        game.Play(std::string(next) + "\nwait 0.3 seconds");
    }
}

void OpenOwedBoxes(RealGame& game) {
    const auto isOpen = [] { return static_cast<bool>(Popup_BoxGachaView::Live()); };
    for (int step = 0; step < kMostSteps && (isOpen() || !OwedPrizes::All().empty()); ++step)
        // The tap is at the upper edge of the screen, where no button is.
        game.Play(isOpen() ? "tap 0.5 0.03\nwait 0.3 seconds" : "wait 0.3 seconds");
}

void OutbreakGame::Win() {
    const DSystem& system = *DSystem::instance();
    RunBattle(*this, [&] { system.zombilePool->KillAllActiveZombies(system.player.Get()); });
    LeaveResult(*this);
    Run(1);
    OpenOwedBoxes(*this);
    GoToMap();
}

void OutbreakGame::SkipTime() {
    const engine::TimeSpan remaining =
        engine::TimeSpan::FromSeconds(static_cast<double>(Event().Remainingtime() + 1));
    RealTimeController& clock = *RealTimeController::Instance;
    // The game's own clock doesn't follow a change of the device's clock, so both are moved.
    engine::WallClock::Advance(remaining);
    clock.SetRealTimeTicks(clock.RealTimeTicks() + remaining.ticks);
    Run(2.5f);  // seconds in which the event notices the new time
}

}  // namespace Orvale::test
