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
    float GetBattleTimeScale() const { return DefaultTimeScale; }      // always 1

    // ---- The speeds that the player has chosen for battles and for the map (the "home scene"). Both speeds
    // stay when this object is destroyed with its scene.
    static float CurrentSpeedInBattle();
    static float CurrentSpeedInHomeScene();
    static bool ShowBtnChangeSpeedInBattle();  // set by EventAction::ActiveInBattle

    void Init();                    // sets all chosen speeds back to 1
    void CheckIfUnlockSpeedMode();  // unlocks nothing, and only sets the chosen speeds back to 1
    // Whether the player can choose a speed. Both are always false at present.
    bool IsAvailableInBattle() const { return isAvailableInBattle; }
    bool IsAvailableInHomeScene() const { return isAvailableInHomeScene; }
    bool IsSupportModeBattle() const;  // the chosen battle is of a type that allows other speeds
    bool IsFasterModeOn() const;       // whether the map runs faster
    void NextBattleSpeedMode();        // notes a choice, but the battle keeps its speed
    void ToggleHomeSceneSpeedMode();   // changes between the speeds 1 and 2
    void SetDefaultHomeSceneSpeed();   // sets the map's speed to 1

    // A popup presents the map's speed to the player once. HasShowHomeScenePopup tells whether that has
    // happened. While no speed can be chosen, the answer is also true.
    bool HasShowHomeScenePopup();
    void SetShowPopup();          // notes that the popup has been shown
    bool NeedToShowNoti = false;  // the settings are marked as new on the map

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
