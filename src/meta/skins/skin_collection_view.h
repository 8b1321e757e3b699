#pragma once

#include "engine/ui/canvas_particles.h"
#include "engine/ui/widgets.h"
#include "ui/view.h"

namespace Orvale {

class NotificationDot;
class SkinCollectionItem;
struct ConfigSkinCollectionRecord;

// The screen of the skin collections (see SkinCollectionController), which the code also calls combos. The
// tab SkinCombo has the collections that the player can still complete or claim, and the tab ActivatedCombo
// those that he has claimed.
class SkinCollectionView : public View {
    DESCRIBED(View)
public:
    enum class Tab { SkinCombo, ActivatedCombo };

    static inline engine::Ref<SkinCollectionView> Instance;

    void Show() override;
    // Closes the screen and shows the skin in the shop. The next time, the screen opens at the collection
    // `combo`.
    void LeaveFor(const std::string& skin, int combo);
    bool IsInSight(const engine::Box& cell) const;  // whether the player sees a part of the cell
    void PlayClaimEffect(const engine::Box& cell);

private:
    void OnCreate() override;
    void OnDestroy() override;
    void OnBtnSkinComboClick() { ChooseTab(Tab::SkinCombo); }
    void OnBtnActivatedCombo() { ChooseTab(Tab::ActivatedCombo); }
    void ChooseTab(Tab next);  // for a click on a tab
    void ShowTab(Tab next);
    std::vector<const ConfigSkinCollectionRecord*> RowsOfTab() const;
    void RefreshTotals();  // the number of claimed collections, and what they add to the power

    engine::ListOf<SkinCollectionItem> ListSkinCombo;  // the collections of the open tab
    engine::Ref<engine::ScrollView> ScrollSkinCombo;
    engine::Ref<engine::SceneObject> NoCombo;                            // shows while the tab is empty
    engine::Ref<engine::SceneObject> markSkinCombo, markActivatedCombo;  // the marks of the open tab
    engine::Ref<engine::Label> TotalVal, TxtActivatedNumber;
    engine::Ref<engine::CanvasParticles> fxClaimCollection;
    Tab tab = Tab::SkinCombo;
};

// The button in the shop that opens SkinCollectionView. It shows what the claimed collections add to the
// power.
class BtnSkinCollection : public engine::Component {
    DESCRIBED(engine::Component)
private:
    void OnCreate() override;
    void OnEnable() override { Refresh(); }
    void OnDestroy() override;
    void Refresh();

    engine::Ref<engine::Label> TotalVal;
    engine::Ref<NotificationDot> notiDot;
    float curTotalVal = 0;  // per cent, as last shown
};

}  // namespace Orvale
