#include "ui/guide/qz2_tutorial_view_new.h"

#include "engine/scene/template.h"

namespace Orvale {

DESCRIBE(QZ2TutorialViewNew, tutorialNodeUI, FadeMaskColor, OnClick)

engine::Ref<QZ2TutorialViewNew> QZ2TutorialViewNew::Make(std::string name) {
    const auto view = engine::Template::Named("Prefab/UI/Tutorial/QZ2TutorialViewNew")->Clone();
    view->SetName(std::move(name));
    view->Persist();
    return view->Get<QZ2TutorialViewNew>();
}

void QZ2TutorialViewNew::ShowNode(engine::Ref<QZ2TutorialNode> node, const QZ2TutorialNodeOB::Look& look) {
    currentNode = node;
    useCount = 0;
    nodeShowing = true;
    Show();
    tutorialNodeUI->Object().SetActive(true);
    tutorialNodeUI->Surround(*node, look);
}

void QZ2TutorialViewNew::HideNode() {
    tutorialNodeUI->Object().SetActive(false);
    nodeShowing = false;
}

void QZ2TutorialViewNew::OnDisable() {
    if (tutorialNodeUI && tutorialNodeUI->Object().IsActiveSelf()) HideNode();
}

// Sets nothing: returns the place opposite to `side`.
engine::Align QZ2TutorialViewNew::SetPivot(std::string_view side) {
    using enum engine::Align;
    constexpr std::pair<std::string_view, engine::Align> kOpposites[] = {
        {"BR", TopLeft}, {"B", Top},         {"BL", TopRight}, {"R", Left},
        {"L", Right},    {"TR", BottomLeft}, {"T", Bottom},    {"TL", BottomRight}};
    for (const auto& [name, pivot] : kOpposites)
        if (name == side) return pivot;
    return Centre;
}

std::string_view QZ2TutorialViewNew::GetTutorialDirection(TutorialArrowDirection direction) {
    using enum TutorialArrowDirection;
    return direction == TOP ? "T" : direction == RIGHT ? "R" : direction == LEFT ? "L" : "B";
}

float QZ2TutorialViewNew::GetTutorialRotation(TutorialArrowDirection direction) {
    using enum TutorialArrowDirection;
    return direction == TOP ? 180.0f : direction == RIGHT ? 90.0f : direction == LEFT ? -90.0f : 0.0f;
}

}  // namespace Orvale
