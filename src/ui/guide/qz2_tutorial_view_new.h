#pragma once

#include <string>

#include "engine/core/per_run.h"
#include "ui/guide/qz2_tutorial_node.h"
#include "ui/guide/qz2_tutorial_node_ob.h"

namespace Orvale {

// The side of a control on which an arrow is, for GetTutorialDirection and GetTutorialRotation.
enum class TutorialArrowDirection { BOTTOM = 0, TOP = 1, RIGHT = 2, LEFT = 3 };

// Shows the spotlight on a control. The main tutorial and the guide (QuickTutorial) have a view each.
//
//     view = QZ2TutorialViewNew::Make("MainTutorial");
//     view->ShowNode(QZ2TutorialNode::On(button), {.tip = DUtil::GetString(101804), .anchor = MiddleRight});
class QZ2TutorialViewNew : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // The view isn't destroyed with its scene. Your code has to destroy it.
    static engine::Ref<QZ2TutorialViewNew> Make(std::string name);

    void Show() { Object().SetActive(true); }
    void Hide() { Object().SetActive(false); }  // also ends the spotlight
    void ShowNode(engine::Ref<QZ2TutorialNode> node, const QZ2TutorialNodeOB::Look& look = {});
    void HideNode();  // switches the spotlight off
    bool IsShowing() const { return tutorialNodeUI && tutorialNodeUI->IsActive(); }
    void FadeMaskColor() { tutorialNodeUI->WeaponShopViewMoveMask(); }  // dims less while a gun is upgraded
    void OnClick() { ++useCount; }                                      // only counts the click

    // ---- For an arrow beside a control. The spotlight has a hand instead, so nothing calls these.
    // Sets nothing: returns the place opposite to "T" (top), "BL" (bottom left) and so on.
    static engine::Align SetPivot(std::string_view side);
    static std::string_view GetTutorialDirection(TutorialArrowDirection direction);  // "T", "R", "L" or "B"
    static float GetTutorialRotation(TutorialArrowDirection direction);              // degrees

    static inline engine::PerRun<bool> nodeShowing;  // whether any view shows its spotlight
    engine::Ref<QZ2TutorialNode> currentNode;        // the node that was shown last
    engine::Ref<QZ2TutorialNodeOB> tutorialNodeUI;   // the spotlight
    int useCount = 0;                                // clicks since the last ShowNode; not used

private:
    void OnDisable() override;
};

}  // namespace Orvale
