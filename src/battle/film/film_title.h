#pragma once

#include <string>

#include "engine/ui/widgets.h"

namespace Orvale {

// A line in large letters while the view is elsewhere and the HUD gone: below a boss who enters, over one who
// has fallen.
class FilmTitle final : public engine::Component {
    DESCRIBED(engine::Component)
public:
    enum class At { Head, Foot };
    static void Show(const std::string& text, At place);
    static void Hide();

private:
    engine::Ref<engine::Label> head, foot;
};

}  // namespace Orvale
