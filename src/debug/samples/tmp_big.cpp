#include "engine/ui/widgets.h"
namespace Orvale {
using namespace engine;
class TmpCell : public Component { DESCRIBED(Component) public: Ref<Image> imgIcon; Ref<Label> txtName; Ref<Button> btnBuy; void OnBuyClick() {} };
DESCRIBE(TmpCell, imgIcon, txtName, btnBuy, OnBuyClick)
class TmpBig : public Component { DESCRIBED(Component) public:
 Ref<Label> txt_Title, lbName, lbPower, txtDesc, lbLevel, lbDamage, lbRange, lbFireRate, txtPriceGold, txtPriceCash, lbAmmo, lbAccuracy, lbReload;
 Ref<Image> imgGun, img_Skin, imgProgress; Ref<Button> btnBuy, btnEquip, btnUpgrade, btnClose, btnNext, btnPrev, btn_Info, btnWatchAds;
 Ref<Toggle> tglMusic, tglSound; Ref<Slider> sliderVolume; Ref<TextField> inputName; Ref<SceneObject> goLock, goPanelBuy, content; ListOf<TmpCell> cells; std::vector<Ref<SceneObject>> stars; Ref<ScrollView> scroller; Ref<CanvasGroup> groupMain; Ref<TmpCell> selected;
 void OnBuyClick(){} void OnEquipClick(){} void OnClickStartBattle_FarmMode(){} void OnSpinClick(){} void OnTabMileStoneRewardsClick(){}
 void OnSceneStart() override { lbPower->SetText("{0:n0}", 4820); lbLevel->SetText("<color=#FFCB45>12</color> of 30"); txtDesc->SetText("A rifle that has seen better days, and <b>many</b> worse nights."); imgGun->SetPicture("Icons/Rifle"); imgProgress->SetAmount(.4f); tglMusic->SetOn(true); sliderVolume->SetValue(.7f); btnWatchAds->SetInteractable(false); btnBuy->SetColour(Palette::Mint); btnUpgrade->SetColour(Palette::Gold);btnUpgrade->SetIcon(Picture::Named("Icons/Star"));
  cells.Show(std::vector<int>{1,2}, [](TmpCell& c, int i){ c.txtName->SetText("Gun {0}", i); c.imgIcon->SetPicture("Icons/Pistol"); }); }
};
DESCRIBE(TmpBig, txt_Title, lbName, lbPower, txtDesc, lbLevel, lbDamage, lbRange, lbFireRate, txtPriceGold, txtPriceCash, lbAmmo, lbAccuracy, lbReload, imgGun, img_Skin, imgProgress, btnBuy, btnEquip, btnUpgrade, btnClose, btnNext, btnPrev, btn_Info, btnWatchAds, tglMusic, tglSound, sliderVolume, inputName, goLock, goPanelBuy, content, cells, stars, scroller, groupMain, selected, OnBuyClick, OnEquipClick, OnClickStartBattle_FarmMode, OnSpinClick, OnTabMileStoneRewardsClick)
}
