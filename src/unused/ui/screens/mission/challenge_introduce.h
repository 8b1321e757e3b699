#pragma once

#include <string>

#include "engine/ui/widgets.h"

namespace Orvale {

// A bubble that introduces the mode at some object.
class ChallengeIntroduce : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Show(engine::SceneObject& pointedAt);
    void Hide() { Object().SetActive(false); }

private:
    engine::Ref<engine::SceneObject> Root, target;
    engine::Ref<engine::Label> DescLabel;
    std::string descString;  // with one, the label stays as the template has it
};

}  // namespace Orvale
