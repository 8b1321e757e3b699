#pragma once

#include "engine/ui/widgets.h"
#include "ui/parts/d_image.h"
#include "ui/view.h"

namespace Orvale {

// The pieces of an older collection of skins, which nothing opens.

class PopupLegacyCollection : public View {
    DESCRIBED(View)
public:
    void Render(UIState* state) override;
    void InitItems(const std::vector<int>& /*skins*/) {}

private:
    void OnSceneStart() override;

    engine::Ref<engine::Label> _title;
    engine::Ref<engine::Button> _closeBtn, _buyBtn;
};

class LegacyCollectionQuestCtrl : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void SetData(int questId, int counter, int current, int rewardId, int rewardAmount);
    void UpdateReward() {}
    void Claim() {}

private:
    engine::Ref<engine::Label> _lbQuest;
    std::vector<engine::Ref<engine::SceneObject>> _activeObjs, _disabledObjs;
    engine::Ref<engine::Button> _claimBtn;
    engine::Ref<engine::SceneObject> _claimed;
};

class LegacyCollectionTabCtrl : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Init(int id, const engine::Ref<engine::PictureAtlas>& atlas, const std::string& sprite,
              const std::string& name);
    void SetActive(bool isSelected) { _selected->SetActive(isSelected); }
    void TabSelect();

    int ID = 0;

private:
    engine::Ref<DImage> _image;
    engine::Ref<engine::Label> _lbName;
    engine::Ref<engine::SceneObject> _selected;
    engine::Ref<engine::Button> _tabBtn;
};

}  // namespace Orvale
