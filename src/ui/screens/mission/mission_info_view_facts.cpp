// What the mission card says about the mission.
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
constexpr int kMostStars = 3;  // a higher gun level is shown as one star and a number, such as "x12"

int BoosterBonusOn(int cash) {
    return engine::ToInt(BoosterManager::ActiveValue(BoosterType::Cash) * static_cast<float>(cash));
}

// The gun level that the card suggests. After the last battle of the table, the game goes on with copies of
// earlier battles that ask for more power: `growth` times as much. Only the square root of `growth` has to
// come from the gun level, because the player also gets stronger through more guns and cards.
int SuggestedLevel(const BattleConfig& battle) {
    const int level = battle.suggestGunLevel;
    // `suggestGunPower` belongs to the earlier battle, and `SuggestPower` to the copy.
    const double growth = battle.SuggestPower / std::max<double>(battle.suggestGunPower, 1);
    return GunLevelFor(GunSystem::instance()->GetGunPower(level) * std::sqrt(std::max(growth, 1.0)), level);
}

}  // namespace

void MissionInfoView::ShowBattle(const PositionConfig& place) {
    title->SetTextId(place.nameIDAtPos);
    lbmission->SetText("{0} {1}", DUtil::GetString(SharedText::kMission), battle->battleInfoID);
    // Three tables contain waves. `SpawnV2` is the number of the battle's table.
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
    DSystem::instance()->playedFarmMode = false;  // the player has returned from the last hijack
    keepmissiontype = true;
    battle = farm.GetCurBattleConfig();
    const PositionConfig* place =
        battle ? ConfigManager::instance()->configPosition()->GetConfigByID(battle->idPosition) : nullptr;
    ShowMe();
    if (!place) return ShowUnknownMission(DSystem::instance()->current_FarmModeMission);
    lbmission->SetTextId(place->nameIDAtPos);
    // Shows the time limit, because a hijack has no waves.
    lbWaves->SetTextId(kSecondsText, farm.FARMMODE_GAMECOUNTDOWN());
    ShowScenePicture(*place);
    picZB->SetTemplate(nullptr);  // the card of a hijack shows no enemy
    // The battle of a hijack is a copy of a campaign mission. The suggested level is that of this mission.
    UpdateGunStartUI(
        SuggestedLevel(*DSystem::instance()->GetMainMissionBattleConfigById(battle->battleInfoID)));
    SetPowerUI();
    const int cash = FarmModeManager::Multiplied(battle->gamemoney, farm.FARMMODE_REWARD_MULTIPLY_BASE);
    const int cashForMembers =
        farm.MembershipRemainTime()
            ? FarmModeManager::Multiplied(battle->gamemoney, farm.FARMMODE_REWARD_MULTIPLY_BONUS)
            : 0;
    SetCashReward(cash, cashForMembers + BoosterBonusOn(cash + cashForMembers));
    ShowCashMarks(/*isMainMission=*/false);
    farmCard->Fill();
    // Offers to download missing enemies and guns, but no scenes, and only if a gun is missing.
    if (const MissingBundles missing = FarmModeManager::GetSceneToDownload(); !missing.guns.empty())
        OfferDownload({.zombies = missing.zombies, .guns = missing.guns});
}

void MissionInfoView::ShowScenePicture(const PositionConfig& place) {
    picScene->SetTemplate(engine::Template::Named("Prefab/Postcard/" + place.picAtPos));
    const bool isNewWeather = shownWeather != battle->strSetWeather;
    shownWeather = battle->strSetWeather;
    if (isNewWeather) PlaceBackdrop::ShowWeather(*picScene, shownWeather);
    ShowRule();
}

// Some missions have a special rule. The card explains it, because here the player can still choose suitable
// guns.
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
    // ZombiePortrait shows the enemy with all the gear that it wears in this battle, but only if everything
    // has been downloaded. Until then the bare portrait has to do.
    if (!zombie || !ZombiePortrait::Show(*picZB, *zombie, battle))
        picZB->SetTemplate(zombie ? LoadInBattle::PortraitOf(*zombie) : nullptr);
    lbNameZB->SetText(zombie ? ZombiePortrait::NameOf(*zombie) : "");
}

