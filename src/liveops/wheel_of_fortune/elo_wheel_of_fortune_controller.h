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

// The rules of the wheel of fortune, a live event ("ELO" in names). A spin costs a ticket. The player gets
// tickets for quests, or buys them. Each prize of the wheel can be won only a few times. The probabilities
// depend on the prizes that are left.
class ELOWheelOfFortuneController : public Singleton<ELOWheelOfFortuneController> {
public:
    using Data = EventLiveOpsWheelOfFortuneData;
    ~ELOWheelOfFortuneController();

    // Counts an action of the player for the quests of all wheel events that he has had. The caller needn't
    // save it: the next EventLiveOpsController::Save does.
    void Counter(DailyQuestType type);

    static void AddTicket(Data* wheel, int count);  // a count below 0 spends tickets
    // In spite of its name, this takes no money. It gives the tickets of a pack for which the player has
    // paid.
    static void PurchaseTicketPack(const std::string& sku);

    // ---- Quests of the open event
    struct QuestState {
        int& progress;  // for example, the number of headshots
        int& claims;    // how often the player has claimed the quest's tickets
    };
    // Begins the quest if it has not begun yet. A quest for logins begins with 1, because the player has just
    // logged in.
    static QuestState StateOf(const ConfigELOQuestRecord& quest);
    // The progress that the next claim needs, if the player has already claimed the quest `claims` times.
    static int ObjectiveOf(const ConfigELOQuestRecord& quest, int claims);
    // Returns false if the player has not reached the objective.
    static bool ClaimQuest(const ConfigELOQuestRecord& quest);

    // ---- The wheel
    void UpdateRewardRate();  // calculates RewardRate
    static bool IsWonOut();   // whether no prize is left
    // What the player gets for the slot. If the slot has a skin that he already owns, this is gold.
    static Prize PrizeOf(const ConfigELOWheelOfFortuneDetailRecord& slot);
    int GetIDNextReward() const;  // chooses a slot at random
    // Takes a ticket, and returns the id of the slot that wins. From then on its prize is owed to the player,
    // also if the game ends while the wheel turns. Returns nothing if he has no ticket, or no prize is left.
    std::optional<int> PayAndDraw();
    std::array<float, 5> RewardRate = {};  // the probability of each rarity, in per cent

    bool EnterEvent = false;  // whether the event's screen is open
    bool EndEvent = false;    // whether no prize is left; the event itself may still run
};

}  // namespace Orvale
