#include "ui/loss_question.h"

#include "engine/scene/tree_tools.h"
#include "engine/ui/palette.h"
#include "ui/d_message_box.h"

namespace Orvale {

void AskAboutLoss(std::string_view title, std::string_view caption, std::function<void()> yesAction) {
    DMessageBox::instance()->Ask(title, caption, std::move(yesAction));
    PreferNo();
}

void PreferNo() {
    constexpr auto kRed = engine::Palette::Hard, kGreen = engine::Palette::Mint;
    const engine::SceneObject& box = DMessageBox::instance()->Object();
    for (const auto& [answer, colour] : {std::pair("Yes", kRed), {"No", kGreen}})
        engine::FindNearestBelow(box, answer)->Get<engine::Button>()->SetColour(colour);
}

}  // namespace Orvale
