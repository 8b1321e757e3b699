#pragma once

#include <functional>
#include <string_view>

#include "engine/ui/widgets.h"

namespace Orvale {

// A box that asks a question without a title. The box stays open until the action of an answer calls Hide.
class DMessageBoxCortana : public engine::Component {
    DESCRIBED(engine::Component)
public:
    using Action = std::function<void()>;

    static engine::Ref<DMessageBoxCortana> instance();  // the first call creates the box

    void Show(std::string_view caption, Action onYes, Action onNo);
    void Hide() { Object().SetActive(false); }
    // The buttons in the template call these.
    void OnButtonYes();
    void OnButtonNo();

private:
    engine::Ref<engine::Label> txtCaption;
    Action yesAction, noAction;
};

}  // namespace Orvale
