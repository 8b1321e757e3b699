/*
 * Declares a popup and the panels it can show: a gun skin, gloves, a box, a list of skins and a
 * gun token. PopupItemInfo's show calls take plain ids, while the panels take records or ready
 * texts. The two gun token calls end in one private method and differ only in the status they
 * pass. The two small components at the end stand apart from that popup.
 */
#pragma once

#include <functional>

#include "engine/core/per_run.h"
#include "engine/ui/widgets.h"
#include "meta/equipment/gear_info.h"

namespace Orvale {

// The older shop's popup on a skin, gloves, a box, a collection or a lent gun. Nothing opens it.

class SkillSetButton;
// These records appear only behind pointers and references, so their names are enough and the
// config tables stay out of this header.
struct HandSkinRecord;
struct ItemConfig;
struct WeaponSkinRecord;

class ItemSkinDetail : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void SetData(const ItemConfig&, const WeaponSkinRecord*, bool /*viewOnly*/) {}
    void BtnCloseClick() { Object().SetActive(false); }
    void BtnUseClick();
    void BtnGoClick();

    const ItemConfig* gun = nullptr;  // nothing sets these two
    const WeaponSkinRecord* SkinRecord = nullptr;
};

class ItemGloveDetail : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void SetData(const HandSkinRecord& gloves);
    void Hide() { Object().SetActive(false); }

private:
    engine::Ref<engine::Label> glovename, Detail, Hint;
    engine::Ref<GearIcon> pic;
    engine::Ref<SkillSetButton> BtnSkillSet;
};

class BoxInfoDetail : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // Takes ready texts and the picture's atlas and sprite, so this panel depends on no box
    // record.
    void ShowBoxInfo(const std::string& name, const std::string& description, std::string_view atlas,
                     std::string_view sprite);
    void Hide() { Object().SetActive(false); }

private:
    engine::Ref<engine::Label> lbname, lbdes;
    engine::Ref<engine::Image> icon;
};

class SkinListDetail : public engine::Component {
    DESCRIBED(engine::Component)
private:
    engine::Ref<engine::Label> lbTitle, Hint;
    engine::Ref<engine::SceneObject> gunGrid;
};

class PopupGunToken : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // 1: he has the skin; 0: not.
    void SetData(const ItemConfig& gun, const WeaponSkinRecord* skin, int status);

    engine::Ref<engine::Label> Title, Hint1, Hint2;

private:
    engine::Ref<GearIcon> GunPic;
    engine::Ref<engine::Image> GunPicEffect;
};

class PopupItemInfo : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // One flag for the class, not one for each popup, so it can be read without an instance at
    // hand.
    static inline engine::PerRun<bool> isShowing;

    void ShowSkinCollection(int collection);
    void ShowSkinDetail(int gun, int skin, bool useToken, std::function<void()> useTokenAction,
                        bool hideTrial);
    // The last argument becomes the status of PopupGunToken::SetData. With gun 5 and skin 2 this
    // calls ShowGunToken(5, 2, 1), and the call below ShowGunToken(5, 2, 0).
    void ShowGunTokenHaveSkin(int gun, int skin) { ShowGunToken(gun, skin, 1); }
    void ShowPopupNewGunToken(int gun, int skin) { ShowGunToken(gun, skin, 0); }
    void ShowGloveDetail(int glove);
    void ShowBoxDetail(int box, bool isLocal);
    void Hide();
    void HideAll();
    void UseGunToken();
    void ShowSkillSetPopup();
    void EnterTrialSkinMap() {}

    engine::Ref<engine::SceneObject> TrialBtn, btnUseToken, desUseToken;

private:
    // Takes the base component, so each of the five panels below fits although they share no
    // closer type.
    void ShowOnly(engine::Component& panel);
    void ShowGunToken(int gun, int skin, int status);

    engine::Ref<ItemSkinDetail> skinInfo;
    engine::Ref<ItemGloveDetail> gloveInfo;
    engine::Ref<BoxInfoDetail> boxInfo;
    engine::Ref<SkinListDetail> skinlist;
    engine::Ref<PopupGunToken> popupGunToken;
    engine::Ref<SkillSetButton> btnSkillSet;
    // Empty until an action is stored. Calling an empty std::function throws, so test it first.
    std::function<void()> _useTokenAction;
};

class SkinDetailMini : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // A pointer, where the glove panel takes a reference: the signature lets a caller pass no
    // skin.
    void SetData(const WeaponSkinRecord* skin, bool viewOnly);

    engine::Ref<engine::Label> Title, Detail;

private:
    engine::Ref<GearIcon> GunPic;
};

// Tells of the event's gloves.
class GuiHandSkinInfo : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Show(bool isHandSkin);
    void UpdateText(bool isHandSkin);
    void Hide();
    void OnBtnOk() { Hide(); }

private:
    engine::Ref<engine::SceneObject> _BaseDialog;
    engine::Ref<engine::Label> txtBtnOK, txtTitle, txtDes1, txtDes2, txtGunInfo;
    engine::Ref<GearIcon> iconHand;
    bool isLoadDataUI = false;
};

}  // namespace Orvale
