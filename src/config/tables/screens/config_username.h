#pragma once

#include "config/config_data_table.h"

namespace Orvale {

struct UsernameRecord {
    DESCRIBED_RECORD()
    int id = 0;
    std::string name;
};

// Names for the other players on a leaderboard, whom the game invents.
class ConfigUsername : public VAzaveziru::GConfigDataTable<UsernameRecord> {
public:
    std::vector<UsernameRecord*> GetRandom(int amount) const;  // all different; empty if the table has fewer
};

}  // namespace Orvale
