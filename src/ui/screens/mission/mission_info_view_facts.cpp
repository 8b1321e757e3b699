// What the card says about the mission.
#include <algorithm>
#include <cmath>

#include "config/config_manager.h"
#include "config/tables/battles/config_battle.h"
#include "config/tables/battles/config_mission.h"
#include "config/tables/battles/config_position.h"
#include "config/tables/battles/config_special_mission.h"
#include "config/tables/enemies/config_zombie.h"
#include "config/tables/loading/config_before_loading.h"
#include "core/double_extensions.h"
#include "engine/core/log.h"
#include "engine/text/text.h"
#include "engine/ui/model_view.h"
#include "game/d_system.h"
#include "game/helpers/game_text.h"
#include "game/helpers/numbers.h"
#include "guns/gun_system.h"
#include "meta/boosters/booster_manager.h"
#include "meta/cards/card_system_controller.h"
#include "meta/encyclopedia/zombie_portrait.h"
#include "meta/farm/farm_card.h"
#include "meta/farm/farm_mode_manager.h"
#include "shop/vip_marks.h"
#include "shop/vip_subscription_controller.h"
#include "terms/shared_text.h"
#include "ui/screens/loading/load_in_battle.h"
#include "ui/screens/loading/place_backdrop.h"
#include "ui/screens/map/mission_look.h"
#include "ui/screens/mission/mission_info_view.h"

