#include "engine/ui/screen_flaws.h"

#include "engine/input/screen.h"
#include "engine/render/font.h"
#include "engine/render/painter.h"
#include "engine/text/text.h"
#include "engine/ui/palette.h"
#include "engine/ui/touch_routing.h"
#include "engine/ui/widgets.h"

namespace engine {

namespace {

constexpr float kFingertip = 66;  // the least width and height of a control, in units of the canvas

Rect WholeScreen() { return {0, 0, Screen::Size().x, Screen::Size().y}; }

// The visible part of an object's area: lists and masks above the object cut the rest off.
Rect VisiblePart(Rect area, const SceneObject& object) {
    for (const SceneObject* above = object.Parent(); above; above = above->Parent())
        if (above->Get<ScrollView>() || above->Get<Mask>())
            area = area.Common(above->Get<Box>()->AreaOnScreen());
    return area;
}

// Whether a part of `area` lies outside of `room`.
bool StandsOut(const Rect& area, const Rect& room) {
    constexpr float kTolerance = 2;  // pixels
    return !area.IsEmpty() && Distance(area.Common(room).Size(), area.Size()) > kTolerance;
}

// The area of a text on the screen, without the empty space of its lines above and below the letters.
Rect InkOf(const TextWidget& text) {
    const Rect& area = text.PaintedArea();
    constexpr float kEmptyPart = 0.27f;  // of the size of the letters, both above and below them
    const float spare = text.PaintedLetters().Styles().front().size * kEmptyPart;
    const SceneObject& object = text.Object();
    return VisiblePart(Rect::Between(object.ToWorld({area.x, area.y + spare, 0}).XY(),
                                     object.ToWorld({area.Right(), area.Top() - spare, 0}).XY()),
                       object);
}

// Whether a popup covers the object at this point. Popups may do this, so it is no flaw.
bool IsBehindPopup(const SceneObject& object, Vec2 point) {
    const Ref<Widget> front = Canvas::WidgetAt(point);
    for (const SceneObject* above = front ? &front->Object() : nullptr; above && !object.IsBelow(*above);
         above = above->Parent())
        if (above->Get<Popup>()) return true;
    return false;
}

struct FlawFinder {
    std::vector<std::string> flaws;
    // The texts that were checked so far, and their areas on the screen.
    std::vector<std::pair<Ref<TextWidget>, Rect>> texts;

    void Note(const Component& widget, const std::string& what) {
        flaws.push_back(widget.Object().Path() + ": " + what);
    }

    void CheckText(const Ref<TextWidget>& text) {
        if (text->Text().empty() || text->PaintedArea().IsEmpty()) return;
        const std::string quoted = '"' + text->Text() + '"';
        if (text->IsCutOff()) Note(*text, quoted + " does not fit");
        for (const char32_t sign : ToCodePoints(text->Text()))
            if (sign >= U' ' && !font::Has(sign))
                Note(*text, "no font has the character " + ToUtf8({&sign, 1}));
        const Rect ink = InkOf(*text);
        if (StandsOut(ink, WholeScreen())) Note(*text, quoted + " is off the screen");
        if (IsBehindPopup(text->Object(), ink.Centre())) return;
        // Texts may overlap by 2 pixels.
        for (const auto& [other, otherInk] : texts)
            if (!ink.Common(otherInk).Grown(-1).IsEmpty())
                Note(*text, quoted + " overlaps \"" + other->Text() + '"');
        texts.emplace_back(text, ink);
        if (!ink.IsEmpty()) CheckClicks(*text, ink);
    }

