#include "engine/render/model.h"

#include <algorithm>
#include <deque>
#include <map>
#include <set>

#include "engine/core/there_are.h"
#include "engine/data/resources.h"

// A model's file lists parts. Each part is a solid or another model, and can be repeated or mirrored to the
// other side. When the file is read, all of this becomes one list of solids.
namespace engine {

DESCRIBE(Model)

namespace {

// Some files are downloaded. These limits keep a broken file from using up the machine's memory.
constexpr float kMostCopies = 4096, kMostCells = 4096;
constexpr float kFarthest = 1e5f;  // metres
constexpr int kMostSides = 64;
constexpr std::size_t kMostParts = 100'000, kMostCorners = 2'000'000;
// A Mesh has a single byte for the number of a region, of a bone and of a named colour.
constexpr std::size_t kMostRegions = 256, kMostBones = 64, kMostNamedColours = 255;

// Colours by the names that a file gives them. If a file says "trim": "cloth", the entry for "trim" contains
// the name "cloth". So a material that changes the cloth also changes the trim.
using Colours = std::map<std::string, Model::NamedColour, std::less<>>;

struct ModelPart {
    DESCRIBED_RECORD()

    // Every part has exactly one of these. All sizes are metres.
    Vec3 box, ball;
    Vec3 shell;     // the size of a hollow ball, of which `outline` cuts out a piece
    Vec2 cylinder;  // width and height
    Vec2 wall;      // a flat sheet that faces forward
    Vec2 floor;     // a flat sheet that faces up
    Value model;    // the path of another model, or a list, from which each copy takes a random one

    std::string on;  // the bone; if empty, that of the part which contains this model
    // A cut takes away whole regions. A box can be divided into several regions: `slices` names them from its
    // foot up, and `slicedAt` says at which parts of the height one ends and the next begins.
    std::string region;
    std::vector<std::string> slices;
    std::vector<float> slicedAt;
    Vec3 at;  // the place of the part, seen from the bone
    Rotation turn;
    float scale = 1;
    bool both = false;  // adds a mirrored copy on the other side: on "HandR" for the bone "HandL"
    Vec3 repeat = Vec3::One(), step;  // the number of copies along each axis, and the distance between them
    int around = 1;                   // the number of copies in a circle around `axis`
    Vec3 axis = Vec3::Up();
    float sweep = 360;  // degrees of the circle over which the copies are spread
    float chance = 1;   // the probability that a copy exists
    int seed = 0;       // another number gives other random values

    Value colour;     // a name, "#RRGGBB", or a list of them for the copies in turn
    float shade = 1;  // a factor for the brightness of the colour
    std::map<std::string, std::string> colours;  // replaces colours of `model`, by their names
    Vec3 stretch = Vec3::One();                  // stretches `model` along the axes of each of its bones

