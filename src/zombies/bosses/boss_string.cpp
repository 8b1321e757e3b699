#include "zombies/bosses/boss_string.h"

#include "battle/gameplay.h"
#include "config/tables/battles/config_battle.h"
#include "engine/text/format.h"
#include "engine/text/text.h"
#include "game/game_hub.h"

namespace Orvale {

int BossStringValue(ZombieModel boss, BossStr place) {
    const bool isRaid = GameHub::instance()->missiontype() == MissionType::RaidBoss_QZ2;
    const std::string values = isRaid ? Gameplay::GetRaidBossStri(engine::Index(boss)).value_or("")
                                      : Gameplay::instance()->currBattle->bossStr;
    return BossStringValue(values, place);
}

int BossStringValue(std::string_view bossStr, BossStr place) {
    const std::vector<std::string> values = engine::Split(bossStr, ";");
    const auto index = static_cast<std::size_t>(place);
    return index < values.size() ? engine::ParseInt(values[index]).value_or(0) : 0;
}

}  // namespace Orvale
