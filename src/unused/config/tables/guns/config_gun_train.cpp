/*
 * Supplies training battles for guns, both those in the table and those beyond it. An id without a
 * row gets a copy of a random row with a negative id, with money and zombie health raised by how
 * far the id lies past the written rows. The copy is kept, so the same id gives the same battle
 * until the table is loaded again. Computing one also reads and may change the reward limit in the
 * user data, so GameHub and its user data must exist by then.
 */
#include "unused/config/tables/guns/config_gun_train.h"

#include <algorithm>
#include <limits>

#include "config/record_text.h"
#include "game/data_player_default.h"
#include "game/game_hub.h"
#include "game/helpers/c_debug.h"
#include "game/user_data.h"

namespace Orvale {

DESCRIBE(GunTrainMissionConfig, (id, "0"), (missionMin, "0"), (missionMax, "0"), (gunId, "0"))
DESCRIBE(GunTrainMissionDetailConfig, (gunId, "0"), gunName, (battleMin, "0"), (battleMax, "0"))

void ConfigGunTrainBattle::OnDataLoaded() {
    RebuildIndexField("battleInfoID");
    // Computed battles derive from the old rows, so they go when new ones come. Pointers handed
    // out to them end here.
    computed.clear();
    // Rows with negative ids are templates for computed battles and don't count as written ones.
    negativeIds = FindAll([](const BattleConfig& battle) { return battle.battleInfoID < 0; });
    written = count() - static_cast<int>(negativeIds.size());
}

BattleConfig* ConfigGunTrainBattle::GetConfigByID(int battleInfoID) {
    CDebug::Log("ConfigGunTrainBattle::GetConfigByID");
    if (BattleConfig* battle = FindRecordByIndex("battleInfoID", battleInfoID)) return battle;
    // Without this a second call could draw another template and give a different battle for the
    // same id.
    if (const auto known = computed.find(battleInfoID); known != computed.end()) return &known->second;
    const BattleConfig* row = GetAutoInitBattle();
    if (!row) return nullptr;

    // With 50 written rows, id 53 is 3 further and gets 3 times GOLD_BATTLE_LOOP on top of the
    // template's money. The sums are made in 64 bits, since a large id could overflow an int.
    const std::int64_t further = std::int64_t{battleInfoID} - written;
    const std::int64_t money = row->gamemoney + DataPlayerDefault::GOLD_BATTLE_LOOP * further;
    const int most = std::numeric_limits<int>::max();
    // A map never moves its entries, so the pointer returned below stays good while others are
    // added.
    BattleConfig& battle = computed[battleInfoID] = row->Clone();
    battle.battleInfoID = battleInfoID;
    battle.gamemoney = static_cast<int>(std::clamp<std::int64_t>(money, -most, most));
    // A reference, so the changes below stay in the user data. A limit of 0 means none is set yet,
    // and the first battle computed then sets it. It is never left below
    // MAX_GOLD_REWARD_IN_BATTLE.
    int& limit = GameHub::instance()->userData->moneyGameRewardLimit;
    if (limit == 0) limit = battle.gamemoney;
    limit = std::max(limit, DataPlayerDefault::MAX_GOLD_REWARD_IN_BATTLE);
    battle.gamemoney = std::min(battle.gamemoney, limit);
    battle.biasHealthZombie += static_cast<double>(further);
    // An id below `written` makes `further` negative, which can bring the bias down to 0 or less;
    // it then becomes the largest int.
    if (!(battle.biasHealthZombie > 0)) battle.biasHealthZombie = most;
    return &battle;
}

BattleConfig* ConfigGunTrainBattle::GetAutoInitBattle() const {
    if (negativeIds.empty()) return nullptr;
    return negativeIds[GameHub::instance()->random.Range(0, static_cast<int>(negativeIds.size()))];
}

void ConfigGunTrainMission::OnDataLoaded() { RebuildIndexField("id"); }
void ConfigGunTrainMissionDetail::OnDataLoaded() { RebuildIndexField("gunId"); }

int ConfigGunTrainMissionDetail::GetTrainMissionByGun(int gunid) const {
    const auto* gun = FindRecordByIndex("gunId", gunid);
    // The + 1 lets battleMax itself be drawn: 5 to 8 gives 5, 6, 7 or 8.
    return gun ? engine::Random::Range(gun->battleMin, gun->battleMax + 1) : 0;
}

void GunTrainMissionConfig::PrintDebug() const {
    CDebug::Log(RecordText("GunTrainMissionRecord", *this, {"id", "missionMin", "missionMax", "gunId"}));
}

void GunTrainMissionDetailConfig::PrintDebug() const {
    CDebug::Log(
        RecordText("GunTrainMissionDetailRecord", *this, {"gunId", "gunName", "battleMin", "battleMax"}));
}

}  // namespace Orvale
