#pragma once

#include <string>

#include "core/singleton_mono.h"
#include "engine/core/time.h"
#include "terms/mission_type.h"

namespace Orvale {

struct TimeScaleEvent;

// A wish for slower time, down to 0, that holds until it is ended or its owner is gone. Of several the
// slowest counts, and the pause wins over all.
//
//     SlowMotion slowMotion;      // a field
//     slowMotion.Set(0.25f);  ...  slowMotion.End();
class SlowMotion {
public:
    SlowMotion() = default;
    SlowMotion(const SlowMotion&) = delete;
    SlowMotion& operator=(const SlowMotion&) = delete;
    ~SlowMotion() { End(); }

    void Set(float scale);
    void End();
};

// The game's clock as battles and the map read it, and the one place that sets its speed: by the pause, by
// slow motions and by the speeds that a player may choose. Nothing unlocks those yet.
class TimeScaleManager : public SingletonMono<TimeScaleManager> {
    DESCRIBED(SingletonMono)
public:
    DESCRIBED_NESTED_ENUM(TimeScaleType, int, HomeScene = 0, Battle = 1)
    DESCRIBED_NESTED_ENUM(EventAction, int, None = 0, ActiveInBattle = 1, Init = 2)

    static float ScaleDeltaTime() { return engine::Time::Delta(); }
    static float UnScaleDeltaTime() { return engine::Time::UnscaledDelta(); }
    static float ScaledTime() { return engine::Time::Now(); }
    static float UnScaledTime() { return engine::Time::UnscaledNow(); }
    static float TimeScale() { return engine::Time::Scale(); }

    static constexpr float DefaultTimeScale = 1;
    // 0 pauses everything scaled, whoever slows it; any other value ends the pause and is the game's speed.
    static void SetTimeScale(float value);
    static void ResumeTimeScale() { SetTimeScale(DefaultTimeScale); }  // a slow motion that runs goes on
    float GetBattleTimeScale() const { return DefaultTimeScale; }

    // ---- The chosen speeds. They outlive this object.
    static float CurrentSpeedInBattle();
    static float CurrentSpeedInHomeScene();
    static bool ShowBtnChangeSpeedInBattle();  // as the battle's controls last reported

    void Init();
    void CheckIfUnlockSpeedMode();
    bool IsAvailableInBattle() const { return isAvailableInBattle; }
    bool IsAvailableInHomeScene() const { return isAvailableInHomeScene; }
    bool IsSupportModeBattle() const;  // in the chosen battle
    bool IsFasterModeOn() const;
    void NextBattleSpeedMode();
    void ToggleHomeSceneSpeedMode();
    void SetDefaultHomeSceneSpeed();

    // The popup that presents the home scene's speed, once.
    bool HasShowHomeScenePopup();
    void SetShowPopup();
    bool NeedToShowNoti = false;

private:
    void OnSceneStart() override;
    void OnDestroy() override;
    void OnTimeScaleEvent(const TimeScaleEvent& event);
    void ApplyHomeSceneSpeed(float speed);

    bool isAvailableInBattle = false;
    bool isAvailableInHomeScene = false;
};

struct TimeScaleEvent {
    TimeScaleManager::EventAction EventAct = TimeScaleManager::EventAction::None;
    TimeScaleManager::TimeScaleType TimeType = TimeScaleManager::TimeScaleType::HomeScene;
    std::string Data;  // "True" or "False" with ActiveInBattle
};

}  // namespace Orvale
