#include "ui/localized_text_component.h"

#include "core/string_util.h"
#include "engine/text/text.h"
#include "ui/resource_string_controller.h"

namespace Orvale {

DESCRIBE(LocalizedText_Component, idText, UpperCase_All, UpperCase_FirstLetter, label, worldLabel, LoadText,
         SetText)

namespace {
bool AreTextsLoaded() {
    const auto& texts = ResourceStringController::Instance();
    return texts && texts->Loaded;
}
}  // namespace

void LocalizedText_Component::OnEnable() {
    if (!std::exchange(doneGetcomponent, true)) {
        if (!label) label = Get<engine::TextWidget>();
        if (!worldLabel) worldLabel = Get<engine::WorldText>();
    }
    LoadText();
}

void LocalizedText_Component::LoadText() {
    if (AreTextsLoaded())
        SetText(idText);
    else
        StartRoutine(WaitForTexts());
}

engine::Routine<> LocalizedText_Component::WaitForTexts() {
    co_await engine::Until(AreTextsLoaded);
    SetText(idText);
}

void LocalizedText_Component::SetText(int id) {
    if (label) label->SetText(InStyle(ResourceStringController::GetLocalizedString(id, label->Text())));
    if (worldLabel)
        worldLabel->SetText(InStyle(ResourceStringController::GetLocalizedString(id, worldLabel->Text())));
}

std::string LocalizedText_Component::InStyle(const std::string& text) const {
    if (!UpperCase_FirstLetter) return UpperCase_All ? engine::ToUpper(text) : text;
    auto words = engine::Split(engine::ToLower(text), " ");
    for (std::string& word : words) word = StringUtil::FirstLetterToUpper(word);
    return engine::Join(words, " ");
}

}  // namespace Orvale
