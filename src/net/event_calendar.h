#pragma once

#include <string>
#include <vector>

class QueryEventRequest;
class UpdateScoreRequest;

namespace engine {
class DateTime;
}

namespace Orvale {

class ConfigEventCalendar;
class ConfigUsername;

// Answers what a game server is asked about events, by a table of when each comes and how long it stays. It
// tells the same dates each time, and an event that comes again has another name.
struct EventCalendar {
    const ConfigEventCalendar& events;
    const ConfigUsername& names;

    // The event that runs, else the next one; or of each row of the table one.
    std::string Answer(const QueryEventRequest& question, const engine::DateTime& now) const;

    struct Player {
        std::string id, name;
        float score = 0;
    };
    // The player among many whom nobody has ever met. How far they are follows from the event's name and its
    // time.
    std::string Answer(const UpdateScoreRequest& question, const engine::DateTime& now,
                       const std::vector<Player>& others = {}) const;
};

}  // namespace Orvale
