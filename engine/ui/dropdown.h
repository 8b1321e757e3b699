#pragma once

#include <string>
#include <vector>

#include "engine/ui/button.h"
#include "engine/ui/list_of.h"

namespace engine {

// Lets the player choose one of several texts. The button shows the chosen text, and a tap on it opens or
// closes the list of all texts. A screen gets a dropdown as a piece of the kit: see docs/ui.md.
class Dropdown final : public Component {
    DESCRIBED(Component)
public:
    void SetOptions(std::vector<std::string> next);  // also chooses the first one, without raising `changed`
    const std::vector<std::string>& Options() const { return options; }
    int Chosen() const { return chosen; }
    // Both functions ignore an index that no option has. Choose also closes the list, and raises `changed` if
    // another option was chosen before.
    void Choose(int index);
    void ChooseSilently(int index);

    Event<int> changed;  // with the index of the new choice

private:
    void OnEnable() override;

    Ref<Button> button;     // shows the chosen text
    Ref<SceneObject> list;  // is switched on while the dropdown is open
    ListOf<Button> rows;    // the texts in the list
    std::vector<std::string> options;
    int chosen = 0;
};

}  // namespace engine
