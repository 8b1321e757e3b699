#include "ui/parts/bubble_message.h"

#include "engine/core/per_run.h"
#include "engine/scene/template.h"
#include "game/helpers/c_debug.h"

namespace Orvale {

DESCRIBE(BubbleMessage, _panel, _txtMessage)

namespace {
engine::PerRun<engine::Ref<BubbleMessage>> lastBubble;
}

engine::Ref<BubbleMessage> BubbleMessage::Instance() {
    if (!*lastBubble) engine::Template::Named("UI/BubbleMessage")->Clone()->Persist();
    return *lastBubble;
}

void BubbleMessage::OnCreate() {
    lastBubble = engine::Ref(this);
    _panel->SetActive(false);
}

void BubbleMessage::Show(std::string_view m) {
    constexpr float kStart = -150;  // where the notice begins, below its usual place on the canvas
    constexpr float kFadeSeconds = 0.5f;
    CDebug::Log("Show " + std::string(m));
    if (_panel->Object().IsActiveSelf()) return;
    _panel->SetActive(true);
    _txtMessage->SetText(m);
    _panel->Box().SetOffset({0, kStart});
    _panel->SetAlpha(0);
    const auto hide = [this] { _panel->SetActive(false); };
    engine::Sequence(*this)
        .Append(_panel->FadeTo(1, kFadeSeconds))
        .AppendWait(0.15f)
        .Append(_panel->Box().SlideTo({}, kFadeSeconds))
        .Join(_panel->FadeTo(0, kFadeSeconds))
        .AppendWait(0.2f)
        .Play(/*unscaled=*/true)
        .OnEnd(hide)
        .OnKill(hide);  // the load of a battle stops all animations
}

}  // namespace Orvale
