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

// Cheats for developers: a bot, immortality, the game's speed and the player's power. Battles ask this class
// for them. While no cheat is set, battles are as usual, and in a live build no cheat can be set. The events
// whose names begin with "Check" tell the console that a value has been set.
class CheatManager : public Singleton<CheatManager> {
    DESCRIBED_RECORD()
public:
    CheatManager();
    ~CheatManager();
    static CheatManager* Instance() { return instance(); }

    // Keys of the settings store: whether the player is immortal, and whether the HUD shows the developers'
    // buttons that change the gun.
    static constexpr std::string_view GOD = "GOD", GUN_HUD = "GUN_HUD";

    // ---- The bot (docs/bot.md)
    // With SetAuto, the bot plays from the map to the result, until an error is logged. With SetBotFights, it
    // only fights, and the player or a script uses the screens.
    bool Auto() const { return isAuto; }
    void SetAuto(bool on);
    engine::Event<bool> AutoChanged;  // raised by SetAuto
    bool BotFights() const;
    void SetBotFights(bool on);
    void SetMission(int mission);  // each battle is this mission, even if the map lacks it; 0 ends this
    void AddScene(const std::string& name);  // loads a scene in addition to those that are loaded

    // ---- Damage
    double GetDamage(const PlayerController& player) const;  // the damage of one shot
    // Whether random numbers, not the aim, decide which shots of this player hit. False for a null player.
    bool UseLogicAccuracyForAuto(const PlayerController* player) const;
    // For shots that random numbers decide: the share that hits, and the share of the hits that are
    // headshots.
    float AccuracyRatio = 0.5f, HeadshotRatio = 0.27f;
    std::vector<bool> AccuracyList;  // whether each of the next shots hits
    bool IsHeadshot = false;         // true while MainUIEvent handles a shot that has hit a head
    // The factor for a shot's damage. It is above 1 if the game runs so fast that the gun fires too seldom.
    float BuffDamageWhenTimeScale = 1;

    bool IsImmortal() const { return isImmortal; }
    void SetIsImmortal(bool on);
    engine::Event<> CheckImmortalCommand;

    // ---- The game's speed: 1 is normal, 0 a pause
    float CurrentTimeScale() const { return currentTimeScale; }
    // The next frame applies the speed. But 1 only ends the cheat: the game keeps the speed that it has until
    // something else changes it. The buttons use ChooseTimeScale instead.
    void SetCurrentTimeScale(float scale);
    bool IsApplyCheat() const;  // whether the bot plays at double speed or more
    void ReduceTimeScale();
    void IncreaseTimeScale();
    void ResetTimeScale();       // sets speed 1, or pauses a game that has speed 1
    void CheckForceTimeScale();  // slows the game down after a long frame
    void ForceTimeScaleTo1();    // sets speed 1 for four frames. Slower games keep their speed
    // From CallInterval to StopInterval, this class handles errors and keeps the chosen speed in each frame.
    // The constructor calls CallInterval.
    void CallInterval();
    void StopInterval();
    engine::Event<> CheckTimeScaleCommand;

    // ---- The player's power
    // With a power ratio, shots do as much damage as if the player's power were this multiple of the power
    // that the battle suggests. Below 0, there is no ratio, and the player's own power counts.

    // Sets the player's own power, and the power that the battle suggests; -1 for both if no battle is known.
    void SetPowerInBattle(double power, double suggestPower);
    float PowerRatio() const { return powerRatio; }
    void SetPowerRatio(float ratio);
    bool UsePowerRatio() const { return powerRatio > 0; }
    void ClearPower() { SetPowerRatio(-1); }  // switches the ratio off
    void ReducePowerRatio();                  // by 1, but not below 1
    void IncreasePowerRatio();                // by 1
    void ResetPowerRatio();                   // sets 1, or switches a ratio of 1 off
    double Power = -1, SuggestPower = -1;     // the values of SetPowerInBattle
    engine::Event<> CheckPowerRatioCommand;

    // ---- Random numbers for the bot's hits
    // They are separate from those of the game. InitSeed makes them the same in each run of a test.

    // RandomNext never gives `to` itself, but RandomNextFloat can.
    int RandomNext(int from, int to) { return Random.Range(from, to); }
    float RandomNextFloat(float from, float to) { return Random.Range(from, to); }
    void InitSeed(int seed);
    engine::RandomSource Random{engine::Random::Bits()};

    // The test loop of FirebaseTestLabController. A test lab starts it with the address that opens the game.
    // Scripts have no such address, and call this.
    void StartTestLoop();
    bool IsTestLoop() const;

private:
    void KeepTimeScale();               // applies the chosen speed again
    void ChooseTimeScale(float scale);  // sets the speed, and applies it at once
    void OnError();                     // stops the bot

    bool isAuto = false, isImmortal = false;
    float currentTimeScale = 1, powerRatio = -1;
    std::int64_t holdUntilFrame = -1;  // the speed stays 1 up to this frame (ForceTimeScaleTo1)
    engine::Subscription interval;
    int errorListener = 0;                    // the listener's number in the log; 0 for none
    std::atomic<bool> hasHeardError = false;  // atomic, because any thread may log an error
};

}  // namespace Orvale
