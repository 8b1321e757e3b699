#pragma once

#include "config/config_data_table.h"

namespace Orvale {

struct UsernameRecord {
    DESCRIBED_RECORD()
    int id = 0;
    std::string name;
};

// Names for the players that a leaderboard makes up.
class ConfigUsername : public VAzaveziru::GConfigDataTable<UsernameRecord> {
public:
    std::vector<UsernameRecord*> GetRandom(int amount) const;  // different ones; none when there are too few
};

}  // namespace Orvale