    // See the fields of the same names in Solid, and docs/rendering.md.
    float glow = 0, round = 0, foot = 0.82f, uneven = 0;
    Vec2 taper{1, 1}, lean;
    std::vector<std::string> open;
    int sides = 8;
    std::vector<Vec2> outline;
    float thick = 0.01f;
    Vec2 cells{1, 1};
    bool near = false;   // leaves the part out when it is far away
    bool shades = true;  // whether the part keeps light away from other still things
};
DESCRIBE(ModelPart, box, ball, shell, cylinder, wall, floor, model, on, region, slices, slicedAt, at, turn,
         scale, both, repeat, step, around, axis, sweep, chance, seed, colour, shade, colours, stretch, glow,
         round, foot, uneven, taper, lean, open, sides, outline, thick, cells, near, shades)

struct ModelFile {
    DESCRIBED_RECORD()
    std::string palette;  // the path of another model, for colours that `colours` doesn't have
    std::map<std::string, std::string> colours;
    std::vector<std::string> optional;  // bones that a figure may lack
    std::vector<Value> parts;
};
DESCRIBE(ModelFile, palette, colours, optional, parts)

void CheckBounds(const ModelPart& part) {
    const auto need = [](bool holds, const char* message) {
        if (!holds) throw Error(message);
    };
    const Vec3 rows = part.repeat;
    need(rows.x >= 1 && rows.y >= 1 && rows.z >= 1 && rows.x * rows.y * rows.z <= kMostCopies,
         "repeat: from 1 to 4096 copies in all");
    need(part.around >= 1 && part.around <= 360, "around: from 1 to 360 copies");
    need(part.cells.x >= 1 && part.cells.y >= 1 && part.cells.x * part.cells.y <= kMostCells,
         "cells: from 1 to 4096 in all");
    need(part.slices.empty() || (part.box.x > 0 && part.slicedAt.size() + 1 == part.slices.size()),
         "slices: of a box, and one more than places in slicedAt");
    need(part.sides <= kMostSides, "sides: at most 64");
    need(part.shell == Vec3{} || (part.outline.size() >= 3 && part.outline.size() <= kMostSides),
         "outline: of a shell, from 3 to 64 points");
    for (const Vec3 lengths : {part.box, part.ball, part.shell, Vec3(part.cylinder), Vec3(part.wall),
                               Vec3(part.floor), part.at, part.step, part.stretch, Vec3::One() * part.scale})
        need(lengths.Length() < kFarthest, "a size, place or scale is beyond 100,000");
}

unsigned OpenSides(const std::vector<std::string>& names) {
    static const std::map<std::string_view, unsigned> sidesByName = {
        {"left", Solid::kLeft}, {"right", Solid::kRight}, {"bottom", Solid::kBottom}, {"top", Solid::kTop},
        {"back", Solid::kBack}, {"front", Solid::kFront}, {"all", Solid::kAll}};
    unsigned sides = 0;
    for (const std::string& name : names) {
        const auto side = sidesByName.find(name);
        if (side == sidesByName.end()) throw Error("a solid has no side \"" + name + "\"");
        sides |= side->second;
    }
    return sides;
}

// Turns the parts of a model's file, and of the models in it, into the solids of the model.
struct Spreader {
    // The fields of the model, which are filled here.
    std::vector<std::string>&bones, &optional, &regions;
    std::vector<Model::NamedColour>& colours;
    std::vector<Solid>& solids;

    // The names of all colours that the model in the present part has or asks for. Any other name in
    // `colours` of that part is a mistake.
    std::set<std::string, std::less<>> colourNames = {};
    std::size_t parts = 0, corners = 0;  // how many there are so far, for the limits

    // Each file is read once, even if the model contains it several times.
    struct LoadedFile {
        ModelFile file;
        // The first parts of the file, as far as they have been needed. References to parts stay valid while
        // a deque grows.
        std::deque<ModelPart> parts;
    };
    std::map<std::string, LoadedFile, std::less<>> files = {};

    // What a part passes on to the parts of the model that it contains.
    struct Frame {
        Matrix place;
        std::string bone;
        Colours colours;  // the colours that replace those of the file
        Vec3 stretch = Vec3::One();
        unsigned seed = 0;  // for random values
        int depth = 0;      // how many models are around this one
        std::string region = {};
    };

    void Spread(std::string_view path, Frame frame) {
        auto& [file, partsRead] = Load(path, frame.colours, frame.depth);
        for (const std::string& bone : file.optional) AddIfNew(optional, bone);
        for (unsigned i = 0; i < file.parts.size(); ++i) {
            try {
                if (i == partsRead.size()) partsRead.push_back(PartOf(file.parts[i]));
                const ModelPart& part = partsRead[i];
                // Each part gets random values of its own. Here and below, the factors only make different
                // seeds for different parts and copies.
                AddCopies(part, frame.seed * 31 + i * 7 + static_cast<unsigned>(part.seed), frame);
            } catch (const Error& error) {
                throw Error((frame.depth > 0 ? std::string(path) + ": " : "") + "part " +
                            std::to_string(i + 1) + ": " + error.what());
            }
        }
    }

    // Finds the region of each solid for which the file names none. If a box on the same bone is sliced, the
    // solid belongs to the slice at its height, as a hat belongs to the crown of the head. Otherwise it
    // gets the region that is named like its bone.
    void GiveRegions() {
        for (Solid& solid : solids) {
            if (solid.region != kNoRegionYet) continue;
            const auto sliced = std::ranges::find_if(solids, [&](const Solid& other) {
                return other.bone == solid.bone && !other.slices.empty();
            });
            if (sliced == solids.end()) {
                solid.region = AddIfNew(regions, bones[static_cast<std::size_t>(solid.bone)]);
                continue;
            }
            const Vec3 middle = sliced->place.Inverse().Point(solid.place.Point({}));
            const float height = middle.y / sliced->size.y + 0.5f;  // 0 is the foot of the box, 1 its top
            const auto slice =
                std::ranges::lower_bound(sliced->slices, std::min(height, 1.0f), {}, &Solid::Slice::top);
            solid.region = slice->region;
        }
    }

private:
    static ModelPart PartOf(const Value& written) {
        ModelPart part;
        ReadFields(&part, ModelPart::DescribedType(), written);
        CheckBounds(part);
        return part;
    }

