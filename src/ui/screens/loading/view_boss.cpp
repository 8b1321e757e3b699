#include "ui/screens/loading/view_boss.h"

#include <map>

#include "battle/gameplay.h"
#include "config/config_manager.h"
#include "config/tables/battles/config_battle.h"
#include "config/tables/enemies/config_zombie.h"
#include "config/tables/loading/config_boss_loading.h"
#include "config/tables/loading/config_streaming_assets_bundles.h"
#include "core/is_one_of.h"
#include "game/d_system.h"
#include "meta/encyclopedia/zombie_portrait.h"
#include "ui/gui_manager.h"
#include "ui/screens/loading/new_loading.h"

namespace Orvale {

DESCRIBE(ViewBoss, _oldFormat, _imgBossOldFormat, _txtBossNameOldFormat, _newFormat, _imgBoss, _txtBossName,
         details, _txtBossDescription, bossLoadingSkillInfos)

namespace {

constexpr int kCarModel = 45;
const std::map<int, std::string> kBossPictures = {
    {9, "ROCKY_loading"},     {44, "ROCKY_loading"},        {23, "CHIEF_loading"},  {47, "CHIEF_loading"},
    {24, "BATQUEEN_loading"}, {52, "BATQUEEN_loading"},     {42, "RIPPER_loading"}, {50, "RIPPER_loading"},
    {43, "SAILOR_loading"},   {kCarModel, "HUMVEE_loading"}};

int ModelOfBoss(int bossId) {
    const ZombieRecord* boss = DSystem::instance()->GetConfigZombie()->GetZombieRecord(bossId);
    return boss ? static_cast<int>(boss->zombieType) : -1;
}

int BossOfBattle(int battleId, MissionType type) {
    const BattleConfig* battle = DSystem::instance()->GetConfigByID(battleId, type);
    return battle ? battle->bossID : 0;
}

struct BossPage {
    const ConfigBossLoadingRecord* record = nullptr;
    int bossId = 0;  // whose skills are listed
};

// A raid's boss is told as the nearest one of his model in the main missions.
BossPage PageOfRaid(int model) {
    const auto [battle, bossId, bossModel] = Gameplay::GetBattleIdClosestWithZbType(model);
    if (battle < 1) return {};
    const ConfigBossLoading& table = *ConfigManager::instance()->ConfigBossLoadingBase();
    const ConfigBossLoadingRecord* found = table.GetConfigByBattleInfoId(battle);
    if (found) return {found, bossId};
    for (const ConfigBossLoadingRecord* row : table) {
        const BattleConfig* main =
            ConfigManager::instance()->configBattle()->GetConfigByID(row->battleInfoId, MissionType::Normal);
        if (main && ModelOfBoss(main->bossID) == bossModel &&
            (!found || row->battleInfoId > found->battleInfoId))
            found = row;
    }
    return {found, bossId};
}

BossPage PageOf(const BattleConfig& battle) {
    const MissionType type = DSystem::instance()->missiontype();
    if (type == MissionType::FarmMode) return {};  // each of its numbers is the car's own battle
    BossPage page = type == MissionType::RaidBoss_QZ2 ? PageOfRaid(ModelOfBoss(battle.bossID)) : BossPage();
    if (page.bossId == 0) page.bossId = battle.bossID;
    if (page.record) return page;
    const ConfigBossLoading& table = *ConfigManager::instance()->configBossLoading();
    if (!table.records.empty()) page.record = table.GetConfigByBattleInfoId(battle.battleInfoID);
    for (auto row = table.records.rbegin(); !page.record && row != table.records.rend(); ++row)
        if (BossOfBattle((*row)->battleInfoId, type) == battle.bossID) page.record = *row;
    return page;
}

}  // namespace

void ViewBoss::Init(const BattleConfig& battleConfig) {
    const int model = ModelOfBoss(battleConfig.bossID);
    const auto picture = kBossPictures.find(model);
    const ZombieRecord* boss = DSystem::instance()->GetConfigZombie()->GetZombieRecord(battleConfig.bossID);
    const bool isCar = model == kCarModel;
    _oldFormat->SetActive(isCar);
    _newFormat->SetActive(!isCar);
    (isCar ? _txtBossNameOldFormat : _txtBossName)->SetText(boss ? ZombiePortrait::NameOf(*boss) : "");
    ShowPicture(isCar ? *_imgBossOldFormat : *_imgBoss,
                picture == kBossPictures.end() ? "" : picture->second);
    if (!isCar) ShowSkills(battleConfig);
}

int ViewBoss::AdviceFor(const BattleConfig& battle) {
    const ConfigBossLoadingRecord* record = battle.bossID != 0 ? PageOf(battle).record : nullptr;
    return record ? record->description : 0;
}

void ViewBoss::ShowSkills(const BattleConfig& battleConfig) {
    const BossPage page = PageOf(battleConfig);
    details->SetActive(page.record);
    if (!page.record) return;
    _txtBossDescription->SetTextId(page.record->description);
    bossLoadingSkillInfos.Show(
        ConfigManager::instance()->configBossLoadingSkill()->GetConfigsByBoss(page.bossId),
        [&](BossLoadingSkillInfo& row, const ConfigBossLoadingSkillRecord* skill) {
            row.Init(*skill, IsOneOf(skill->skillNumber, page.record->SkillNumbers));
        });
}

void ViewBoss::ShowPicture(engine::Image& image, const std::string& name) {
    engine::Ref<engine::Picture> picture = Object().GetAbove<NewLoading>()->GetSprite(name);
    if (!picture) picture = GUIManager::instance()->GetSpriteLoading(name);
    image.SetPicture(picture);
    image.SetActive(static_cast<bool>(picture));
    const std::string bundle = "LoadingScreen_" + name;
    if (!picture && ConfigManager::instance()->ConfigStreamingAssetsBundles()->GetConfigById(bundle))
        GUIManager::instance()->LoadSpriteFromBundle(
            image, bundle, name, [shown = engine::Ref(image)] { shown->SetActive(true); });
}

}  // namespace Orvale
