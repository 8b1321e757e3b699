/*
 * Declares the screens of a gun skin challenge and the state they share. ChallengeSkin::Current
 * carries the skin of a finished battle, while CurrentIndex and Difficulty keep the player's
 * choice; all three are static, so they don't depend on a screen being open. GuiChallengeEvent
 * holds the list of items, refers to the parts popup and the cheat popup, and passes the latter on
 * to its items. Two controllers at the end wrap the challenge and the parts popup for the older
 * GUI host.
 */
#pragma once

#include <array>
#include <string>

#include "engine/core/per_run.h"
#include "engine/ui/list_of.h"
#include "engine/ui/widgets.h"
#include "ui/gui_controller.h"

// The gun skin challenge: a skin is chosen, and won part by part in battles. Nothing opens it or fills its
// pages.
namespace Orvale {

// Used here by pointer and reference, for which the forward declaration is enough.
struct WeaponSkinRecord;

DESCRIBED_ENUM(ChallengeDif, int, Easy = 1, Normal = 2, Hard = 3, NightMare = 4)

// How much of a skin the player has.
struct ChallengeSkin {
    static inline engine::PerRun<const WeaponSkinRecord*> Current;  // of the battle that has just ended; none
    static int Pieces(const WeaponSkinRecord& skin);
    static bool IsOwner(const WeaponSkinRecord& skin);
};

// A developer sets how many parts he has.
class GuiChallengeCheatPiecePopup : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Show(const std::string& gun, int skin, int total);
    void OnBtnApplyClick();
    void OnBtnExitClick() { Object().SetActive(false); }

private:
    engine::Ref<engine::TextField> inputpiece;
    engine::Ref<engine::Label> numofpiece;
    // Set by Show; while it is empty OnBtnApplyClick does nothing.
    std::string gunname;
    int skinindex = 0, totalpiece = 0;
};

class GuiChallengeSkinItem : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void SetData(const WeaponSkinRecord& skin, bool isSelected, bool isUnlocked,
                 engine::Ref<GuiChallengeCheatPiecePopup> cheatPopup = {});
    void SetIndex(bool isSelected) { SelectedBorder->SetActive(isSelected); }
    void OnSkinItemClick();
    void OnBtnCheatClick();

    // Borrowed, not owned, and null until SetData.
    const WeaponSkinRecord* SkinRecord = nullptr;

private:
    engine::Ref<engine::Image> Skin;
    engine::Ref<engine::Label> SkinName, SkinInfo, lbLockedInfo;
    engine::Ref<engine::SceneObject> Check, SelectedBorder, goLocked;
    engine::Ref<engine::Button> btnCheatPiece;
    // May be empty, as SetData allows it to be left out; a click on the cheat button then does
    // nothing.
    engine::Ref<GuiChallengeCheatPiecePopup> cheatskinpopup;
};

// The parts that a battle has brought.
class GuiChallengePopupEvent : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Show();
    void ShowPopup();  // as a part of the challenge's screen
    void Hide();

private:
    // With no skin in Current, Init hides the popup, so one that is active in the scene closes
    // itself at the start.
    void OnSceneStart() override { Init(); }
    void Init();

    engine::Ref<engine::Label> Name, Note, Amount, Notice_Num;
    engine::Ref<engine::Image> Image, Progress, PieceIcon;
    engine::Ref<engine::SceneObject> BtnOpenSkin, Flash, Notice;
};

class GuiChallengeEvent : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // Position in SkinItemList and also the key into Difficulty, so it must suit both.
    static inline engine::PerRun<int> CurrentIndex;
    // One choice per skin index, 0 to 3, each starting as Easy; at() throws for an index beyond
    // them.
    static inline engine::PerRun<std::array<ChallengeDif, 4>> Difficulty{
        {ChallengeDif::Easy, ChallengeDif::Easy, ChallengeDif::Easy, ChallengeDif::Easy}};

    void Show();
    void Hide();
    void OnBtnExitClick();
    void SetSkins(const std::vector<const WeaponSkinRecord*>& skins);
    void SetIndex(int index);
    void UpdateStarDiff(int stars);
    static float ListPlace(int index, bool isNarrow);  // of the list, so that this skin shows
    void FocusSelectMission();

private:
    void OnBtnEasyClick() { SetDifficulty(ChallengeDif::Easy); }
    void OnBtnNormalClick() { SetDifficulty(ChallengeDif::Normal); }
    void OnBtnHardClick() { SetDifficulty(ChallengeDif::Hard); }
    static void SetDifficulty(ChallengeDif difficulty) { Difficulty->at(*CurrentIndex) = difficulty; }

    engine::Ref<engine::SceneObject> Screen_UnlockInfo, Screen_SelectSkin, Screen_SelectDifficulty,
        SelectDifficulty_SkinDetail, Cheat;
    engine::Ref<GuiChallengePopupEvent> GetPiecePopup;
    engine::Ref<GuiChallengeCheatPiecePopup> cheatpiecepopup;
    engine::Ref<engine::Label> UnlockInfo1, UnlockInfo2, ChallengeDescUnlock, lbnumofstars;
    engine::Ref<engine::Button> BtnAccept, BtnMore;
    engine::ListOf<GuiChallengeSkinItem> SkinItemList;
    engine::ListOf<engine::Image> starSprites;
};

// The older host's ways to both screens.
class GuiChallengeEventController : public GuiController {
    DESCRIBED(GuiController)
public:
    engine::Ref<engine::SceneObject> Init() override;
    void Show(Params params) override;

    // Made by Init and used by Show without a check, so Init has to come first.
    engine::Ref<GuiChallengeEvent> guiChallengeEvent;
};

class GuiChallengePopupEventController : public GuiController {
    DESCRIBED(GuiController)
public:
    engine::Ref<engine::SceneObject> Init() override;
    void Show(Params params) override;

    engine::Ref<GuiChallengePopupEvent> guiChallengePopupEvent;
};

}  // namespace Orvale
