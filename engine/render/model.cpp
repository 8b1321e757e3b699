#include "engine/render/model.h"

#include <algorithm>
#include <map>

#include "engine/data/resources.h"

// A model's file lists parts. Each is a solid or another model, perhaps repeated in rows or mirrored to the
// other side; all of it is spread out into plain solids when the file is read.
namespace engine {

DESCRIBE(Model)

namespace {

using Colours = std::map<std::string, Colour, std::less<>>;

struct ModelPart {
    DESCRIBED_RECORD()

    // What it is: exactly one of these.
    Vec3 box, ball;
    Vec2 cylinder;  // width and height
    Vec2 wall;      // faces forward
    Vec2 floor;     // faces up
    Value model;    // a path; of a list, every copy takes one by chance

    std::string on;  // the bone
    Vec3 at;
    Rotation turn;
    float scale = 1;
    bool both = false;  // again on the other side, mirrored; a bone "HandL" becomes "HandR"
    Vec3 repeat = Vec3::One(), step;
    float chance = 1;  // of each copy to be there
    int seed = 0;

    Value colour;  // a name or "#RRGGBB"; of a list, the copies take turns
    float shade = 1;
    std::map<std::string, std::string> colours;  // for the names in `model`
    Vec3 stretch = Vec3::One();                  // of `model`, along the axes of each of its bones

    float glow = 0, round = 0, foot = 0.82f, uneven = 0;
    Vec2 taper{1, 1}, lean;
    std::vector<std::string> open;
    int sides = 8;
    Vec2 cells{1, 1};
    bool near = false;
    bool shades = true;
};
DESCRIBE(ModelPart, box, ball, cylinder, wall, floor, model, on, at, turn, scale, both, repeat, step, chance,
         seed, colour, shade, colours, stretch, glow, round, foot, uneven, taper, lean, open, sides, cells,
         near, shades)

struct ModelFile {
    DESCRIBED_RECORD()
    std::map<std::string, std::string> colours;
    std::vector<ModelPart> parts;
};
DESCRIBE(ModelFile, colours, parts)

unsigned OpenSides(const std::vector<std::string>& names) {
    static const std::map<std::string_view, unsigned> known = {
        {"left", Solid::kLeft}, {"right", Solid::kRight}, {"bottom", Solid::kBottom}, {"top", Solid::kTop},
        {"back", Solid::kBack}, {"front", Solid::kFront}, {"all", Solid::kAll}};
    unsigned sides = 0;
    for (const std::string& name : names) {
        const auto side = known.find(name);
        if (side == known.end()) throw Error("a solid has no side \"" + name + "\"");
        sides |= side->second;
    }
    return sides;
}

struct Spreader {
    std::vector<std::string>& bones;
    std::vector<Solid>& solids;

    // Where and how a file's parts are put.
    struct Frame {
        Matrix place;
        std::string bone;
        Colours colours;  // known outside; the file's own stand behind them
        Vec3 stretch = Vec3::One();
        unsigned seed = 0;
        int depth = 0;
    };

    void Spread(std::string_view path, Frame frame) {
        const auto text = Resources::Text(path);
        if (!text) throw Error("there is no model \"" + std::string(path) + "\"");
        if (frame.depth > 8) throw Error("the model \"" + std::string(path) + "\" contains itself");
        ModelFile file;
        FromJson(file, *text);
        for (const auto& [name, colour] : file.colours)
            frame.colours.try_emplace(name, ColourOf(colour, frame.colours));
        for (std::size_t i = 0; i < file.parts.size(); ++i) {
            const ModelPart& part = file.parts[i];
            const unsigned seed =
                frame.seed * 31 + static_cast<unsigned>(i) * 7 + static_cast<unsigned>(part.seed);
            unsigned copy = 0;
            for (float z = 0; z < part.repeat.z; ++z)
                for (float y = 0; y < part.repeat.y; ++y)
                    for (float x = 0; x < part.repeat.x; ++x, ++copy)
                        if (NoiseOf(seed * 101 + copy) < part.chance)
                            AddCopy(part, part.at + part.step * Vec3{x, y, z}, copy, seed, frame);
        }
    }

private:
    static Colour ColourOf(const std::string& text, const Colours& names) {
        if (const auto named = names.find(text); named != names.end()) return named->second;
        const auto colour = Colour::Parse(text);
        if (!colour) throw Error("there is no colour \"" + text + "\"");
        return *colour;
    }

