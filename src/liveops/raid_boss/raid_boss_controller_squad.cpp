#include "liveops/raid_boss/raid_boss_controller.h"

#include "config/config_manager.h"
#include "config/tables/battles/config_battle.h"
#include "config/tables/battles/config_mission.h"
#include "config/tables/battles/config_position.h"
#include "config/tables/guns/config_upgrade_weapon.h"
#include "config/tables/guns/config_weapon.h"
#include "config/tables/guns/config_weapon_skin.h"
#include "config/tables/liveops/config_raidboss.h"
#include "core/list_extensions.h"
#include "engine/core/random.h"
#include "engine/scene/template.h"
#include "game/d_system.h"
#include "game/data_player_default.h"
#include "game/helpers/game_ids.h"
#include "game/user_data.h"
#include "guns/gun_skin_manager.h"
#include "player/bot_controller.h"
#include "ui/screens/map/control_map_helper.h"

// The players of a squad raid, their guns, and the start of the battle.
namespace Orvale {

// The guns that the real player has equipped. A missing gun has the id 0.
RaidBossController::Guns RaidBossController::GetUserInfo() {
    const auto& slots = DSystem::instance()->userData->EquipedItems();
    const auto gunIn = [&](int slot) {
        const int* gun = slots.Find(slot);
        return gun ? *gun : 0;
    };
    const int first = gunIn(DataPlayerDefault::Default_SlotEqui1);
    const int second = gunIn(DataPlayerDefault::Default_SlotEqui2);
    return {first,  DUtil::GetGunLevel(first),  GunSkinManager::GetCurSkinIndex(first),
            second, DUtil::GetGunLevel(second), GunSkinManager::GetCurSkinIndex(second)};
}

float RaidBossController::DpsOf(int gun, int level) {
    const auto* record = ConfigManager::instance()->configUpgradeItem()->GetConfigByIdLevel(gun, level);
    return record ? record->dps : 0;
}

// Looks for a gun near each gun of the user. The stronger one becomes the main gun. Both have the user's gun
// level, because all guns of a player share one level. GetGunNearGun returns a gun's id and its stats.
RaidBossController::Guns RaidBossController::RandomGun(bool onlyWeakerGun, bool onlyWeakerLv) {
    constexpr float kTolerance = 0.15f;  // how far the damage per second may differ, as a part of it
    const ConfigWeapon& weapons = *ConfigManager::instance()->configItem();
    const Guns user = GetUserInfo();
    auto first =
        weapons.GetGunNearGun(user.mainGunId, ConfigWeapon::kNoOtherGun, DpsOf(user.mainGunId, user.gundLv),
                              kTolerance, onlyWeakerGun, onlyWeakerLv);
    const int secondGun = user.subGunId != 0 ? user.subGunId : user.mainGunId;
    auto second =
        weapons.GetGunNearGun(secondGun, first.first, DpsOf(secondGun, DUtil::GetGunLevel(secondGun)),
                              kTolerance, onlyWeakerGun, onlyWeakerLv);
    if (second.second->dps > first.second->dps) std::swap(first, second);
    return {
        .mainGunId = first.first, .gundLv = user.gundLv, .subGunId = second.first, .subGundLv = user.gundLv};
}

int RaidBossController::RandomSkin(int gun) {
    constexpr int kWithSkin = 25;  // the chance of a skin, in percent
    if (engine::Random::Range(0, 100) >= kWithSkin) return 0;
    ConfigManager& tables = *ConfigManager::instance();
    std::vector<int> skins;
    for (const auto& [index, skin] :
         tables.configItemSkin()->GetSkinRecords(tables.configItem()->GetPicNameFromID(gun)))
        skins.push_back(index);
    return skins.empty() ? 0 : ZURExtensions::ListExtensions::RandomElement(skins);
}

std::pair<std::string, std::string> RaidBossController::GetBoxSpriteName(RaidBossGachaBox box) {
    const std::string kind = box == RaidBossGachaBox::High  ? "high"
                             : box == RaidBossGachaBox::Vip ? "vip"
                                                            : "normal";
    return {"drone_" + kind + "_box_close", "drone_" + kind + "_box_open"};
}

// ---- Into the battle

void RaidBossController::StartBattle() {
    constexpr bool kIsNextBattle = true;
    DSystem& game = *DSystem::instance();
    ConfigManager& tables = *ConfigManager::instance();
    BattleConfig& battle =
        *tables.configBattleRaidBoss()->FindFirst([&](auto& row) { return row.bossID == selectedBossId; });
    const int scene = tables.configPosition()->GetConfigByID(battle.idPosition)->idScene;
    *raid = {
        .sceneId = scene, .battleId = battle.battleInfoID, .bossSpawnPosId = "0", .bossId = selectedBossId};
    raid->scene = SceneID{scene};  // in the rows of a table, ParseData sets this
    game.raidbossInfo = raid.get();
    game.SetMissiontype(MissionType::RaidBoss);
    // Despite its name, this function returns nothing. It notes which kinds of enemies the battle has.
    game.GetAllZbTypeInBattle(battle, tables.configMissionRaidboss()->GetConfigByMission(battle.missionID),
                              kIsNextBattle);
    ControlMapHelper::ShowBattleNotification();  // starts to load the battle
}

void RaidBossController::SpawnSquad() {
    // Metres from the user's feet, along the world's axes.
    constexpr engine::Vec3 kPlaces[] = {{-2.4f, 0, 4.2f}, {2.4f, 0, 4.2f}, {4, 0, 6}};
    if (!IsInBattle()) return;
    DSystem& game = *DSystem::instance();
    const engine::Vec3 feet = game.player->Position().Flat();
    for (const auto& [id, info] : *RaidbossPlayerInfo::raidbossPlayerInfos) {
        if (id == 0) continue;  // the user
        const auto ally = engine::Template::Named("Prefab/Player/Ally")
                              ->Clone(feet + kPlaces[(id - 1) % std::size(kPlaces)])
                              ->Get<BotController>();
        ally->id = id;
        game.players.push_back(ally);
    }
}

}  // namespace Orvale
