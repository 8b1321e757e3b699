/*
 * Rows pair an avatar with a level. Given both numbers, the table returns the first row that
 * matches, level 0 included; given the avatar alone, it gathers the rows of its higher levels.
 */
#pragma once

#include <vector>

#include "config/config_data_table.h"

namespace Orvale {

struct PlayerAvatarLevelRecord {
    DESCRIBED_RECORD()
    int avatarId = 0;
    int level = 0;
    int descId = 0;  // text
    int upgradeId = 0;
};

class ConfigPlayerAvatarLevel : public VAzaveziru::GConfigDataTable<PlayerAvatarLevelRecord> {
public:
    PlayerAvatarLevelRecord* Get(int avatarId, int level) const {
        return FindFirst([&](const auto& row) { return row.avatarId == avatarId && row.level == level; });
    }
    std::vector<PlayerAvatarLevelRecord*> Get(int avatarId) const {  // without level 0
        return FindAll([&](const auto& row) { return row.avatarId == avatarId && row.level > 0; });
    }
};

}  // namespace Orvale
