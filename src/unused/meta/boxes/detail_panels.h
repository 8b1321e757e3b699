/*
 * Declares four panels that close by switching off their own scene object. BoxInfoDetailCtrl and
 * DroneGachaPanel also switch themselves on, in ShowBoxInfo and Show, while the other two leave
 * that to their user. None of them shares state with another.
 */
#pragma once

#include <map>
#include <string>

#include "engine/render/picture_atlas.h"
#include "engine/ui/widgets.h"
#include "terms/raid_boss_gacha_box.h"

namespace Orvale {

// Older panels that nothing opens.

struct HandSkinRecord;
struct WeaponSkinRecord;

class BoxInfoDetailCtrl : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void ShowBoxInfo(const std::string& name, const std::string& description,
                     const engine::PictureAtlas& atlas, const std::string& sprite);
    void Hide() { Object().SetActive(false); }

private:
    engine::Ref<engine::Label> lbName, lbDescription;
    engine::Ref<engine::Image> icon;
};

class ItemGloveDetailCtrl : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // Fills the panel without switching it on.
    void SetData(const HandSkinRecord& glove);
    void Hide() { Object().SetActive(false); }

private:
    engine::Ref<engine::Label> lbName, lbHint, lbDetail;
    engine::Ref<engine::Image> picture;
};

class ItemSkinDetailCtrl : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void BtnUseClick();
    void BtnGoClick();
    void BtnCloseClick() { Object().SetActive(false); }

    std::string picName;  // of the gun
    // BtnUseClick stores it unchanged as the gun's current skin, so it must be a valid index among
    // that gun's skins.
    int SkinIndex = 0;
    // May be null, in which case BtnGoClick does nothing. The panel does not own the record.
    const WeaponSkinRecord* skin = nullptr;
};

// It sells the boxes of the older raid, but never gives one.
class DroneGachaPanel : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Show() { Object().SetActive(true); }
    void BtnCancel();
    // try_emplace adds the kind with a count of 0 and leaves an entry that is already there alone,
    // so a second press changes nothing.
    void BuyNormalBox() { boxes.try_emplace(RaidBossGachaBox::Normal, 0); }
    void BuyHighBox() { boxes.try_emplace(RaidBossGachaBox::High, 0); }
    void BuyVipBox() { boxes.try_emplace(RaidBossGachaBox::Vip, 0); }

    // A key means that the kind's button has been pressed; the buttons never raise the count above
    // 0.
    std::map<RaidBossGachaBox, int> boxes;
};

}  // namespace Orvale
