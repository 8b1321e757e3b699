#pragma once

#include "engine/render/picture.h"
#include "engine/ui/widget.h"

namespace engine {

// A picture, or a plain shape: a box with round corners, a rim and a shadow. It can show a part of itself, as
// a bar or a clock that fills up. Touches end at it, seen or not, unless it is not solid.
class Image final : public ColouredWidget {
    DESCRIBED(ColouredWidget)
public:
    const Ref<Picture>& ShownPicture() const { return picture; }
    void SetPicture(Ref<Picture> next);
    void SetPicture(std::string_view path);
    void SetNaturalSize();  // the box becomes as large as the picture is

    float Amount() const { return amount; }
    void SetCuts(int parts) { cuts = parts; }
    void SetAmount(float next) { amount = Clamp01(next); }  // how much of it is shown
    Tween FillTo(float amount, float seconds);

    void SetGrey(bool isGrey) { grey = isGrey; }  // with all below it
    void SetSolid(bool solid) { isSolid = solid; }

    Vec2 ContentSize(float maxWidth) const override;
    void Surround(Painter& painter, const Rect& area) const override;
    void Paint(Painter& painter, const Rect& area) const override;
    bool IsSolid() const override { return isSolid; }

private:
    DESCRIBED_NESTED_ENUM(FillFrom, int, Left, Right, Bottom, Top, Clockwise, Anticlockwise)

    Rect ShownPart() const;
    void PaintPicture(Painter& painter, const Rect& area) const;
    void PaintRing(Painter& painter, const Rect& area) const;
    void PaintShape(Painter& painter, const Rect& area) const;

    Ref<Picture> picture;
    bool keepShape = true;  // the picture is as large as fits, and not stretched
    float amount = 1;
    FillFrom fillFrom = FillFrom::Left;
    bool isSolid = true;

    // Of a shape; it turns into the second colour towards its foot.
    engine::Colour foot{0, 0, 0, -1};                // none
    float shade = 0;                                 // or it becomes so much darker, whatever its colour is
    engine::Colour track = engine::Colour::Clear();  // behind a bar or ring, over its whole length
    int cuts = 0;                                    // parts of a bar
    bool grey = false;
    float corner = 0;  // half the height or more makes a pill or a disc
    float rim = 0, shadow = 0;
    engine::Colour rimColour = engine::Colour::White();
};

}  // namespace engine
