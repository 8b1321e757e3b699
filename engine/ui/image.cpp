/*
 * Draws a picture or a plain shape, in full or up to a fraction of it. Paint picks the path: a
 * sector without a picture becomes a ring and nothing more, while otherwise shadow, track, picture
 * or shape, dividing lines and rim lie on top of one another in that order. `amount` steers the
 * drawing through ShownPart for straight edges and through Sweep for sectors, and FillTo changes
 * it over time through SetAmount.
 */
#include "engine/ui/image.h"

#include "engine/render/painter.h"
#include "engine/ui/palette.h"

namespace engine {

DESCRIBE(Image, picture, keepShape, amount, fillFrom, isSolid, foot, shade, track, cuts, grey, corner, rim,
         rimColour, shadow)

void Image::SetPicture(Ref<Picture> next) {
    // Setting the picture that is shown already does not report a change of content.
    if (next == picture) return;
    picture = std::move(next);
    ContentChanged();
}
void Image::SetPicture(std::string_view path) { SetPicture(Picture::Named(path)); }
void Image::SetNaturalSize() {
    if (picture) Box().SetSize(picture->Size());
}

Tween Image::FillTo(float end, float seconds) {
    const Ref<Image> image = this;
    // The steps go through SetAmount, which clamps them, so an `end` outside 0 to 1 cannot push
    // `amount` out of its range.
    return Tween::To(
        *this, [image] { return image->amount; }, [image](float now) { image->SetAmount(now); }, end,
        seconds);
}

Vec2 Image::ContentSize(float) const { return picture ? picture->Size() : Vec2{100, 100}; }

// The fractions count from the lower left corner. With an amount of 0.25, Right gives {0.75, 0,
// 0.25, 1}, the last quarter of the width.
Rect Image::ShownPart() const {
    switch (fillFrom) {
        case FillFrom::Right:
            return {1 - amount, 0, amount, 1};
        case FillFrom::Bottom:
            return {0, 0, 1, amount};
        case FillFrom::Top:
            return {0, 1 - amount, 1, amount};
        default:
            return {0, 0, amount, 1};
    }
}

void Image::Surround(Painter& painter, const Rect&) const {
    if (grey) painter.Grey();
}

void Image::Paint(Painter& painter, const Rect& area) const {
    // Colours other than the widget's own fade together with it.
    const auto faded = [this](const engine::Colour& part) { return part.WithAlpha(part.a * Presence()); };
    // This returns before the shadow, cuts and border, and PaintRing takes `rim` as the width of
    // the ring instead.
    if (!picture && IsSector()) return PaintRing(painter, area);
    if (shadow > 0)
        painter.Shadow(area.Moved({0, -shadow / 4}), shadow, Palette::Ink.WithAlpha(0.5f * colour.a), corner);
    if (track.a > 0) painter.Box(area, faded(track), corner);
    if (amount > 0 && picture) PaintPicture(painter, area);
    if (amount > 0 && !picture) PaintShape(painter, area);
    // Starting at 1 leaves out the outer edges: 4 cuts draw 3 lines, at 1/4, 1/2 and 3/4 of the
    // width.
    for (int cut = 1; cut < cuts; ++cut) {
        const float x = area.x + area.width * static_cast<float>(cut) / static_cast<float>(cuts);
        painter.Box({x - 1.5f, area.y + 3, 3, area.height - 6}, faded(Palette::Ink.WithAlpha(0.6f)));
    }
    if (rim > 0) painter.Border(area, rim, faded(rimColour), corner);
}

void Image::PaintPicture(Painter& painter, const Rect& area) const {
    if (colour.a <= 0) return;
    // With round corners, `keepShape` means nothing: the picture fills the box, and what stands out is cut
    // off.
    if (corner > 0 && amount >= 1) return painter.ImageRounded(*picture, area, corner, colour);
    Rect box = area;
    const Vec2 size = picture->Size();
    // A picture with a border always fills the box, because only its middle is stretched.
    if (keepShape && size.x > 0 && size.y > 0 && picture->Border() == Vec4{}) {
        // The smaller of the two scales makes both sides fit. A picture of 200 by 100 in an area
        // of 100 by 100 is scaled by 0.5 to 100 by 50, and centring leaves 25 above and below.
        const Vec2 fitted = size * std::min(area.width / size.x, area.height / size.y);
        const Vec2 lowerLeft = area.Centre() - fitted / 2;
        box = {lowerLeft.x, lowerLeft.y, fitted.x, fitted.y};
    }
    if (amount >= 1)
        painter.Image(*picture, box, colour);
    else if (IsSector())
        painter.ImageSector(*picture, box, /*from=*/0, Sweep(), colour);
    else
        painter.ImagePart(*picture, box, ShownPart(), colour);
}

void Image::PaintRing(Painter& painter, const Rect& area) const {
    const float radius = std::min(area.width, area.height) / 2;
    const float width = rim > 0 ? rim : radius;  // without a width, the ring is a full disc
    if (track.a > 0) painter.Arc(area.Centre(), radius, width, track.WithAlpha(track.a * Presence()));
    painter.Arc(area.Centre(), radius, width, colour, /*from=*/0, Sweep());
}

void Image::PaintShape(Painter& painter, const Rect& area) const {
    const bool isBar = track.a > 0;
    // A bar leaves a narrow edge of its track visible.
    const Rect room = isBar ? area.Grown(-std::min(4.5f, area.height / 6)) : area, part = ShownPart();
    // Maps the fractions onto the room. From the right, an amount of 0.25 in a room at x 10 with
    // width 200 starts at 160 and is 50 wide.
    const Rect box{room.x + part.x * room.width, room.y + part.y * room.height, part.width * room.width,
                   part.height * room.height};
    // A `foot` with an alpha of 0 or more wins over `shade`. With neither set, both ends have the
    // same colour and the shape is plain.
    const engine::Colour bottom = foot.a >= 0 ? foot.WithAlpha(foot.a * Presence())
                                              : Lerp(colour, Palette::Ink, shade).WithAlpha(colour.a);
    if (colour.a > 0 || bottom.a > 0) painter.Box(box, {colour, bottom}, corner);
    // A streak of light along the upper edge of a bar.
    if (isBar && box.width > box.height * 1.5f)
        painter.Box({box.x + box.height * 0.4f, box.Top() - box.height * 0.36f, box.width - box.height * 0.8f,
                     box.height * 0.18f},
                    Colour::White().WithAlpha(0.4f * colour.a), box.height);
}

}  // namespace engine
