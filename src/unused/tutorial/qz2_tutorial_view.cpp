/*
 * Lays a hint overlay, cloned from the template of TutorialNodeOB, around a given node. The first
 * ShowNode makes the clone and later calls move the same one, until HideNode or the end of the
 * view destroys it.
 */
#include "unused/tutorial/qz2_tutorial_view.h"

#include "engine/scene/template.h"
#include "tutorial/hints/tutorial_node_ob.h"
#include "ui/guide/qz2_tutorial_node.h"

namespace Orvale {

DESCRIBE(QZ2TutorialView, Show, Hide, HideNode)

void QZ2TutorialView::Show() { Object().SetActive(true); }
void QZ2TutorialView::Hide() { Object().SetActive(false); }

void QZ2TutorialView::OnSceneStart() {
    // A ShowNode that came before the scene's start keeps the view on.
    if (!goAssist) Hide();
}

void QZ2TutorialView::OnDestroy() {
    if (goAssist) goAssist->Destroy();
}

void QZ2TutorialView::ShowNode(const QZ2TutorialNode& node) {
    if (!goAssist) goAssist = engine::Template::Named(TutorialNodeOB::kTemplate)->Clone();
    Show();
    controlAssist = goAssist->Get<TutorialNodeOB>();
    controlAssist->SetEnabled(false);  // without a hint it would switch itself off
    controlAssist->LayAround(node.Object());
}

void QZ2TutorialView::HideNode() {
    // Emptying goAssist makes the next ShowNode clone a new overlay.
    if (const auto overlay = std::exchange(goAssist, nullptr)) overlay->Destroy();
    Hide();
}

}  // namespace Orvale
