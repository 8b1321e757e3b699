/*
 * Merges the pause, the game's speed and the running slow motions into one scale for the engine's
 * clock. SetTimeScale and SlowMotion each change their part of a shared record and then call
 * Apply, which works out the scale anew, so no caller has to know what the others want. The
 * player's chosen speeds are kept in a second record, which reaches the clock only when a value is
 * passed to SetTimeScale. Both records live outside of the manager, which resets the choices on an
 * Init event, and stores and announces new ones.
 */
#include "game/time_scale_manager.h"

#include <algorithm>
#include <array>
#include <map>

#include "core/event_manager.h"
#include "engine/core/log.h"
#include "engine/core/per_run.h"
#include "engine/data/settings_store.h"
#include "engine/text/format.h"
#include "game/d_system.h"
#include "ui/screens/map/control_map_helper.h"

namespace Orvale {

using engine::SettingsStore;

DESCRIBE(TimeScaleManager, NeedToShowNoti, NextBattleSpeedMode, ToggleHomeSceneSpeedMode)

namespace {

constexpr auto kBattleSpeedKey = "pref_currentSpeedInBattle";
constexpr auto kHomeSpeedKey = "pref_currentSpeedInHomeScene";
constexpr auto kPopupShownKey = "pref_homeSceneShowPopup";

constexpr std::array kBattleSpeeds = {1.0f, 2.0f};
// SetDefaultHomeSceneSpeed takes the first entry, so the normal speed has to stay in front.
constexpr std::array kHomeSpeeds = {1.0f, 2.0f};

struct ChosenSpeeds {
    float battle = TimeScaleManager::DefaultTimeScale;
    float homeScene = TimeScaleManager::DefaultTimeScale;
    bool showsBattleButton = false;
};
engine::PerRun<ChosenSpeeds> chosenSpeeds;

// Everything that has an influence on the speed of the game. Apply calculates the speed.
struct TimeWishes {
    bool isPaused = false;
    float speed = TimeScaleManager::DefaultTimeScale;
    // The key is the address of the slow motion, so setting it again replaces its scale and adds
    // no second entry.
    std::map<const SlowMotion*, float> slowMotions;

