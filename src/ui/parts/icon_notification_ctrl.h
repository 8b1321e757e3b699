#pragma once

#include "engine/ui/text_widget.h"

namespace Orvale {

// A red dot, plain or with a number. The kit's "Badge" is one.
class IconNotificationCtrl : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static constexpr std::string_view RED_CIRCLE_STR = "r", NEW_INFO_STR = "!";

    void SetActive(bool active) { Object().SetActive(active); }
    void Show() { SetActive(true); }
    void Hide() { SetActive(false); }
    void SetActiveRedCircle(bool active) { CheckShow(active ? RED_CIRCLE_STR : ""); }
    void CheckShow(std::string_view text);  // an empty one hides it
    void CheckShowNumber(int number);

private:
    engine::Ref<engine::SceneObject> _redCircle, _redCircleLabel;
    engine::Ref<engine::Label> _txtLabel;
};

}  // namespace Orvale
