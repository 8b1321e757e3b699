#include "engine/render/model.h"

#include <algorithm>
#include <deque>
#include <map>
#include <set>

#include "engine/core/there_are.h"
#include "engine/data/resources.h"

// A model's file lists parts. Each is a solid or another model, perhaps repeated in rows or mirrored to the
// other side; all of it is spread out into plain solids when the file is read.
namespace engine {

DESCRIBE(Model)

namespace {

// Files come from downloads too: none may ask for more than a machine can give.
constexpr float kMostCopies = 4096, kMostCells = 4096, kFarthest = 1e5f;
constexpr int kMostSides = 64;
constexpr std::size_t kMostParts = 100'000, kMostCorners = 2'000'000;

// Colours by the names that a file gives them. Where it only gives another name ("trim": "cloth"), the entry
// has that one's name, too: a material that changes cloth changes the trim.
using Colours = std::map<std::string, Model::NamedColour, std::less<>>;

struct ModelPart {
    DESCRIBED_RECORD()

    // What it is: exactly one of these.
    Vec3 box, ball;
    Vec3 shell;     // a ball's size, of which `outline` cuts out a piece
    Vec2 cylinder;  // width and height
    Vec2 wall;      // faces forward
    Vec2 floor;     // faces up
    Value model;    // a path; of a list, every copy takes one by chance

    std::string on;  // the bone
    // Regions name what a cut takes away together. A box may be sliced into several, from its foot up, at
    // parts of its height.
    std::string region;
    std::vector<std::string> slices;
    std::vector<float> slicedAt;
    Vec3 at;
    Rotation turn;
    float scale = 1;
    bool both = false;  // again on the other side, mirrored; a bone "HandL" becomes "HandR"
    Vec3 repeat = Vec3::One(), step;
    int around = 1;  // copies around `axis` through the bone
    Vec3 axis = Vec3::Up();
    float sweep = 360;  // degrees that they share
    float chance = 1;   // of each copy to be there
    int seed = 0;

    Value colour;  // a name or "#RRGGBB"; of a list, the copies take turns
    float shade = 1;
    std::map<std::string, std::string> colours;  // for the names in `model`
    Vec3 stretch = Vec3::One();                  // of `model`, along the axes of each of its bones

    float glow = 0, round = 0, foot = 0.82f, uneven = 0;
    Vec2 taper{1, 1}, lean;
    std::vector<std::string> open;
    int sides = 8;
    std::vector<Vec2> outline;
    float thick = 0.01f;
    Vec2 cells{1, 1};
    bool near = false;
    bool shades = true;  // keeps light away from others
};
DESCRIBE(ModelPart, box, ball, shell, cylinder, wall, floor, model, on, region, slices, slicedAt, at, turn,
         scale, both, repeat, step, around, axis, sweep, chance, seed, colour, shade, colours, stretch, glow,
         round, foot, uneven, taper, lean, open, sides, outline, thick, cells, near, shades)

struct ModelFile {
    DESCRIBED_RECORD()
    std::string palette;  // another model, whose colours stand behind these
    std::map<std::string, std::string> colours;
    std::vector<std::string> optional;  // bones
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
    std::vector<std::string>&bones, &optional, &regions;
    std::vector<Model::NamedColour>& colours;
    std::vector<Solid>& solids;
    std::set<std::string, std::less<>> known = {};  // names of colours, within the part that is being spread
    std::size_t parts = 0, corners = 0;

    // Each file is read once, however often it stands in the model.
    struct KnownFile {
        ModelFile file;
        std::deque<ModelPart> parts;  // those that have been needed
    };
    std::map<std::string, KnownFile, std::less<>> files = {};

    // Where and how a file's parts are put.
    struct Frame {
        Matrix place;
        std::string bone;
        Colours colours;  // known outside; the file's own stand behind them
        Vec3 stretch = Vec3::One();
        unsigned seed = 0;
        int depth = 0;
        std::string region = {};
    };

