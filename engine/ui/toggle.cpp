/*
 * Keeps an on/off state, shows it as a painted switch or through the mark object, and reports its
 * changes. Clicks go through SetOn, which also switches off the rest of the group; SetOnSilently
 * only stores the state and updates the mark.
 */
#include "engine/ui/toggle.h"

#include "engine/render/painter.h"
#include "engine/ui/palette.h"

namespace engine {

DESCRIBE(Toggle, isOn, mark, group, change)

namespace {
constexpr Vec2 kSwitch{84, 48};   // the size of the switch
constexpr float kSwitchGap = 18;  // between the switch and the text
}  // namespace

Toggle::Toggle() : TextWidget(Palette::Mint) {}

void Toggle::OnEnable() {
    Widget::OnEnable();
    // Brings the mark in line with the value of `isOn` without running a handler.
    SetOnSilently(isOn);
}

void Toggle::SetOnSilently(bool on) {
    isOn = on;
    if (mark) mark->SetActive(on);
}

void Toggle::SetOn(bool on) {
    if (on == isOn) return;
    // The state is stored before the others are told, so their handlers already see this toggle
    // on. Each nested SetOn(false) skips the loop, so it can't come back here.
    SetOnSilently(on);
    if (on && group)
        for (const Ref<Toggle>& other : group->GetAllBelow<Toggle>(/*withInactive=*/true))
            if (other != this && other->group == group) other->SetOn(false);
    if (on || !group) change.Run(Object(), on);
    changed.Raise(on);
}

void Toggle::OnClick(const Touch&) {
    // A tap on the chosen toggle of a group changes nothing: only the choice of another one switches it off.
    if (!isOn || !group) SetOn(!isOn);
}

Vec2 Toggle::ContentSize(float maxWidth) const {
    if (mark) return Text().empty() ? Vec2{} : TextSize(maxWidth);
    constexpr float kLeastHeight = 72;
    const float switchWidth = Text().empty() ? 0 : kSwitch.x + kSwitchGap;
    // The text wraps in what the switch leaves: of 400, it gets 400 - 84 - 18 = 298.
    const Vec2 rest = Text().empty() ? kSwitch : TextSize(maxWidth - switchWidth);
    return {rest.x + switchWidth, std::max(rest.y, kLeastHeight)};
}

void Toggle::Paint(Painter& painter, const Rect& area) const {
    if (mark) return PaintText(painter, area, Palette::Text);
    const float alpha = IsInteractable() ? 1 : 0.5f;
    const Rect track{area.x, area.Centre().y - kSwitch.y / 2, kSwitch.x, kSwitch.y};
    const float radius = kSwitch.y / 2;
    painter.Box(track, (isOn ? colour : Palette::Ink).WithAlpha(alpha), radius);
    painter.Border(track, 3, Palette::Rim.WithAlpha(0.6f * alpha), radius);
    // The knob's centre stays one radius from the track's end: at x + 24 when off, x + 60 when on.
    const float knobX = isOn ? track.Right() - radius : track.x + radius;
    painter.Disc({knobX, track.Centre().y}, radius - 7, Palette::Text.WithAlpha(alpha));
    const float switchWidth = kSwitch.x + kSwitchGap;
    PaintText(painter, {area.x + switchWidth, area.y, area.width - switchWidth, area.height},
              Palette::Text.WithAlpha(alpha));
}

}  // namespace engine
