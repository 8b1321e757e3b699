/*
 * Declares the gear menu, a few popups, pooled cells and two hints. The popups take their data
 * from UIState in Render, while cells and hints are given theirs by direct calls. The drone and
 * glove cells report a click by their index and leave the choice itself to others. PopupInfo
 * shares its showing flag with the hint arrow.
 */
#pragma once

#include <map>

#include "engine/scene/template.h"
#include "engine/ui/widgets.h"
#include "meta/equipment/gear_info.h"
#include "ui/assets/object_to_pool.h"
#include "ui/parts/hint_arrow.h"
#include "ui/ui_state.h"
#include "ui/view.h"
#include "unused/ui/marks.h"

namespace Orvale {

// Small screens and cells around guns, gloves and drones. Nothing opens them.

struct ConfigEndlessRewardRecord;
// Used here by reference only, so the config headers are not needed.
struct DroneConfig;
struct HandSkinRecord;

// The choice between guns, gloves and drones.
class SelectUIWeaponView : public View {
    DESCRIBED(View)
public:
    void PreRender() override;
    void OnGunClick();
    void OnHandClick();
    void OnDroneClick();
    // Called by PreRender and by the game's change signals, so it has to work at any time after
    // creation.
    void DetectWeaponNotice();
    void LockDrone() {}
    void DectectGloveNotice() {}
    void DetectDroneNotice() {}

private:
    void OnCreate() override;

    engine::Ref<engine::Label> weaponNoticeLb, weaponTitleLbl, gloveTitleLbl, droneTitleLbl;
};

// One of a few prepared panels under a title.
class PopupInfo : public View {
    DESCRIBED(View)
public:
    // A reference, not a second flag: setting it sets HintArrow::waits, so the arrow's state
    // follows this popup.
    static inline engine::PerRun<bool>& IsShowing = HintArrow::waits;

    void Render(UIState* state) override;
    void OnCloseClick();

    // Searched by infoType from the front, so of two entries with one type the first is used.
    std::vector<InfoAssetRef> _Infos;

private:
    engine::Ref<engine::Label> _title;
    engine::Ref<engine::SceneObject> _infoHolder;
    // At most one clone for each type, made when first needed and kept between showings.
    std::map<EPopupInfo, engine::Ref<engine::SceneObject>> _infosCached;
    // Replaced on each Render and emptied on close, so an action belongs to one showing.
    std::function<void()> okAction;
};

class PopupUnlockGun : public View {
    DESCRIBED(View)
public:
    void Render(UIState* state) override;
    void GoMission();
    void GoShop();
    void OnCloseClick();

    engine::Ref<engine::Label> _lbTitle, _lbMissionDes;
    engine::Ref<engine::SceneObject> _question;

private:
    engine::Ref<GearIcon> _gunPic;
};

class PopupBuyMore : public View {
    DESCRIBED(View)
};

// ---- Cells

class DroneItemCtrl : public ObjectToPool {
    DESCRIBED(ObjectToPool)
public:
    void Init(const DroneConfig&, int index) { _index = index; }
    // Needs Init first: an index left at 0 would mark the cell whenever 0 is selected. After Init
    // with 2, Refresh(2) turns the mark on and another number turns it off.
    void Refresh(int selectedIndex) { _selected->SetActive(selectedIndex == _index); }
    void OnClick();

private:
    engine::Ref<engine::SceneObject> _selected;
    int _index = 0;
};

class GloveItemCtrl : public ObjectToPool {
    DESCRIBED(ObjectToPool)
public:
    void Init(const HandSkinRecord&, int /*index*/) {}
    void Refresh(int /*selectedIndex*/) {}
    // Compares the cell's own position, not its edges, and only sideways. With the marks at 0 and
    // 100, a cell at 50 is on screen, while 0 and 100 are not.
    bool IsOnScreen() const {
        return _left->Position().x < Position().x && Position().x < _right->Position().x;
    }
    void UpdateGloveName() { _gloveName->SetTextId(_nameId); }
    void LoadGloveImg() { _glovePic->Load(_picName); }
    void OnClick();

private:
    engine::Ref<engine::Label> _gloveName;
    engine::Ref<GearIcon> _glovePic;
    engine::Ref<engine::SceneObject> _left, _right;
    std::string _picName;
    int _index = 0, _nameId = 0;
};

class EndlessRewardItemCtrl : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void UpdateReward(const ConfigEndlessRewardRecord&, int /*currentBonus*/,
                      const std::vector<int>& /*fragments*/) {}
};

// One or two lines of a name and a value.
class WeaponToolTip : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // Entry 0 of one list belongs with entry 0 of the other, and likewise entry 1.
    void SetContent(const std::vector<std::string>& content, const std::vector<std::string>& values);
    void Show(const std::vector<std::string>& content, const std::vector<std::string>& values);
    void Hide() { Object().SetActive(false); }

    engine::Ref<engine::Label> _content, _content2, _contentValue, _contentValue2;
};

class ChallengeModeIntroInShopCtrl : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Show(engine::SceneObject& target);
    void Hide() { Object().SetActive(false); }

private:
    void OnLateFrame() override;

    engine::Ref<engine::Label> _lbTutor;
    engine::Ref<engine::SceneObject> _tutorialNode, _target;
    engine::Ref<engine::Box> _arrow;
    // While this is empty Show writes the standard text; otherwise the label is left alone.
    std::string descString;
    // Kept so that Show can tell whether the arrow is already moving.
    engine::Tween _tween;
};

struct ChallengeModeData {
    std::map<int, int> _countLoseMission;
};

}  // namespace Orvale
