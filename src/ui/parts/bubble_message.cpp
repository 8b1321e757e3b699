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
    CDebug::Log("Show " + std::string(m));
    if (_panel->Object().IsActiveSelf()) return;
    _panel->SetActive(true);
    _txtMessage->SetText(m);
    _panel->Box().SetOffset({0, -150});
    _panel->SetAlpha(0);
    const auto hide = [this] { _panel->SetActive(false); };
    engine::Sequence(*this)
        .Append(_panel->FadeTo(1, 0.5f))
        .AppendWait(0.15f)
        .Append(_panel->Box().SlideTo({}, 0.5f))
        .Join(_panel->FadeTo(0, 0.5f))
        .AppendWait(0.2f)
        .Play(true)
        .OnEnd(hide)
        .OnKill(hide);  // as by the load of a battle
}

}  // namespace Orvale