namespace Orvale {

namespace {

constexpr int kWavesText = 27210, kSecondsText = 28500;
constexpr int kMostStars = 3;  // higher levels are one star and a number

int BoosterBonusOn(int cash) {
    return engine::ToInt(BoosterManager::ActiveValue(BoosterType::Cash) * static_cast<float>(cash));
}

// A computed battle is a copy of a written one, and asks for more power. Half of that growth is left to more
// guns and cards.
int SuggestedLevel(const BattleConfig& battle) {
    const int level = battle.suggestGunLevel;
    const double growth = battle.SuggestPower / std::max<double>(battle.suggestGunPower, 1);
    return GunLevelFor(GunSystem::instance()->GetGunPower(level) * std::sqrt(std::max(growth, 1.0)), level);
}

}  // namespace

void MissionInfoView::ShowBattle(const PositionConfig& place) {
    title->SetTextId(place.nameIDAtPos);
    lbmission->SetText("{0} {1}", DUtil::GetString(SharedText::kMission), battle->battleInfoID);
    const ConfigMission& waves =
        *ConfigManager::instance()->GetConfigMission(battle->SpawnV2, battle->missionID);
    lbWaves->SetTextId(kWavesText, waves.GetNumberWaveByMission(battle->missionID));
    ShowScenePicture(place);
    SetPicZb();
    UpdateTextMissionUI(battle->difficultInfo);
    UpdateGunStartUI(SuggestedLevel(*battle));
    SetPowerUI();
    const bool isMainMission = DSystem::instance()->missiontype() == MissionType::Normal;
    const int cash = battle->gamemoney;
    SetCashReward(cash, isMainMission ? CalculateBonusCash(cash) : BoosterBonusOn(cash));
    ShowCashMarks(isMainMission);
}

void MissionInfoView::ShowFarmModeInfo() {
    FarmModeManager& farm = *FarmModeManager::Instance();
    DSystem::instance()->playedFarmMode = false;
    keepmissiontype = true;
    battle = farm.GetCurBattleConfig();
    const PositionConfig* place =
        battle ? ConfigManager::instance()->configPosition()->GetConfigByID(battle->idPosition) : nullptr;
    ShowMe();
    if (!place) return ShowUnknownMission(DSystem::instance()->current_FarmModeMission);
    lbmission->SetTextId(place->nameIDAtPos);
    lbWaves->SetTextId(kSecondsText, farm.FARMMODE_GAMECOUNTDOWN());
    ShowScenePicture(*place);
    picZB->SetTemplate(nullptr);
    UpdateGunStartUI(
        SuggestedLevel(*DSystem::instance()->GetMainMissionBattleConfigById(battle->battleInfoID)));
    SetPowerUI();
    const int cash = FarmModeManager::Multiplied(battle->gamemoney, farm.FARMMODE_REWARD_MULTIPLY_BASE);
    const int forMembers =
        farm.MembershipRemainTime()
            ? FarmModeManager::Multiplied(battle->gamemoney, farm.FARMMODE_REWARD_MULTIPLY_BONUS)
            : 0;
    SetCashReward(cash, forMembers + BoosterBonusOn(cash + forMembers));
    ShowCashMarks(false);
    farmCard->Fill();
    if (const MissingBundles missing = FarmModeManager::GetSceneToDownload(); !missing.guns.empty())
        OfferDownload({.zombies = missing.zombies, .guns = missing.guns});
}

void MissionInfoView::ShowScenePicture(const PositionConfig& place) {
    picScene->SetTemplate(engine::Template::Named("Prefab/Postcard/" + place.picAtPos));
    if (std::exchange(shownWeather, battle->strSetWeather) != battle->strSetWeather)
        PlaceBackdrop::ShowWeather(*picScene, shownWeather);
    ShowRule();
}

// Here he can still choose guns that suit it.
void MissionInfoView::ShowRule() {
    const SpecialMissionRecord* record =
        battle ? ConfigManager::instance()->configSpecialMission()->GetConfigById(battle->type) : nullptr;
    rule->SetActive(record);
    if (!record) return;
    ruleIcon->SetPicture(MissionLook::Sprite(record->icon));
    ruleIcon->SetColour(engine::Colour::Parse(record->color).value_or(engine::Colour::White()));
    ruleText->SetTextId(record->desid);
}

void MissionInfoView::ShowUnknownMission(int battleInfoID) {
    engine::log::Error("the mission " + std::to_string(battleInfoID) + " has no battle or no place");
    for (const auto& label : {title, lbmission, lbWaves, lbNameZB, txtMissionDiff}) label->SetText("");
    picScene->SetTemplate(nullptr);
    picZB->SetTemplate(nullptr);
    ShowRule();
}

void MissionInfoView::SetPicZb() {
    const ZombieRecord* zombie = GetPicZBShow(*battle);
    if (!zombie || !ZombiePortrait::Show(*picZB, *zombie, battle))
        picZB->SetTemplate(zombie ? LoadInBattle::PortraitOf(*zombie) : nullptr);  // as yet without its gear
    lbNameZB->SetText(zombie ? ZombiePortrait::NameOf(*zombie) : "");
}

ZombieRecord* MissionInfoView::GetPicZBShow(const BattleConfig& battle) {
    const DSystem& system = *DSystem::instance();
    ZombieRecord* boss = battle.bossID != 0 ? system.GetConfigZombie()->GetZombieRecord(battle.bossID)
                         : system.IsWaveBasedBossMission(&battle)
                             ? system.GetFirstBossFromWaveBasedBossMission(&battle)
                             : nullptr;
    if (boss) return boss;
    const ConfigBeforeLoadingRecord* record = LoadInBattle::GetConfigBeforeLoadingRecord();
    return record ? system.GetConfigZombie()->GetZombieRecord(record->ZombieID) : nullptr;
}

void MissionInfoView::UpdateTextMissionUI(int difficulty) {
    const MissionLook* look = MissionLook::Of(difficulty);
    txtMissionDiff->SetText("<color=#9f9f9f>{0} </color><color=#{1}>{2}</color>",
                            DUtil::GetString(SharedText::kTonight),
                            look ? engine::Colour::Hex(look->colour).ToHex().substr(0, 6) : "",
                            look ? engine::ToUpper(DUtil::GetString(look->nameText)) : "");
    imgDifficulty->SetActive(look != nullptr);
    if (!look) return;
    const bool hasBoss = DSystem::instance()->IsWaveBasedBossMission(battle);
    imgDifficulty->SetPicture(
        MissionLook::Sprite(std::string(hasBoss ? "btn_battle_boss" : look->icon) + "_round"));
}

void MissionInfoView::UpdateGunStartUI(int level) {
    const bool isCounted = level > kMostStars;
    addStarNum->SetText(isCounted ? "x" + std::to_string(level) : "");
    for (int star = 0; star < std::ssize(arrStarA); ++star)
        arrStarA[star]->SetActive(isCounted ? star == 0 : star < level);
    for (int star = 0; star < std::ssize(arrStarInactive); ++star)
        arrStarInactive[star]->SetActive(!isCounted || star == 0);
}

double MissionInfoView::PowerInBattle() {
    return GunSystem::instance()->GetFirePowerUI() * (1 + BoosterManager::ActiveValue(BoosterType::Damage));
}

void MissionInfoView::SetPowerUI() {
    GunSystem& guns = *GunSystem::instance();
    curPower = PowerInBattle();
    suggestPower = guns.LastPowerMissionNeeded = RequiredPower(*battle, MissionType::Normal);
    const bool isEnough = curPower >= suggestPower;
    powerLbl->SetText("<COLOR={0}>{1}</COLOR><COLOR=QuietText> / </COLOR><COLOR=Text>{2}</COLOR>",
                      isEnough ? "Mint" : "Coral",
                      DoubleExtensions::ConvertNumericOutBattleWithOutDot(curPower),
                      DoubleExtensions::ConvertNumericOutBattleWithOutDot(suggestPower));
    goPowerEnough->SetActive(isEnough);
    for (const auto& warning : imgWarning) warning->SetActive(!isEnough);
    _gunPowerNoti->SetActive(guns.HasEnoughMoneyToUpgradeGun() && suggestPower > guns.GetFirePowerUI() &&
                             guns.CanUpgradeGun());
}

void MissionInfoView::SetCashReward(int cash, int bonus) {
    txtRewardCash->SetText(DUtil::GetStringFormatNum(cash));
    txtCashBonusByBooster->SetActive(bonus >= 1);
    txtCashBonusByBooster->SetText("+{0}", DUtil::GetStringFormatNum(bonus));
}

// The subscription and the card only count in main missions.
void MissionInfoView::ShowCashMarks(bool isMainMission) {
    isMainMission ? cashByVip->UpdateIcon() : cashByVip->HideIcon();
    isMainMission ? perkCash->UpdateIcon() : perkCash->HideIcon();
    cashMarks->SetActive(isMainMission);
}

int MissionInfoView::CalculateBonusCash(int missionCash) {
    const auto cash = static_cast<float>(missionCash);
    const float subscribed = VIPSubscriptionController::IsActive()
                                 ? VIPSubscriptionController::CashIncreasePercent * cash / 100
                                 : 0;
    const auto byCard =
        static_cast<float>(CardSystemController::ActiveCard(CardStat::CashInMainMission, missionCash));
    return engine::ToInt(subscribed + BoosterManager::ActiveValue(BoosterType::Cash) * cash) +
           engine::ToInt(byCard);  // as a win pays them
}

}  // namespace Orvale
