#include "ui/screens/mission/unused/control_mission.h"

#include <map>

#include "config/config_manager.h"
#include "config/tables/battles/config_battle.h"
#include "config/tables/guns/config_weapon.h"
#include "config/tables/shop/config_skin_for_sale.h"
#include "effects/text_change_eff.h"
#include "game/d_system.h"
#include "game/data_player_default.h"
#include "game/helpers/game_ids.h"
#include "game/helpers/numbers.h"
#include "game/user_data.h"
#include "loading/download_manager.h"
#include "loading/loading_manager.h"
#include "shop/server_config_manager.h"
#include "ui/gui_manager.h"
#include "ui/host/gui_manager.h"
#include "ui/screens/map/control_map_helper.h"

namespace Orvale {

DESCRIBE(ControlMission, lbGunRecom, addStarNum, txtX, GunTrialTitle, lbgoldReward, lbcashReward,
         picGunRecommend, arrStarA, arrStarInactive, btnStart, btnBuy, gospecialmission, goEquiped,
         goRecommend, goReward, goldIcon, cashIcon, goRewardEndless, goEndlessHighScore, unlockEndLess,
         _rightObj, separator, downloadCtrl, newChallengeModeComp, lobby, Content, OnStartClick, OnBuyClick,
         HideMe)
DESCRIBE(ControlMap2DNotice)
DESCRIBE(UIPopupElement)

namespace {

constexpr int kOlderSlots[] = {DataPlayerDefault::Default_SlotEqui1, DataPlayerDefault::Default_SlotEqui2};

std::string StoreNotice() {
    if (DSystem::instance()->userData->curPromo() >= 0 && *DSystem::showNotiForPromoPack) return "!";
    return ConfigManager::instance()->configSkinForSale()->HasSaleOff() ||
                   ServerConfigManager::instance()->isSaleOffEventEnable
               ? "Sale"
               : "";
}

}  // namespace

// ---- Coming and going

void ControlMission::Init() {
    LoadingManager::LoadingSceneStart().Add(this, &ControlMission::LoadingSceneStart);
    DSystem::instance()->EquipedItemsChange.Add(this, &ControlMission::RefreshBtnRecommend);
    Object().SetActive(false);
}

void ControlMission::ShowMe() {
    constexpr int kSniperLevel = 7;
    DSystem& game = *DSystem::instance();
    if (game.subMapState() == SubMapState::MAP_STATE_NONE) game.SetSubMapState(SubMapState::MAP_STATE_BATLE);
    Object().SetActive(true);
    for (const ObjectRef& hidden : {gospecialmission, lobby, downloadCtrl, newChallengeModeComp})
        hidden->SetActive(false);

    const MissionType type = game.missiontype();
    const bool needsEndless = type == MissionType::Endless || type == MissionType::RaidBoss;
    const bool isOpen = needsEndless ? ControlMapHelper::IsEndlessUnlock()
                                     : type != MissionType::Sniper || game.userData->level >= kSniperLevel;
    ToggleBtnStart(isOpen);
    for (const ObjectRef& part : {goRewardEndless, goEndlessHighScore, _rightObj, separator})
        part->SetActive(isOpen);
    unlockEndLess->SetActive(!isOpen && type != MissionType::RaidBoss);
    if (needsEndless && !isOpen) GunTrialTitle->SetActive(type == MissionType::Endless);
}

void ControlMission::HideMe() {
    DSystem& game = *DSystem::instance();
    if (game.subMapState() == SubMapState::MAP_STATE_BATLE) game.SetSubMapState(SubMapState::MAP_STATE_NONE);
    GuiManager::instance()->HideHide(&Object());
    curMissionSelect = 0;
}

void ControlMission::LoadingSceneStart() {
    if (DSystem::instance()->curSceneID != SceneID::Map) HideMe();
}

void ControlMission::OnStartClick() {
    DSystem& game = *DSystem::instance();
    if (game.missiontype() != MissionType::RaidBoss) game.SetupEquipment();
    if (curMissionSelect == 0) return;
    game.curMissionSelect = curMissionSelect;
    GuiManager::instance()->ShowBattleEquipment();
}

bool ControlMission::CheckMapDownloaded(int scene) {
    if (scene == 7 || scene == 9)
        return DownloadManager::Instance()->IsBundleCached(scene == 7 ? "Slum_V1.qzobj" : "Railroad.qzobj");
    return DSystem::instance()->IsCachedScene(static_cast<SceneID>(scene));
}

void ControlMission::DownloadSceneDone() {
    const MissionType type = DSystem::instance()->missiontype();
    ToggleBtnStart(type != MissionType::RaidBoss);
    if (type == MissionType::RaidBoss) return;
    const bool isEndless = type == MissionType::Endless;
    for (const ObjectRef& part :
         {isEndless ? goRewardEndless : goRecommend, isEndless ? goEndlessHighScore : goReward, separator})
        part->SetActive(true);
}

std::string ControlMission::GetZombieName(const std::string& sprite) {
    static const std::map<std::string, std::string> kNames{
        {"TROLL", "Armster"}, {"CHIEF", "CHIEF ZOMBIE"}, {"Bommer", "Bomber"}, {"Desmodus", "Bat zombie"}};
    return kNames.contains(sprite) ? kNames.at(sprite) : sprite;
}

// ---- The recommended gun

void ControlMission::UpdateChallengeUI() {
    const DSystem& game = *DSystem::instance();
    if (!_battle) _battle = game.GetMainMissionBattleConfigById(game.curBattleIDSelect);
    if (!_battle) return;
    const auto showReward = [](engine::Label& label, engine::SceneObject& icon, int amount) {
        label.SetText(DUtil::GetStringFormatNum(amount));
        label.SetActive(amount > 0);
        icon.SetActive(amount > 0);
    };
    showReward(*lbgoldReward, *goldIcon, _battle->paymoney);
    showReward(*lbcashReward, *cashIcon, _battle->gamemoney);
    idGunRecommend = _battle->suggestGun;
    lvGunRecommend = _battle->suggestGunLevel;
    UpdateGunStartUI(lvGunRecommend);
    UpdateGunPic();
    RefreshBtnRecommend();
}

// From four on: one star, and how many.
void ControlMission::UpdateGunStartUI(int gunLvl) {
    const bool isCounted = gunLvl >= 4;
    for (std::size_t star = 0; star < arrStarA.size(); ++star) {
        const bool shows = !isCounted || star == 0;
        arrStarA[star]->SetActive(shows && static_cast<int>(star) < gunLvl);
        arrStarInactive[star]->SetActive(shows);
    }
    addStarNum->SetText(isCounted ? std::to_string(gunLvl) : "");
    txtX->SetText(isCounted ? "X" : "");
}

void ControlMission::UpdateGunPic() {
    picGunRecommend->SetPicture(engine::Ref<engine::Picture>());
    if (const ItemConfig* gun = ConfigManager::instance()->configItem()->GetConfigByID(idGunRecommend))
        GUIManager::instance()->LoadSpriteGunOrSkin(*picGunRecommend, gun->picName);
}

bool ControlMission::IsGunEquipped() const {
    for (const int slot : kOlderSlots)
        if (const int* gun = DSystem::instance()->userData->EquipedItems().Find(slot);
            gun && *gun == idGunRecommend)
            return true;
    return false;
}

void ControlMission::RefreshBtnRecommend() {
    const bool isOwned = DSystem::instance()->CheckHaveGun(idGunRecommend),
               isEquipped = isOwned && IsGunEquipped();
    const bool isWeak = isEquipped && DUtil::GetGunLevel(idGunRecommend) < lvGunRecommend;
    lbGunRecom->SetText(isWeak ? "UPGRADE" : isOwned && !isEquipped ? "EQUIP" : "CHECK IT");
    ActiveButtonBuy(!isEquipped || isWeak);
}

void ControlMission::ActiveButtonBuy(bool shows) {
    btnBuy->SetActive(shows);
    goEquiped->SetActive(!shows);
}

void ControlMission::OnBuyClick() {
    DSystem& game = *DSystem::instance();
    if (!game.CheckHaveGun(idGunRecommend))
        return GuiManager::instance()->ShowWeaponShop(idGunRecommend, false);
    if (IsGunEquipped()) return RefreshBtnRecommend();
    for (const int slot : kOlderSlots)
        if (!game.userData->EquipedItems().contains(slot)) return game.EquipedItems(slot, idGunRecommend);
}

void ControlMission::OnClickChallengeAcceptBtn(bool isUseChallenge) {
    if (!isUseChallenge || !std::exchange(isChangeGunChallenge, false)) return;
    TextChangeEff::Slots().isShowAtPos = true;
    TextChangeEff::Slots().posShow = picGunRecommend->Position() + engine::Vec3{0.5f, 0, 0};
}

// ---- Other shapes of screens

void ControlMission::AutoScaleIphoneX() {
    btnStart->Box().SetOffset(btnStart->Box().Offset() + engine::Vec2{50, 0});
}

void ControlMission::AutoScale34() {
    for (const ObjectRef& part : {goRewardEndless, goEndlessHighScore, unlockEndLess})
        part->SetLocalScale({0.87f, 0.87f, 1});
    Content->SetLocalScale({0.82f, 0.82f, 1});
    lobby->SetLocalScale(engine::Vec3::One() * 0.75f);
}

void ControlMission::AutoScale85() { lobby->SetLocalScale(engine::Vec3::One() * 0.9f); }

// ---- The map's small parts

void ControlMap2DNotice::RegisterListener() {
    DSystem& game = *DSystem::instance();
    if (!Object().Parent()) return;
    const std::map<std::string, std::vector<engine::Event<>*>> changes{
        {"BtnNotification", {&game.ActivityNotifications}},
        {"Quest", {&game.QuestComplete, &game.UnlockDailyQuest, &game.ResetDailyQuest}},
        {"Weapon", {&game.idGunSaleChange, &game.CheckPromoNotification}},
        {"Store",
         {&game.CheckPromoNotification, &game.SkinSaleOffChange, &game.CheckSaleOffEventNotification}}};
    const auto own = changes.find(Object().Parent()->Name());
    if (own == changes.end()) return;
    for (engine::Event<>* change : own->second)
        change->Add(this, &ControlMap2DNotice::DetectNotificationShow);
    game.DoneToLoadGameData.Add(this, &ControlMap2DNotice::DetectNotificationShow);
    DetectNotificationShow();
}

void ControlMap2DNotice::DetectNotificationShow() {
    const auto label = Get<engine::Label>();
    if (!label || !Object().Parent()) return;
    auto& user = *DSystem::instance()->userData;
    const std::string& button = Object().Parent()->Name();
    if (button == "BtnNotification") label->SetText("");
    if (button == "Quest") label->SetText(user.GetQuestNoticeString());
    if (button == "Weapon") label->SetText(user.GetWeaponNoticeText());
    if (button == "Store") label->SetText(StoreNotice());
}

void UIPopupElement::OnSelect(bool isSelected, const engine::SceneObject* next) {
    const auto other = next ? next->Get<UIPopupElement>() : nullptr;
    if (!isSelected && !(other && other->popupList == popupList)) popupList->SetActive(false);
}

}  // namespace Orvale
