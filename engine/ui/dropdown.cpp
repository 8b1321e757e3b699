#include "engine/ui/dropdown.h"

namespace engine {

DESCRIBE(Dropdown, button, list, rows)

void Dropdown::OnEnable() {
    list->SetActive(false);
    button->SetClick([this] { list->SetActive(!list->IsActiveSelf() && !options.empty()); });
}

void Dropdown::SetOptions(std::vector<std::string> next) {
    options = std::move(next);
    rows.Show(options, [this](Button& row, const std::string& text, int index) {
        row.SetText(text);
        row.SetClick([this, index] { Choose(index); });
    });
    chosen = 0;
    button->SetText(options.empty() ? "" : options.front());
}

void Dropdown::ChooseSilently(int index) {
    if (index < 0 || index >= std::ssize(options)) return;
    chosen = index;
    button->SetText(options[index]);
}

void Dropdown::Choose(int index) {
    list->SetActive(false);
    const int before = chosen;
    ChooseSilently(index);
    if (chosen != before) changed.Raise(chosen);
}

}  // namespace engine