    void AddCopy(const ModelPart& part, Vec3 at, unsigned copy, unsigned seed, const Frame& frame) {
        const std::string& bone = part.on.empty() ? frame.bone : part.on;
        const Matrix place = Matrix::Place(at * frame.stretch, part.turn, Vec3::One() * part.scale);
        AddAt(part, frame.place * place, bone, copy, seed, frame);
        if (!part.both) return;
        const Matrix mirror = Matrix::Place({}, {}, {-1, 1, 1});
        const bool hasTwin = bone.ends_with('L');
        AddAt(part, (hasTwin ? mirror * frame.place : frame.place * mirror) * place,
              hasTwin ? bone.substr(0, bone.size() - 1) + 'R' : bone, copy, seed, frame);
    }

    void AddAt(const ModelPart& part, const Matrix& place, const std::string& bone, unsigned copy,
               unsigned seed, const Frame& frame) {
        if (!part.model.IsNull()) {
            Frame inner{place,          bone, frame.colours, frame.stretch * part.stretch, seed * 101 + copy,
                        frame.depth + 1};
            for (const auto& [name, colour] : part.colours)
                inner.colours[name] = ColourOf(colour, frame.colours);
            return Spread(Choose(part.model, inner.seed * 13), std::move(inner));
        }
        Solid solid = SolidOf(part);
        solid.size = solid.size * frame.stretch;
        solid.place = place;
        if (part.floor.x > 0)
            solid.place = place * Matrix::Place({}, Rotation::Euler(-90, 0, 0), Vec3::One());
        solid.bone = BoneNamed(bone);
        const bool takesTurns = part.colour.IsList();
        const Value& colour =
            takesTurns ? part.colour.AsList().at(copy % part.colour.AsList().size()) : part.colour;
        solid.colour =
            (colour.IsNull() ? Colour::White() : ColourOf(colour.AsText(), frame.colours)) * part.shade;
        solids.push_back(solid);
    }

    static Solid SolidOf(const ModelPart& part) {
        Solid solid;
        if (part.box.x > 0) {
            solid.size = part.box;
        } else if (part.ball.x > 0) {
            solid.shape = Solid::Shape::Ball;
            solid.size = part.ball;
        } else if (part.cylinder.x > 0) {
            solid.shape = Solid::Shape::Cylinder;
            solid.size = {part.cylinder.x, part.cylinder.y, part.cylinder.x};
        } else if (part.wall.x > 0 || part.floor.x > 0) {
            solid.shape = Solid::Shape::Sheet;
            solid.size = Vec3(part.wall.x > 0 ? part.wall : part.floor);
        } else {
            throw Error("a part needs a box, ball, cylinder, wall, floor or model");
        }
        solid.glow = part.glow;
        solid.taper = part.taper;
        solid.lean = part.lean;
        solid.round = part.round;
        solid.foot = part.floor.x > 0 ? 1 : part.foot;
        solid.open = OpenSides(part.open);
        solid.sides = std::max(3, part.sides);
        solid.across = ToInt(part.cells.x);
        solid.up = ToInt(part.cells.y);
        solid.uneven = part.uneven;
        solid.onlyNear = part.near;
        solid.blocksLight = part.shades && part.glow < 0.3f;
        return solid;
    }

    static const std::string& Choose(const Value& choice, unsigned number) {
        if (!choice.IsList()) return choice.AsText();
        const Value::List& list = choice.AsList();
        if (list.empty()) throw Error("a list of models is empty");
        return list[ToInt<std::size_t>(NoiseOf(number) * static_cast<float>(list.size()))].AsText();
    }

    int BoneNamed(const std::string& name) {
        const auto known = std::ranges::find(bones, name);
        if (known == bones.end()) bones.push_back(name);
        return static_cast<int>(std::ranges::find(bones, name) - bones.begin());
    }
};

}  // namespace

bool Model::Load() {
    if (!Resources::Text(Path())) return false;
    // What is left to chance differs from model to model.
    unsigned seed = 0;
    for (const char sign : Path()) seed = seed * 31 + static_cast<unsigned char>(sign);
    Spreader{bones, solids}.Spread(Path(), {.seed = seed});
    if (bones.size() > 64) throw Error("a model can have 64 bones");
    for (const Solid& solid : solids) {
        const float scale = solid.place.Direction(Vec3::Up()).Length();
        reach = std::max(reach, solid.place.Point({}).Length() + solid.size.Length() / 2 * scale);
    }
    return true;
}

const Mesh& Model::At(Detail detail) const {
    Mesh& mesh = meshes[static_cast<std::size_t>(detail)];
    if (mesh.vertices.empty())
        for (const Solid& solid : solids)
            if (detail != Detail::Far || !solid.onlyNear) AddSolid(mesh, solid, detail == Detail::Near);
    return mesh;
}

}  // namespace engine
