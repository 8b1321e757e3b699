#pragma once

#include <deque>
#include <functional>
#include "engine/scene/template.h"
#include "engine/ui/widgets.h"
#include "ui/view.h"

namespace Orvale {

// The shell of a screen for achievements. Nothing opens it or fills its lists.

struct AchievementGroupV2Record;
struct AchievementV2ItemData;
struct AchievementV2Record;

class AchievementElementUI : public engine::Component {
    DESCRIBED(engine::Component)
public:
    using Click = std::function<void(AchievementElementUI&)>;

    void Show(engine::SceneObject& slot, const AchievementV2ItemData* data, const AchievementV2Record* record,
              Click onClick);
    void ShowHidden(engine::SceneObject& slot, int count);
    void ToggleHidden(bool isHidden);
    void AnchorParent();
    void Refresh() {}

    const AchievementV2Record* Record = nullptr;

private:
    void OnClaimClick();

    engine::Ref<engine::Label> nameLb, descLb, percentLb, rewardLb, completedTimeLb, completedCountLb,
        hiddenCountLb;
    engine::Ref<engine::SceneObject> extraRoot, inProgress, completedRoot, skullRoot, container;
    std::vector<engine::Ref<engine::SceneObject>> skulls;
    engine::Ref<engine::Button> claimBtn;
    engine::Ref<engine::Box> nameAndDesc;
    Click onClickAction;
};

// The tab of a group.
class AchievementTypeUI : public engine::Component {
    DESCRIBED(engine::Component)
public:
    using Click = std::function<void(AchievementTypeUI&)>;

    void Init(const AchievementGroupV2Record& record, float share, bool isActive, bool hasReward,
              Click onClick);
    void UpdateProgress(float share);
    void SetSelected(bool isSelected) { selected->SetActive(isSelected); }
    void UpdateReward(bool hasReward) { notice->SetActive(hasReward); }

    const AchievementGroupV2Record* Record = nullptr;
    engine::Ref<engine::Label> titleLb, progressLb;

private:
    void OnTabClick();

    engine::Ref<engine::SceneObject> notice, selected;
    engine::Ref<engine::Button> tabBtn;
    Click onClickAction;
};

class AchievementView : public View {
    DESCRIBED(View)
public:
    // A place in the list. It has a row only while it is in sight.
    struct ContainerData {
        ContainerData(const AchievementV2Record* record, int hiddenCount)
            : record(record), hiddenCount(hiddenCount) {}
        void Show(engine::SceneObject& container, AchievementElementUI& element,
                  AchievementElementUI::Click onClick);
        void Hide();
        bool IsClaimable() const { return false; }
        const AchievementV2ItemData* GetData() const { return nullptr; }

        engine::Ref<engine::SceneObject> transform;
        bool IsActive = false;
        engine::Ref<AchievementElementUI> Item;
        const AchievementV2Record* record;
        int hiddenCount;  // of the hidden achievements that it stands for
    };
    struct TypeProgress {
        float share = 0;
        bool hasReward = false;
        int displayItem = 0;
    };

    void Show() override;
    void Hide() override;
    engine::Routine<> Setup();
    void UpdateListForPerformance(int max, bool force);
    engine::Ref<AchievementElementUI> CreateAchievementElement();
    void RemoveAchievementElement(ContainerData& slot);
    void ClearItems();
    void ClearTypeList();
    void OnTypeClick(AchievementTypeUI& tab);
    void UpdateProgressBar(float share);

    void SetupTypeList() {}
    void Refresh() {}
    void RefreshProgressText() {}
    void OnClaimAchievement(AchievementElementUI&) {}
    void OnClaimGroupReward() {}
    void UpdateRewardButton(bool /*hasDone*/) {}
    TypeProgress GetProgressOfType(const AchievementGroupV2Record&) const { return {}; }

    std::vector<ContainerData> containerList;
    std::deque<engine::Ref<AchievementElementUI>> poolQueue;
    engine::Ref<engine::SceneObject> topMarker, bottomMarker;

private:
    engine::Ref<engine::SceneObject> typeListContainer, achievementContainer, poolContainer, rewardArea;
    engine::Ref<engine::ScrollView> scrollView;
    engine::TemplateRef typeTemplate, elementTemplate, containerTemplate;
    engine::Ref<engine::Label> totalProgressLb, typeProgressLb;
    engine::Ref<engine::Image> typeProgressBar, typeImage;
    engine::Ref<engine::Button> rewardBtn, serviceLoginBtn, serviceAchievementsBtn;
    engine::Colour normalColor = engine::Colour::White(), highlightColor = engine::Palette::Gold;
    engine::Ref<AchievementTypeUI> currentTab;
    bool isSetup = false;
};

}  // namespace Orvale
