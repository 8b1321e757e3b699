#include "engine/render/painter.h"

#include <algorithm>
#include <array>

#include "engine/render/paint_list.h"
#include "engine/render/picture.h"
#include "engine/render/render_texture.h"

// Everything becomes quads that use one texture, the atlas, so that one or two draw calls show a whole
// screen. Rounded and soft boxes consist of a corner from the atlas, which is mirrored for the other three
// corners and stretched for the edges.
namespace engine {
namespace {

using List = Painter::List;
using Patch = PaintAtlas::Patch;

// The colour as the list needs it: with the current alpha, premultiplied, and grey after Painter::Grey.
std::uint32_t Pack(Colour colour, const List& list) {
    if (list.isGrey) {
        constexpr float kDarker = 0.8f;
        const float grey = (colour.r * 0.3f + colour.g * 0.59f + colour.b * 0.11f) * kDarker;
        colour = {grey, grey, grey, colour.a};
    }
    const float a = Clamp01(colour.a * list.alpha);
    return Colour{colour.r * a, colour.g * a, colour.b * a, a}.ToBytes();
}

// A packed colour times `share` / 256. To be quick, this multiplies two of the four bytes at a time.
std::uint32_t FadedColour(std::uint32_t colour, std::uint32_t share) {
    constexpr std::uint32_t kEvenBytes = 0x00FF00FF;
    return ((colour & kEvenBytes) * share >> 8 & kEvenBytes) |
           ((colour >> 8 & kEvenBytes) * share & ~kEvenBytes);
}

// Pixels of the screen in one unit of the current place (List::place).
float PixelsPerUnit(const List& list) {
    const Vec3 right = list.place.Direction(Vec3::Right()), up = list.place.Direction(Vec3::Up());
    return std::sqrt(Cross(right, up).Length()) * list.pixelsPerUnit;
}

// Whether things are painted along the rows and columns of the screen, neither turned nor zoomed. There they
// are sharp if they begin at whole pixels.
bool IsUpright(const List& list) {
    // m[1] and m[4] are not 0 if x and y are turned. m[0] and m[5] are their scales, below 0 if mirrored.
    const float* m = list.place.m;
    return !list.isInWorld && list.pixelsPerUnit == 1 && std::abs(m[1]) + std::abs(m[4]) < 1e-5f &&
           m[0] > 0 && m[5] > 0;
}

// The upright rectangle on the screen that contains `area`, which may be turned.
Rect Bounds(const Matrix& place, const Rect& area) {
    Vec2 low{kInfinity, kInfinity}, high = -low;
    for (const Vec2 corner : {Vec2{area.x, area.y}, Vec2{area.Right(), area.y}, Vec2{area.x, area.Top()},
                              Vec2{area.Right(), area.Top()}}) {
        const Vec2 p = place.Point(Vec3(corner)).XY();
        low = {std::min(low.x, p.x), std::min(low.y, p.y)};
        high = {std::max(high.x, p.x), std::max(high.y, p.y)};
    }
    return Rect::Between(low, high);
}

// A corner of a quad, as the functions below describe it. AddQuad turns it into a List::Corner.
struct Point {
    Vec2 at;  // in units of the current place
    Vec2 texel;
    std::uint32_t colour;
};

// The next quads go on with the last batch if it has the same texture and clip area. Else a new one begins.
void OpenBatch(List& list, const RenderTexture* texture) {
    const int next = static_cast<int>(list.corners.size() / 4);
    if (!list.batches.empty()) {
        const List::Batch& last = list.batches.back();
        const bool sameClip =
            last.clip.Corner() == list.clip.Corner() && last.clip.Size() == list.clip.Size();
        if (last.texture == texture && sameClip) return;
    }
    list.batches.push_back({texture, list.clip, next, next});
}

void AddQuad(List& list, const std::array<Point, 4>& points, const RenderTexture* texture = nullptr) {
    OpenBatch(list, texture);
    for (const Point& point : points) {
        const Vec3 at = list.place.Point(Vec3(point.at));
        list.corners.push_back({at, point.texel.x, point.texel.y, point.colour});
    }
    ++list.batches.back().endQuad;
}

// `area` is in units of the current place. The colours `top` and `bottom` are packed.
void AddRect(List& list, const Rect& area, const Patch& texels, std::uint32_t top, std::uint32_t bottom,
             const RenderTexture* texture = nullptr) {
    const float right = texels.x + texels.width, low = texels.y + texels.height;
    AddQuad(list,
            {{{{area.x, area.Top()}, {texels.x, texels.y}, top},
              {{area.Right(), area.Top()}, {right, texels.y}, top},
              {{area.Right(), area.y}, {right, low}, bottom},
              {{area.x, area.y}, {texels.x, low}, bottom}}},
            texture);
}

// The `part` of a patch or a box, in fractions of its size with y up.
Patch PartOf(const Patch& patch, const Rect& part) {
    return {patch.x + patch.width * part.x, patch.y + patch.height * (1 - part.Top()),
            patch.width * part.width, patch.height * part.height};
}

constexpr Rect kWhole{0, 0, 1, 1};  // the `part` that is the whole picture or box

Rect PartOf(const Rect& box, const Rect& part) {
    return {box.x + box.width * part.x, box.y + box.height * part.y, box.width * part.width,
            box.height * part.height};
}

// A box with four rounded corners, in units of the current place.
struct RoundedBox {
    Rect box;
    Corners corners;
    float width = 0;     // the border's width; 0 fills the box
    float softness = 0;  // in pixels
};

// The box is painted in four quarters. Each consists of a corner, half of the two edges beside it, and a part
// of the middle.
void AddRounded(List& list, const RoundedBox& shape, const Fill& fill) {
    const Rect& box = shape.box;
    const float unit = PixelsPerUnit(list);  // how many pixels one unit has
    if (box.IsEmpty() || unit <= 0) return;
    const auto colourAt = [&](float y) {
        return Pack(Lerp(fill.bottom, fill.top, (y - box.y) / box.height), list);
    };
    const float largestRadius = std::min(box.width, box.height) / 2;
    const float pad = std::ceil(std::max(shape.softness, 0.5f)) / unit;  // how far soft edges reach outside
    const Vec2 centre = box.Centre();
    const float radii[] = {shape.corners.topLeft, shape.corners.topRight, shape.corners.bottomRight,
                           shape.corners.bottomLeft};
    for (int i = 0; i < 4; ++i) {
        const bool isRight = i == 1 || i == 2, isTop = i < 2;
        const float sideX = isRight ? 1 : -1, sideY = isTop ? 1 : -1;
        const Patch& corner =
            list.atlas.GetCorner({.radius = std::clamp(radii[i], 0.0f, largestRadius) * unit,
                                  .width = shape.width * unit,
                                  .softness = shape.softness});
        if (corner.width == 0) continue;  // the atlas has no room for it
        // x and y are distances from the centre of the box, u and v the texels that belong to them. The
        // corner reaches from `cornerX` and `cornerY` to the outer end of the soft edge.
        const float halfX = box.width / 2, halfY = box.height / 2;
        const float inside = (corner.width - 0.5f) / unit - pad;  // how far the patch reaches into the box
        const float cornerX = std::max(0.0f, halfX - inside), cornerY = std::max(0.0f, halfY - inside);
        const float endU = corner.x + corner.width, topV = corner.y;
        const auto u = [&](float x) { return endU - (halfX + pad - x) * unit; };
        const auto v = [&](float y) { return topV + (halfY + pad - y) * unit; };
        // The column and the row of the patch that are stretched along the edges.
        const float flatU = corner.x + 0.5f, flatV = corner.y + corner.height - 0.5f;
        // In a corner, the texture runs on along x and y. Along an edge it is stretched, so that one column
        // or row of the patch fills the whole length.
        enum class Along { Runs, Stretched };
        const auto add = [&](float left, float right, float low, float high, Along alongX, Along alongY) {
            const auto point = [&](float x, float y, float texelX, float texelY) -> Point {
                const float atY = centre.y + sideY * y;
                return {{centre.x + sideX * x, atY}, {texelX, texelY}, colourAt(atY)};
            };
            const bool runsX = alongX == Along::Runs, runsY = alongY == Along::Runs;
            const float uLeft = runsX ? u(left) : flatU, uRight = runsX ? u(right) : flatU;
            const float vLow = runsY ? v(low) : flatV, vHigh = runsY ? v(high) : flatV;
            AddQuad(list, {point(left, low, uLeft, vLow), point(right, low, uRight, vLow),
                           point(right, high, uRight, vHigh), point(left, high, uLeft, vHigh)});
        };
        const bool hasEdgeX = cornerX > 0, hasEdgeY = cornerY > 0, isFilled = shape.width == 0;
        add(cornerX, halfX + pad, cornerY, halfY + pad, Along::Runs, Along::Runs);
        if (hasEdgeX) add(0, cornerX, cornerY, halfY + pad, Along::Stretched, Along::Runs);
        if (hasEdgeY) add(cornerX, halfX + pad, 0, cornerY, Along::Runs, Along::Stretched);
        if (hasEdgeX && hasEdgeY && isFilled) add(0, cornerX, 0, cornerY, Along::Stretched, Along::Stretched);
    }
}

}  // namespace

Painter::Painter() : list(std::make_unique<List>()) {}
Painter::~Painter() = default;

void Painter::Begin(Vec2 screen) {
    list->atlas.BeginFrame(screen);
    list->corners.clear();
    list->batches.clear();
    list->place = {};
    list->clip = {0, 0, screen.x, screen.y};
    list->alpha = 1;
    list->pixelsPerUnit = 1;
    list->isInWorld = false;
}

void Painter::BeginInWorld() {
    Begin(/*screen=*/{});
    list->isInWorld = true;
}

void Painter::SetDetail(float pixelsPerMetre) { list->pixelsPerUnit = pixelsPerMetre; }

Painter::Kept::Kept(Painter& painter)
    : painter(painter),
      place(painter.list->place),
      clip(painter.list->clip),
      alpha(painter.list->alpha),
      pixelsPerUnit(painter.list->pixelsPerUnit),
      isGrey(painter.list->isGrey) {}

Painter::Kept::~Kept() {
    painter.list->place = place;
    painter.list->clip = clip;
    painter.list->alpha = alpha;
    painter.list->pixelsPerUnit = pixelsPerUnit;
    painter.list->isGrey = isGrey;
}

Painter::Kept Painter::Keep() { return Kept(*this); }

void Painter::Place(const Matrix& place) { list->place = list->place * place; }
void Painter::Fade(float alpha) { list->alpha *= Clamp01(alpha); }
void Painter::Clip(const Rect& area) { list->clip = list->clip.Common(Bounds(list->place, area)); }

void Painter::Grey() { list->isGrey = true; }

void Painter::Zoom(Vec2 centre, float factor) {
    if (factor == 1) return;
    factor = std::max(factor, 0.01f);
    Place(Matrix::Place(Vec3(centre * (1 - factor)), /*rotation=*/{}, Vec3::One() * factor));
    list->pixelsPerUnit /= factor;  // so that letters and icons are drawn into the atlas at their old size
}

bool Painter::IsVisible(const Rect& area) const {
    return list->alpha > 0 && (list->isInWorld || !list->clip.Common(Bounds(list->place, area)).IsEmpty());
}

bool Painter::ShowsAnything() const {
    constexpr float kFar = 1e6f;
    return IsVisible({-kFar, -kFar, 2 * kFar, 2 * kFar});
}

struct Painter::Recording {
    struct Part {  // quads with the same texture and clip area
        Ref<const RenderTexture> texture;
        Rect clip;
        std::vector<List::Corner> corners;
    };
    std::vector<Part> parts;
};

int Painter::Mark() const { return static_cast<int>(list->corners.size() / 4); }

std::shared_ptr<const Painter::Recording> Painter::Record(int from, int to) const {
    const auto recording = std::make_shared<Recording>();
    for (const List::Batch& batch : list->batches) {
        const int first = std::max(batch.firstQuad, from), end = std::min(batch.endQuad, to);
        if (first >= end) continue;
        recording->parts.push_back({batch.texture,
                                    batch.clip,
                                    {list->corners.begin() + 4 * first, list->corners.begin() + 4 * end}});
    }
    return recording;
}

void Painter::Replay(const Recording& recording) {
    const auto share = ToInt<std::uint32_t>(list->alpha * 256);
    for (const Recording::Part& part : recording.parts) {
        const auto kept = Keep();
        Clip(part.clip);
        OpenBatch(*list, part.texture.Get());
        for (List::Corner corner : part.corners) {
            corner.place = list->place.Point(corner.place);
            corner.colour = FadedColour(corner.colour, share);
            list->corners.push_back(corner);
        }
        list->batches.back().endQuad = Mark();
    }
}

void Painter::Box(const Rect& box, const Fill& fill, const Corners& corners) {
    if (IsVisible(box)) AddRounded(*list, {box, corners}, fill);
}

void Painter::Border(const Rect& box, float width, Colour colour, const Corners& corners) {
    if (IsVisible(box)) AddRounded(*list, {box, corners, width}, colour);
}

void Painter::Shadow(const Rect& box, float softness, Colour colour, float corner) {
    const float pixels = softness * PixelsPerUnit(*list);
    if (!IsVisible(box.Grown(softness))) return;
    // The softer the edge, the rounder the corners.
    AddRounded(*list, {.box = box, .corners = corner + softness / 2, .softness = pixels}, colour);
}

void Painter::Disc(Vec2 centre, float radius, const Fill& fill) {
    Box({centre.x - radius, centre.y - radius, 2 * radius, 2 * radius}, fill, radius);
}

void Painter::Line(Vec2 a, Vec2 b, float width, Colour colour) {
    // An upright box is painted from `a` to the right, and turned towards `b`.
    const Vec2 along = (b - a).Normalized();
    const auto kept = Keep();
    Matrix turned;
    turned.m[0] = along.x;
    turned.m[1] = along.y;
    turned.m[4] = -along.y;
    turned.m[5] = along.x;
    turned.m[12] = a.x;
    turned.m[13] = a.y;
    if (!(along == Vec2{})) Place(turned);
    const float length = Distance(a, b);
    Box({-width / 2, -width / 2, length + width, width}, colour, width / 2);
}

void Painter::Triangle(Vec2 a, Vec2 b, Vec2 c, Colour colour) {
    const std::uint32_t inside = Pack(colour, *list), outside = 0;  // 0 is transparent
    const Vec2 middle = (a + b + c) / 3, texel = list->atlas.White();
    const float soft = 1 / PixelsPerUnit(*list);
    const std::array corners{a, b, c};
    // The soft edge reaches from half a pixel inside the triangle's corners to half a pixel outside.
    std::array<Vec2, 3> in, out;
    for (int i = 0; i < 3; ++i) {
        const Vec2 outward = (corners[i] - middle).Normalized() * soft;
        in[i] = corners[i] - outward / 2;
        out[i] = corners[i] + outward / 2;
    }
    // A quad whose last two corners are the same is a triangle.
    AddQuad(
        *list,
        {{{in[0], texel, inside}, {in[1], texel, inside}, {in[2], texel, inside}, {in[2], texel, inside}}});
    for (int i = 0; i < 3; ++i) {
        const int j = (i + 1) % 3;
        AddQuad(*list, {{{in[i], texel, inside},
                         {out[i], texel, outside},
                         {out[j], texel, outside},
                         {in[j], texel, inside}}});
    }
}

void Painter::Arc(Vec2 centre, float radius, float width, Colour colour, float from, float sweep) {
    if (sweep == 0 || !IsVisible({centre.x - radius, centre.y - radius, 2 * radius, 2 * radius})) return;
    const float unit = PixelsPerUnit(*list), soft = 0.5f / unit;
    const Vec2 white = list->atlas.White();
    const std::uint32_t inside = Pack(colour, *list);
    // Three rings: the soft inner edge, the full width, and the soft outer edge.
    const float radii[] = {radius - width - soft, radius - width + soft, radius - soft, radius + soft};
    const std::uint32_t colours[] = {0, inside, inside, 0};
    // Large arcs need more steps to look round.
    const int steps = std::max(3, ToInt(std::abs(sweep) / 360 * (12 + 4 * std::sqrt(radius * unit))));
    // The direction from the centre to this step, like the hand of a clock.
    const auto hand = [&](int step) {
        const float angle =
            (from + sweep * static_cast<float>(step) / static_cast<float>(steps)) / kDegreesPerRadian;
        return Vec2{std::sin(angle), std::cos(angle)};
    };
    for (int step = 0; step < steps; ++step) {
        const Vec2 a = hand(step), b = hand(step + 1);
        const auto point = [&](Vec2 along, int ring) -> Point {
            return {centre + along * std::max(0.0f, radii[ring]), white, colours[ring]};
        };
        for (int ring = 0; ring < 3; ++ring)
            AddQuad(*list, {point(a, ring), point(a, ring + 1), point(b, ring + 1), point(b, ring)});
    }
}

namespace {

// The texture that holds a picture, and the picture's place there.
struct Source {
    const RenderTexture* texture;  // null for the atlas
    Patch patch;
};

// Draws the picture into the atlas if it isn't there yet. `size` is its size in units of the current place.
// In the UI, lengths of up to 64 pixels are exact. Longer ones, and all in the world, are rounded, so that a
// picture that grows or comes nearer isn't drawn anew all the time.
Source SourceOf(List& list, const Picture& picture, Vec2 size) {
    if (const auto* texture = dynamic_cast<const RenderTexture*>(&picture)) {
        const Vec2 whole = texture->Size();
        return {texture, {0, 0, whole.x, whole.y}};
    }
    constexpr float kLongest = 512;  // pixels; a larger picture is drawn smaller, in the same shape
    const float unit = std::min(PixelsPerUnit(list), kLongest / std::max({size.x, size.y, 1e-3f}));
    const auto pixels = [&](float length) {
        const int exact = std::max(ToInt(std::round(length * unit)), 1);
        if (list.isInWorld) return (exact + 31) / 32 * 32;
        return exact <= 64 ? exact : exact / 8 * 8;
    };
    return {nullptr, list.atlas.GetIcon(picture, pixels(size.x), pixels(size.y), list.isGrey)};
}

// Moves the edges of upright pictures to whole pixels, where they are sharp.
Rect Snapped(const List& list, const Rect& box) {
    if (!IsUpright(list)) return box;
    const Matrix& place = list.place;
    const auto snap = [](float at, float scale, float shift) {
        return (std::round(at * scale + shift) - shift) / scale;
    };
    const float x = snap(box.x, place.m[0], place.m[12]), y = snap(box.y, place.m[5], place.m[13]);
    return {x, y, std::round(box.width * place.m[0]) / place.m[0],
            std::round(box.height * place.m[5]) / place.m[5]};
}

}  // namespace

void Painter::Image(const Picture& picture, const Rect& box, Colour tint) {
    const Vec4 border = picture.Border();
    if (border == Vec4{}) return ImagePart(picture, box, kWhole, tint);
    if (box.IsEmpty() || !IsVisible(box)) return;

    // Three by three parts: corners, edges and the middle. `to` are their bounds in the box, and `from` those
    // in the picture. If the box is too small for the border, the border shrinks.
    const Vec2 size = picture.Size();
    const Source source = SourceOf(*list, picture, size);
    const std::uint32_t colour = Pack(tint, *list);
    const float shrinkX = std::min(1.0f, box.width / std::max(1e-3f, border.x + border.z));
    const float shrinkY = std::min(1.0f, box.height / std::max(1e-3f, border.y + border.w));
    const float toX[] = {0, border.x * shrinkX, box.width - border.z * shrinkX, box.width};
    const float toY[] = {0, border.y * shrinkY, box.height - border.w * shrinkY, box.height};
    const float fromX[] = {0, border.x / size.x, 1 - border.z / size.x, 1};
    const float fromY[] = {0, border.y / size.y, 1 - border.w / size.y, 1};
    for (int y = 0; y < 3; ++y) {
        for (int x = 0; x < 3; ++x) {
            const Rect area = Rect::Between({toX[x], toY[y]}, {toX[x + 1], toY[y + 1]});
            const Rect part = Rect::Between({fromX[x], fromY[y]}, {fromX[x + 1], fromY[y + 1]});
            if (!area.IsEmpty())
                AddRect(*list, area.Moved(box.Corner()), PartOf(source.patch, part), colour, colour,
                        source.texture);
        }
    }
}

void Painter::ImagePart(const Picture& picture, const Rect& box, const Rect& part, Colour tint) {
    if (box.IsEmpty() || part.IsEmpty() || !IsVisible(box)) return;
    const Source source = SourceOf(*list, picture, box.Size());
    const std::uint32_t colour = Pack(tint, *list);
    AddRect(*list, PartOf(Snapped(*list, box), part), PartOf(source.patch, part), colour, colour,
            source.texture);
}

void Painter::ImageRounded(const Picture& picture, const Rect& box, float corner, Colour tint) {
    if (box.IsEmpty() || !IsVisible(box)) return;
    const Vec2 natural = picture.Size();
    // The size at which the picture covers the whole box. In one direction it may be larger than the box.
    const Vec2 whole = natural * std::max(box.width / natural.x, box.height / natural.y);
    const Source source = SourceOf(*list, picture, whole);
    const std::uint32_t colour = Pack(tint, *list);
    const auto point = [&](Vec2 at, std::uint32_t shown) -> Point {
        const Patch& patch = source.patch;
        return {box.Centre() + at,
                {patch.x + patch.width * (0.5f + at.x / whole.x),
                 patch.y + patch.height * (0.5f - at.y / whole.y)},
                shown};
    };
    // Triangles from the middle to the edge, with a seam of one pixel in which the picture fades to the
    // transparent colour 0. Each round corner has kSteps steps, and one more step leads along the straight
    // edge to the next corner.
    constexpr int kSteps = 8;
    const float soft = 1 / PixelsPerUnit(*list);
    const float radius = std::clamp(corner, 0.0f, std::min(box.width, box.height) / 2);
    // The quarters go clockwise from the upper right corner. `reach` is the distance from the corner's
    // centre.
    const auto onEdge = [&](int step, float reach) {
        const int quarter = step / (kSteps + 1) % 4;
        const float angle =
            (static_cast<float>(quarter) + static_cast<float>(step % (kSteps + 1)) / kSteps) * kPi / 2;
        const Vec2 side{quarter < 2 ? 1.0f : -1.0f, quarter == 0 || quarter == 3 ? 1.0f : -1.0f};
        return side * (box.Size() / 2 - Vec2{radius, radius}) +
               Vec2{std::sin(angle), std::cos(angle)} * reach;
    };
    for (int step = 0; step < 4 * (kSteps + 1); ++step) {
        const Point a = point(onEdge(step, radius - soft), colour),
                    b = point(onEdge(step + 1, radius - soft), colour);
        AddQuad(*list, {point({}, colour), a, b, b}, source.texture);
        AddQuad(*list, {a, point(onEdge(step, radius), 0), point(onEdge(step + 1, radius), 0), b},
                source.texture);
    }
}

void Painter::ImageSector(const Picture& picture, const Rect& box, float from, float sweep, Colour tint) {
    if (box.IsEmpty() || sweep == 0 || !IsVisible(box)) return;
    if (std::abs(sweep) >= 360) return ImagePart(picture, box, kWhole, tint);
    const Source source = SourceOf(*list, picture, box.Size());
    const std::uint32_t colour = Pack(tint, *list);
    const Vec2 half = box.Size() / 2;
    // The point on the edge of the box that lies in this direction from the middle.
    const auto onEdge = [&](float degrees) -> Point {
        const Vec2 hand{std::sin(degrees / kDegreesPerRadian), std::cos(degrees / kDegreesPerRadian)};
        const Vec2 at = hand * std::min(half.x / std::max(std::abs(hand.x), 1e-6f),
                                        half.y / std::max(std::abs(hand.y), 1e-6f));
        const Patch& patch = source.patch;
        return {box.Centre() + at,
                {patch.x + patch.width * (0.5f + at.x / box.width),
                 patch.y + patch.height * (0.5f - at.y / box.height)},
                colour};
    };
    // A sector that goes anticlockwise is the same as a clockwise one that begins at its end.
    if (sweep < 0) {
        from += sweep;
        sweep = -sweep;
    }
    from = Repeat(from, 360);
    const Point middle{box.Centre(),
                       {source.patch.x + source.patch.width / 2, source.patch.y + source.patch.height / 2},
                       colour};
    // The edge between two corners of the box is straight. So each triangle goes on up to the next corner, or
    // to the end of the sector. The corners are listed for two rounds, because the sector can go on beyond
    // 360 degrees.
    const float corner = std::atan2(half.x, half.y) * kDegreesPerRadian;  // the angle of the upper right one
    const float ends[] = {corner,       180 - corner, 180 + corner, 360 - corner, 360 + corner,
                          540 - corner, 540 + corner, 720 - corner, from + sweep};
    float at = from;
    for (float next : ends) {
        next = std::min(next, from + sweep);
        if (next <= at) continue;
        AddQuad(*list, {middle, onEdge(at), onEdge(next), onEdge(next)}, source.texture);
        at = next;
    }
}

namespace {

// The size at which a letter is drawn into the atlas, in pixels. Texts in the world change their size
// whenever the camera moves. They use the next larger of a few sizes, so that their letters aren't drawn in
// every frame.
float LetterSize(const List& list, float pixels) {
    constexpr float kSmallestInWorld = 12, kLargest = 220;
    if (!list.isInWorld || pixels < 1) return std::min(pixels, kLargest);
    float size = kSmallestInWorld;
    while (size < pixels) size *= 1.5f;
    return std::min(size, kLargest);
}

// `pen` is the place on the baseline at which the letter begins, and `edge` the width of an outline around
// it.
void AddLetter(List& list, char32_t sign, const TextStyle& style, Vec2 pen, float edge, const Fill& fill) {
    const float unit = PixelsPerUnit(list);
    const float size = LetterSize(list, style.size * unit);
    if (size < 1) return;
    const bool isUpright = IsUpright(list);
    // Upright letters stand on whole pixels, which keeps them sharp. For small letters that would make the
    // gaps between them uneven, so the atlas draws them at four different places within a pixel.
    constexpr float kSmall = 40;  // pixels
    Vec2 at = list.place.Point(Vec3(pen)).XY();
    float shift = 0;
    if (isUpright) {
        const float steps = size < kSmall ? 4 : 1;
        const float x = std::round(at.x * steps) / steps;
        shift = x - std::floor(x);
        at = {std::floor(x), std::round(at.y)};
    }
    const PaintAtlas::Letter& letter =
        list.atlas.GetLetter(sign, {style.bold, style.slanted}, size, edge * size / style.size, shift);
    const Patch& patch = letter.patch;
    // The patch is empty for a space, or if the atlas has no room.
    if (patch.width == 0) return;
    const auto colourAt = [&](float height) {  // pixels above the baseline
        constexpr float kCapitals = 0.72f;     // the height of capital letters, in parts of the size
        const float share = Clamp01(height / (size * kCapitals));
        return Pack(fill.bottom * (1 - share) + fill.top * share, list);
    };
    const std::uint32_t top = colourAt(letter.top), bottom = colourAt(letter.top - patch.height);
    const Rect box{letter.left, letter.top - patch.height, patch.width, patch.height};
    const bool hasExactSize = size == style.size * unit;
    if (isUpright && hasExactSize) {
        const Matrix place = list.place;
        list.place = {};
        AddRect(list, box.Moved(at), patch, top, bottom);
        list.place = place;
    } else {
        // Half of the empty texel around the patch is painted too. It keeps the edges of turned letters soft.
        const float scale = style.size / size;
        const Rect grown = box.Grown(0.5f);
        AddRect(list,
                {pen.x + grown.x * scale, pen.y + grown.y * scale, grown.width * scale, grown.height * scale},
                {patch.x - 0.5f, patch.y - 0.5f, patch.width + 1, patch.height + 1}, top, bottom);
    }
}

}  // namespace

void Painter::Text(const TextLayout& text, Vec2 topLeft) {
    // The width is not checked, because aligned lines can reach beyond Size() to the right.
    if (!IsVisible({topLeft.x, topLeft.y - text.Size().y, kInfinity, text.Size().y})) return;
    const auto& styles = text.Styles();
    const auto eachLetter = [&](auto draw) {
        for (const TextLayout::Line& line : text.Lines())
            for (int i = line.begin; i < line.end; ++i) {
                const TextLayout::Letter& letter = text.Letters()[i];
                const TextStyle& style = styles[letter.run];
                draw(letter.sign, style, topLeft + Vec2{letter.x, style.raise - line.baseline});
            }
    };
    // Three layers: the shadows of the outlines, all outlines, and all letters. So no outline covers the
    // letter beside it.
    if (std::ranges::any_of(styles, [](const TextStyle& style) { return style.edge > 0; })) {
        // The shadow's alpha is a part of the outline's, and its distance below the letter a part of the
        // letter's size.
        constexpr float kShadowAlpha = 0.55f, kShadowBelow = 0.05f;
        eachLetter([&](char32_t sign, const TextStyle& style, Vec2 pen) {
            if (style.edge <= 0) return;
            const Colour shadow = style.edgeColour.WithAlpha(style.edgeColour.a * kShadowAlpha);
            AddLetter(*list, sign, style, pen - Vec2{0, style.size * kShadowBelow}, style.edge, shadow);
        });
        eachLetter([&](char32_t sign, const TextStyle& style, Vec2 pen) {
            if (style.edge > 0) AddLetter(*list, sign, style, pen, style.edge, style.edgeColour);
        });
    }
    eachLetter([&](char32_t sign, const TextStyle& style, Vec2 pen) {
        const bool isPlain = style.foot.a < 0;
        AddLetter(*list, sign, style, pen, /*edge=*/0, {style.colour, isPlain ? style.colour : style.foot});
    });
}

void Painter::Text(std::string_view text, Vec2 at, const TextStyle& style, TextAlign align) {
    const TextLayout line(text, style);
    const float partLeftOfPlace = align == TextAlign::Left ? 0 : align == TextAlign::Centre ? 0.5f : 1;
    Text(line, {at.x - line.Size().x * partLeftOfPlace, at.y + line.Lines().front().baseline});
}

}  // namespace engine
