#pragma once

#include "config/tables/progress/config_medal.h"
#include "engine/ui/widgets.h"
#include "ui/assets/object_to_pool.h"
#include "ui/parts/d_image.h"
#include "ui/view.h"

namespace Orvale {

// The pieces of a screen for medals, which nothing opens.

std::string MedalBuffName(MedalBuff buff);

class MedalItemCtrl : public ObjectToPool {
    DESCRIBED(ObjectToPool)
public:
    void Init(const MedalRecord& medal, int index);
    void Refresh(int selectedIndex, double buffValue, bool hasNotice);
    void PlayEffect();
    void OnClick();
    int Id() const { return _id; }

private:
    engine::Routine<> RefreshAfterEffect();

    engine::Ref<DImage> _icon;
    engine::Ref<engine::Label> _lbBonus, _lbBonusInactive, _lbValue, _lbValueInactive;
    engine::Ref<engine::SceneObject> _selected, _notice, _enhanceEffect, _activeEffect;
    int _id = 0, _index = 0;
};

class MedalDetailCrtl : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void ShowMedalInfo(const MedalRecord& medal);
    void ShowTiersOfMedal() {}

    bool isShowEffect = false;  // the screen takes no tap meanwhile

private:
    engine::Routine<> CheckActiveEffect();

    engine::Ref<engine::Label> _lbName;
};

class FeatItemCtrl : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void ShowFeat(const FeatRecord& feat, const std::string& icon, bool isTierActive);
    void Refresh(bool isTierActive);
    bool PlayEffect() { return false; }
    void OnClick() {}
    int Id() const { return _feat.id; }

private:
    engine::Ref<engine::SceneObject> _active, _inProgress, _unacquired, _highlight, _notice;
    engine::Ref<engine::Image> _fill;
    engine::Ref<engine::Slider> _highlightSlider;
    engine::Ref<DImage> _progressIcon, _unacquiredIcon;
    FeatRecord _feat;
};

class TierItemCtrl : public ObjectToPool {
    DESCRIBED(ObjectToPool)
public:
    static constexpr std::string_view kValueFormat = "+{0}%", kTierFormat = "";

    void ShowTier() {}
    void Refresh() {}
    bool PlayEffect() { return false; }
    void CheckActiveEffect() {}
    engine::Routine<> RefreshDelay(float delay);

    int tierId = 0, Index = 0;
};

class FeatQuestItem : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void ShowQuest(int /*feat*/) {}
    void Claim();  // pays once
    void Go();

    const FeatRecord* feat = nullptr;

private:
    engine::Ref<engine::Label> _lbGo;
};

// A feat's quest beside the feat. A press elsewhere closes it.
class PopupFeatQuest : public View {
    DESCRIBED(View)
public:
    void Render(UIState* state) override;

private:
    void OnFrame() override;
    engine::Routine<> PlaceOnceLaidOut();

    engine::Ref<FeatQuestItem> _leftItem, _rightItem, _item;
    std::vector<engine::Ref<engine::Box>> _clickables;
    engine::Vec3 _position;
};

class MedalInfoHelpCtrl : public engine::Component {
    DESCRIBED(engine::Component)
private:
    void OnSceneStart() override;

    engine::Ref<engine::Label> _lbFirst, _lbSecond, _lbThird, _lbTier;
};

class MedalSystemComingSoonCtrl : public engine::Component {
    DESCRIBED(engine::Component)
private:
    void OnSceneStart() override;

    engine::Ref<engine::Label> _lbUnlock;
};

}  // namespace Orvale
