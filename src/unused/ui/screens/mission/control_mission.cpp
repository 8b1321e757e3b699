/*
 * Runs the mission panel: opens it to suit the mission type, fills in the rewards and the
 * recommended gun, and passes the chosen mission on to the battle equipment screen. Init comes
 * first, since it hooks up the events and leaves the panel hidden. UpdateChallengeUI copies the
 * battle's suggestion into idGunRecommend and lvGunRecommend, and the picture, the button text and
 * OnBuyClick work from these. RefreshBtnRecommend also runs whenever EquipedItemsChange fires.
 */
#include "unused/ui/screens/mission/control_mission.h"

#include <map>

#include "config/config_manager.h"
#include "config/tables/battles/config_battle.h"
#include "config/tables/guns/config_weapon.h"
#include "config/tables/liveops/config_raidboss.h"
#include "effects/text_change_eff.h"
#include "engine/ui/layout_group.h"
#include "game/d_system.h"
#include "game/data_player_default.h"
#include "game/helpers/game_ids.h"
#include "game/helpers/numbers.h"
#include "game/user_data.h"
#include "loading/download_manager.h"
#include "loading/loading_manager.h"
#include "ui/gui_manager.h"
#include "ui/host/older_gui_manager.h"
#include "ui/parts/my_tween.h"
#include "ui/screens/map/control_map_helper.h"
#include "unused/liveops/raid_boss/control_bot_player_info.h"
#include "unused/ui/screens/mission/new_challenge_mode_component.h"

