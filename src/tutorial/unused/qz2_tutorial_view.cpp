#include "tutorial/unused/qz2_tutorial_view.h"

#include "engine/scene/template.h"
#include "tutorial/hints/tutorial_node_ob.h"
#include "tutorial/qz2_tutorial_node.h"

namespace Orvale {

DESCRIBE(QZ2TutorialView, Show, Hide, HideNode)

void QZ2TutorialView::OnSceneStart() {
    if (!goAssist) Hide();
}

void QZ2TutorialView::ShowNode(const QZ2TutorialNode& node) {
    if (!goAssist) goAssist = engine::Template::Named("Prefab/UI/Tutorial/TutorialNodeOB")->Clone();
    Show();
    controlAssist = goAssist->Get<TutorialNodeOB>();
    controlAssist->SetEnabled(false);
    engine::Canvas::LayoutNow();
    controlAssist->colliderUGUI->Object().Parent()->SetPosition(node.Position());
}

void QZ2TutorialView::HideNode() {
    if (goAssist) std::exchange(goAssist, nullptr)->Destroy();
    Hide();
}

}  // namespace Orvale
