#pragma once

#include <cstdint>
#include <string>

#include "engine/core/ordered_map.h"
#include "game/records/battle_completed.h"
#include "game/records/skin_data.h"

namespace DataNetworkTransfer {

// The player's save record: every lasting value that no feature keeps for itself. DSystem holds the one.
class UserData {
public:
    std::string udid;                 // of this install
    int newUserVersion = 0;           // of the build that was started first
    std::int64_t firstStartTime = 0;  // ticks of the local clock, as all times here

    // ---- Purchases with real money
    int userType = 0;  // 0: never paid
    int purchasedCount = 0;
    float purchasedMoney = 0;
    std::int64_t lasttime_purchased = 0;

    // ---- Offers
    int curPromoRepeat() const { return curPromoRepeat_; }  // how often the starter offers came round
    void SetCurPromoRepeat(int repeat);
    int piggyBank_PigLevel = 1;

    // ---- Money. The short-time event's own space has cash of its own.
    std::int64_t& GameMoney();  // cash
    std::int64_t gameMoney = 0, EST_gameMoney = 0;
    std::int64_t payMoney = 0;     // the player's gold
    int moneyGameRewardLimit = 0;  // the most cash that a training battle pays; 0 before the first one

    // ---- Progress. The level is that of all guns. The short-time event's own space has its own.
    int& GunLevel();
    int gunLevel = 0, EST_gunLevel = 0;
    int RankLevel() const;  // 0 in the event's space, which has no ranks
    int rankLevel = 0;
    Orvale::BattleCompleted& BattleCompletedVal();
    Orvale::BattleCompleted battleCompleted, EST_battleCompleted;
    int& HighestMissionWonId();  // 0 before the first win
    int highestMissionWonId = 0, EST_highestMissionWonId = 0;

    // ---- What the player owns, by item id. In the short-time event's own space these are the event's
    // copies.
    engine::OrderedMap<int, int>& Inventory();
    engine::OrderedMap<std::string, Orvale::SkinData>& GunSkinData();  // by the gun's picture name
    engine::OrderedMap<int, int> inventory, EST_inventory;
    engine::OrderedMap<std::string, Orvale::SkinData> gunSkinData, EST_gunSkinData;

    // ---- When the player plays
    bool hasCheckSession = false;     // isFirstSession is that of this run
    bool isFirstSession = false;      // of a day
    std::int64_t lastTimePlayed = 0;  // ticks since 1601

    // ---- Settings
    bool isControlRightHand = true;
    bool isEnableSoundEffect = true;

    // The variant that the player got, by campaign: "base", a letter or "no_ab_test".
    engine::OrderedMap<int, std::string> abTestUserData;

private:
    int curPromoRepeat_ = 0;
};

}  // namespace DataNetworkTransfer