// The boss of the battle, whether the battle names him (bossID) or he comes with a wave. In other battles
// this is the enemy that the loading screen will introduce.
ZombieRecord* MissionInfoView::GetPicZBShow(const BattleConfig& battle) {
    const DSystem& system = *DSystem::instance();
    ZombieRecord* boss = nullptr;
    if (battle.bossID != 0)
        boss = system.GetConfigZombie()->GetZombieRecord(battle.bossID);
    else if (system.IsWaveBasedBossMission(&battle))
        boss = system.GetFirstBossFromWaveBasedBossMission(&battle);
    if (boss) return boss;
    const ConfigBeforeLoadingRecord* record = LoadInBattle::GetConfigBeforeLoadingRecord();
    return record ? system.GetConfigZombie()->GetZombieRecord(record->ZombieID) : nullptr;
}

// Shows the mission's mood, such as "Tonight: Restless". It doesn't tell how hard the mission is.
void MissionInfoView::UpdateTextMissionUI(int difficulty) {
    constexpr int kDigitsOfRgb = 6;  // ToHex also gives the opacity, in two more digits
    const MissionLook* look = MissionLook::Of(difficulty);
    txtMissionDiff->SetText("<color=#9f9f9f>{0} </color><color=#{1}>{2}</color>",
                            DUtil::GetString(SharedText::kTonight),
                            look ? engine::Colour::Hex(look->colour).ToHex().substr(0, kDigitsOfRgb) : "",
                            look ? engine::ToUpper(DUtil::GetString(look->nameText)) : "");
    imgDifficulty->SetActive(look != nullptr);
    if (!look) return;
    // In spite of its name, this function also finds a boss who doesn't come with a wave.
    const bool hasBoss = DSystem::instance()->IsWaveBasedBossMission(battle);
    imgDifficulty->SetPicture(
        MissionLook::Sprite(std::string(hasBoss ? "btn_battle_boss" : look->icon) + "_round"));
}

// Shows the suggested gun level as stars.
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
    // Even a hijack asks for the power of a campaign mission.
    suggestPower = RequiredPower(*battle, MissionType::Normal);
    guns.LastPowerMissionNeeded = suggestPower;  // the gun shop shows the way to this power
    const bool isEnough = curPower >= suggestPower;
    powerLbl->SetText("<COLOR={0}>{1}</COLOR><COLOR=QuietText> / </COLOR><COLOR=Text>{2}</COLOR>",
                      isEnough ? "Mint" : "Coral",
                      DoubleExtensions::ConvertNumericOutBattleWithOutDot(curPower),
                      DoubleExtensions::ConvertNumericOutBattleWithOutDot(suggestPower));
    goPowerEnough->SetActive(isEnough);
    for (const auto& warning : imgWarning) warning->SetActive(!isEnough);
    // The dot on the upgrade button shows if the player is too weak without a booster, and can upgrade his
    // guns.
    _gunPowerNoti->SetActive(guns.HasEnoughMoneyToUpgradeGun() && suggestPower > guns.GetFirePowerUI() &&
                             guns.CanUpgradeGun());
}

void MissionInfoView::SetCashReward(int cash, int bonus) {
    txtRewardCash->SetText(DUtil::GetStringFormatNum(cash));
    txtCashBonusByBooster->SetActive(bonus >= 1);
    txtCashBonusByBooster->SetText("+{0}", DUtil::GetStringFormatNum(bonus));
}

// The marks of the subscription and of the cash card. Both add cash only in missions of the campaign.
void MissionInfoView::ShowCashMarks(bool isMainMission) {
    if (isMainMission) {
        cashByVip->UpdateIcon();
        perkCash->UpdateIcon();
    } else {
        cashByVip->HideIcon();
        perkCash->HideIcon();
    }
    cashMarks->SetActive(isMainMission);
}

// The bonus of the player's card is rounded separately from the others, as on the result screen.
int MissionInfoView::CalculateBonusCash(int missionCash) {
    const auto cash = static_cast<float>(missionCash);
    const float subscribed = VIPSubscriptionController::IsActive()
                                 ? VIPSubscriptionController::CashIncreasePercent * cash / 100
                                 : 0;
    const auto byCard =
        static_cast<float>(CardSystemController::ActiveCard(CardStat::CashInMainMission, missionCash));
    return engine::ToInt(subscribed + BoosterManager::ActiveValue(BoosterType::Cash) * cash) +
           engine::ToInt(byCard);
}

}  // namespace Orvale
