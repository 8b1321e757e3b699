#pragma once

#include "engine/scene/component.h"

namespace Orvale {

class QZ2TutorialNode;
class TutorialNodeOB;

// What QZ2TutorialViewNew has replaced: it lays a bare hint overlay around a node.
class QZ2TutorialView : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Show();
    void Hide();
    void ShowNode(const QZ2TutorialNode& node);
    void HideNode();

private:
    void OnSceneStart() override;
    void OnDestroy() override;

    engine::Ref<engine::SceneObject> goAssist;
    engine::Ref<TutorialNodeOB> controlAssist;
};

}  // namespace Orvale
