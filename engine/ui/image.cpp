#include "engine/ui/image.h"

#include "engine/render/painter.h"
#include "engine/ui/palette.h"

namespace engine {

DESCRIBE(Image, picture, keepShape, amount, fillFrom, isSolid, foot, corner, rim, rimColour, shadow)

void Image::SetPicture(Ref<Picture> next) {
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
    return Tween::To(
        *this, [image] { return image->amount; }, [image](float now) { image->SetAmount(now); }, end,
        seconds);
}

Vec2 Image::ContentSize(float) const { return picture ? picture->Size() : Vec2{100, 100}; }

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

void Image::Paint(Painter& painter, const Rect& area) const {
    if (amount <= 0 || colour.a <= 0) return;
    if (!picture) return PaintShape(painter, area);
    Rect box = area;
    const Vec2 size = picture->Size();
    if (keepShape && size.x > 0 && size.y > 0 && picture->Border() == Vec4{}) {
        const Vec2 fitted = size * std::min(area.width / size.x, area.height / size.y);
        const Vec2 corner = area.Centre() - fitted / 2;
        box = {corner.x, corner.y, fitted.x, fitted.y};
    }
    if (amount >= 1)
        painter.Image(*picture, box, colour);
    else if (fillFrom >= FillFrom::Clockwise)
        painter.ImageSector(*picture, box, 0, fillFrom == FillFrom::Clockwise ? amount * 360 : -amount * 360,
                            colour);
    else
        painter.ImagePart(*picture, box, ShownPart(), colour);
}

void Image::PaintShape(Painter& painter, const Rect& area) const {
    if (fillFrom >= FillFrom::Clockwise) {  // a ring
        const float radius = std::min(area.width, area.height) / 2;
        const float sweep = fillFrom == FillFrom::Clockwise ? amount * 360 : -amount * 360;
        return painter.Arc(area.Centre(), radius, rim > 0 ? rim : radius, colour, 0, sweep);
    }
    const Rect part = ShownPart();
    const Rect box{area.x + part.x * area.width, area.y + part.y * area.height, part.width * area.width,
                   part.height * area.height};
    if (shadow > 0)
        painter.Shadow(box.Moved({0, -shadow / 4}), shadow, Palette::Ink.WithAlpha(0.5f * colour.a), corner);
    painter.Box(box, foot.a > 0 ? Fill(colour, foot.WithAlpha(foot.a * colour.a)) : Fill(colour), corner);
    if (rim > 0) painter.Border(box, rim, rimColour, corner);
}

}  // namespace engine
