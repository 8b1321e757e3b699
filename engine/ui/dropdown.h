#pragma once

#include <string>
#include <vector>

#include "engine/ui/button.h"
#include "engine/ui/list_of.h"

namespace engine {

// One of several texts. Its button shows the chosen one, and opens and closes the list of all. docs/ui.md
// tells how a screen takes one from the kit.
class Dropdown final : public Component {
    DESCRIBED(Component)
public:
    void SetOptions(std::vector<std::string> next);  // the first is chosen, silently
    const std::vector<std::string>& Options() const { return options; }
    int Chosen() const { return chosen; }
    void Choose(int index);  // tells those who listen; one that there is not is ignored
    void ChooseSilently(int index);

    Event<int> changed;

private:
    void OnEnable() override;

    Ref<Button> button;
    Ref<SceneObject> list;
    ListOf<Button> rows;
    std::vector<std::string> options;
    int chosen = 0;
};

}  // namespace engine
