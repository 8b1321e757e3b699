#pragma once

#include <functional>

#include "engine/ui/widgets.h"
#include "meta/equipment/gear_info.h"

namespace Orvale {

// The older shop's browsers, which show the skins of a gun or a drone one at a time. Nothing opens them.

class DMiniLoading;
class IItemConfig;
class ISkinRecord;
struct HandSkinRecord;
struct ItemConfig;
struct SkinData;
struct SkinForSaleRecord;

// A skin in the browser's grid; without one, the item's own look.
class ItemSkin : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void SetData(const IItemConfig& item, const ISkinRecord* skin);
    const ISkinRecord* GetSkinRecord() const { return SkinRecord; }

private:
    void OnOpenSkinDetailClick() {}

    engine::Ref<engine::Label> lbName;
    engine::Ref<GearIcon> picture;
    engine::Ref<engine::SceneObject> Blur, Lock, BtnGet;
    engine::Ref<engine::Button> BtnUse;
    const ISkinRecord* SkinRecord = nullptr;
};

// What all three browsers have: a picture that may be on its way, and two arrows.
class SkinBrowser : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void BtnNext_OnClick() { Step(1); }
    void BtnPrev_OnClick() { Step(-1); }
    void OnDrag(engine::Vec2 delta);
    static int StepOfDrag(engine::Vec2 delta);  // 0, but in the frame in which the finger lifts

protected:
    virtual void Step(int by) = 0;
    void OnFrame() override;
    void ShowParticle(const engine::Ref<engine::Template>& particles);  // none removes it

    engine::Ref<GearIcon> Pic;
    engine::Ref<DMiniLoading> DownloadingStatus;

private:
    engine::Ref<engine::SceneObject> particleUI;
};

class ControlBaseSkin : public SkinBrowser {
    DESCRIBED(SkinBrowser)
public:
    void SetItemConfig(const IItemConfig* item) { iItemConfig = item; }
    void SetTargetShopIndex(int index) { TargetShopIndex = index; }
    void SetForceDisplaySkinIndex(int skin) { ForceDisplaySkinIndex = skin; }
    void SetSkinInfo(int entry);

    void BtnUse_OnClick();
    void BtnGet_OnClick() {}
    void BtnBuy_OnClick();
    virtual void BtnUnlock_OnClick() { WarnIfPictureIsMissing(); }

    int CurrentShopIndex = 0;
    engine::Ref<engine::Button> Btn_Use, Btn_Get, Btn_Buy, Btn_Unlock, Btn_NextEvent, Btn_ComingSoon;
    engine::Ref<engine::Label> lbSkinIndex;

protected:
    virtual std::vector<const ISkinRecord*> SkinsOfItem() const;
    virtual bool IsGun() const { return true; }  // only guns have offers, effects and particles
    virtual float EffectScale(const std::string& sprite) const;
    virtual void BtnBuy_OnClick_Yes(SkinForSaleRecord&) {}
    bool WarnIfPictureIsMissing();

    const IItemConfig* iItemConfig = nullptr;

private:
    void OnEnable() override;
    void OnDisable() override { TargetShopIndex = ForceDisplaySkinIndex = -1; }
    void OnFrame() override;
    void Step(int by) override;
    int ShownSkinIndex() const;
    void ShowPicture();
    void ShowAction();

    engine::ListOf<ItemSkin> OriginalSkin;
    engine::Ref<engine::Label> lbName, Hint, Detail, timer;
    engine::Ref<engine::Image> Pic_Effect;
    std::vector<const ISkinRecord*> SkinList;  // the first is none
    SkinForSaleRecord* skinForSaleRecord = nullptr;
    int TargetShopIndex = -1, ForceDisplaySkinIndex = -1;
};

class ControlItemSkin : public ControlBaseSkin {
    DESCRIBED(ControlBaseSkin)
public:
    static void BuyGunToUnlockSkin(const ItemConfig& gun, std::function<void()> ActionDone);
    static bool IsSkinSpecificSize(std::string_view sprite);
    static float ScaleOfEffect(std::string_view sprite);
    void BtnUnlock_OnClick() override;

private:
    float EffectScale(const std::string& sprite) const override { return ScaleOfEffect(sprite); }
    void BtnBuy_OnClick_Yes(SkinForSaleRecord& sale) override;
};

class ControlDroneSkin : public ControlBaseSkin {
    DESCRIBED(ControlBaseSkin)
private:
    std::vector<const ISkinRecord*> SkinsOfItem() const override;
    bool IsGun() const override { return false; }
};

// Nothing fills its list, and its buttons do nothing.
class ControlGloveSkin : public SkinBrowser {
    DESCRIBED(SkinBrowser)
public:
    void InitToShow() {}
    void LoadAllSkin() {}
    void SetSkinInfo() {}
    void RefreshButtons() {}
    void BtnUse_OnClick() {}
    void BtnGet_OnClick() {}
    static bool CompareIndexInShop(const HandSkinRecord* a, const HandSkinRecord* b);
    void CreateParticle(const HandSkinRecord* glove);

    std::vector<const HandSkinRecord*> lsGloveSkinRecord;
    const HandSkinRecord* curHandSkinRecord = nullptr;

private:
    void Step(int by) override;

    int curGloveIndex = 0;
};

}  // namespace Orvale
