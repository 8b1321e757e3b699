#pragma once

#include <memory>
#include <string_view>

#include "engine/math/colour.h"
#include "engine/math/matrix.h"
#include "engine/math/rect.h"
#include "engine/render/text_layout.h"

namespace engine {

class Picture;

// One colour, or one at the top that turns into another at the bottom.
struct Fill {
    Colour top, bottom;
    Fill(Colour all) : top(all), bottom(all) {}
    Fill(Colour top, Colour bottom) : top(top), bottom(bottom) {}
};

struct Corners {
    float topLeft = 0, topRight = 0, bottomRight = 0, bottomLeft = 0;
    Corners(float all = 0) : topLeft(all), topRight(all), bottomRight(all), bottomLeft(all) {}
    Corners(float topLeft, float topRight, float bottomRight, float bottomLeft)
        : topLeft(topLeft), topRight(topRight), bottomRight(bottomRight), bottomLeft(bottomLeft) {}
};

// Collects the flat things of one frame, back to front: the UI, and text over the picture. x runs right and
// y up from the lower left corner of the screen, in pixels until Place says otherwise. Works without a
// window: then nothing is shown. Edges are soft by one pixel of the screen, whatever the scale.
class Painter {
public:
    Painter();
    ~Painter();

    // Place, Fade, Clip, Grey and Zoom hold until the value returned by Keep goes.
    //     const auto kept = painter.Keep();
    class Kept;
    [[nodiscard]] Kept Keep();
    void Place(const Matrix& place);  // below the current place
    void Fade(float alpha);           // times the current alpha
    void Clip(const Rect& area);      // within the current area; turned places clip by their bounds
    void Grey();                      // without colours: what is locked or used up
    // Larger or smaller around a point, with the letters and icons of the present size: cheap enough for
    // every frame of a motion.
    void Zoom(Vec2 centre, float factor);
    bool IsVisible(const Rect& area) const;
    bool ShowsAnything() const;  // or all is faded out, clipped away or shrunk to nothing

    void Box(const Rect& box, const Fill& fill, const Corners& corners = {});
    void Border(const Rect& box, float width, Colour colour, const Corners& corners = {});  // inside the box
    void Shadow(const Rect& box, float softness, Colour colour, float corner = 0);  // darkness around a box
    void Disc(Vec2 centre, float radius, const Fill& fill);
    // Part of a ring: starts at `from` and goes clockwise, both in degrees; 0 is the top.
    void Arc(Vec2 centre, float radius, float width, Colour colour, float from = 0, float sweep = 360);
    void Line(Vec2 a, Vec2 b, float width, Colour colour);  // with round ends
    void Triangle(Vec2 a, Vec2 b, Vec2 c, Colour colour);

    // Fills the box; a picture with a border keeps its edges and corners and stretches only its middle.
    void Image(const Picture& picture, const Rect& box, Colour tint = Colour::White());
    // Only what lies in `part` of the box, a rectangle in fractions of it: a bar that fills up.
    void ImagePart(const Picture& picture, const Rect& box, const Rect& part, Colour tint = Colour::White());
    // Fills a box with round corners; what the picture is too wide or too high for it is cut off.
    void ImageRounded(const Picture& picture, const Rect& box, float corner, Colour tint = Colour::White());
    // Only the sector that a clock's hand passes: a button that cools down.
    void ImageSector(const Picture& picture, const Rect& box, float from, float sweep,
                     Colour tint = Colour::White());

    void Text(const TextLayout& text, Vec2 topLeft);
    // One line; `at` is on its baseline, at its left end, middle or right end.
    void Text(std::string_view text, Vec2 at, const TextStyle& style, TextAlign align = TextAlign::Left);

    // What was painted since a mark can be kept, and painted again in a later frame: in pixels of the screen,
    // under the present place and alpha.
    struct Recording;
    int Mark() const;
    std::shared_ptr<const Recording> Record(int from, int to) const;
    void Replay(const Recording& recording);

    // For the renderer.
    struct List;
    void Begin(Vec2 screen);               // forgets everything drawn so far
    void BeginInWorld();                   // the same, for flat things that stand among solids
    void SetDetail(float pixelsPerMetre);  // how large those are on the screen, from here on
    List& Drawn() { return *list; }

private:
    std::unique_ptr<List> list;
};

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