    // Reads the file if that hasn't happened yet. Adds its colours to `names`, except for names that are
    // already there.
    LoadedFile& Load(std::string_view path, Colours& names, int depth) {
        constexpr int kDeepest = 8;
        if (depth > kDeepest) throw Error("the model \"" + std::string(path) + "\" contains itself");
        const auto [entry, isNew] = files.try_emplace(std::string(path));
        ModelFile& file = entry->second.file;
        if (isNew) {
            const auto text = Resources::Text(path);
            if (!text) throw Error("there is no model \"" + std::string(path) + "\"");
            try {
                FromJson(file, *text);
            } catch (const Error& error) {
                throw Error((depth > 0 ? std::string(path) + ": " : "") + error.what());
            }
        }
        // The file's own colours come first, as they replace those of the palette. Names for other colours
        // come last, as these colours may be in the palette.
        for (const auto& [name, colour] : file.colours)
            if (colour.starts_with('#')) names.try_emplace(name, ColourOf(colour, names, name));
        if (!file.palette.empty()) Load(file.palette, names, depth + 1);
        for (const auto& [name, colour] : file.colours) {
            names.try_emplace(name, ColourOf(colour, names, name));
            colourNames.insert(name);
        }
        return entry->second;
    }

    // `text` is the name of another colour, or a value such as "#RRGGBB". A value gets the name `name`.
    Model::NamedColour ColourOf(const std::string& text, const Colours& names, const std::string& name = {}) {
        if (const auto named = names.find(text); named != names.end()) {
            colourNames.insert(text);
            return named->second;
        }
        const auto colour = Colour::Parse(text);
        if (!colour) throw Error("there is no colour \"" + text + "\"");
        return {name, *colour};
    }

    void AddCopies(const ModelPart& part, unsigned seed, const Frame& frame) {
        unsigned copy = 0;
        for (int spoke = 0; spoke < part.around; ++spoke) {
            const float degrees = part.sweep * static_cast<float>(spoke) / static_cast<float>(part.around);
            const Rotation turn = Rotation::AngleAxis(degrees, part.axis);
            for (float z = 0; z < part.repeat.z; ++z)
                for (float y = 0; y < part.repeat.y; ++y)
                    for (float x = 0; x < part.repeat.x; ++x, ++copy) {
                        ++parts;
                        if (parts > kMostParts) throw Error("repeat: a model has at most 100,000 parts");
                        if (NoiseOf(seed * 101 + copy) >= part.chance) continue;
                        const Vec3 at = turn * (part.at + part.step * Vec3{x, y, z}) * frame.stretch;
                        AddCopy(part, Matrix::Place(at, turn * part.turn, Vec3::One() * part.scale), copy,
                                seed, frame);
                    }
        }
    }

    void AddCopy(const ModelPart& part, const Matrix& place, unsigned copy, unsigned seed,
                 const Frame& frame) {
        const std::string& bone = part.on.empty() ? frame.bone : part.on;
        AddAt(part, frame.place * place, bone, copy, seed, frame);
        if (!part.both) return;
        // The mirrored copy of a part on a left bone is on the right bone, and mirrored in the space of the
        // bone. Any other copy stays on its bone, and is mirrored in the space of the model around it.
        const Matrix mirror = Matrix::Place({}, {}, {-1, 1, 1});
        if (bone.ends_with('L')) {
            const std::string rightBone = bone.substr(0, bone.size() - 1) + 'R';
            AddAt(part, mirror * frame.place * place, rightBone, copy, seed, frame);
        } else {
            AddAt(part, frame.place * mirror * place, bone, copy, seed, frame);
        }
    }

