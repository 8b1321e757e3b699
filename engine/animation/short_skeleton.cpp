#include "engine/animation/short_skeleton.h"

#include <algorithm>
#include <cctype>

#include "engine/data/resources.h"
#include "engine/render/model.h"

namespace engine {
namespace {

DESCRIBED_ENUM(BoneForm, int, Auto, Box, Ball, Capsule, None)
// How a bone hangs on its parent when the figure falls. None: it is a rigid part of the parent. Loose: it is
// not connected with the parent, as the pelvis. Leg: an animal's leg or wing, where it leaves the body.
// Chain: a bone in a row of similar ones, as in a tail.
DESCRIBED_ENUM(BoneJoint, int, None, Loose, Spine, Neck, Shoulder, Elbow, Hip, Knee, Leg, Chain)

// How far a joint bends, in degrees. LimbJoint explains the four angles.
constexpr struct {
    float lowTwist, highTwist, swing, otherSwing;
} kLimits[] = {
    {},                  // None
    {},                  // Loose
    {-50, 20, 30, 20},   // Spine
    {-50, 40, 50, 30},   // Neck
    {-50, 160, 60, 60},  // Shoulder
    {0, 130, 30, 0},     // Elbow
    {-30, 75, 20, 35},   // Hip
    {-130, 0, 0, 0},     // Knee
    {-60, 60, 15, 30},   // Leg
    {-35, 35, 35, 20},   // Chain
};

// Kilograms for each cubic metre of the box around a bone's solids. Solids are the simple shapes of which a
// model consists.
constexpr float kDensity = 380;
constexpr int kFigureItself = -1;  // in place of the index of a parent bone

// A bone, with the fields that its line can have. docs/physics.md describes them.
struct BoneLine {
    DESCRIBED_RECORD()
    std::string on;  // the parent; empty for the figure itself
    Vec3 at, turn;
    bool both = false;  // whether "ThighL" also makes a mirrored "ThighR", with all bones below it
    int chain = 1;      // above 1, "Tail" makes "Tail1", "Tail2" and so on, each `step` from the one before
    Vec3 step;
    BoneForm form = BoneForm::Auto;  // the collider's shape; with None, the solids count for the parent
    BoneJoint joint = BoneJoint::None;
    float mass = 0;  // kilograms; 0: calculated from the size

    // ---- These fields are not in the line itself
    std::string name;
    Value::Members extras;       // components, tag and layer for the bone's object
    int parent = kFigureItself;  // index
    // The box around the bone's solids. If the bone has no solids, `low` stays above `high`.
    Vec3 low = Vec3::One() * kInfinity, high = -low;
    float ownMass = 0;  // kilograms, calculated from the size
};
DESCRIBE(BoneLine, on, at, turn, both, chain, step, form, joint, mass)

// A skeleton as it is written. docs/physics.md describes the fields.
struct SkeletonFile {
    DESCRIBED_RECORD()
    std::string like, model;  // another skeleton, and the model that the colliders should fit
    Value layer, points, bones;
};
DESCRIBE(SkeletonFile, like, model, layer, points, bones)

// Reads a skeleton. A skeleton that names another one in "like" takes over everything that it doesn't say
// itself. `data` can also be only the name of another skeleton.
SkeletonFile ReadSkeleton(const Value& data, int depth = 0) {
    constexpr int kDeepest = 8;  // more skeletons in a row are taken for one that names itself
    SkeletonFile own;
    if (data.IsText())
        own.like = data.AsText();
    else
        ReadFields(&own, SkeletonFile::DescribedType(), data);
    if (own.like.empty()) return own;
    const auto text = Resources::Text(own.like);
    if (!text || depth > kDeepest) throw Error("there is no skeleton \"" + own.like + "\"");
    SkeletonFile result = ReadSkeleton(Value::ParseJson(*text), depth + 1);
    if (!own.model.empty()) result.model = own.model;
    if (!own.layer.IsNull()) result.layer = own.layer;
    if (!own.points.IsNull()) result.points = own.points;
    if (own.bones.IsNull()) return result;
    for (const auto& [name, line] : own.bones.AsObject()) {
        const bool isNewBone = line.Find("on") != nullptr;
        if (!result.bones.Find(name) && !isNewBone) throw Error(own.like + " has no bone \"" + name + "\"");
        for (const auto& [key, value] : line.AsObject()) result.bones[name][key] = value;
    }
    return result;
}

class SkeletonWriter {
public:
    explicit SkeletonWriter(const SkeletonFile& file) : layer(file.layer) {
        for (const auto& [name, line] : file.bones.AsObject()) {
            try {
                AddLine(name, line);
            } catch (const Error& error) {
                throw Error(name + ": " + error.what());
            }
        }
    }

