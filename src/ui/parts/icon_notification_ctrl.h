#pragma once

#include "engine/ui/text_widget.h"

namespace Orvale {

// A red dot, empty or with a number. The piece "Badge" of the kit (docs/ui.md) has this component.
class IconNotificationCtrl : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // Texts for CheckShow. The first is never visible: it stands for an empty dot.
    static constexpr std::string_view RED_CIRCLE_STR = "r", NEW_INFO_STR = "!";

    void SetActive(bool active) { Object().SetActive(active); }
    void Show() { SetActive(true); }
    void Hide() { SetActive(false); }
    void SetActiveRedCircle(bool active) { CheckShow(active ? RED_CIRCLE_STR : ""); }
    void CheckShow(std::string_view text);  // shows the text in the dot; an empty text hides the dot
    void CheckShowNumber(int number);       // 0 hides the dot

private:
    engine::Ref<engine::SceneObject> _redCircle, _redCircleLabel;  // the empty dot, and the dot with a text
    engine::Ref<engine::Label> _txtLabel;
};

}  // namespace Orvale
