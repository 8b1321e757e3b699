#include "engine/render/picture.h"

#include <algorithm>

#include "engine/core/there_are.h"
#include "engine/data/resources.h"
#include "engine/render/font.h"
#include "engine/render/material.h"
#include "engine/render/model.h"
#include "engine/render/model_picture.h"
#include "engine/scene/template.h"

// An icon is a list of shapes, each an outline with a colour. Every kind of shape becomes one or more closed
// polygons when the file is read. Polygons of one shape that overlap are filled like a single area.
namespace engine {

DESCRIBE(Picture)  // without fields, because Load reads the file itself

namespace {

using Outline = std::vector<Vec2>;

// Icons can come from downloads, so their numbers are checked. `within` is shown in the message.
float Bounded(const Value& number, const Value& within) {
    constexpr double kLargest = 4096;
    if (std::abs(number.AsNumber()) > kLargest)
        throw Error("The numbers of an icon must be between -4096 and 4096: " + within.ToJson());
    return static_cast<float>(number.AsNumber());
}

// The numbers of a list. Throws an Error if there are fewer than `least`.
std::vector<float> Numbers(const Value& value, std::size_t least) {
    std::vector<float> numbers;
    for (const Value& number : value.AsList()) numbers.push_back(Bounded(number, value));
    if (numbers.size() < least)
        throw Error("An icon's shape needs " + std::to_string(least) + " numbers: " + value.ToJson());
    return numbers;
}

float Number(const Value& object, std::string_view name, float otherwise) {
    const Value* value = object.Find(name);
    return value ? Bounded(*value, object) : otherwise;
}

Colour ReadColour(const Value& value) {
    const auto colour = Colour::Parse(value.AsText());
    if (!colour) throw Error("Not a colour: " + value.AsText());
    return *colour;
}

// The end of a clock's hand: 0 degrees is up, and the hand turns clockwise.
Vec2 Hand(float degrees, float length) {
    return {std::sin(degrees / kDegreesPerRadian) * length, std::cos(degrees / kDegreesPerRadian) * length};
}

// `from` is the angle at which the arc starts, and `sweep` how far it goes on clockwise, both in degrees.
void AddArc(Outline& outline, Vec2 centre, float radius, float from, float sweep) {
    constexpr float kDegreesPerStep = 8;
    const int steps = std::max(2, ToInt(std::abs(sweep) / kDegreesPerStep));
    for (int i = 0; i <= steps; ++i)
        outline.push_back(centre +
                          Hand(from + sweep * static_cast<float>(i) / static_cast<float>(steps), radius));
}

Outline Disc(Vec2 centre, float radius) {
    Outline outline;
    AddArc(outline, centre, radius, /*from=*/0, /*sweep=*/360);
    return outline;
}

// A part of a ring: along its outer edge, and back along its inner edge.
Outline Arc(Vec2 centre, float radius, float width, float from, float sweep) {
    Outline outline;
    AddArc(outline, centre, radius, from, sweep);
    AddArc(outline, centre, radius - width, from + sweep, -sweep);
    return outline;
}

// A thick line with round ends.
Outline Pill(Vec2 a, Vec2 b, float width) {
    const Vec2 along = b - a;
    const float degrees = std::atan2(along.x, along.y) * kDegreesPerRadian;
    Outline outline;
    AddArc(outline, b, width / 2, degrees - 90, 180);
    AddArc(outline, a, width / 2, degrees + 90, 180);
    return outline;
}

// Replaces each corner by a curve that begins and ends `radius` away from it.
Outline Rounded(const Outline& corners, float radius) {
    if (radius <= 0) return corners;
    Outline outline;
    const std::size_t count = corners.size();
    for (std::size_t i = 0; i < count; ++i) {
        const Vec2 corner = corners[i];
        const Vec2 before = corners[(i + count - 1) % count] - corner,
                   after = corners[(i + 1) % count] - corner;
        const Vec2 a = corner + before.Normalized() * std::min(radius, before.Length() / 2);
        const Vec2 b = corner + after.Normalized() * std::min(radius, after.Length() / 2);
        for (const float t : {0.0f, 0.2f, 0.4f, 0.6f, 0.8f, 1.0f})
            outline.push_back(Lerp(Lerp(a, corner, t), Lerp(corner, b, t), t));
    }
    return outline;
}

// The numbers of each kind of shape are listed in docs/rendering.md.
std::vector<Outline> ReadOutline(const Value& shape) {
    const float round = Number(shape, "round", 0);
    if (const Value* disc = shape.Find("disc")) {
        const auto n = Numbers(*disc, 3);
        return {Disc({n[0], n[1]}, n[2])};
    }
    if (const Value* arc = shape.Find("arc")) {
        const auto n = Numbers(*arc, 4);
        return {Arc({n[0], n[1]}, n[2], n[3], Number(shape, "from", 0), Number(shape, "sweep", 360))};
    }
    if (const Value* box = shape.Find("box")) {
        const auto n = Numbers(*box, 4);
        const float x = n[2] / 2, y = n[3] / 2;
        return {Rounded(
            {{n[0] - x, n[1] - y}, {n[0] - x, n[1] + y}, {n[0] + x, n[1] + y}, {n[0] + x, n[1] - y}}, round)};
    }
    if (const Value* line = shape.Find("line")) {
        const auto n = Numbers(*line, 4);
        std::vector<Outline> parts;  // each leads from one point to the next
        for (std::size_t i = 0; i + 3 < n.size(); i += 2)
            parts.push_back(Pill({n[i], n[i + 1]}, {n[i + 2], n[i + 3]}, Number(shape, "width", 12)));
        return parts;
    }
    if (const Value* poly = shape.Find("poly")) {
        const auto n = Numbers(*poly, 6);
        Outline corners;
        for (std::size_t i = 0; i + 1 < n.size(); i += 2) corners.push_back({n[i], n[i + 1]});
        return {Rounded(corners, round)};
    }
    throw Error("An icon's shape is a disc, arc, box, line, poly or icon: " + shape.ToJson());
}

// Adds turned copies, so that there are `times` of each outline at even angles around the middle.
void RepeatAround(std::vector<Outline>& outlines, int times) {
    const std::vector<Outline> originals = outlines;
    for (int i = 1; i < times; ++i) {
        const Vec2 up = Hand(360 * static_cast<float>(i) / static_cast<float>(times), 1);
        for (Outline outline : originals) {
            for (Vec2& p : outline) p = Vec2{up.y, -up.x} * p.x + up * p.y;
            outlines.push_back(std::move(outline));
        }
    }
}

// Throws an Error for a field that icons don't have, which is usually a misspelt one.
void CheckKeys(const Value& object, const std::vector<std::string>& known) {
    for (const auto& [key, value] : object.AsObject())
        if (!std::ranges::count(known, key)) throw Error("An icon has no \"" + key + "\"" + ThereAre(known));
}

// The asset whose path stands at `key`, or null if the description doesn't have the key.
template <class T>
Ref<T> NamedIn(const Value& description, std::string_view key) {
    const Value* path = description.Find(key);
    const Ref<T> asset = path ? Assets::Load<T>(path->AsText()) : nullptr;
    if (path && !asset) throw Error("There is no " + path->AsText() + " for a picture");
    return asset;
}

// The drawing of a model ("model") or of a whole template ("of"), or null for an icon without either.
std::shared_ptr<const ModelDrawing> ReadDrawing(const Value& description) {
    const Ref<Model> model = NamedIn<Model>(description, "model");
    const TemplateRef shown = NamedIn<Template>(description, "of");
    if (!model && !shown) return nullptr;
    const Value *turn = description.Find("turn"), *mirror = description.Find("mirror");
    const auto angles = turn ? Numbers(*turn, 3) : std::vector<float>(3);
    const Rotation turned = Rotation::Euler(angles[0], angles[1], angles[2]);
    if (model) return std::make_shared<ModelDrawing>(*model, turned);
    return std::make_shared<ModelDrawing>(shown->Content(), NamedIn<Material>(description, "material").Get(),
                                          turned, mirror && mirror->AsBool());
}

}  // namespace

bool Picture::IsWhite() const {
    constexpr float kNearlyGrey = 0.2f;  // the largest difference between red, green and blue
    // Of a gradient, only the upper colour counts.
    return !model && std::ranges::all_of(shapes, [](const Shape& shape) {
        return std::abs(shape.top.r - shape.top.b) < kNearlyGrey &&
               std::abs(shape.top.g - shape.top.b) < kNearlyGrey;
    });
}

bool Picture::Load() {
    const auto text = Resources::Text(Path());
    if (!text) return false;
    const Value description = Value::ParseJson(*text);
    CheckKeys(description, {"size", "border", "shapes", "of", "model", "material", "turn", "mirror"});
    if (const Value* given = description.Find("size")) {
        const auto n = Numbers(*given, 2);
        size = {n[0], n[1]};
    }
    if (const Value* given = description.Find("border")) {
        const auto n = Numbers(*given, 4);
        border = {n[0], n[1], n[2], n[3]};
    }
    if (auto drawing = ReadDrawing(description)) {
        const Vec2 middle{0, 0}, rightEdge{100 * size.x / size.y, 0}, upperEdge{0, 100};
        model = std::make_shared<ModelPicture>(
            ModelPicture{{{std::move(drawing), /*shapesBelow=*/0, {middle, rightEdge, upperEdge}}}});
    }
    if (const Value* list = description.Find("shapes"))
        for (const Value& shape : list->AsList()) Add(shape);
    return true;
}

// A shape is an outline with a colour, or another icon with all its shapes and models. Both can be moved,
// scaled and turned.
void Picture::Add(const Value& shape) {
    CheckKeys(shape, {"disc", "arc", "box", "line", "poly", "icon", "colour", "radial", "round", "width",
                      "from", "sweep", "at", "scale", "turn", "around"});
    std::vector<Shape> added;
    std::vector<ModelPicture::Place> models;
    Colour top = Colour::White(), bottom = top;
    if (const Value* colour = shape.Find("colour")) {
        // Two colours are a gradient from top to bottom.
        const bool fades = colour->IsList() && colour->AsList().size() == 2;
        top = ReadColour(fades ? colour->AsList()[0] : *colour);
        bottom = fades ? ReadColour(colour->AsList()[1]) : top;
    }
    if (const Value* name = shape.Find("icon")) {
        const Ref<Picture> other = Picture::Named(name->AsText());
        if (!other) throw Error("There is no icon " + name->AsText());
        added = other->shapes;
        if (other->model) models = other->model->places;
        for (Shape& part : added) {
            part.top = part.top * top;
            part.bottom = part.bottom * bottom;
        }
    } else {
        // A shape with a "radial" is radial, whatever value it has.
        added.push_back({ReadOutline(shape), top, bottom, shape.Find("radial") != nullptr});
        RepeatAround(added.back().outline, std::clamp(ToInt(Number(shape, "around", 1)), 1, 64));
    }

    const float scale = Number(shape, "scale", 1), turn = Number(shape, "turn", 0) / kDegreesPerRadian;
    const Value* given = shape.Find("at");
    const auto at = given ? Numbers(*given, 2) : std::vector<float>{0, 0};
    const float c = std::cos(turn) * scale, s = std::sin(turn) * scale;
    const auto place = [&](Outline& outline) {  // moves, scales and turns it
        for (Vec2& p : outline) p = {at[0] + p.x * c + p.y * s, at[1] - p.x * s + p.y * c};
    };
    if (!models.empty()) {
        ModelPicture extended = model ? *model : ModelPicture();
        for (ModelPicture::Place& shown : models) {
            place(shown.room);
            shown.shapesBelow += shapes.size();
            extended.places.push_back(std::move(shown));
        }
        if (extended.places.size() > 64) throw Error("An icon shows at most 64 models");
        model = std::make_shared<ModelPicture>(std::move(extended));
    }
    for (Shape& part : added) {
        std::ranges::for_each(part.outline, place);
        for (const Outline& outline : part.outline)
            // 20,000 is 100 times the height of an icon.
            if (std::ranges::any_of(outline, [](Vec2 p) { return p.Length() > 20'000; }))
                throw Error("The \"scale\" of a shape makes an icon too large: " + shape.ToJson());
        if (shapes.size() >= 4096) throw Error("An icon has at most 4096 \"shapes\"");
        shapes.push_back(std::move(part));
    }
}

std::vector<std::uint32_t> Picture::Draw(int width, int height) const {
    std::vector<Colour> picture(static_cast<std::size_t>(width) * height, Colour::Clear());
    const float unit = static_cast<float>(height) / 200;  // pixels; see Shape::outline
    const Vec2 centre{static_cast<float>(width) / 2, static_cast<float>(height) / 2};
    // Draws the models that cover exactly this many shapes.
    const auto drawModels = [&](std::size_t shapesBelow) {
        if (!model) return;
        // `room` holds the middle of a drawing's box, and the middles of its right and upper edges.
        for (const auto& [drawing, below, room] : model->places) {
            if (below != shapesBelow) continue;
            const Vec2 middle = room[0], right = room[1] - middle, up = room[2] - middle;
            drawing->Draw(picture, width, height, centre + middle * unit, right * unit, up * unit);
        }
    };
    for (std::size_t number = 0; number < shapes.size(); ++number) {
        drawModels(number);
        const Shape& shape = shapes[number];
        // The outline in pixels, and its bounds. Only the part of it that lies within the picture is filled.
        std::vector<Outline> outline = shape.outline;
        Vec2 low{kInfinity, kInfinity}, high = -low;
        for (Outline& part : outline) {
            for (Vec2& p : part) {
                p = centre + p * unit;
                low = {std::min(low.x, p.x), std::min(low.y, p.y)};
                high = {std::max(high.x, p.x), std::max(high.y, p.y)};
            }
        }
        const int left = std::max(0, ToInt(low.x)), right = std::min(width, ToInt(high.x) + 1);
        const int foot = std::max(0, ToInt(low.y)), top = std::min(height, ToInt(high.y) + 1);
        if (left >= right || foot >= top) continue;
        const Vec2 corner{static_cast<float>(left), static_cast<float>(foot)};
        for (Outline& part : outline)
            for (Vec2& p : part) p -= corner;
        const font::Bitmap cover = font::Fill(outline, right - left, top - foot);
        const std::uint8_t* covered = cover.cover.data();  // rows from the top, so y counts down
        for (int y = top - 1; y >= foot; --y) {
            const float row = static_cast<float>(y) + 0.5f;
            Colour paint = Lerp(shape.bottom, shape.top, InverseLerp(low.y, high.y, row));
            for (int x = left; x < right; ++x, ++covered) {
                if (*covered == 0) continue;
                if (shape.isRadial) {
                    const float inward =
                        1 - Clamp01(Distance(Vec2{static_cast<float>(x), row}, centre) / (100 * unit));
                    paint = Lerp(shape.bottom, shape.top, SmoothStep(inward));
                }
                const float alpha = paint.a * static_cast<float>(*covered) / 255;
                Colour& pixel = picture[static_cast<std::size_t>(height - 1 - y) * width + x];
                if (alpha > 0) pixel = Colour{paint.r, paint.g, paint.b, 1} * alpha + pixel * (1 - alpha);
            }
        }
    }
    drawModels(shapes.size());
    std::vector<std::uint32_t> result;
    result.reserve(picture.size());
    for (const Colour& pixel : picture) result.push_back(pixel.ToBytes());
    return result;
}

}  // namespace engine
