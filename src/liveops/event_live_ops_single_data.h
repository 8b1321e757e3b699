#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/core/describe.h"
#include "terms/event_id.h"

// How far the player is in each live event. The progress is found by the event's name and never deleted. So
// if an event comes again under the same name, the player goes on where he had stopped.
namespace Orvale {

struct EventOffer;
struct Prize;

// The progress in one event. Each kind of event derives a record with its own fields.
struct EventLiveOpsSingleData {
    DESCRIBED_RECORD()
    virtual ~EventLiveOpsSingleData() = default;
    // Records that the player has paid for an offer of this event, with an ad or with money. The function
    // doesn't grant the prizes of the offer: the caller has added them to OwedPrizes.
    virtual void Take(const EventOffer&) {}
    // Returns the prizes that the player has won but not claimed, and marks them as claimed. The caller then
    // gives them to him. This is for events that are over, because their screens don't open any more.
    virtual std::vector<Prize> TakeUnclaimed();

    std::string EventName;
    bool IsShowed = false;  // whether the player has opened the event's screen
    // Misleading name: true if the player no longer wants to be asked before this event spends his gold.
    bool IsRemind = false;
    EventID EventLiveOpsType = EventID::NONE;
    // The last second in which the event runs. Older saves lack this value: it is then 0 until the event runs
    // again.
    std::int64_t EventEndTimeStamp = 0;
    int LastDayPlayed = 0;  // only part of saves; nothing reads this value
    // The highest mission that the player had won when the event began. Prizes in cash grow with this number.
    int MaxBattleCompleted = 0;
};

// Reads and writes the progress in all events. Saves contain it as one text, a JSON list of
// {"Item1": the kind's number, "Item2": a text with the record as JSON}.
class EventProgress {
public:
    using Record = std::shared_ptr<EventLiveOpsSingleData>;

    static Record New(EventID id);  // nullptr if `id` is not a live event
    // Leaves out elements that can't be read, logs them and sets `isWhole` to false. A text that is not a
    // list raises an error.
    static std::vector<Record> Read(const std::string& text, bool& isWhole);
    static std::string Write(const std::vector<Record>& records);
};

}  // namespace Orvale
