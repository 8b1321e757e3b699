#pragma once

#include "engine/scene/component.h"

namespace Orvale {

// An entry of a list that drops down, which closes when the choice goes to something outside it.
class UIPopupElement : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Init(engine::SceneObject& list) { popupList = list; }
    void OnSelect(bool isSelected, const engine::SceneObject* next);

private:
    engine::Ref<engine::SceneObject> popupList;
};

}  // namespace Orvale