    void Apply() const {
        float scale = isPaused ? 0 : speed;
        // Scales are not multiplied. At speed 2, slow motions of 0.5 and 0.25 give 0.25, and one
        // of 3 would change nothing.
        for (const auto& [slowMotion, slowScale] : slowMotions) scale = std::min(scale, slowScale);
        engine::Time::SetScale(scale);
    }
};
engine::PerRun<TimeWishes> timeWishes;

// The speed that follows `speed` in the list. The first speed follows the last. If `speed` is not in the
// list, it counts as the first.
float SpeedAfter(const std::array<float, 2>& speeds, float speed) {
    // The comparison is exact, so a speed of 1.5 is not found and counts as place 0, which gives
    // 2. From 2, at place 1, the remainder leads back to place 0 and thus to 1.
    const auto found = std::ranges::find(speeds, speed);
    const std::size_t place = found == speeds.end() ? 0 : found - speeds.begin();
    return speeds[(place + 1) % speeds.size()];
}

}  // namespace

float TimeScaleManager::CurrentSpeedInBattle() { return chosenSpeeds->battle; }
float TimeScaleManager::CurrentSpeedInHomeScene() { return chosenSpeeds->homeScene; }
bool TimeScaleManager::ShowBtnChangeSpeedInBattle() { return chosenSpeeds->showsBattleButton; }

void TimeScaleManager::SetTimeScale(float value) {
    engine::log::Info(engine::Format("SetTimeScale {0}", value));
    timeWishes->isPaused = value == 0;
    // A pause leaves `speed` as it is, but only a further call with another value ends the pause,
    // and that value then replaces `speed`.
    if (value != 0) timeWishes->speed = value;
    timeWishes->Apply();
}

// During a pause the scale is only noted, and takes effect when the pause ends.
void SlowMotion::Set(float scale) {
    timeWishes->slowMotions[this] = scale;
    timeWishes->Apply();
}

void SlowMotion::End() {
    if (!timeWishes.Exists()) return;  // the run of the game is over, and its values are gone
    // Nothing is erased if Set was never called or End has already run, so extra calls do no harm.
    const bool wasSet = timeWishes->slowMotions.erase(this);
    if (wasSet) timeWishes->Apply();
}

void TimeScaleManager::OnSceneStart() {
    DSystem::Events().AddEventHandler<&TimeScaleManager::OnTimeScaleEvent>(this);
}

void TimeScaleManager::OnDestroy() {
    // The handler is bound to this object, so it must be gone before the object is.
    DSystem::Events().RemoveEventHandler<&TimeScaleManager::OnTimeScaleEvent>(this);
}

// The manager's own announcements leave EventAct at None, so they pass through here without
// effect.
void TimeScaleManager::OnTimeScaleEvent(const TimeScaleEvent& event) {
    if (event.EventAct == EventAction::Init) {
        Init();
    } else if (event.EventAct == EventAction::ActiveInBattle) {
        const auto shows = engine::ParseBool(event.Data);
        if (!shows) throw engine::Error("neither true nor false: \"" + event.Data + "\"");
        chosenSpeeds->showsBattleButton = *shows;
    }
}

// Resets the choices but not the clock, which keeps its scale until the next SetTimeScale.
void TimeScaleManager::Init() {
    if (!DSystem::instance()) return;
    DSystem::instance()->battleTimeScale = DefaultTimeScale;
    isAvailableInBattle = isAvailableInHomeScene = false;
    CheckIfUnlockSpeedMode();
}

// Nothing unlocks the choice yet, so this only resets both speeds.
void TimeScaleManager::CheckIfUnlockSpeedMode() {
    chosenSpeeds->battle = chosenSpeeds->homeScene = DefaultTimeScale;
}

bool TimeScaleManager::IsSupportModeBattle() const {
    if (!DSystem::instance()) return false;
    const MissionType type = DSystem::instance()->missiontype();
    return type == MissionType::Normal || type == MissionType::Extreme;
}

bool TimeScaleManager::IsFasterModeOn() const {
    return isAvailableInHomeScene && CurrentSpeedInHomeScene() > DefaultTimeScale;
}

// In spite of its name this doesn't change the speed of the battle: the choice is only stored and announced.
void TimeScaleManager::NextBattleSpeedMode() {
    chosenSpeeds->battle = SpeedAfter(kBattleSpeeds, DefaultTimeScale);  // always 2
    SetTimeScale(DefaultTimeScale);
    if (!DSystem::instance()) return;
    DSystem::instance()->battleTimeScale = DefaultTimeScale;
    SettingsStore::SetFloat(kBattleSpeedKey, CurrentSpeedInBattle());
    DSystem::Events().HandleEvent(TimeScaleEvent{.TimeType = TimeScaleType::Battle});
}

void TimeScaleManager::ToggleHomeSceneSpeedMode() {
    ApplyHomeSceneSpeed(SpeedAfter(kHomeSpeeds, CurrentSpeedInHomeScene()));
}

void TimeScaleManager::SetDefaultHomeSceneSpeed() { ApplyHomeSceneSpeed(kHomeSpeeds.front()); }

// The event comes last, so that its handlers already find the new speed. As `speed` is never 0
// here, this also ends a pause.
void TimeScaleManager::ApplyHomeSceneSpeed(float speed) {
    chosenSpeeds->homeScene = speed;
    SetTimeScale(speed);
    SettingsStore::SetFloat(kHomeSpeedKey, speed);
    DSystem::Events().HandleEvent(TimeScaleEvent{.TimeType = TimeScaleType::HomeScene});
}

bool TimeScaleManager::HasShowHomeScenePopup() {
    CheckIfUnlockSpeedMode();
    if (!isAvailableInHomeScene || SettingsStore::GetInt(kPopupShownKey) == 1) return true;
    NeedToShowNoti = true;
    ControlMapHelper::UpdateNotifySettings();
    // Nothing is stored here, so the answer can stay false on later calls until SetShowPopup notes
    // the popup.
    return false;
}

void TimeScaleManager::SetShowPopup() {
    NeedToShowNoti = false;
    SettingsStore::SetInt(kPopupShownKey, 1);
}

}  // namespace Orvale
