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

// The player's progress in the hijack. FarmModeManager saves it.
struct UserFarmModeData {
    DESCRIBED_RECORD()
    // The ticks of the next midnight, at which there are new plays; 0 until the server has told the time.
    std::int64_t tickTime_RestartLimit = 0;
    int current_LimitPlay = 1;      // the free plays that are left today
    int current_LimitPlay_Ads = 1;  // how many plays the player can still get today for an ad
    // The level after the hardest one that the player has won. This version lets him choose any level, but
    // older versions, which may load the same save, open none above this one.
    int currentMission = 1;
    double highestDamage = 0;  // the most damage to the car in one battle
    int damageScale = 0;       // 1 if `highestDamage` is on the present scale: see BringToScale

    // A membership that is bought while another one runs begins at its end. `timeStartMembership` is the
    // start of the last membership in such a row, and may therefore lie in the future.
    std::optional<engine::DateTime> timeStartMembership;
    int membershipsInRow = 0;  // 0 in saves of older versions, which did not count the memberships
    // The start of an earlier row, which may go on if a clock was wrong: see FarmModeManager::FollowClock.
    std::optional<engine::DateTime> otherMembership;
    int otherInRow = 1;  // the number of memberships in that row

    // How much power the player needs to win, as a multiple of the power that a level asks for. It rises
    // after a defeat, and falls again when he wins with time to spare.
    double powerNeeded = 1;
};

// The rules of the farm mode, which players know as the hijack: they have half a minute to destroy an
// armoured car, and get cash if they do. They can play a few times a day, and only a win uses up a play.
// A membership for two weeks adds plays, time and cash, and allows sweeps, which pay the cash without a
// battle.
//
// On the hijack's card (FarmCard), the player chooses a level and starts the battle.
class FarmModeManager : public SingletonBehaviour<FarmModeManager> {
    DESCRIBED(SingletonBehaviour)
public:
    using Payment = DayTries::Payment;  // how a play is paid: free, with a ticket, or for an ad

    FarmModeManager();
    ~FarmModeManager() override;

    const Orvale::UserFarmModeData& UserFarmModeData() { return Record(); }
    void SetUserFarmModeData(const Orvale::UserFarmModeData& data);  // replaces and saves the record

    // ---- The plays of a day
    DayTries Tries();  // an object that counts and spends the plays
    int Left(Payment payment) { return Tries().Left(payment); }
    // Gives the player new plays if a new day has come. The result is the time until the next day, or none
    // while the server's time is unknown.
    std::optional<engine::TimeSpan> UpdateDay();
    void GenerateNewLimit();  // gives the plays of a new day, even if none has come
    int FreePlaysADay() { return MembershipRemainTime() ? 2 : 1; }
    void CheatAddLimitPerDay(int limit, bool adLimit);  // adds free plays, or with `adLimit` ad plays
    // In spite of its name, this chooses the level with which the hijack's card opens, until the game ends.
    void CheatAddLevel(int level);

    // ---- The membership
    std::optional<engine::TimeSpan> MembershipRemainTime();  // none for a player who is no member
    void EnrollMembership();           // begins a membership, or adds two weeks to the one that runs
    float FARMMODE_REWARD_MULTIPLY();  // the factor for the cash of a level
    float FARMMODE_GAMECOUNTDOWN();    // how many seconds a battle lasts

    // ---- The level that the player has chosen, DSystem::current_FarmModeMission
    static int Levels();  // the number of levels, one for each car; all of them can be chosen
    // The hardest level for which the player has enough power. After a defeat, the function may choose an
    // easier level.
    int LevelToOpen();
    BattleConfig* GetCurBattleConfig();  // null for a level that the table lacks
    bool HasPower();                     // whether the player has the power that the level asks for
    int Reward();                        // the cash for a win, without a booster
    // Rounds the product. The card, the result and the sweep call this function, so that they agree.
    static int Multiplied(int cash, float factor);
    // In spite of its name, returns all bundles that any level still needs, not only those of the scenes.
    static MissingBundles GetSceneToDownload();

    void OnClickStartBattle_FarmMode();  // spends no play: DoneMission does after a win
    void OnClickStartBattleByAds();      // after an ad: takes an ad play and starts the battle
    bool TakeAdPlay();  // after an ad: gives the player a free play, or returns false if no ad play was left
    // Sets the countdown to the full length of a battle.
    void SetTimeFarmMode() { farmMode_CountDownTime = FARMMODE_GAMECOUNTDOWN(); }
    // `share` is the part of the car's health that the player has taken, from 0 to 1.
    void DoneMission(bool isWin, double damage, double share);
    // Spends a play, gives the player the cash, and saves both. The result is the cash, or none if no sweep
    // was possible.
    std::optional<int> Sweep(Payment payment);

    // The second number of each pair is what a membership adds.
    float FARMMODE_REWARD_MULTIPLY_BASE = 3, FARMMODE_REWARD_MULTIPLY_BONUS = 0.5f;
    float FARMMODE_GAMECOUNTDOWN_BASE = 30, FARMMODE_GAMECOUNTDOWN_BONUS = 10;  // seconds
    int FARMMODE_MAX_LIMIT_PERDAYS = 1;    // the free plays of a new player, and also his ad plays
    float FARMMODE_ZOMBIEHP_SCALE = 0.5f;  // a factor of the car's health

    float farmMode_CountDownTime = 0;  // the seconds that are left; Gameplay counts them down
    bool startCountDown = false;       // the countdown waits until the player taps to start the battle

private:
    BattleConfig* BattleOf(int level);   // null for a level that the table lacks
    double PowerRatio(int level);        // the player's power divided by the power that the level asks for
    void FollowClock();                  // corrects the membership if a clock was wrong
    Orvale::UserFarmModeData& Record();  // loads the record when it is first needed
    void Save();                         // saves the record and the player's other data

    std::optional<Orvale::UserFarmModeData> userFarmModeData;
    int levelByCheat = 0;                                  // 0 without a cheat
    std::map<int, std::unique_ptr<BattleConfig>> battles;  // by level; made when they are first needed
};

}  // namespace Orvale
