#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <vector>

#include "core/singleton.h"
#include "engine/core/describe.h"
#include "engine/core/event.h"

// What older kinds of events keep. Nothing starts one.
namespace Orvale {

struct ConfigSpinRecord;

// How far the player is in a mystery spin.
struct MysteryEventData {
    DESCRIBED_RECORD()
    int id = 0;
    std::vector<int> ReceivedMysteryRewards, ReceivedMysteryRewardsType;  // in the order of his spins
    int MysteryReceivedRank = 0;                                          // how many they were
    int NumHitPurchase = 0, SpinCount = 0;
    std::int64_t SpinDate = 0;

    void Reset() { *this = {.id = id}; }
    std::string ToJsonString() const;
};

class MysteryEventController : public Singleton<MysteryEventController> {
public:
    ~MysteryEventController();
    static int NumOfSpin();  // that he has unlocked
    const ConfigSpinRecord* CurSpinRecord() const;
    MysteryEventData& CurSpinData() { return datas[CurSpinId]; }
    std::vector<std::string> ToSaveDataString() const;

    int CurSpinId = 0;
    engine::Event<> ChangeSpinAction;  // there are more spins than before
    void CallChangeSpinAction() const { ChangeSpinAction.Raise(); }

private:
    std::map<int, MysteryEventData> datas;
};

// How much more newcomers got for beating a boss.
struct BossChallengeNewUserEventController {
    static int GetCoefficientIndex(int tier);
    static int GetCoefficient(int tier, bool isFirstDay);
    static int GetCoefficient(bool isFirstTimeCurentEvent, bool isFirtTimeDay, int tier);
};

class FeatureEventModel : public Singleton<FeatureEventModel> {
public:
    struct Mission {
        std::string event_id, icon, desc;
        int battle_info_id = 0, weapon_used = 0;
        std::int64_t time_start = 0, time_end = 0;
    };
    struct Event {
        std::string id, icon, desc;
        int mission_count = 0;
        std::int64_t time_start = 0, time_end = 0;
        std::vector<Mission> missions;
    };
    ~FeatureEventModel();
    void LoadEventConfig() { events.clear(), missions.clear(); }

    std::map<std::string, Event> events;
    std::vector<Mission> missions;
};

}  // namespace Orvale