    void AddModel(const ModelPart& part, Frame inner) {
        const Colours outer = inner.colours;
        for (const auto& [name, colour] : part.colours) inner.colours[name] = ColourOf(colour, outer, name);
        auto namesOutside = std::exchange(colourNames, {});
        const std::string& path = Choose(part.model, inner.seed * 13);
        Spread(path, std::move(inner));
        // In a list of models, not every model needs to have all these colours.
        const bool isSingleModel = part.model.IsText();
        for (const auto& [name, colour] : part.colours)
            if (isSingleModel && !colourNames.contains(name))
                throw Error("colours: " + path + " has no colour \"" + name + "\"" +
                            ThereAre({colourNames.begin(), colourNames.end()}));
        colourNames.merge(namesOutside);
    }

    void AddAt(const ModelPart& part, const Matrix& place, const std::string& bone, unsigned copy,
               unsigned seed, const Frame& frame) {
        // For a mirrored copy on a right bone, a left region becomes the right one.
        const auto onSideOfBone = [&](std::string region) {
            if (region.ends_with('L') && bone.ends_with('R')) region.back() = 'R';
            return region;
        };
        const std::string region = onSideOfBone(part.region.empty() ? frame.region : part.region);
        if (!part.model.IsNull())
            return AddModel(part, {.place = place,
                                   .bone = bone,
                                   .colours = frame.colours,
                                   .stretch = frame.stretch * part.stretch,
                                   .seed = seed * 101 + copy,
                                   .depth = frame.depth + 1,
                                   .region = region});
        Solid solid = SolidOf(part);
        corners += static_cast<std::size_t>(solid.across * solid.up + solid.sides * 3);  // an estimate
        if (corners > kMostCorners) throw Error("cells: a model has at most 2,000,000 corners");
        solid.size = solid.size * frame.stretch;
        solid.place = place;
        const Rotation toFaceUp = Rotation::Euler(-90, 0, 0);  // a sheet faces forward
        if (part.floor.x > 0) solid.place = place * Matrix::Place({}, toFaceUp, Vec3::One());
        solid.bone = AddIfNew(bones, bone);
        solid.region = region.empty() ? kNoRegionYet : AddIfNew(regions, region);
        for (std::size_t i = 0; i < part.slices.size(); ++i) {
            const float top = i < part.slicedAt.size() ? part.slicedAt[i] : 1;
            solid.slices.push_back({AddIfNew(regions, onSideOfBone(part.slices[i])), top});
        }
        const bool copiesTakeTurns = part.colour.IsList();
        if (copiesTakeTurns && part.colour.AsList().empty()) throw Error("colour: the list is empty");
        const Value& text =
            copiesTakeTurns ? part.colour.AsList()[copy % part.colour.AsList().size()] : part.colour;
        const Model::NamedColour colour = ColourOf(text.IsNull() ? "#FFFFFF" : text.AsText(), frame.colours);
        solid.colour = colour.colour * part.shade;
        solid.shade = part.shade;
        // Beyond the limit, a named colour still shows, but no material can replace it.
        const bool isReplaceable = !colour.name.empty() && colours.size() < kMostNamedColours;
        if (isReplaceable) solid.named = AddIfNew(colours, colour) + 1;
        solids.push_back(solid);
    }

    static Solid SolidOf(const ModelPart& part) {
        Solid solid;
        // The size that the file contains decides about the shape.
        if (part.box.x > 0) {
            solid.size = part.box;
        } else if (part.ball.x > 0) {
            solid.shape = Solid::Shape::Ball;
            solid.size = part.ball;
        } else if (part.shell.x > 0) {
            solid.shape = Solid::Shape::Shell;
            solid.size = part.shell;
            solid.outline = part.outline;
            solid.thick = part.thick;
        } else if (part.cylinder.x > 0) {
            solid.shape = Solid::Shape::Cylinder;
            solid.size = {part.cylinder.x, part.cylinder.y, part.cylinder.x};
        } else if (part.wall.x > 0 || part.floor.x > 0) {
            solid.shape = Solid::Shape::Sheet;
            solid.size = Vec3(part.wall.x > 0 ? part.wall : part.floor);
        } else {
            throw Error("a part needs a box, ball, shell, cylinder, wall, floor or model");
        }
        solid.glow = part.glow;
        solid.taper = part.taper;
        solid.lean = part.lean;
        solid.round = part.round;
        solid.foot = part.floor.x > 0 ? 1 : part.foot;  // a floor isn't darker at one end
        solid.open = OpenSides(part.open);
        solid.sides = std::max(3, part.sides);
        solid.across = ToInt(part.cells.x);
        solid.up = ToInt(part.cells.y);
        solid.uneven = part.uneven;
        solid.onlyNear = part.near;
        // Light passes through shells, and through whatever glows as much as this or more.
        constexpr float kGlowOfLamps = 0.3f;
        solid.blocksLight = part.shades && part.glow < kGlowOfLamps && part.outline.empty();
        return solid;
    }

