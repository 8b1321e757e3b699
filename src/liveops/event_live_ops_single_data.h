#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/core/describe.h"
#include "terms/event_id.h"

// How far the player is in each live-ops event. An event that comes again under the same name goes on.
namespace Orvale {

struct EventOffer;
struct Prize;

struct EventLiveOpsSingleData {
    DESCRIBED_RECORD()
    virtual ~EventLiveOpsSingleData() = default;
    // Notes what an ad or money has paid for. Its prizes are owed already.
    virtual void Take(const EventOffer&) {}
    // Marks what he has won but not claimed as claimed, for one who hands it over without the event's screen.
    virtual std::vector<Prize> TakeUnclaimed();

    std::string EventName;
    bool IsShowed = false;  // its screen has been opened
    bool IsRemind = false;  // gold is spent without a question
    EventID EventLiveOpsType = EventID::NONE;
    std::int64_t EventEndTimeStamp = 0;  // the event's; 0 in an older save, until that event runs again
    int LastDayPlayed = 0;
    int MaxBattleCompleted = 0;  // when it began: its cash grows with that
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
