/*
 * Runs a challenge for gun skins: choosing a skin, picking a difficulty, and showing what the last
 * battle brought. ChallengeSkin answers how many parts the player has, and the items, popup and
 * buttons follow from that. Its static Current tells GuiChallengeEvent::Show that a battle has
 * just ended: a win opens the parts popup, a loss a message, and it is cleared once that has been
 * dealt with. Two controllers build the screens and show them, and a cheat popup edits the part
 * counts.
 */
#include "unused/liveops/gui_challenge_event.h"

#include <algorithm>

#include "battle/battle_statistics.h"
#include "config/tables/guns/config_weapon_skin.h"
#include "debug/cheats/cheats_only.h"
#include "engine/text/format.h"
#include "engine/text/text.h"
#include "game/d_system.h"
#include "game/helpers/game_text.h"
#include "game/records/skin_data.h"
#include "game/user_data.h"
#include "guns/gun_skin_manager.h"
#include "terms/sub_map_state.h"
#include "ui/d_message_box.h"
#include "ui/gui_manager.h"
#include "ui/host/older_dialogs.h"
#include "ui/host/older_gui_manager.h"
#include "unused/ui/host/manual_scale.h"

namespace Orvale {

DESCRIBE(GuiChallengeSkinItem, Skin, SkinName, SkinInfo, lbLockedInfo, Check, SelectedBorder, goLocked,
         btnCheatPiece, OnSkinItemClick)
DESCRIBE(GuiChallengePopupEvent, Name, Note, Amount, Notice_Num, Image, Progress, PieceIcon, BtnOpenSkin,
         Flash, Notice, Hide)
DESCRIBE(GuiChallengeEvent, Screen_UnlockInfo, Screen_SelectSkin, Screen_SelectDifficulty,
         SelectDifficulty_SkinDetail, Cheat, GetPiecePopup, cheatpiecepopup, UnlockInfo1, UnlockInfo2,
         ChallengeDescUnlock, lbnumofstars, BtnAccept, BtnMore, SkinItemList, starSprites, OnBtnExitClick,
         OnBtnEasyClick, OnBtnNormalClick, OnBtnHardClick)
DESCRIBE(GuiChallengeEventController)
DESCRIBE(GuiChallengePopupEventController)
DESCRIBE(GuiChallengeCheatPiecePopup, inputpiece, numofpiece, OnBtnApplyClick, OnBtnExitClick)

namespace {

constexpr int kLevelOfChallenge = 1, kUnlockText = 5248, kPartsText = 5249, kChallengeText = 5348,
              kLostText = 5347, kOwnedText = 5323;

std::string LookOf(const WeaponSkinRecord& skin) {
    return GunSkinManager::LookName(skin.picName, skin.index);
}
std::string PartsOf(const WeaponSkinRecord& skin) {
    return engine::Format("{0}/{1}", ChallengeSkin::Pieces(skin), skin.numOfPart);
}

// Claims the state just when none is set, and LeaveMapState frees it just when it is still the
// caller's own. So closing the parts popup inside the challenge leaves MAP_STATE_CHALLENGE in
// place.
void EnterMapState(SubMapState state) {
    DSystem& game = *DSystem::instance();
    if (game.subMapState() == SubMapState::MAP_STATE_NONE) game.SetSubMapState(state);
}
void LeaveMapState(SubMapState state) {
    DSystem& game = *DSystem::instance();
    if (game.subMapState() == state) game.SetSubMapState(SubMapState::MAP_STATE_NONE);
}

}  // namespace

int ChallengeSkin::Pieces(const WeaponSkinRecord& skin) {
    // Find gives null for a gun without skin data, which counts as 0 parts.
    const SkinData* data = DSystem::instance()->userData->GunSkinData().Find(skin.picName);
    return data ? data->GetPart(skin.index) : 0;
}
bool ChallengeSkin::IsOwner(const WeaponSkinRecord& skin) {
    // Index 0 needs no parts. Any other skin is owned once the count reaches numOfPart, so 30 and
    // 35 of 30 both count as owned.
    return skin.index == 0 || Pieces(skin) >= skin.numOfPart;
}

// ---- A skin to choose

void GuiChallengeSkinItem::SetData(const WeaponSkinRecord& skin, bool isSelected, bool isUnlocked,
                                   engine::Ref<GuiChallengeCheatPiecePopup> cheatPopup) {
    // Keeps the address, not a copy, so the record must outlive the item. OnBtnCheatClick and
    // GuiChallengeEvent::SetIndex read it, so SetData has to run first.
    SkinRecord = &skin;
    cheatskinpopup = std::move(cheatPopup);
    btnCheatPiece->SetActive(AreCheatsOn());
    btnCheatPiece->SetClick([this] { OnBtnCheatClick(); });
    GUIManager::instance()->LoadSpriteGunOrSkin(*Skin, LookOf(skin));
    SkinName->SetTextId(skin.nameID);
    SkinInfo->SetText(PartsOf(skin));
    Check->SetActive(ChallengeSkin::IsOwner(skin));
    goLocked->SetActive(!isUnlocked);
    lbLockedInfo->SetAlpha(0);
    SetIndex(isSelected);
}

void GuiChallengeSkinItem::OnSkinItemClick() {
    if (!goLocked->IsActiveSelf()) return;
    // Starts again from full opacity, so a click during the fade shows the hint anew.
    lbLockedInfo->SetAlpha(1);
    lbLockedInfo->FadeTo(0, 1);
}

void GuiChallengeSkinItem::OnBtnCheatClick() {
    if (cheatskinpopup) cheatskinpopup->Show(SkinRecord->picName, SkinRecord->index, SkinRecord->numOfPart);
}

// ---- What a battle has brought

void GuiChallengePopupEvent::Show() {
    EnterMapState(SubMapState::MAP_STATE_CHALLENGEPOPUP);
    ShowPopup();
}

void GuiChallengePopupEvent::ShowPopup() {
    Object().SetActive(true);
    Init();
}

void GuiChallengePopupEvent::Init() {
    const WeaponSkinRecord* const skin = *ChallengeSkin::Current;
    // Also reached from OnSceneStart, so a popup without a skin of the last battle switches itself
    // off.
    if (!skin) return Hide();
    const bool isOwner = ChallengeSkin::IsOwner(*skin);
    const std::string name = DUtil::GetString(skin->nameID);
    Name->SetText(isOwner ? "CONGRATULATION!" : name);
    Note->SetText(isOwner ? DUtil::ParseString(kOwnedText, name) : "");
    GUIManager::instance()->LoadSpriteGunOrSkin(*Image, LookOf(*skin));
    Amount->SetText(PartsOf(*skin));
    Progress->SetActive(!isOwner);
    // Cast first, since integers would divide to 0 for an unfinished skin: 12 of 30 must give 0.4.
    Progress->SetAmount(static_cast<float>(ChallengeSkin::Pieces(*skin)) /
                        static_cast<float>(skin->numOfPart));
    BtnOpenSkin->SetActive(isOwner);
    Flash->SetActive(isOwner);
    constexpr float kGap = 15;
    // The width of the new Amount text is needed below, and without a layout pass the old one
    // could be read.
    engine::Canvas::LayoutNow();
    const engine::Vec3 amount = Amount->Object().LocalPosition(), icon = PieceIcon->Object().LocalPosition();
    // Puts the icon to the right of the text: with x at 0 and a width of 80, at 0 + 40 + 15 = 55.
    PieceIcon->Object().SetLocalPosition({amount.x + Amount->Box().Width() / 2 + kGap, icon.y, icon.z});
    Notice_Num->SetText("+{0}", *BattleStatistics::gunPiece);
    Notice->SetActive(false);  // so that it slides again
    Notice->SetActive(true);
}

void GuiChallengePopupEvent::Hide() {
    LeaveMapState(SubMapState::MAP_STATE_CHALLENGEPOPUP);
    ChallengeSkin::Current = nullptr;
    Object().SetActive(false);
}

// ---- The challenge

void GuiChallengeEvent::Show() {
    EnterMapState(SubMapState::MAP_STATE_CHALLENGE);
    Object().SetActive(true);
    UnlockInfo1->SetTextId(kUnlockText, kLevelOfChallenge);
    UnlockInfo2->SetTextId(kPartsText);
    ChallengeDescUnlock->SetTextId(kChallengeText);
    Screen_UnlockInfo->SetActive(true);
    Screen_SelectSkin->SetActive(false);
    Screen_SelectDifficulty->SetActive(false);
    SelectDifficulty_SkinDetail->SetActive(false);
    BtnMore->SetActive(false);
    Cheat->SetActive(AreCheatsOn());
    cheatpiecepopup->OnBtnExitClick();
    // A non-null Current stands for a battle just fought. On a win it stays set, as the popup's
    // Init needs it, and the popup's Hide clears it; a loss clears it below.
    const bool isAfterBattle = *ChallengeSkin::Current != nullptr, isWin = DSystem::instance()->isWin;
    GetPiecePopup->Object().SetActive(false);
    if (isAfterBattle && isWin) GetPiecePopup->ShowPopup();
    if (!isAfterBattle || isWin) return;
    DMessageBox::instance()->Ask("Warning!", DUtil::GetString(kLostText), {});
    ChallengeSkin::Current = nullptr;
}

void GuiChallengeEvent::Hide() {
    LeaveMapState(SubMapState::MAP_STATE_CHALLENGE);
    Object().SetActive(false);
}

// Goes back one layer per click, topmost first: parts popup, skin details, difficulty back to the
// skins, and at last the whole screen.
void GuiChallengeEvent::OnBtnExitClick() {
    if (GetPiecePopup->Object().IsActiveSelf()) return GetPiecePopup->Hide();
    if (SelectDifficulty_SkinDetail->IsActiveSelf()) return SelectDifficulty_SkinDetail->SetActive(false);
    if (!Screen_SelectDifficulty->IsActiveSelf()) return Hide();
    Screen_SelectSkin->SetActive(true);
    Screen_SelectDifficulty->SetActive(false);
}

void GuiChallengeEvent::SetSkins(const std::vector<const WeaponSkinRecord*>& skins) {
    SkinItemList.Show(skins, [this](GuiChallengeSkinItem& item, const WeaponSkinRecord* skin, int index) {
        item.SetData(*skin, index == *CurrentIndex, true, cheatpiecepopup);
    });
    // SetIndex and FocusSelectMission both read an item of the list, so an empty list must stop
    // here.
    if (skins.empty()) return;
    SetIndex(*CurrentIndex);
    FocusSelectMission();
}

// index has to be that of a shown item, as its SkinRecord decides the buttons. An owned skin
// disables them: there is nothing left to win.
void GuiChallengeEvent::SetIndex(int index) {
    CurrentIndex = index;
    for (int i = 0; i < SkinItemList.Count(); ++i) SkinItemList[i].SetIndex(i == index);
    const bool isOpen = !ChallengeSkin::IsOwner(*SkinItemList[index].SkinRecord);
    BtnAccept->SetInteractable(isOpen);
    BtnMore->SetInteractable(isOpen);
}

// More than three are a star and a number.
void GuiChallengeEvent::UpdateStarDiff(int stars) {
    // Just the length of the vector matters, as the callback ignores its zeros: 5 stars give one
    // image and "5 x", 3 give three images and no text.
    starSprites.Show(std::vector<int>(stars > 3 ? 1 : stars), [](engine::Image&, int) {});
    lbnumofstars->SetText(stars > 3 ? engine::Format("{0} x", stars) : "");
}

// The first three skins, or two on a narrow screen, need no shift. Further ones move the list
// left: index 3 gives 311 - 3 * 285 = -544, and on a narrow screen index 2 gives 311 - 570 - 58 =
// -317.
float GuiChallengeEvent::ListPlace(int index, bool isNarrow) {
    constexpr int kSkinWidth = 285, kMiddle = 311, kNarrowShift = 58;
    if (index <= (isNarrow ? 1 : 2)) return 0;
    return static_cast<float>(kMiddle - index * kSkinWidth - (isNarrow ? kNarrowShift : 0));
}

void GuiChallengeEvent::FocusSelectMission() {
    engine::SceneObject& list = *SkinItemList[0].Object().Parent();
    const engine::Vec3 now = list.LocalPosition();
    list.SetLocalPosition(
        {ListPlace(*CurrentIndex, GuiManager::instance()->manualScale().isScale), now.y, now.z});
}

// ---- The older host's controllers

engine::Ref<engine::SceneObject> GuiChallengeEventController::Init() {
    guiChallengeEvent = OlderDialogs::Make<GuiChallengeEvent>(*this);
    return GuiController::Init();
}
void GuiChallengeEventController::Show(Params params) {
    guiChallengeEvent->Show();
    GuiController::Show(params);
}

engine::Ref<engine::SceneObject> GuiChallengePopupEventController::Init() {
    guiChallengePopupEvent = OlderDialogs::Make<GuiChallengePopupEvent>(*this);
    return GuiController::Init();
}
void GuiChallengePopupEventController::Show(Params params) {
    guiChallengePopupEvent->Show();
    GuiController::Show(params);
}

// ---- Developers

void GuiChallengeCheatPiecePopup::Show(const std::string& gun, int skin, int total) {
    // Kept for OnBtnApplyClick, which has no other way to know which skin is meant.
    gunname = gun;
    skinindex = skin;
    totalpiece = total;
    Object().SetActive(true);
    numofpiece->SetText("{0}/{1}", DSystem::instance()->userData->GunSkinData()[gun].GetPart(skin), total);
}

void GuiChallengeCheatPiecePopup::OnBtnApplyClick() {
    const auto parts = engine::ParseInt(inputpiece->Text());
    // Text that is no number changes nothing, nor does a click before Show has named a gun. The
    // number entered replaces the count rather than adding to it.
    if (!parts || gunname.empty()) return;
    DSystem::instance()->userData->GunSkinData()[gunname].SetPart(skinindex, *parts);
    numofpiece->SetText("{0}/{1}", *parts, totalpiece);
}

}  // namespace Orvale
