#pragma once

#include <array>
#include <optional>
#include <string>

#include "core/singleton.h"

namespace Orvale {

struct ConfigELOQuestRecord;
struct ConfigELOWheelOfFortuneDetailRecord;
struct EventLiveOpsWheelOfFortuneData;
struct Prize;
enum class DailyQuestType : int;

// The event whose quests earn spins of a wheel. Its slots run out, and the odds follow what is left.
class ELOWheelOfFortuneController : public Singleton<ELOWheelOfFortuneController> {
public:
    using Data = EventLiveOpsWheelOfFortuneData;
    ~ELOWheelOfFortuneController();

    // Counts for every such event that there has been; the next EventLiveOpsController::Save keeps it.
    void Counter(DailyQuestType type);

    static void AddTicket(Data* wheel, int count);  // fewer than 0 are spent
    static void PurchaseTicketPack(const std::string& sku);

    // ---- Quests of the open event
    struct QuestState {
        int& progress;
        int& claims;
    };
    // One that nobody has counted yet begins now, and this login counts.
    static QuestState StateOf(const ConfigELOQuestRecord& quest);
    static int ObjectiveOf(const ConfigELOQuestRecord& quest, int claims);  // after so many claims
    static bool ClaimQuest(const ConfigELOQuestRecord& quest);              // false for one that is not done

    // ---- Its wheel
    void UpdateRewardRate();
    static bool IsWonOut();                                                 // no slot has anything left
    static Prize PrizeOf(const ConfigELOWheelOfFortuneDetailRecord& slot);  // gold for a skin that he has
    int GetIDNextReward() const;
    std::optional<int> PayAndDraw();  // the slot, whose prize is owed from here on; none without a ticket
    std::array<float, 5> RewardRate = {};  // of each rarity, in percent

    bool EnterEvent = false;  // its screen is open
    bool EndEvent = false;    // and nothing is left to win
};

}  // namespace Orvale
