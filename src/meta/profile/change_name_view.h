#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "engine/core/per_run.h"
#include "engine/ui/widgets.h"
#include "ui/view.h"

namespace Orvale {

// In this popup the player chooses the name that other players see. His first name is free, and each change
// costs gold. If he has too little gold, the bank opens. This popup is invisible until the bank closes, and
// then goes on.
class ChangeNameView : public View {
    DESCRIBED(View)
public:
    static inline engine::PerRun<std::function<void()>> OnHide;  // runs once, when the popup closes

    // Checks the length and the characters of the name, and looks for bad words.
    static bool IsValidName(std::string_view name);

private:
    static constexpr int changePrice = 500;             // gold
    static constexpr int kShortest = 4, kLongest = 15;  // letters; spaces don't count for the shortest name

    void Render(UIState*) override;
    void OnFrame() override;
    void OnButtonAccept() { Choose(/*price=*/0); }
    void OnButtonChangeByGold() { Choose(changePrice); }
    void OnButtonLater();    // closes the popup without a change
    void Choose(int price);  // the player pays `price` and gets the name in the text field
    static void Close();

    engine::Ref<engine::TextField> inputName;
    engine::Ref<engine::Button> btnLater, btnAccept, btnChangeByGold;
    engine::Ref<engine::Label> txtRule;
};

}  // namespace Orvale