    void Spread(std::string_view path, Frame frame) {
        auto& [file, partsRead] = Read(path, frame.colours, frame.depth);
        for (const std::string& bone : file.optional) AddIfNew(optional, bone);
        for (unsigned i = 0; i < file.parts.size(); ++i) {
            try {
                if (i == partsRead.size()) partsRead.push_back(PartOf(file.parts[i]));
                const ModelPart& part = partsRead[i];
                AddCopies(part, frame.seed * 31 + i * 7 + static_cast<unsigned>(part.seed), frame);
            } catch (const Error& error) {
                throw Error((frame.depth > 0 ? std::string(path) + ": " : "") + "part " +
                            std::to_string(i + 1) + ": " + error.what());
            }
        }
    }

    // A hat goes with the crown of the head, a cuff with the end of its sleeve: with the slice at its height.
    void GiveRegions() {
        for (Solid& solid : solids) {
            if (solid.region >= 0) continue;
            const auto sliced = std::ranges::find_if(solids, [&](const Solid& other) {
                return other.bone == solid.bone && !other.slices.empty();
            });
            if (sliced == solids.end()) {
                solid.region = AddIfNew(regions, bones[static_cast<std::size_t>(solid.bone)]);
                continue;
            }
            const float height =
                sliced->place.Inverse().Point(solid.place.Point({})).y / sliced->size.y + 0.5f;
            solid.region =
                std::ranges::lower_bound(sliced->slices, std::min(height, 1.0f), {}, &Solid::Slice::top)
                    ->region;
        }
    }

private:
    static ModelPart PartOf(const Value& written) {
        ModelPart part;
        ReadFields(&part, ModelPart::DescribedType(), written);
        CheckBounds(part);
        return part;
    }

    // Adds its colours to `names`.
    KnownFile& Read(std::string_view path, Colours& names, int depth) {
        if (depth > 8) throw Error("the model \"" + std::string(path) + "\" contains itself");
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
        for (const auto& [name, colour] : file.colours)
            if (colour.starts_with('#')) names.try_emplace(name, ColourOf(colour, names, name));
        if (!file.palette.empty()) Read(file.palette, names, depth + 1);
        for (const auto& [name, colour] : file.colours) {
            names.try_emplace(name, ColourOf(colour, names, name));
            known.insert(name);
        }
        return entry->second;
    }

