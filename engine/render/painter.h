#pragma once

#include <memory>
#include <string_view>

#include "engine/math/colour.h"
#include "engine/math/matrix.h"
#include "engine/math/rect.h"
#include "engine/render/text_layout.h"

namespace engine {

class Picture;

// A plain colour, or a gradient from top to bottom.
struct Fill {
    Colour top, bottom;
    Fill(Colour plain) : top(plain), bottom(plain) {}
    Fill(Colour top, Colour bottom) : top(top), bottom(bottom) {}
};

// The radii of a box's corners; 0 for a sharp corner.
struct Corners {
    float topLeft = 0, topRight = 0, bottomRight = 0, bottomLeft = 0;
    Corners(float radius = 0) : topLeft(radius), topRight(radius), bottomRight(radius), bottomLeft(radius) {}
    Corners(float topLeft, float topRight, float bottomRight, float bottomLeft)
        : topLeft(topLeft), topRight(topRight), bottomRight(bottomRight), bottomLeft(bottomLeft) {}
};

// Collects the boxes, pictures and texts of one frame, back to front. The UI is painted with it, and so are
// the pictures and texts that stand in the world. Places are in pixels from the lower left corner of the
// screen, with x to the right and y up, until Place changes that. Edges are soft by one pixel of the screen
// at any scale. A painter works without a window too, but then nothing is shown.
class Painter {
public:
    Painter();
    ~Painter();

    // Place, Fade, Clip, Grey and Zoom change everything that is painted afterwards. Keep saves the present
    // values, and they come back when its result is destroyed:
    //     const auto kept = painter.Keep();
    class Kept;
    [[nodiscard]] Kept Keep();
    void Place(const Matrix& place);  // moves, turns and scales, in addition to earlier calls
    void Fade(float alpha);           // multiplies the current alpha
    void Clip(const Rect& area);  // cuts the current area down; if `area` is turned, its upright bounds count
    void Grey();                  // takes the colours away, for things that are locked or used up
    // Scales around a point. Letters and icons are stretched from their present size, not drawn anew. That is
    // quick enough for an animation that changes the scale in every frame.
    void Zoom(Vec2 centre, float factor);
    bool IsVisible(const Rect& area) const;  // false if the area is faded out or clipped away
    bool ShowsAnything() const;  // false if everything is faded out, clipped away or shrunk to nothing

    void Box(const Rect& box, const Fill& fill, const Corners& corners = {});
    void Border(const Rect& box, float width, Colour colour, const Corners& corners = {});  // inside the box
    // A blurred box. `softness` is how far the edge is blurred to both sides, and `corner` the radius of the
    // box's corners.
    void Shadow(const Rect& box, float softness, Colour colour, float corner = 0);
    void Disc(Vec2 centre, float radius, const Fill& fill);
    // Part of a ring with this outer radius. The part starts at `from` and goes on clockwise for `sweep`.
    // Both are degrees; 0 is the top.
    void Arc(Vec2 centre, float radius, float width, Colour colour, float from = 0, float sweep = 360);
    void Line(Vec2 a, Vec2 b, float width, Colour colour);  // the line has round ends
    void Triangle(Vec2 a, Vec2 b, Vec2 c, Colour colour);

    // Stretches the picture to fill the box. If the picture has a border, only its middle is stretched, while
    // edges and corners keep their size.
    void Image(const Picture& picture, const Rect& box, Colour tint = Colour::White());
    // Shows only a part of the picture that fills `box`, such as the filled part of a progress bar. `part` is
    // in fractions of the box.
    void ImagePart(const Picture& picture, const Rect& box, const Rect& part, Colour tint = Colour::White());
    // Fills a box whose round corners have the radius `corner`. The picture keeps its proportions, and what
    // stands out is cut off.
    void ImageRounded(const Picture& picture, const Rect& box, float corner, Colour tint = Colour::White());
    // Shows only a sector of the picture, with angles as in Arc. Buttons show their cooldown with it.
    void ImageSector(const Picture& picture, const Rect& box, float from, float sweep,
                     Colour tint = Colour::White());

    void Text(const TextLayout& text, Vec2 topLeft);
    // Paints one line. `at` is the left end, middle or right end of its baseline, as `align` says.
    void Text(std::string_view text, Vec2 at, const TextStyle& style, TextAlign align = TextAlign::Left);

    // Record keeps what was painted between two marks, and Replay paints it again in a later frame. The
    // recording is in pixels of the screen, and Replay applies the current place and alpha to it.
    struct Recording;
    int Mark() const;
    std::shared_ptr<const Recording> Record(int from, int to) const;
    void Replay(const Recording& recording);

    // ---- For the renderer
    struct List;
    void Begin(Vec2 screen);  // begins a frame, and removes what was painted in the last one
    void BeginInWorld();      // the same for a painter whose pictures and texts stand in the world
    void SetDetail(float pixelsPerMetre);  // how large a metre of the next things is on the screen
    List& Drawn() { return *list; }        // what this frame shows so far; see paint_list.h

private:
    std::unique_ptr<List> list;
};

// Gives the painter back the values that it had when Keep was called.
class [[nodiscard]] Painter::Kept {
public:
    explicit Kept(Painter& painter);
    ~Kept();
    Kept(const Kept&) = delete;
    Kept& operator=(const Kept&) = delete;

private:
    Painter& painter;
    Matrix place;
    Rect clip;
    float alpha, pixelsPerUnit;
    bool isGrey;
};

}  // namespace engine
