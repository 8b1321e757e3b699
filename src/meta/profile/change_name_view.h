#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "engine/core/per_run.h"
#include "engine/ui/widgets.h"
#include "ui/view.h"

namespace Orvale {

// The player chooses the name that others see. The first one is free. While the store lies open for the gold
// that he lacks, this stays out of sight, and goes on afterwards.
class ChangeNameView : public View {
    DESCRIBED(View)
public:
    static inline engine::PerRun<std::function<void()>> OnHide;  // once, when it closes

    static bool IsValidName(std::string_view name);

private:
    static constexpr int changePrice = 500, kShortest = 4, kLongest = 15;

    void Render(UIState*) override;
    void OnFrame() override;
    void OnButtonAccept() { Choose(0); }
    void OnButtonChangeByGold() { Choose(changePrice); }
    void OnButtonLater();
    void Choose(int price);
    static void Close();

    engine::Ref<engine::TextField> inputName;
    engine::Ref<engine::Button> btnLater, btnAccept, btnChangeByGold;
    engine::Ref<engine::Label> txtRule;
};

}  // namespace Orvale