    // A text or picture on a button, or below the button's object, belongs to the button: a click on it has
    // to reach the button. This is checked at three heights of the part.
    void CheckClicks(const Widget& part, const Rect& seen) {
        const Ref<Widget> owner = FindListener(part, Widget::Gesture::Press);
        if (!owner || owner.As<ScrollView>()) return;  // lists listen to presses too, but are no buttons
        for (const float height : {0.1f, 0.5f, 0.9f}) {
            const Vec2 point{seen.Centre().x, Lerp(seen.y, seen.Top(), height)};
            const Ref<Widget> front = Canvas::WidgetAt(point);
            if (!WholeScreen().Contains(point) || IsBehindPopup(part.Object(), point)) continue;
            const Ref<Widget> clicked = front ? FindListener(*front, Widget::Gesture::Press) : nullptr;
            if (clicked && clicked->Object().IsBelow(owner->Object())) continue;
            return Note(part, Format("a click on it, {0:0}% up, goes to {1}, not to {2}", height * 100,
                                     front ? front->Object().Path() : "nothing", owner->Object().Path()));
        }
    }

    // A picture on a button must not take the button's clicks. A plain shape that takes touches is a panel,
    // and has to be on the screen.
    void CheckPanel(const Image& image) {
        const Rect area = VisiblePart(image.Box().AreaOnScreen(), image.Object());
        const bool isBackdrop = !StandsOut(WholeScreen(), area);  // covers the whole screen
        if (image.ShownPicture() && !area.IsEmpty())
            CheckClicks(image, {area.Centre().x, area.Centre().y, 0, 0});  // only the picture's middle
        if (!image.ShownPicture() && image.IsSolid() && !isBackdrop && StandsOut(area, WholeScreen()))
            Note(image, "is off the screen");
    }

    void CheckControl(const Widget& control) {
        constexpr float kRoundingError = 0.5f;
        const Vec2 size = control.Box().Size();
        if (std::min(size.x, size.y) < kFingertip - kRoundingError)
            Note(control,
                 Format("is smaller than a fingertip: {0:0} x {1:0}, not {2}", size.x, size.y, kFingertip));
        const Rect area = VisiblePart(control.Box().AreaOnScreen(), control.Object());
        if (area.Grown(-1).IsEmpty()) return;
        if (StandsOut(area, WholeScreen())) return Note(control, "is off the screen");
        const Ref<Widget> front = Canvas::WidgetAt(area.Centre());
        // A control as large as the screen, such as one that closes a popup, lies
        // behind other widgets on purpose.
        const bool isBackdrop = !StandsOut(WholeScreen(), area);
        const bool isCovered = front && !front->Object().IsBelow(control.Object());
        if (isCovered && !isBackdrop && !IsBehindPopup(control.Object(), area.Centre()))
            Note(control, "is covered by " + front->Object().Path());
    }

    // Only one button may be green, because this colour marks the next step.
    void CheckNextStep(const Button& button) {
        const Rect area = VisiblePart(button.Box().AreaOnScreen(), button.Object());
        const bool isGreen = button.Colour() == Palette::Mint || button.Colour() == Palette::Easy;
        if (!isGreen || area.IsEmpty() || IsBehindPopup(button.Object(), area.Centre())) return;
        if (nextStep) Note(button, "is green, as is " + nextStep->Object().Path());
        nextStep = &button;
    }
    const Button* nextStep = nullptr;  // the green button that was found last
};

}  // namespace

std::vector<std::string> FindScreenFlaws(SceneObject& screen) {
    // Texts know their areas only after they were painted.
    Painter painter;
    painter.Begin(Screen::Size());
    Canvas::PaintAll(painter);
    FlawFinder finder;
    for (const Ref<Widget>& widget : screen.GetAllBelow<Widget>()) {
        if (const auto text = widget.As<TextWidget>()) finder.CheckText(text);
        if (const auto image = widget.As<Image>()) finder.CheckPanel(*image);
        if (const auto button = widget.As<Button>()) finder.CheckNextStep(*button);
        if (widget.As<Button>() || widget.As<Toggle>() || widget.As<Slider>()) finder.CheckControl(*widget);
    }
    return finder.flaws;
}

}  // namespace engine
