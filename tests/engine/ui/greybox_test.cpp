#include "engine/ui/greybox.h"

#include "engine/render/camera.h"
#include "engine/test/game.h"
#include "engine/ui/widgets.h"

using engine::Component, engine::Ref, engine::SceneObject;
using engine::test::Game;

namespace {

std::string tapped;

class GunRow : public Component {
    DESCRIBED(Component)
public:
    Ref<engine::Image> imgIcon;
    Ref<engine::Label> txtName;
    Ref<engine::Button> btnBuy;
    void OnBuyClick() { tapped += "row:" + txtName->Text() + " "; }
    void OnSellClick() { tapped += "sell "; }
};
DESCRIBE(GunRow, imgIcon, txtName, btnBuy, OnBuyClick, OnSellClick)

// As large as the screens of the game get, with every kind of field.
class GunShop : public Component {
    DESCRIBED(Component)
public:
    Ref<engine::Label> txt_Title, lbName, lbPower, txtDesc, lbLevel, lbDamage, lbRange, lbFireRate,
        txtPriceGold;
    Ref<engine::Label> txtPriceCash, lbAmmo, lbAccuracy, lbReload;
    Ref<engine::Image> imgGun, img_Skin, imgProgress;
    Ref<engine::Button> btnBuy, btnEquip, btnUpgrade, btnClose, btnNext, btnPrev, btn_Info, btnWatchAds;
    Ref<engine::Toggle> tglMusic, tglSound;
    Ref<engine::Slider> sliderVolume;
    Ref<engine::TextField> inputName;
    Ref<SceneObject> goLock, goPanelBuy;
    engine::ListOf<GunRow> rows;
    std::vector<Ref<SceneObject>> stars;
    Ref<engine::ScrollView> scroller;
    Ref<engine::CanvasGroup> groupMain;
    Ref<GunRow> selected;
    Ref<engine::TouchArea> aim;
    Ref<engine::LayoutGroup> tabs;
    Ref<engine::Camera> camera;

    void OnBuyClick() { tapped += "buy "; }
    void OnEquipClick() { tapped += "equip "; }
    void OnCloseClick() { tapped += "close "; }
    void OnClickStartBattle_FarmMode() { tapped += "start "; }
    void OnTabMileStoneRewardsClick() { tapped += "tab "; }
    void OnBtnYes() { tapped += "yes "; }
    void Refresh() {}

    void OnSceneStart() override {
        lbPower->SetText("{0:n0}", 4820);
        lbLevel->SetText("<color=#FFCB45>12</color> of 30");
        txtDesc->SetText("A rifle that has seen better days, and <b>many</b> worse nights.");
        imgProgress->SetAmount(0.4f);
        tglMusic->SetOn(true);
        sliderVolume->SetValue(0.7f);
        btnWatchAds->SetInteractable(false);
        btnBuy->SetColour(engine::Palette::Mint);
        btnUpgrade->SetColour(engine::Palette::Gold);
        btnUpgrade->SetIcon(engine::Picture::Named("Icons/Star"));
        rows.Show(std::vector<int>{1, 2}, [](GunRow& row, int number) {
            row.txtName->SetText("Gun {0}", number);
            row.imgIcon->SetPicture("Icons/Pistol");
        });
    }
};
DESCRIBE(GunShop, txt_Title, lbName, lbPower, txtDesc, lbLevel, lbDamage, lbRange, lbFireRate, txtPriceGold,
         txtPriceCash, lbAmmo, lbAccuracy, lbReload, imgGun, img_Skin, imgProgress, btnBuy, btnEquip,
         btnUpgrade, btnClose, btnNext, btnPrev, btn_Info, btnWatchAds, tglMusic, tglSound, sliderVolume,
         inputName, goLock, goPanelBuy, rows, stars, scroller, groupMain, selected, aim, tabs, camera,
         OnBuyClick, OnEquipClick, OnCloseClick, OnClickStartBattle_FarmMode, OnTabMileStoneRewardsClick,
         OnBtnYes, Refresh)

}  // namespace

TEST(Greybox, GivesAScreenAllThatItsFieldsMiss) {
    Game game;
    tapped.clear();
    const auto shop =
        game.FromJson(R"({"GunShop": {"greybox": {"stars": 3, "Refresh": 0}}})", "Shop")->Get<GunShop>();
    game.Frame();

    for (const engine::Field& field : GunShop::DescribedType().fields)
        EXPECT_EQ(field.type->write(field.In(shop.Get())).IsNull(), field.name == std::string_view("camera"))
            << field.name;
    EXPECT_EQ(shop->stars.size(), 3u);
    game.Play(R"(
tap btnBuy
tap btnEquip
tap btnClose
tap btnNext
tap OnClickStartBattle_FarmMode
tap OnTabMileStoneRewardsClick
tap OnBtnYes)");
    EXPECT_EQ(tapped, "buy equip close start tab yes ");
    EXPECT_FALSE(engine::FindObject("OnBuyClick"));  // btnBuy does it
    EXPECT_FALSE(engine::FindObject("Refresh"));
}

TEST(Greybox, RefusesAnyNumberOfPieces) {
    Game game;
    game.ExpectError("stars: a greybox shows at most 50");
    game.FromJson(R"({"GunShop": {"greybox": {"stars": 1000000000}}})", "Shop");
}

TEST(Greybox, LeavesWhatIsDrawn) {
    Game game;
    tapped.clear();
    const auto screen = game.FromJson(R"({
        "GunRow": {"greybox": true, "txtName": "Panel/Name"},
        "children": [{"name": "Panel", "children": [
            {"name": "Name", "Label": {"text": "Rifle"}},
            {"name": "Sign", "Button": {"click": "OnSellClick"}}]}]})");
    game.Frame();
    EXPECT_EQ(screen->Get<GunRow>()->txtName->Text(), "Rifle");
    EXPECT_TRUE(engine::FindObject("btnBuy"));
    EXPECT_FALSE(engine::FindObject("txtName"));
    EXPECT_FALSE(engine::FindObject("OnSellClick"));
    game.Play("tap btnBuy\ntap Sign");
    EXPECT_EQ(tapped, "row:Rifle sell ");
}
