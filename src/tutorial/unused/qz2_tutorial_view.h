#pragma once

#include "engine/scene/component.h"

namespace Orvale {

class QZ2TutorialNode;
class TutorialNodeOB;

// An older way to point at a control: it lays the hints' overlay on it, switched off. No screen has it.
class QZ2TutorialView : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Show() { Object().SetActive(true); }
    void Hide() { Object().SetActive(false); }
    void ShowNode(const QZ2TutorialNode& node);
    void HideNode();

    engine::Ref<engine::SceneObject> goAssist;
    engine::Ref<TutorialNodeOB> controlAssist;

private:
    void OnSceneStart() override;
};

}  // namespace Orvale
