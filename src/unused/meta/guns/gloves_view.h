/*
 * Browses glove records one at a time, by arrows or by a drag, and can show a glove's particles.
 * The list, the index and the current record are public state; Step reads the list and moves the
 * other two together.
 */
#pragma once

#include <functional>
#include "engine/ui/widgets.h"
#include "ui/actions/gear_actions.h"
#include "ui/view.h"

namespace Orvale {

class GloveItemCtrl;
struct HandSkinRecord;

// A screen for gloves that lists none. Nothing opens it.
class GlovesView : public View {
    DESCRIBED(View)
public:
    void BtnPrev_OnClick() { Step(-1); }
    void BtnNext_OnClick() { Step(1); }
    void OnDrag(engine::Vec2 delta);  // counts in the frame in which the finger lifts
    void BtnGet_OnClick();
    static bool CompareIndexInShop(const HandSkinRecord* a, const HandSkinRecord* b);
    void CreateParticle(const HandSkinRecord* glove, engine::SceneObject& parent);
    void DisableUIParticle();

    void InitToShow() {}
    void Dispatch(const GlovesUIActionEvent&) {}
    void LoadAllSkin() {}
    void SetSkinInfo() {}
    void RefreshButtons() {}
    void BtnUse_OnClick() {}

    std::function<void(GlovesUIAction, const std::string&)> DispatchReducer;
    std::vector<const HandSkinRecord*> lsGloveSkinRecord;
    // The record at curGloveIndex once Step has moved; null before that, unless set from outside.
    const HandSkinRecord* curHandSkinRecord = nullptr;
    // Must stay within the list, since Step adds to it before wrapping.
    int curGloveIndex = 0;

private:
    void Step(int by);

    engine::Ref<engine::Label> Name, lbSkinIndex, Hint, Detail;
    engine::Ref<engine::Image> Pic;
    engine::Ref<engine::Button> Btn_Use, Btn_Get, Btn_Del_Cheat, Btn_Get_Cheat, Btn_SkillSet;
    engine::Ref<engine::SceneObject> _gloveItemsHolder, _snapToScroll, _leftPivot, _rightPivot, particleUI;
    std::vector<engine::Ref<GloveItemCtrl>> _gloveItems;
    std::string currentSkindownloading;
};

}  // namespace Orvale
