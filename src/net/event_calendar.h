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

// Replaces the game server for questions about events, because players get the game without a server. The
// answers are serialised messages, just like those of the server. docs/events.md explains the table of
// events.
struct EventCalendar {
    const ConfigEventCalendar& events;
    const ConfigUsername& names;  // for the invented players on the leaderboard

    // Says when the asked kind of event comes, and which bundle has its prizes. This is the event that runs
    // now, or else the next one. If the question asks for all events, the answer has one for each row of the
    // table. An event that comes again has another name each time: "Name_1", "Name_2" and so on.
    std::string Answer(const QueryEventRequest& question, const engine::DateTime& now) const;

    struct Player {
        std::string id, name;
        float score = 0;
    };
    // Gives the player's rank on the leaderboard of an event. All his rivals are invented, except `others`,
    // who are the players that a server for developers knows.
    std::string Answer(const UpdateScoreRequest& question, const engine::DateTime& now,
                       const std::vector<Player>& others = {}) const;
};

}  // namespace Orvale
