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

constexpr int kCarModel = static_cast<int>(ZombieModel::Humvee_1);

// The name of the painted picture of a boss. Empty for bosses without one.
std::string PictureOfBoss(int model) {
    using enum ZombieModel;
    static const std::map<ZombieModel, std::string> kBossPictures = {
        {Rocky, "ROCKY_loading"},       {Rocky2022, "ROCKY_loading"},       {Chief, "CHIEF_loading"},
        {Chief2023, "CHIEF_loading"},   {Queen, "BATQUEEN_loading"},        {Queen2024, "BATQUEEN_loading"},
        {RipperBoss, "RIPPER_loading"}, {RipperBoss2023, "RIPPER_loading"}, {Sailor2022, "SAILOR_loading"},
        {Humvee_1, "HUMVEE_loading"}};
    const auto picture = kBossPictures.find(static_cast<ZombieModel>(model));
    return picture == kBossPictures.end() ? "" : picture->second;
}

// The kind of a boss, as a ZombieModel. Bosses of the same kind can have different ids. -1 for an unknown id.
int ModelOfBoss(int bossId) {
    const ZombieRecord* boss = DSystem::instance()->GetConfigZombie()->GetZombieRecord(bossId);
    return boss ? static_cast<int>(boss->zombieType) : -1;
}

int BossOfBattle(int battleId, MissionType type) {
    const BattleConfig* battle = DSystem::instance()->GetConfigByID(battleId, type);
    return battle ? battle->bossID : 0;
}

struct BossPage {
    const ConfigBossLoadingRecord* record = nullptr;  // nullptr if the table has no advice on this boss
    int bossId = 0;                                   // the boss whose skills are listed
};

// The table has no rows for the bosses of raids. They share the page of a boss of the same kind in the
// campaign, whose table is ConfigBossLoadingBase. This function takes the row of the latest battle with such
// a boss that the player has reached. If there is no such row, it takes the row of the table's last battle
// with such a boss.
BossPage PageOfRaid(int model) {
    const auto [battle, bossId, bossModel] = Gameplay::GetBattleIdClosestWithZbType(model);
    if (battle < 1) return {};  // no battle of the campaign has such a boss
    const ConfigBossLoading& table = *ConfigManager::instance()->ConfigBossLoadingBase();
    const ConfigBossLoadingRecord* found = table.GetConfigByBattleInfoId(battle);
    if (found) return {found, bossId};
    for (const ConfigBossLoadingRecord* row : table) {
        const BattleConfig* mission =
            ConfigManager::instance()->configBattle()->GetConfigByID(row->battleInfoId, MissionType::Normal);
        const bool isSameKind = mission && ModelOfBoss(mission->bossID) == bossModel;
        if (isSameKind && (!found || row->battleInfoId > found->battleInfoId)) found = row;
    }
    return {found, bossId};
}

// The page of a boss comes from the row of his battle, in the table for this type of mission. If this battle
// has no row, the page comes from the last row whose battle has the same boss.
BossPage PageOf(const BattleConfig& battle) {
    const MissionType type = DSystem::instance()->missiontype();
    if (type == MissionType::FarmMode) return {};  // the car of a hijack has neither advice nor skills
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
    const ZombieRecord* boss = DSystem::instance()->GetConfigZombie()->GetZombieRecord(battleConfig.bossID);
    const bool isCar = model == kCarModel;
    _oldFormat->SetActive(isCar);
    _newFormat->SetActive(!isCar);
    (isCar ? _txtBossNameOldFormat : _txtBossName)->SetText(boss ? ZombiePortrait::NameOf(*boss) : "");
    ShowPicture(isCar ? *_imgBossOldFormat : *_imgBoss, PictureOfBoss(model));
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

// Looks for the picture in the atlas of the loading screen, then among the pictures of GUIManager, and last
// in a bundle, from which it comes later. Without a picture the image stays hidden, and the boss's figure is
// seen.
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