    // `choice` is a path or a list of paths. The same number always gives the same path of a list.
    static const std::string& Choose(const Value& choice, unsigned number) {
        if (!choice.IsList()) return choice.AsText();
        const Value::List& list = choice.AsList();
        if (list.empty()) throw Error("a list of models is empty");
        return list[ToInt<std::size_t>(NoiseOf(number) * static_cast<float>(list.size()))].AsText();
    }

    // Gives the place of the value in the list.
    template <class T>
    static int AddIfNew(std::vector<T>& list, const T& value) {
        if (std::ranges::find(list, value) == list.end()) list.push_back(value);
        return static_cast<int>(std::ranges::find(list, value) - list.begin());
    }

    static constexpr int kNoRegionYet = -1;  // until GiveRegions
};

// Calls add(solid), which adds corners to the mesh. If the solid has a named colour, the corners hold its
// number and only a shade of grey (see Model::At).
template <class Add>
void AddInNamedColour(Mesh& mesh, Solid solid, const Add& add) {
    if (solid.named > 0) solid.colour = Colour::White() * (solid.shade * Model::kPlainShade);
    const std::size_t first = mesh.vertices.size();
    add(solid);
    for (std::size_t i = first; i < mesh.vertices.size(); ++i)
        mesh.vertices[i].named = static_cast<std::uint8_t>(solid.named);
}

}  // namespace

bool Model::Load() {
    if (!Resources::Text(Path())) return false;
    // All random values depend on the path. So a file always gives the same model, but each file another one.
    unsigned seed = 0;
    for (const char sign : Path()) seed = seed * 31 + static_cast<unsigned char>(sign);
    Spreader spreader{bones, optional, regions, colours, solids};
    spreader.Spread(Path(), {.seed = seed});
    spreader.GiveRegions();
    if (regions.size() > kMostRegions) throw Error("a model can have 256 regions");
    if (bones.size() > kMostBones) throw Error("a model can have 64 bones");
    for (const Solid& solid : solids) {
        const float scale = solid.place.Direction(Vec3::Up()).Length();
        reach = std::max(reach, solid.place.Point({}).Length() + solid.size.Length() / 2 * scale);
    }
    return true;
}

bool Model::IsOptional(std::string_view bone) const {
    return std::ranges::find(optional, bone) != optional.end();
}

const Mesh& Model::At(Detail detail) const {
    if (isOneMesh) return inRegions;
    Mesh& mesh = meshes[static_cast<std::size_t>(detail)];
    if (!mesh.vertices.empty()) return mesh;
    const bool isNear = detail == Detail::Near;
    for (const Solid& solid : solids)
        if (detail != Detail::Far || !solid.onlyNear)
            AddInNamedColour(mesh, solid, [&](const Solid& shaded) { AddSolid(mesh, shaded, isNear); });
    return mesh;
}

const Mesh& Model::InRegions() const {
    if (inRegions.vertices.empty())
        for (const Solid& solid : solids)
            AddInNamedColour(inRegions, solid,
                             [this](const Solid& shaded) { AddSolidInRegions(inRegions, shaded); });
    return inRegions;
}

Ref<Model> Model::With(Mesh mesh) const {
    const Ref<Model> made = Assets::Make<Model>();
    made->bones = bones;
    made->optional = optional;
    made->regions = regions;
    made->colours = colours;
    made->reach = reach;
    made->inRegions = std::move(mesh);
    made->isOneMesh = true;
    return made;
}

Ref<Model> Model::RigidWith(Mesh mesh) const {
    const Ref<Model> made = With(std::move(mesh));
    made->bones = {""};
    made->reach = 0;
    for (Mesh::Vertex& vertex : made->inRegions.vertices) {
        vertex.bone = 0;
        made->reach = std::max(made->reach, vertex.position.Length());
    }
    return made;
}

Mesh& Model::Edit() {
    if (!isOneMesh) throw Error("the model " + Path() + " is shared: edit a copy");
    ++version;
    return inRegions;
}

}  // namespace engine
