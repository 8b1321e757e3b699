#pragma once

#include <string>

#include "engine/ui/widgets.h"

namespace Orvale {

// A line in large letters, for films in which the HUD is hidden: a boss's name below him when he enters, or a
// message above a boss who has been beaten.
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
