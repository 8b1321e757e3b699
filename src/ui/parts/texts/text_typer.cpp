#include "ui/parts/texts/text_typer.h"

#include "engine/core/time.h"
#include "engine/ui/text_widget.h"
#include "ui/parts/texts/next_sign.h"

namespace Orvale {

DESCRIBE(TextTyper, charPerSec, StartTyper)

void TextTyper::StartTyper(std::string text, float signsPerSecond) {
    const auto label = Get<engine::Label>();
    if (!label || text.empty()) return;
    label->SetText("");
    orgString = std::move(text);
    curIndex = 0;
    charPerSec = signsPerSecond;
}

void TextTyper::OnFrame() {
    if (curIndex == orgString.size() || engine::Time::Now() <= lastTimeUpdate) return;
    lastTimeUpdate = engine::Time::Now() + 1 / charPerSec;
    curIndex = NextSign(orgString, curIndex);
    Get<engine::Label>()->SetText(orgString.substr(0, curIndex));
}

}  // namespace Orvale
