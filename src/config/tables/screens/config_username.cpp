#include "config/tables/screens/config_username.h"

#include "core/is_one_of.h"
#include "engine/core/random.h"

namespace Orvale {

DESCRIBE(UsernameRecord, id, name)
CONFIG_TABLE(ConfigUsername)

std::vector<UsernameRecord*> ConfigUsername::GetRandom(int amount) const {
    if (count() < amount) return {};
    if (count() == amount) return records;
    std::vector<UsernameRecord*> chosen;
    while (static_cast<int>(chosen.size()) < amount) {
        UsernameRecord* const record = records[engine::Random::Range(0, count())];
        if (!IsOneOf(record, chosen)) chosen.push_back(record);
    }
    return chosen;
}

}  // namespace Orvale
