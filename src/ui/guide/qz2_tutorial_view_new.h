#pragma once

#include <string>

#include "engine/core/per_run.h"
#include "ui/guide/qz2_tutorial_node.h"
#include "ui/guide/qz2_tutorial_node_ob.h"

namespace Orvale {

enum class TutorialArrowDirection { BOTTOM = 0, TOP = 1, RIGHT = 2, LEFT = 3 };

// Puts the spotlight on one control after the other. Each kind of tutorial has its own.
//
//     view = QZ2TutorialViewNew::Make("MainTutorial");
//     view->ShowNode(QZ2TutorialNode::On(button), {.tip = DUtil::GetString(101804), .anchor = MiddleRight});
class QZ2TutorialViewNew : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // It outlives its scene: whoever makes it destroys it.
    static engine::Ref<QZ2TutorialViewNew> Make(std::string name);

    void Show() { Object().SetActive(true); }
    void Hide() { Object().SetActive(false); }  // with its spotlight
    void ShowNode(engine::Ref<QZ2TutorialNode> node, const QZ2TutorialNodeOB::Look& look = {});
    void HideNode();
    bool IsShowing() const { return tutorialNodeUI && tutorialNodeUI->IsActive(); }
    void FadeMaskColor() { tutorialNodeUI->WeaponShopViewMoveMask(); }
    void OnClick() { ++useCount; }

    static engine::Align SetPivot(std::string_view side);  // opposite "T", "BL" and so on
    static std::string_view GetTutorialDirection(TutorialArrowDirection direction);
    static float GetTutorialRotation(TutorialArrowDirection direction);

    static inline engine::PerRun<bool> nodeShowing;  // a node is being pointed at
    engine::Ref<QZ2TutorialNode> currentNode;        // the last one
    engine::Ref<QZ2TutorialNodeOB> tutorialNodeUI;
    int useCount = 0;

private:
    void OnDisable() override;
};

}  // namespace Orvale
