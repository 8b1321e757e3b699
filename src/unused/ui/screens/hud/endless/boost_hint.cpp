#include "unused/ui/screens/hud/endless/boost_hint.h"

#include "engine/text/text.h"

namespace Orvale {

DESCRIBE(BoostHint, Name, Hint)

void BoostHint::OnSceneStart() {
    Name->SetText(engine::ToUpper(Name->Text()));
    const std::string& hint = Hint->Text();
    std::size_t second = std::min<std::size_t>(1, hint.size());
    while (second < hint.size() && (hint[second] & 0xC0) == 0x80)
        ++second;  // the rest of a letter of several bytes
    Hint->SetText(hint.substr(0, second) + engine::ToLower(hint.substr(second)));
}

}  // namespace Orvale
