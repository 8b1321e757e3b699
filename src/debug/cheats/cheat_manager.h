#pragma once

#include <atomic>
#include <string>
#include <string_view>
#include <vector>

#include "core/singleton.h"
#include "engine/core/describe.h"
#include "engine/core/event.h"
#include "engine/core/random.h"

namespace Orvale {

class PlayerController;

// The developers' switches that battle code asks on its usual way. With none of them set it changes nothing,
// and in a live build none can be set.
class CheatManager : public Singleton<CheatManager> {
    DESCRIBED_RECORD()
public:
    CheatManager();
    ~CheatManager();
    static CheatManager* Instance() { return instance(); }

    static constexpr std::string_view GOD = "GOD", GUN_HUD = "GUN_HUD";  // keys of the settings store

    // ---- The bot plays, from the map to the result. It stops at the first error.
    bool Auto() const { return isAuto; }
    void SetAuto(bool on);
    engine::Event<bool> AutoChanged;
    bool BotFights() const;  // in battles only; the screens are left to the player or a script
    void SetBotFights(bool on);
    void SetMission(int mission);            // the next battle is this one, on offer or not
    void AddScene(const std::string& name);  // beside what is loaded, until the next load

    // ---- Damage
    double GetDamage(const PlayerController& player) const;              // of one shot
    bool UseLogicAccuracyForAuto(const PlayerController* player) const;  // chance decides about hits
    float AccuracyRatio = 0.5f, HeadshotRatio = 0.27f;
    std::vector<bool> AccuracyList;  // the coming shots: hit or miss
    bool IsHeadshot = false;         // while MainUIEvent deals out a shot at a head
    float BuffDamageWhenTimeScale = 1;

    bool IsImmortal() const { return isImmortal; }
    void SetIsImmortal(bool on);
    engine::Event<> CheckImmortalCommand;

    // ---- Speed
    float CurrentTimeScale() const { return currentTimeScale; }
    void SetCurrentTimeScale(float scale);
    bool IsApplyCheat() const;  // the bot plays at double speed or more
    void ReduceTimeScale();
    void IncreaseTimeScale();
    void ResetTimeScale();  // to speed 1; at speed 1 to a pause
    void CheckForceTimeScale();
    void ForceTimeScaleTo1();  // for four frames
    void CallInterval();
    void StopInterval();
    engine::Event<> CheckTimeScaleCommand;

    // ---- The player's power, as a multiple of what the battle suggests
    void SetPowerInBattle(double power, double suggestPower);
    float PowerRatio() const { return powerRatio; }
    void SetPowerRatio(float ratio);
    bool UsePowerRatio() const { return powerRatio > 0; }
    void ClearPower() { SetPowerRatio(-1); }
    void ReducePowerRatio();
    void IncreasePowerRatio();
    void ResetPowerRatio();
    double Power = -1, SuggestPower = -1;
    engine::Event<> CheckPowerRatioCommand;

    // ---- Chance of its own
    int RandomNext(int from, int to) { return Random.Range(from, to); }
    float RandomNextFloat(float from, float to) { return Random.Range(from, to); }
    void InitSeed(int seed);
    engine::RandomSource Random{engine::Random::Bits()};

    // The device lab's test loop, for scripts, which have no launch address.
    void StartTestLoop();
    bool IsTestLoop() const;

private:
    void KeepTimeScale();
    void ChooseTimeScale(float scale);
    void OnError();

    bool isAuto = false, isImmortal = false;
    float currentTimeScale = 1, powerRatio = -1;
    std::int64_t holdUntilFrame = -1;
    engine::Subscription interval;
    int errorListener = 0;
    std::atomic<bool> hasHeardError = false;  // any thread may log
};

}  // namespace Orvale
