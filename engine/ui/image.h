#pragma once

#include "engine/render/picture.h"
#include "engine/ui/widget.h"

namespace engine {

// Shows a picture, or a plain shape: a box with round corners, a rim and a shadow. An image can show only a
// part of itself, which makes a bar or a clock that fills up. A solid image takes touches even if it is fully
// transparent.
class Image final : public ColouredWidget {
    DESCRIBED(ColouredWidget)
public:
    const Ref<Picture>& ShownPicture() const { return picture; }
    void SetPicture(Ref<Picture> next);
    void SetPicture(std::string_view path);
    void SetNaturalSize();  // gives the box the natural size of the picture (Picture::Size)

    float Amount() const { return amount; }    // how much of the image is shown, from 0 to 1
    void SetCuts(int parts) { cuts = parts; }  // divides a bar into so many parts by thin lines
    void SetAmount(float next) { amount = Clamp01(next); }
    Tween FillTo(float amount, float seconds);

    void SetGrey(bool isGrey) { grey = isGrey; }    // also applies to everything below the object
    void SetSolid(bool solid) { isSolid = solid; }  // whether the image takes touches

    Vec2 ContentSize(float maxWidth) const override;
    void Surround(Painter& painter, const Rect& area) const override;
    void Paint(Painter& painter, const Rect& area) const override;
    bool IsSolid() const override { return isSolid; }

private:
    // Where the shown part begins. The last two show a sector that begins at the top, like a clock.
    DESCRIBED_NESTED_ENUM(FillFrom, int, Left, Right, Bottom, Top, Clockwise, Anticlockwise)

    bool IsSector() const { return fillFrom >= FillFrom::Clockwise; }
    float Sweep() const { return fillFrom == FillFrom::Clockwise ? amount * 360 : -amount * 360; }  // degrees
    Rect ShownPart() const;  // for all but sectors, as fractions of the area
    void PaintPicture(Painter& painter, const Rect& area) const;
    void PaintRing(Painter& painter, const Rect& area) const;  // for a sector without a picture
    void PaintShape(Painter& painter, const Rect& area) const;

    Ref<Picture> picture;
    bool keepShape = true;  // whether the picture keeps its proportions and is not stretched to fill the box
    float amount = 1;
    FillFrom fillFrom = FillFrom::Left;
    bool isSolid = true;

    // ---- The look of a shape. Its colour can change towards the lower edge, in one of two ways.
    engine::Colour foot{0, 0, 0, -1};  // the colour at the lower edge; none with an alpha below 0
    float shade = 0;                   // without `foot`: how much darker the lower edge is, from 0 to 1
    engine::Colour track = engine::Colour::Clear();  // behind a bar or ring, over its whole length
    int cuts = 0;                                    // the parts of a bar; 0 or 1 for no lines
    bool grey = false;                               // see SetGrey
    float corner = 0;  // the radius of the round corners; half the height or more makes a pill or a disc
    float rim = 0;     // the width of the border, or of a ring
    float shadow = 0;  // the softness of the shadow; 0 for none
    engine::Colour rimColour = engine::Colour::White();
};

}  // namespace engine