    // Calculates the box around the solids of each bone, and the mass of each body.
    void Measure(const Model& model) {
        for (const Solid& solid : model.Solids()) {
            int bone = Find(model.Bones()[solid.bone]);
            Matrix place = solid.place;
            // If a bone has no collider, its solids count for the parent, and are placed in relation to it.
            while (bone >= 0 && bones[bone].form == BoneForm::None) {
                place = Matrix::Place(bones[bone].at, Rotation::Euler(bones[bone].turn), Vec3::One()) * place;
                bone = bones[bone].parent;
            }
            const bool isTooSmallToHit = solid.onlyNear;
            if (bone < 0 || isTooSmallToHit) continue;
            for (int i = 0; i < 8; ++i) {  // the corners of the solid
                const Vec3 corner = place.Point(
                    solid.size * Vec3{i & 1 ? 0.5f : -0.5f, i & 2 ? 0.5f : -0.5f, i & 4 ? 0.5f : -0.5f});
                bones[bone].low = Min(bones[bone].low, corner);
                bones[bone].high = Max(bones[bone].high, corner);
            }
        }
        for (int i = 0; i < Count(); ++i) {
            const Vec3 size = Max(bones[i].high - bones[i].low, {});
            const int body = BodyAt(i);
            if (body >= 0) bones[body].ownMass += size.x * size.y * size.z * kDensity;
        }
    }

    // Whether the figure can fall as a ragdoll.
    bool CanFall() const {
        return std::ranges::any_of(bones, [](const BoneLine& bone) { return bone.joint != BoneJoint::None; });
    }

    Value ChildrenOf(int parent) const {
        Value::List children;
        for (int i = 0; i < Count(); ++i)
            if (bones[i].parent == parent) children.push_back(Write(i));
        return children;
    }

private:
    int Count() const { return static_cast<int>(bones.size()); }
    int Find(const std::string& name) const {  // -1 if there is no such bone
        const auto found = std::ranges::find(bones, name, &BoneLine::name);
        return found == bones.end() ? -1 : static_cast<int>(found - bones.begin());
    }
    // A bone with a joint becomes a body of its own when the figure falls. This finds the body to which a
    // bone belongs: the bone itself or the nearest one above it. -1 if there is none.
    int BodyAt(int bone) const {
        while (bone >= 0 && bones[bone].joint == BoneJoint::None) bone = bones[bone].parent;
        return bone;
    }

    void AddLine(const std::string& name, const Value& data) {
        BoneLine line;
        Value::Members fields;
        for (const Value::Member& member : data.AsObject()) {
            const std::string& key = member.first;
            const bool isComponent = std::isupper(static_cast<unsigned char>(key[0]));
            const bool isExtra = isComponent || key == "tag" || key == "layer";
            (isExtra ? line.extras : fields).push_back(member);
        }
        ReadFields(&line, BoneLine::DescribedType(), fields);
        if (line.chain < 1 || line.chain > 32) throw Error("chain: from 1 to 32 bones");
        const int parent = Find(line.on);
        if (parent >= 0 && bones[parent].both) line.both = true;
        if (line.both && !name.ends_with('L'))
            throw Error("the name of a bone on both sides must end with L");
        if (!line.both) return AddChain(line, name, "");

        const std::string stem = name.substr(0, name.size() - 1);
        AddChain(line, stem, "L");
        if (parent >= 0 && bones[parent].both) line.on.back() = 'R';
        line.at.x *= -1;  // mirrors the bone
        line.step.x *= -1;
        line.turn.y *= -1;
        line.turn.z *= -1;
        AddChain(line, stem, "R");
    }

    // Adds a bone for each link. Most lines have only one.
    void AddChain(BoneLine line, const std::string& stem, const char* side) {
        for (int link = 1; link <= line.chain; ++link) {
            line.name = stem + (line.chain > 1 ? std::to_string(link) : "") + side;
            line.parent = Find(line.on);
            if (line.parent < 0 && !line.on.empty())
                throw Error("there is no bone \"" + line.on + "\" above this line");
            if (Find(line.name) >= 0) throw Error("there are two bones \"" + line.name + "\"");
            bones.push_back(line);
            // The next link hangs on this one.
            line.on = line.name;
            line.at = line.step;
            line.turn = {};
        }
    }

