#pragma once

#include "engine/ui/canvas_particles.h"
#include "engine/ui/widgets.h"
#include "ui/view.h"

namespace Orvale {

class NotificationDot;
class SkinCollectionItem;
struct ConfigSkinCollectionRecord;

// The collections in two tabs: those still to complete and claim, and those that count.
class SkinCollectionView : public View {
    DESCRIBED(View)
public:
    enum class Tab { SkinCombo, ActivatedCombo };

    static inline engine::Ref<SkinCollectionView> Instance;

    void Show() override;
    void LeaveFor(const std::string& skin, int combo);  // to the shop; the next visit returns to this place
    bool IsInSight(const engine::Box& cell) const;
    void PlayClaimEffect(const engine::Box& cell);

private:
    void OnCreate() override;
    void OnDestroy() override;
    void OnBtnSkinComboClick() { ChooseTab(Tab::SkinCombo); }
    void OnBtnActivatedCombo() { ChooseTab(Tab::ActivatedCombo); }
    void ChooseTab(Tab next);
    void ShowTab(Tab next);
    std::vector<const ConfigSkinCollectionRecord*> RowsOfTab() const;
    void RefreshTotals();

    engine::ListOf<SkinCollectionItem> ListSkinCombo;
    engine::Ref<engine::ScrollView> ScrollSkinCombo;
    engine::Ref<engine::SceneObject> NoCombo, markSkinCombo, markActivatedCombo;
    engine::Ref<engine::Label> TotalVal, TxtActivatedNumber;
    engine::Ref<engine::CanvasParticles> fxClaimCollection;
    Tab tab = Tab::SkinCombo;
};

// The shop's button that says what collections add.
class BtnSkinCollection : public engine::Component {
    DESCRIBED(engine::Component)
private:
    void OnCreate() override;
    void OnEnable() override { Refresh(); }
    void OnDestroy() override;
    void Refresh();

    engine::Ref<engine::Label> TotalVal;
    engine::Ref<NotificationDot> notiDot;
    float curTotalVal = 0;
};

}  // namespace Orvale
