#pragma once

#include <array>
#include <cstdint>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/core/describe.h"
#include "terms/event_id.h"

// How far the player is in each live-ops event. An event that comes again under the same name goes on.
namespace Orvale {

struct EventLiveOpsSingleData {
    DESCRIBED_RECORD()
    virtual ~EventLiveOpsSingleData() = default;

    std::string EventName;
    bool IsShowed = false;  // its screen has been opened
    bool IsRemind = false;  // gold is spent without a question
    EventID EventLiveOpsType = EventID::NONE;
    int LastDayPlayed = 0;
    int MaxBattleCompleted = 0;  // when it began: its cash grows with that
};

struct EventLiveOpsLuckyWheelData : EventLiveOpsSingleData {
    DESCRIBED_RECORD(EventLiveOpsSingleData)
    static constexpr EventID kKind = EventID::EVENT_LUCKY_WHEEL;

    std::vector<int> ListIDCollected;  // rewards that are won
    std::int64_t NextPopupTimer = 0;   // before it the event doesn't announce itself again
};

struct EventLiveOpsStepUpPurchaseData : EventLiveOpsSingleData {
    DESCRIBED_RECORD(EventLiveOpsSingleData)
    static constexpr EventID kKind = EventID::EVENT_STEP_UP_PURCHASE;
    static constexpr int kNoStep = -1;

    std::vector<int> ListIDCollected;  // steps, as they were taken
    int IDRewardAds = kNoStep;         // the one that an ad is to pay
};

struct EventLiveOpsWheelOfFortuneData : EventLiveOpsSingleData {
    DESCRIBED_RECORD(EventLiveOpsSingleData)
    static constexpr EventID kKind = EventID::EVENT_WHEEL_OF_FORTUNE;

    std::array<int, 10> SpinHistory = {};  // how often each slot was won
    int RemainTicket = 0;
    std::map<int, int> QuestProgress, QuestMilestone;  // by the quest's type; the second counts its claims
};

struct EventLiveOpsGachaBoxData : EventLiveOpsSingleData {
    DESCRIBED_RECORD(EventLiveOpsSingleData)
    static constexpr EventID kKind = EventID::EVENT_GACHA_BOX;

    int Level = 1, LevelProgress = 0;  // boxes since it was reached
    int CountOpenBox = 0;
};

struct EventLiveOpsExchangeSpinData : EventLiveOpsSingleData {
    DESCRIBED_RECORD(EventLiveOpsSingleData)
    static constexpr EventID kKind = EventID::EVENT_EXCHANGE_SPIN;

    int Crystal = 0, SpinCount = 0;
    std::map<int, int> LastSpinRewards;       // what each draw of the last spin gave, by its number
    std::vector<int> LastSpinClaimedRewards;  // the draws that he has been given
    std::vector<int> ClaimedMilestones;
    std::map<int, int> RewardReceivedCount, RewardExchangeCount;  // by the row's id
};

// All records as one text: a list of {"Item1": the kind, "Item2": the record as JSON}.
class EventProgress {
public:
    using Record = std::shared_ptr<EventLiveOpsSingleData>;

    static Record New(EventID kind);  // none for another sort of event
    // Elements that can't be read are logged and left out, and `isWhole` tells; a text that is no list raises
    // an error.
    static std::vector<Record> Read(const std::string& text, bool& isWhole);
    static std::string Write(const std::vector<Record>& records);
};

}  // namespace Orvale