    static Value::Member ColliderOf(const BoneLine& bone) {
        const Vec3 size = bone.high - bone.low;
        const float lengths[] = {size.x, size.y, size.z}, sum = size.x + size.y + size.z;
        const auto along = std::ranges::max_element(lengths) - lengths;  // the longest axis; 0 is x
        const float width = (sum - lengths[along]) / 2;                  // the average of the other two axes
        const bool isLong = bone.joint != BoneJoint::None && lengths[along] > 1.9f * width;
        Value collider;
        collider["centre"] = WriteValue((bone.low + bone.high) / 2);
        if (bone.form == BoneForm::Ball) {
            collider["radius"] = sum / 5;  // a little more than half the average length, which is sum / 6
            return {"SphereCollider", collider};
        }
        if (bone.form == BoneForm::Capsule || (bone.form == BoneForm::Auto && isLong)) {
            collider["radius"] = width / 2;
            collider["height"] = lengths[along];
            collider["along"] = std::string(1, "XYZ"[along]);
            return {"CapsuleCollider", collider};
        }
        collider["size"] = WriteValue(size);
        return {"BoxCollider", collider};
    }

    // Connects the bone with the nearest body above it.
    Value JointOf(const BoneLine& bone) const {
        std::string path = "..";  // leads from the bone to that body
        for (int above = bone.parent; above != BodyAt(bone.parent); above = bones[above].parent)
            path += "/..";
        const auto& limits = kLimits[static_cast<int>(bone.joint)];
        return Value::Members{{"connected", path},
                              {"lowTwist", limits.lowTwist},
                              {"highTwist", limits.highTwist},
                              {"swing", limits.swing},
                              {"otherSwing", limits.otherSwing}};
    }

    Value Write(int index) const {
        const BoneLine& bone = bones[index];
        Value object =
            Value::Members{{"name", bone.name}, {"at", WriteValue(bone.at)}, {"turn", WriteValue(bone.turn)}};
        const bool hasSolids = bone.low.x <= bone.high.x;
        if (hasSolids) {
            object.AsObject().push_back(ColliderOf(bone));
            if (!layer.IsNull()) object["layer"] = layer;
        }
        if (bone.joint != BoneJoint::None) {
            // A body weighs at least a tenth of the heaviest one, because a joint between a very light and a
            // very heavy body trembles.
            const float heaviest = std::ranges::max(bones, {}, &BoneLine::ownMass).ownMass;
            const float least = std::max(0.1f, heaviest / 10);  // kilograms
            // The body is disabled until the figure falls.
            object["RigidBody"] = Value::Members{
                {"enabled", false}, {"mass", bone.mass > 0 ? bone.mass : std::max(least, bone.ownMass)}};
            if (bone.joint != BoneJoint::Loose && BodyAt(bone.parent) >= 0)
                object["LimbJoint"] = JointOf(bone);
        }
        // A component that the object already has, such as its collider, only changes in the fields given.
        for (const auto& [key, value] : bone.extras) {
            if (!object.Find(key) || !value.IsObject())
                object[key] = value;
            else
                for (const auto& [field, changed] : value.AsObject()) object[key][field] = changed;
        }
        object["children"] = ChildrenOf(index);
        return object;
    }

    Value layer;                  // the colliders' layer
    std::vector<BoneLine> bones;  // parents before their children
};

}  // namespace

Value WriteOutSkeleton(const Value& skeleton, const Value& object) {
    SkeletonFile file = ReadSkeleton(skeleton);
    const Value* solids = object.Find("Solids");  // the component that shows the figure's model
    const Value* shownModel = solids ? solids->Find("model") : nullptr;
    if (shownModel && file.model.empty()) file.model = shownModel->AsText();
    SkeletonWriter writer(file);
    if (!file.model.empty()) {
        const Ref<Model> model = Model::Named(file.model);
        if (!model) throw Error("there is no model \"" + file.model + "\"");
        writer.Measure(*model);
    }
    Value members =
        Value::Members{{"Figure", Value::Members{}}, {"children", writer.ChildrenOf(kFigureItself)}};
    if (!file.points.IsNull()) members["Figure"]["points"] = file.points;
    if (!writer.CanFall()) return members;
    members["RigidBody"]["kinematic"] = true;  // the body goes where the game puts the figure
    members["Ragdoll"] = Value::Members{};
    return members;
}

}  // namespace engine
