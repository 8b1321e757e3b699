/*
 * Declares a screen whose list is split into places and rows. containerList holds the places,
 * which stay as long as the list does, and poolQueue holds the rows that no place is using. A row
 * passes from the pool to a place through CreateAchievementElement and ContainerData::Show, and
 * back through RemoveAchievementElement.
 */
#pragma once

#include <deque>
#include <vector>

#include "engine/scene/template.h"
#include "ui/view.h"
#include "unused/meta/achievements/achievement_element_ui.h"
#include "unused/meta/achievements/achievement_type_ui.h"

namespace Orvale {

// The shell of a screen for achievements. Nothing opens it or fills its lists.
class AchievementView : public View {
    DESCRIBED(View)
public:
    // A place in the list. It has a row only while it is in sight.
    struct ContainerData {
        // Leaves `transform` unset. It must be filled before the place is used, as
        // UpdateListForPerformance reads its position without a check.
        ContainerData(const AchievementV2Record* record, int hiddenCount)
            : record(record), hiddenCount(hiddenCount) {}
        void Show(engine::SceneObject& container, AchievementElementUI& element,
                  AchievementElementUI::Click onClick);
        void Hide();
        bool IsClaimable() const { return false; }
        const AchievementV2ItemData* GetData() const { return nullptr; }

        engine::Ref<engine::SceneObject> transform;
        // Changes together with Item in Show and Hide, so a place marked active has a row.
        bool IsActive = false;
        engine::Ref<AchievementElementUI> Item;
        // Show passes it on only when hiddenCount is not above zero.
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
    // Makes a single pass over the places, so it has to be called again once the list has moved.
    void UpdateListForPerformance(int max, bool force);
    engine::Ref<AchievementElementUI> CreateAchievementElement();
    // Only for a place that has a row, since Item is used unchecked; both callers test IsActive
    // first.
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
    // Rows are taken from the front and returned at the back. Hide destroys those left and empties
    // it.
    std::deque<engine::Ref<AchievementElementUI>> poolQueue;
    // A larger y is higher up, so topMarker must lie above bottomMarker or no place between them
    // counts as in sight.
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
