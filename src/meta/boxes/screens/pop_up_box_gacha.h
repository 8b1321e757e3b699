#pragma once

#include <vector>

#include "meta/boxes/box_gacha_manager.h"
#include "meta/boxes/screens/box_level_views.h"
#include "meta/boxes/screens/gacha_item_card_ui.h"
#include "ui/view.h"

namespace Orvale {

// SHOW_INFO offers a box of the shop. The other states are the steps of an opening, see
// pop_up_box_gacha.cpp. In spite of its name, SHOW_BOXGACHA doesn't offer anything: the box waits for the tap
// that opens it. There are no states 4 and 6.
DESCRIBED_ENUM(OpenBoxGachaState, int, SHOW_INFO = 0, SHOW_BOXGACHA = 1, INGACHA_PROGRESS = 2,
               SHOW_CARDGACHA = 3, SHOW_All_CARDGACHA = 5, DONE_SHOW = 7)

// The popup for boxes with cards. It sells the boxes of the shop, and shows how any box is opened: the box
// drops, a tap opens it, and each further tap shows a card. The player owns the cards before he sees the
// first of these steps.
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
    void ShowBoxInfo();  // begins the offer
    void ShowPrice(const BoxItemData& box);
    void ShowPage();             // shows the page of the chosen tab
    void RefreshOffer();         // draws the offered box anew
    void SendToGold();           // when the player has too little gold for the box
    void OnClickOpenBoxGacha();  // the button with the price
    void OnClickClosePopUp();
    void WatchAdForBox();
    void Dispatch(const PopUpBoxGachaActionUIEvent& event);  // called when an ad for a box has been watched
    void OpenBoxGacha();  // gives the player the cards, and begins the reveal

    // ---- The reveal
    void BeginReveal();
    void OnClickMainButtonOpenGacha();     // a tap anywhere on the screen
    engine::Routine<> DisplayCardGacha();  // lets the box burst, and shows the first card
    void ShowNextGachaCard();
    void OnClickSkipShowPerCard();  // goes on to the list of all cards
    void ShowAllGachaCard();
    engine::Routine<> Conclude();  // shows what the player gains besides the cards
    void ShowUserPowerUp();        // shows once for each box how the player's power has risen
    void OnClickCloseOpenGacha();  // ends the reveal, and offers the next box or closes the popup
    void BlockBack(bool blocks);   // lets the back key do nothing, or lets it work again

    // `groupInfo` is the offer, with two pages. `groupOpening` is the reveal, and `groupAllCards` its last
    // step.
    engine::Ref<engine::SceneObject> groupInfo, page1, page2, groupOpening, groupAllCards, btn_Skip, redDot;
    engine::Ref<engine::Label> txt_BoxName, txt_BoxLevel, txt_Opening, txt_NoServerTime;
    engine::Ref<engine::Image> img_Box, img_BoxRays;
    engine::Ref<engine::Image> view3D;  // the picture of BoxGacha3DController
    engine::Ref<engine::Toggle> tab1;
    engine::Ref<BoxContents> contents;
    engine::ListOf<ItemCardPercent> lst_ItemCardPercent;
    engine::ListOf<GachaItemCardUI> lst_ItemCardToShow;
    engine::Ref<engine::ScrollView> allCards;
    engine::Ref<BoxLevelBar> groupEXP;
    engine::Ref<BoxLevelUpInfo> boxLevelUpInfo;

    std::vector<GachaItemCardUIData> cards;  // the cards of the opened box, the rarest first
    int curIndexCard_Show = 0;               // the next card to show
    bool blocksBack = false;     // whether this popup blocks the back key, until all cards are shown
    bool isConcluded = false;    // whether Conclude has begun for this box
    bool hasShownPower = false;  // whether the player has seen how his power has risen
};

}  // namespace Orvale
