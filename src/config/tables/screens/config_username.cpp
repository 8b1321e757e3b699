#include "config/tables/screens/config_username.h"

#include <algorithm>

#include "engine/core/random.h"

namespace Orvale {

DESCRIBE(UsernameRecord, id, name)
CONFIG_TABLE(ConfigUsername)

std::vector<UsernameRecord*> ConfigUsername::GetRandom(int amount) const {
    if (count() < amount) return {};
    if (count() == amount) return records;
    std::vector<UsernameRecord*> drawn;
    while (static_cast<int>(drawn.size()) < amount) {
        UsernameRecord* const record = records[engine::Random::Range(0, count())];
        if (std::ranges::count(drawn, record) == 0) drawn.push_back(record);
    }
    return drawn;
}

}  // namespace Orvale
