#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <optional>

#include "core/singleton_behaviour.h"
#include "engine/data/date_time.h"
#include "game/day_tries.h"
#include "ui/screens/mission/battle_needs.h"

namespace Orvale {

struct UserFarmModeData {
    DESCRIBED_RECORD()
    std::int64_t tickTime_RestartLimit = 0;  // the next midnight; 0 until the server has told the time
    int current_LimitPlay = 1, current_LimitPlay_Ads = 1;
    int currentMission = 1;  // the one after the hardest that he has won: older versions open no harder one
    double highestDamage = 0;
    int damageScale = 0;
    std::optional<engine::DateTime> timeStartMembership;  // of the last of those that follow one another
    int membershipsInRow = 0;                             // 0: from before they were counted
    std::optional<engine::DateTime> otherMembership;  // its start by another clock: one of the two is wrong
    int otherInRow = 1;                               // older versions did not count them
    // A multiple of what a card asks for: more after a defeat, until he wins in good time.
    double powerNeeded = 1;
};

// The rules of the farm mode, which players know as the hijack: half a minute against an armoured car, for
// cash, a few times a day. Only a win costs a play. A membership adds plays, time and cash, and allows
// sweeps, which pay without the fight.
class FarmModeManager : public SingletonBehaviour<FarmModeManager> {
    DESCRIBED(SingletonBehaviour)
public:
    using Payment = DayTries::Payment;

    FarmModeManager();
    ~FarmModeManager() override;

    const Orvale::UserFarmModeData& UserFarmModeData() { return Record(); }
    void SetUserFarmModeData(const Orvale::UserFarmModeData& data);

    // ---- The day
    DayTries Tries();
    int Left(Payment payment) { return Tries().Left(payment); }
    std::optional<engine::TimeSpan>
    UpdateDay();  // begins a new one when it is due; gives the time until the next
    void GenerateNewLimit();
    int FreePlaysADay() { return MembershipRemainTime() ? 2 : 1; }
    void CheatAddLimitPerDay(int limit, bool adLimit);
    void CheatAddLevel(int level);  // the card opens with it for as long as the game runs

    // ---- The membership
    std::optional<engine::TimeSpan> MembershipRemainTime();
    void EnrollMembership();  // two weeks, after those that still run
    float FARMMODE_REWARD_MULTIPLY();
    float FARMMODE_GAMECOUNTDOWN();

    // ---- The chosen level, DSystem::current_FarmModeMission
    static int Levels();                 // he may choose any
    int LevelToOpen();                   // the hardest in his power; an easier one after a defeat
    BattleConfig* GetCurBattleConfig();  // none for a level that the table lacks
    bool HasPower();
    int Reward();  // without a booster
    static int Multiplied(int cash, float factor);
    static MissingBundles GetSceneToDownload();  // of all levels

    void OnClickStartBattle_FarmMode();
    void OnClickStartBattleByAds();
    bool TakeAdPlay();  // it becomes a free one
    void SetTimeFarmMode() { farmMode_CountDownTime = FARMMODE_GAMECOUNTDOWN(); }
    void DoneMission(bool isWin, double damage, double share);  // of the car's health
    std::optional<int> Sweep(Payment payment);                  // spends, pays and saves; gives the cash

    float FARMMODE_REWARD_MULTIPLY_BASE = 3, FARMMODE_REWARD_MULTIPLY_BONUS = 0.5f;
    float FARMMODE_GAMECOUNTDOWN_BASE = 30, FARMMODE_GAMECOUNTDOWN_BONUS = 10;  // seconds
    int FARMMODE_MAX_LIMIT_PERDAYS = 1;
    float FARMMODE_ZOMBIEHP_SCALE = 0.5f;

    float farmMode_CountDownTime = 0;  // the director counts it down
    bool startCountDown = false;

private:
    BattleConfig* BattleOf(int level);
    double PowerFor(int level);  // the player's, divided by what its card asks for
    void FollowClock();
    Orvale::UserFarmModeData& Record();
    void Save();

    std::optional<Orvale::UserFarmModeData> userFarmModeData;
    int levelByCheat = 0;
    std::map<int, std::unique_ptr<BattleConfig>> battles;  // by level
};

}  // namespace Orvale
