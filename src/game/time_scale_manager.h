#pragma once

#include <string>

#include "core/singleton_mono.h"
#include "engine/core/time.h"
#include "terms/mission_type.h"

namespace Orvale {

struct TimeScaleEvent;

// Slows the game down, or stops it with 0, until End is called or this object is destroyed. If several slow
// motions run, the slowest counts. A pause stops the game in any case.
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

// Sets how fast the game runs. Three things have an influence: the pause, slow motions, and the speeds that
// the player can choose. No feature unlocks the choice yet, so his speeds stay at 1.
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
    // 0 pauses the game. Any other value ends the pause and becomes the game's speed, which slow motions can
    // lower.
    static void SetTimeScale(float value);
    static void ResumeTimeScale() { SetTimeScale(DefaultTimeScale); }  // ends the pause, but no slow motion
    float GetBattleTimeScale() const { return DefaultTimeScale; }

    // ---- The speeds that the player has chosen. They stay when this object is destroyed with its scene.
    static float CurrentSpeedInBattle();
    static float CurrentSpeedInHomeScene();
    static bool ShowBtnChangeSpeedInBattle();  // as the last event with EventAction::ActiveInBattle said

    void Init();
    void CheckIfUnlockSpeedMode();
    bool IsAvailableInBattle() const { return isAvailableInBattle; }
    bool IsAvailableInHomeScene() const { return isAvailableInHomeScene; }
    bool IsSupportModeBattle() const;  // the chosen battle is of a type that allows other speeds
    bool IsFasterModeOn() const;
    void NextBattleSpeedMode();
    void ToggleHomeSceneSpeedMode();
    void SetDefaultHomeSceneSpeed();

    // A popup presents the home scene's speed to the player once. This also answers true as long as there is
    // no choice.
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
    std::string Data;  // with ActiveInBattle: "True" if the button for the speed shows, else "False"
};

}  // namespace Orvale
