#include "engine/ui/text_field.h"

#include <algorithm>

#include "engine/core/per_run.h"
#include "engine/core/time.h"
#include "engine/input/clipboard.h"
#include "engine/render/painter.h"
#include "engine/text/format.h"
#include "engine/text/text.h"
#include "engine/ui/palette.h"
#include "engine/ui/texts.h"

namespace engine {

DESCRIBE(TextField, hint, longest, digitsOnly, change, submit)

namespace {
PerRun<Ref<TextField>> selectedField;

std::string PastedText() {
    // A short press may begin and end between two frames. Then the key is not held, but was pressed.
    const auto isHeld = [](std::string_view key) { return Input::KeyHeld(key) || Input::KeyPressed(key); };
    const bool isPasted = Input::KeyPressed("V") && (isHeld("Left Ctrl") || isHeld("Right Ctrl"));
    return isPasted ? Clipboard::Text() : "";
}
}  // namespace

TextField::TextField() : TextWidget(Palette::Text) {
    align = Align::Left;
    overflow = Overflow::Shrink;
}

void TextField::Select() { selectedField = Ref<TextField>(this); }
bool TextField::IsSelected() const { return *selectedField == this; }

bool TextField::IsTyping() { return *selectedField && (*selectedField)->IsActive(); }

void TextField::OnFrame() {
    if (!IsSelected()) return;
    for (const Touch& touch : Input::Touches())
        if (touch.Began() && !Box().AreaOnScreen().Contains(touch.position)) selectedField = Ref<TextField>();

    std::u32string signs = ToCodePoints(text);
    for (const char32_t sign : ToCodePoints(Input::TypedText() + PastedText())) {
        // Control characters, such as the tab and 0x7F (Delete), are left out.
        const bool isWanted = digitsOnly ? sign >= U'0' && sign <= U'9' : sign >= U' ' && sign != 0x7F;
        if (isWanted && static_cast<int>(signs.size()) < longest) signs += sign;
    }
    // Backspace erases a letter. If the key is held down, it goes on erasing after a moment.
    constexpr float kRepeatDelay = 0.5f, kRepeatTime = 0.04f;  // seconds
    eraseTime = Input::KeyHeld("Backspace") ? eraseTime + Time::UnscaledDelta() : 0;
    const bool isRepeating = eraseTime > kRepeatDelay;
    if (isRepeating) eraseTime -= kRepeatTime;
    if ((isRepeating || Input::KeyPressed("Backspace")) && !signs.empty()) signs.pop_back();
    if (const std::string typed = ToUtf8(signs); typed != text) {
        SetText(typed);
        change.Run(Object(), text);
        changed.Raise(text);
    }
    if (Input::KeyPressed("Return") || Input::KeyPressed("Keypad Enter")) {
        selectedField = Ref<TextField>();
        submit.Run(Object(), text);
        submitted.Raise(text);
    }
}

Vec2 TextField::ContentSize(float) const { return {480, 84}; }

void TextField::Paint(Painter& painter, const Rect& area) const {
    const bool isSelected = IsSelected();
    painter.Box(area, Palette::Ink.WithAlpha(0.7f), 18);
    painter.Border(area, 3, isSelected ? Palette::Gold : Palette::Rim.WithAlpha(0.5f), 18);
    const Rect room{area.x + 27, area.y, area.width - 54, area.height};
    if (text.empty() && !isSelected) {
        const auto id = ParseInt(hint);
        // The baseline is a third of the letters' size below the middle, so that the text looks centred.
        painter.Text(id ? Texts::Find(*id).value_or(hint) : hint, {room.x, area.Centre().y - size * 0.36f},
                     {.size = size, .bold = false, .colour = Palette::QuietText.WithAlpha(0.7f)});
        return;
    }
    PaintText(painter, room, colour);
    const bool isCursorLit = Repeat(Time::UnscaledNow(), 1) < 0.6f;  // the cursor blinks once a second
    const float cursorX = room.x + std::min(text.empty() ? 0 : TextSize(kInfinity).x, room.width) + 4;
    if (isSelected && isCursorLit)
        painter.Box({cursorX, area.Centre().y - size * 0.6f, 4, size * 1.2f}, Palette::Gold);
}

}  // namespace engine
