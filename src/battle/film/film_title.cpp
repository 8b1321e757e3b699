#include "battle/film/film_title.h"

#include "ui/screens/hud/main_ui_event.h"

namespace Orvale {

DESCRIBE(FilmTitle, head, foot)

namespace {

engine::Ref<FilmTitle> CurrentTitle() {
    const auto hud = MainUIEvent::Current();
    return hud ? hud->Object().GetBelow<FilmTitle>() : nullptr;
}

}  // namespace

void FilmTitle::Show(const std::string& text, At place) {
    Hide();
    const auto title = CurrentTitle();
    if (!title) return;
    const auto& line = place == At::Head ? title->head : title->foot;
    line->SetText(text);
    line->SetActive(true);
}

void FilmTitle::Hide() {
    const auto title = CurrentTitle();
    if (!title) return;
    for (const auto& line : {title->head, title->foot}) line->SetActive(false);
}

}  // namespace Orvale
