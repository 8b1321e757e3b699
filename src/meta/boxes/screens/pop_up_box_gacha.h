#pragma once

#include <vector>

#include "meta/boxes/box_gacha_manager.h"
#include "meta/boxes/screens/box_level_views.h"
#include "meta/boxes/screens/gacha_item_card_ui.h"
#include "ui/view.h"

namespace Orvale {

DESCRIBED_ENUM(OpenBoxGachaState, int, SHOW_INFO = 0, SHOW_BOXGACHA = 1, INGACHA_PROGRESS = 2,
               SHOW_CARDGACHA = 3, SHOW_All_CARDGACHA = 5, DONE_SHOW = 7)

// Sells a box of the store, and shows the opening of every box: it drops, a tap opens it, and each further
// tap turns a card over. The cards are the player's before any of that is seen.
class PopUpBoxGacha : public View {
    DESCRIBED(View)
public:
    static engine::Ref<PopUpBoxGacha> Instance();
    void Show() override;

    engine::Ref<engine::Button> btn_OpenBox;
    OpenBoxGachaState openBoxGacha_CurrentState = OpenBoxGachaState::SHOW_INFO;

private:
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnFrame() override;
    void ChangePopUpState(OpenBoxGachaState state);

    // ---- The offer
    void ShowBoxInfo();
    void ShowPrice(const BoxItemData& box);
    void ShowPage();
    void RefreshOffer();
    void SendToGold();
    void OnClickOpenBoxGacha();
    void OnClickClosePopUp();
    void WatchAdForBox();
    void Dispatch(const PopUpBoxGachaActionUIEvent& event);
    void OpenBoxGacha();

    // ---- The reveal
    void BeginReveal();
    void OnClickMainButtonOpenGacha();
    engine::Routine<> DisplayCardGacha();
    void ShowNextGachaCard();
    void OnClickSkipShowPerCard();
    void ShowAllGachaCard();
    engine::Routine<> Conclude();
    void ShowUserPowerUp();
    void OnClickCloseOpenGacha();
    void BlockBack(bool blocks);

    engine::Ref<engine::SceneObject> groupInfo, page1, page2, groupOpening, groupAllCards, btn_Skip, redDot;
    engine::Ref<engine::Label> txt_BoxName, txt_BoxLevel, txt_Opening, txt_NoServerTime;
    engine::Ref<engine::Image> img_Box, img_BoxRays, view3D;
    engine::Ref<engine::Toggle> tab1;
    engine::Ref<BoxContents> contents;
    engine::ListOf<ItemCardPercent> lst_ItemCardPercent;
    engine::ListOf<GachaItemCardUI> lst_ItemCardToShow;
    engine::Ref<engine::ScrollView> allCards;
    engine::Ref<BoxLevelBar> groupEXP;
    engine::Ref<BoxLevelUpInfo> boxLevelUpInfo;

    std::vector<GachaItemCardUIData> cards;
    int curIndexCard_Show = 0;
    bool blocksBack = false, isConcluded = false, hasShownPower = false;
};

}  // namespace Orvale
