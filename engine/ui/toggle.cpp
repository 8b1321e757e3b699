#include "engine/ui/toggle.h"

#include "engine/render/painter.h"
#include "engine/ui/palette.h"

namespace engine {

DESCRIBE(Toggle, isOn, mark, group, change)

namespace {
constexpr Vec2 kSwitch{84, 48};
constexpr float kSwitchGap = 18;
}  // namespace

Toggle::Toggle() : TextWidget(Palette::Mint) {}

void Toggle::OnEnable() {
    Widget::OnEnable();
    SetOnSilently(isOn);
}

void Toggle::SetOnSilently(bool on) {
    isOn = on;
    if (mark) mark->SetActive(on);
}

void Toggle::SetOn(bool on) {
    if (on == isOn) return;
    SetOnSilently(on);
    if (on && group)
        for (const Ref<Toggle>& other : group->GetAllBelow<Toggle>(true))
            if (other != this && other->group == group) other->SetOn(false);
    if (on || !group) change.Run(Object(), on);
    changed.Raise(on);
}

void Toggle::OnClick(const Touch&) {
    if (!isOn || !group) SetOn(!isOn);  // a group keeps its choice until another is made
}

Vec2 Toggle::ContentSize(float maxWidth) const {
    if (mark) return Text().empty() ? Vec2{} : TextSize(maxWidth);
    const float beside = Text().empty() ? 0 : kSwitch.x + kSwitchGap;
    const Vec2 words = Text().empty() ? kSwitch : TextSize(maxWidth - beside);
    return {words.x + beside, std::max(words.y, 72.0f)};
}

void Toggle::Paint(Painter& painter, const Rect& area) const {
    if (mark) return PaintText(painter, area, Palette::Text);
    const float share = IsInteractable() ? 1 : 0.5f;
    const Rect track{area.x, area.Centre().y - kSwitch.y / 2, kSwitch.x, kSwitch.y};
    const float radius = kSwitch.y / 2;
    painter.Box(track, (isOn ? colour : Palette::Ink).WithAlpha(share), radius);
    painter.Border(track, 3, Palette::Rim.WithAlpha(0.6f * share), radius);
    painter.Disc({isOn ? track.Right() - radius : track.x + radius, track.Centre().y}, radius - 7,
                 Palette::Text.WithAlpha(share));
    const float beside = kSwitch.x + kSwitchGap;
    PaintText(painter, {area.x + beside, area.y, area.width - beside, area.height},
              Palette::Text.WithAlpha(share));
}

}  // namespace engine