namespace Orvale {

DESCRIBE(ControlMission, lbGunRecom, addStarNum, txtX, GunTrialTitle, lbgoldReward, lbcashReward,
         picGunRecommend, arrStarA, arrStarInactive, btnStart, btnBuy, gospecialmission, goEquiped,
         goRecommend, goReward, goldIcon, cashIcon, goRewardEndless, goEndlessHighScore, unlockEndLess,
         _rightObj, separator, downloadCtrl, newChallengeModeComp, lobby, cashTween, goldTween,
         startBattleBtnExit, EndlessReward, EndlessRewardGroup1, EndlessRewardPanel, EndlessRewardGrid,
         EndlessHighScore, EndlessUnlock, Content, OnStartClick, OnBuyClick, HideMe)

namespace {

// IsGunEquipped searches these slots and OnBuyClick fills them, both in this order.
constexpr int kOlderSlots[] = {DataPlayerDefault::Default_SlotEqui1, DataPlayerDefault::Default_SlotEqui2};

}  // namespace

// ---- Coming and going

void ControlMission::Init() {
    LoadingManager::LoadingSceneStart().Add(this, &ControlMission::LoadingSceneStart);
    DSystem::instance()->EquipedItemsChange.Add(this, &ControlMission::RefreshBtnRecommend);
    Object().SetActive(false);
    lobby->Init();
    lobby->OnReady.Add(this, &ControlMission::OnLobbyReady);
}

// A ready lobby takes the same path as a click on start. The boss selection is hidden even if
// OnStartClick returned early because no mission was chosen.
void ControlMission::OnLobbyReady() {
    OnStartClick();
    GuiManager::instance()->HideRaidbossBossSelection();
}

void ControlMission::ShowMe() {
    constexpr int kSniperLevel = 7;
    DSystem& game = *DSystem::instance();
    // Takes the sub-map state only when it is free. HideMe gives back only this same state, so one
    // that another screen has set survives both calls.
    if (game.subMapState() == SubMapState::MAP_STATE_NONE) game.SetSubMapState(SubMapState::MAP_STATE_BATLE);
    GuiManager::instance()->ShowShow();
    Object().SetActive(true);
    gospecialmission->SetActive(false);
    lobby->Hide();
    downloadCtrl->SetActive(false);
    newChallengeModeComp->Object().SetActive(false);
    // The callback captures this panel, so the component must not call it once the panel is gone.
    newChallengeModeComp->OnClickCheckBtn = [this](bool isUsed) { OnClickChallengeAcceptBtn(isUsed); };
    newChallengeModeComp->SetShowPowerGunTextPosition(picGunRecommend->Object());

    const MissionType type = game.missiontype();
    const bool needsEndless = type == MissionType::Endless || type == MissionType::RaidBoss;
    // Endless and raid missions both follow the endless unlock, sniper missions need level 7, and
    // other types are open. At level 6 a sniper mission is closed, at level 7 it is open.
    const bool isOpen = needsEndless ? ControlMapHelper::IsEndlessUnlock()
                                     : type != MissionType::Sniper || game.userData->level >= kSniperLevel;
    ToggleBtnStart(isOpen);
    for (const ObjectRef& part : {goRewardEndless, goEndlessHighScore, _rightObj, separator})
        part->SetActive(isOpen);
    // A closed raid gets neither the parts above nor this notice.
    unlockEndLess->SetActive(!isOpen && type != MissionType::RaidBoss);
    if (needsEndless && !isOpen) GunTrialTitle->SetActive(type == MissionType::Endless);
}

void ControlMission::HideMe() {
    DSystem& game = *DSystem::instance();
    if (game.subMapState() == SubMapState::MAP_STATE_BATLE) game.SetSubMapState(SubMapState::MAP_STATE_NONE);
    GuiManager::instance()->HideHide(&Object());
    // With 0 here, OnStartClick stops before it opens the battle equipment, until a mission is
    // chosen again.
    curMissionSelect = 0;
}

void ControlMission::LoadingSceneStart() {
    if (DSystem::instance()->curSceneID != SceneID::Map) HideMe();
}

void ControlMission::OnStartClick() {
    DSystem& game = *DSystem::instance();
    // Stands before the test for a chosen mission, so equipment is set up even on a click that
    // goes no further.
    if (game.missiontype() != MissionType::RaidBoss) game.SetupEquipment();
    if (curMissionSelect == 0) return;
    game.curMissionSelect = curMissionSelect;
    GuiManager::instance()->ShowBattleEquipment();
}

// Without raid info the answer is no. Scenes 7 and 9 are looked up by their bundle's file name,
// the others through IsCachedScene.
bool ControlMission::CheckMapDownloaded() {
    const RaidbossRecord* raid = DSystem::instance()->raidbossInfo;
    if (!raid) return false;
    const int scene = static_cast<int>(raid->scene);
    if (scene == 7 || scene == 9)
        return DownloadManager::Instance()->IsBundleCached(scene == 7 ? "Slum_V1.qzobj" : "Railroad.qzobj");
    return DSystem::instance()->IsCachedScene(raid->scene);
}

void ControlMission::DownloadSceneDone() {
    const MissionType type = DSystem::instance()->missiontype();
    ToggleBtnStart(type != MissionType::RaidBoss);
    // A raid shows its lobby in place of the start button; OnLobbyReady makes the start later.
    if (type == MissionType::RaidBoss) return lobby->SetActive(true);
    const bool isEndless = type == MissionType::Endless;
    for (const ObjectRef& part :
         {isEndless ? goRewardEndless : goRecommend, isEndless ? goEndlessHighScore : goReward, separator})
        part->SetActive(true);
}

// The match is exact, case included: "Bommer" becomes "Bomber", while "BOMMER" would come back
// unchanged.
std::string ControlMission::GetZombieName(const std::string& sprite) {
    static const std::map<std::string, std::string> kNames{
        {"TROLL", "Armster"}, {"CHIEF", "CHIEF ZOMBIE"}, {"Bommer", "Bomber"}, {"Desmodus", "Bat zombie"}};
    return kNames.contains(sprite) ? kNames.at(sprite) : sprite;
}

// ---- The recommended gun

void ControlMission::UpdateChallengeUI() {
    const DSystem& game = *DSystem::instance();
    const BattleConfig* const battle = game.GetMainMissionBattleConfigById(game.curBattleIDSelect);
    // An unknown battle leaves the whole panel as it was, the recommended gun included.
    if (!battle) return;
    lbcashReward->Object().SetLocalScale(engine::Vec3::One());
    cashTween->Play(false);
    goldTween->Play(false);
    // An amount of zero or less hides the number and its icon together: with paymoney 0 and
    // gamemoney 500, only the cash pair is seen.
    const auto showReward = [](engine::Label& label, engine::SceneObject& icon, int amount) {
        label.SetText(DUtil::GetStringFormatNum(amount));
        label.SetActive(amount > 0);
        icon.SetActive(amount > 0);
    };
    showReward(*lbgoldReward, *goldIcon, battle->paymoney);
    showReward(*lbcashReward, *cashIcon, battle->gamemoney);
    // Both must be set before the calls below: UpdateGunPic reads the id, and RefreshBtnRecommend
    // reads the id and the level.
    idGunRecommend = battle->suggestGun;
    lvGunRecommend = battle->suggestGunLevel;
    UpdateGunStartUI(*battle);
    UpdateGunPic();
    RefreshBtnRecommend();
}

void ControlMission::UpdateGunStartUI(const BattleConfig& battle) {
    UpdateGunStartUI(battle.suggestGunLevel);
}

// From four on: one star, and how many.
void ControlMission::UpdateGunStartUI(int gunLvl) {
    const bool isCounted = gunLvl >= 4;
    // The same index serves both lists, so arrStarInactive needs at least as many entries as
    // arrStarA. At level 2, two stars are lit and all the inactive ones show; at level 5, only the
    // first of each shows, beside "X" and "5".
    for (std::size_t star = 0; star < arrStarA.size(); ++star) {
        const bool shows = !isCounted || star == 0;
        arrStarA[star]->SetActive(shows && static_cast<int>(star) < gunLvl);
        arrStarInactive[star]->SetActive(shows);
    }
    addStarNum->SetText(isCounted ? std::to_string(gunLvl) : "");
    txtX->SetText(isCounted ? "X" : "");
}

void ControlMission::UpdateGunPic() {
    // Cleared first, so that an id without a config record does not keep the previous gun's
    // picture.
    picGunRecommend->SetPicture(engine::Ref<engine::Picture>());
    if (const ItemConfig* gun = ConfigManager::instance()->configItem()->GetConfigByID(idGunRecommend))
        GUIManager::instance()->LoadSpriteGunOrSkin(*picGunRecommend, gun->picName);
    picGunRecommend->SetNaturalSize();
}

bool ControlMission::IsGunEquipped() const {
    // Find gives a pointer, which is tested before it is read, so an empty slot simply does not
    // match.
    for (const int slot : kOlderSlots)
        if (const int* gun = DSystem::instance()->userData->EquipedItems().Find(slot);
            gun && *gun == idGunRecommend)
            return true;
    return false;
}

void ControlMission::RefreshBtnRecommend() {
    const bool isOwned = DSystem::instance()->CheckHaveGun(idGunRecommend),
               isEquipped = isOwned && IsGunEquipped();
    // Only an equipped gun can be weak. With level 5 suggested, an equipped gun at level 3 gives
    // "UPGRADE" and keeps the buy button; at level 5 the button gives way to goEquiped.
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
    if (IsGunEquipped()) return RefreshBtnRecommend();  // one gun does not fill both slots
    // Takes the first empty slot and stops there. When both hold other guns, neither is replaced.
    for (const int slot : kOlderSlots)
        if (!game.userData->EquipedItems().contains(slot)) return game.EquipedItems(slot, idGunRecommend);
}

void ControlMission::OnClickChallengeAcceptBtn(bool isUseChallenge) {
    // The exchange uses the flag up, so one change of gun places the effect once. A refusal
    // returns before the exchange and leaves the flag set for a later acceptance.
    if (!isUseChallenge || !std::exchange(isChangeGunChallenge, false)) return;
    TextChangeEff::Slots().isShowAtPos = true;
    TextChangeEff::Slots().posShow = picGunRecommend->Position() + engine::Vec3{0.5f, 0, 0};
}

// ---- Other shapes of screens

void ControlMission::AutoScaleIphoneX() {
    // Adds to the present offset, so it should run once per layout: a second call would bring the
    // shift to 100.
    startBattleBtnExit->SetOffset(startBattleBtnExit->Offset() + engine::Vec2{50, 0});
}

void ControlMission::AutoScale34() {
    // Keeps the box's x and sets y outright, so running it again gives the same layout.
    const auto fit = [](engine::Box& box, engine::Vec2 scale, float height) {
        box.Object().SetLocalScale({scale.x, scale.y, 1});
        box.SetOffset({box.Offset().x, height});
    };
    fit(*EndlessRewardGroup1, {0.87f, 0.87f}, 21);
    fit(*EndlessReward, {1, 1}, -126);
    fit(*EndlessHighScore, {0.87f, 0.87f}, -105);
    fit(*EndlessUnlock, {0.871f, 1}, 16);
    EndlessRewardGrid->Object().SetLocalScale({0.8f, 0.8f, 1});
    EndlessRewardGrid->Box().SetOffset({-134, 23});
    EndlessRewardGrid->SetCell({130, 130});
    EndlessRewardPanel->SetOffset({32, 0});
    EndlessRewardPanel->SetSize({440, 180});
    Content->SetLocalScale({0.82f, 0.82f, 1});
    lobby->Object().SetLocalScale(engine::Vec3::One() * 0.75f);
}

void ControlMission::AutoScale85() { lobby->Object().SetLocalScale(engine::Vec3::One() * 0.9f); }

}  // namespace Orvale
