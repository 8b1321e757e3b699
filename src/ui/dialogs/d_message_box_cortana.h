#pragma once

#include <functional>
#include <string_view>

#include "engine/ui/widgets.h"

namespace Orvale {

// A question without a title. The answers' actions hide it.
class DMessageBoxCortana : public engine::Component {
    DESCRIBED(engine::Component)
public:
    using Action = std::function<void()>;

    static engine::Ref<DMessageBoxCortana> instance();  // made by its first use

    void Show(std::string_view caption, Action onYes, Action onNo);
    void Hide() { Object().SetActive(false); }
    void OnButtonYes();
    void OnButtonNo();

private:
    engine::Ref<engine::Label> txtCaption;
    Action yesAction, noAction;
};

}  // namespace Orvale