    Model::NamedColour ColourOf(const std::string& text, const Colours& names, const std::string& name = {}) {
        if (const auto named = names.find(text); named != names.end()) {
            known.insert(text);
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
                        if (++parts > kMostParts) throw Error("repeat: a model has at most 100,000 parts");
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
        const Matrix mirror = Matrix::Place({}, {}, {-1, 1, 1});
        const bool hasTwin = bone.ends_with('L');
        AddAt(part, (hasTwin ? mirror * frame.place : frame.place * mirror) * place,
              hasTwin ? bone.substr(0, bone.size() - 1) + 'R' : bone, copy, seed, frame);
    }

    void AddModel(const ModelPart& part, Frame inner) {
        const Colours outer = inner.colours;
        for (const auto& [name, colour] : part.colours) inner.colours[name] = ColourOf(colour, outer, name);
        auto knownOutside = std::exchange(known, {});
        const std::string& path = Choose(part.model, inner.seed * 13);
        Spread(path, std::move(inner));
        for (const auto& [name, colour] : part.colours)
            if (part.model.IsText() && !known.contains(name))
                throw Error("colours: " + path + " has no colour \"" + name + "\"" +
                            ThereAre({known.begin(), known.end()}));
        known.merge(knownOutside);
    }

    void AddAt(const ModelPart& part, const Matrix& place, const std::string& bone, unsigned copy,
               unsigned seed, const Frame& frame) {
        const auto onItsSide = [&](std::string region) {
            if (region.ends_with('L') && bone.ends_with('R')) region.back() = 'R';
            return region;
        };
        const std::string region = onItsSide(part.region.empty() ? frame.region : part.region);
        if (!part.model.IsNull())
            return AddModel(part, {place, bone, frame.colours, frame.stretch * part.stretch,
                                   seed * 101 + copy, frame.depth + 1, region});
        Solid solid = SolidOf(part);
        corners += static_cast<std::size_t>(solid.across * solid.up + solid.sides * 3);
        if (corners > kMostCorners) throw Error("cells: a model has at most 2,000,000 corners");
        solid.size = solid.size * frame.stretch;
        solid.place = place;
        if (part.floor.x > 0)
            solid.place = place * Matrix::Place({}, Rotation::Euler(-90, 0, 0), Vec3::One());
        solid.bone = AddIfNew(bones, bone);
        solid.region = region.empty() ? -1 : AddIfNew(regions, region);
        for (std::size_t i = 0; i < part.slices.size(); ++i)
            solid.slices.push_back({AddIfNew(regions, onItsSide(part.slices[i])),
                                    i < part.slicedAt.size() ? part.slicedAt[i] : 1});
        const bool takesTurns = part.colour.IsList();
        if (takesTurns && part.colour.AsList().empty()) throw Error("colour: the list is empty");
        const Value& text =
            takesTurns ? part.colour.AsList()[copy % part.colour.AsList().size()] : part.colour;
        const Model::NamedColour colour = ColourOf(text.IsNull() ? "#FFFFFF" : text.AsText(), frame.colours);
        solid.colour = colour.colour * part.shade;
        solid.shade = part.shade;
        if (!colour.name.empty() && colours.size() < 255) solid.named = AddIfNew(colours, colour) + 1;
        solids.push_back(solid);
    }

    static Solid SolidOf(const ModelPart& part) {
        Solid solid;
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
        solid.foot = part.floor.x > 0 ? 1 : part.foot;
        solid.open = OpenSides(part.open);
        solid.sides = std::max(3, part.sides);
        solid.across = ToInt(part.cells.x);
        solid.up = ToInt(part.cells.y);
        solid.uneven = part.uneven;
        solid.onlyNear = part.near;
        solid.blocksLight = part.shades && part.glow < 0.3f && part.outline.empty();
        return solid;
    }

    static const std::string& Choose(const Value& choice, unsigned number) {
        if (!choice.IsList()) return choice.AsText();
        const Value::List& list = choice.AsList();
        if (list.empty()) throw Error("a list of models is empty");
        return list[ToInt<std::size_t>(NoiseOf(number) * static_cast<float>(list.size()))].AsText();
    }

    // Gives its place in the list.
    template <class T>
    static int AddIfNew(std::vector<T>& list, const T& one) {
        if (std::ranges::find(list, one) == list.end()) list.push_back(one);
        return static_cast<int>(std::ranges::find(list, one) - list.begin());
    }
};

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
    // What is left to chance differs from model to model.
    unsigned seed = 0;
    for (const char sign : Path()) seed = seed * 31 + static_cast<unsigned char>(sign);
    Spreader spreader{bones, optional, regions, colours, solids};
    spreader.Spread(Path(), {.seed = seed});
    spreader.GiveRegions();
    if (regions.size() > 256) throw Error("a model can have 256 regions");
    if (bones.size() > 64) throw Error("a model can have 64 bones");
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
    for (const Solid& solid : solids)
        if (detail != Detail::Far || !solid.onlyNear)
            AddInNamedColour(mesh, solid,
                             [&](const Solid& one) { AddSolid(mesh, one, detail == Detail::Near); });
    return mesh;
}

const Mesh& Model::InRegions() const {
    if (inRegions.vertices.empty())
        for (const Solid& solid : solids)
            AddInNamedColour(inRegions, solid,
                             [this](const Solid& one) { AddSolidInRegions(inRegions, one); });
    return inRegions;
}

Ref<Model> Model::With(Mesh mesh) const {
    const Ref<Model> made = Assets::Make<Model>();
    made->bones = bones, made->optional = optional, made->regions = regions, made->colours = colours;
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
