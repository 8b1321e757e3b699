#pragma once

#include <string>

#include "engine/ui/widgets.h"

namespace Orvale {

// A line in large letters, for films in which the HUD is hidden: a boss's name below him when he enters, or a
// message above a boss who has been beaten. The title lies below the HUD's object, but beside the part that
// films hide (see MainUIEvent::VisibleAll).
class FilmTitle final : public engine::Component {
    DESCRIBED(engine::Component)
public:
    enum class At { Head, Foot };  // the upper or the lower end of the screen
    static void Show(const std::string& text, At place);
    static void Hide();  // hides both lines

private:
    engine::Ref<engine::Label> head, foot;
};

}  // namespace Orvale
