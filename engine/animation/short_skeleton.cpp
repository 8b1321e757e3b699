#include "engine/animation/short_skeleton.h"

#include <algorithm>
#include <cctype>

#include "engine/data/resources.h"
#include "engine/render/model.h"

namespace engine {
namespace {

DESCRIBED_ENUM(BoneForm, int, Auto, Box, Ball, Capsule, None)
DESCRIBED_ENUM(BoneJoint, int, None, Loose, Spine, Neck, Shoulder, Elbow, Hip, Knee, Leg, Chain)

// How far a joint bends, in degrees; by BoneJoint.
constexpr struct {
    float lowTwist, highTwist, swing, otherSwing;
} kLimits[] = {{},
               {},
               {-50, 20, 30, 20},
               {-50, 40, 50, 30},
               {-50, 160, 60, 60},
               {0, 130, 30, 0},
               {-30, 75, 20, 35},
               {-130, 0, 0, 0},
               {-60, 60, 15, 30},
               {-35, 35, 35, 20}};

constexpr float kDensity = 380;  // kilograms in a cubic metre of the boxes around the solids

struct BoneLine {
    DESCRIBED_RECORD()
    std::string on;  // its parent; none: the figure
    Vec3 at, turn;
    bool both = false;  // "ThighL" again as "ThighR", with all below it
    int chain = 1;      // "Tail" becomes "Tail1", "Tail2", …, each `step` from the one before
    Vec3 step;
    BoneForm form = BoneForm::Auto;  // None: its solids count for its parent
    BoneJoint joint = BoneJoint::None;
    float mass = 0;  // 0: by its size

    std::string name;
    Value::Members extras;  // components, tag and layer
    int parent = -1;
    Vec3 low = Vec3::One() * kInfinity, high = -low;  // of its solids
    float ownMass = 0;
};
DESCRIBE(BoneLine, on, at, turn, both, chain, step, form, joint, mass)

struct SkeletonFile {
    DESCRIBED_RECORD()
    std::string like, model;
    Value layer, points, bones;
};
DESCRIBE(SkeletonFile, like, model, layer, points, bones)

// What a skeleton says itself, over what the one says that it is `like`.
SkeletonFile ReadSkeleton(const Value& data, int depth = 0) {
    SkeletonFile own;
    if (data.IsText())
        own.like = data.AsText();
    else
        ReadFields(&own, SkeletonFile::DescribedType(), data);
    if (own.like.empty()) return own;
    const auto text = Resources::Text(own.like);
    if (!text || depth > 8) throw Error("there is no skeleton \"" + own.like + "\"");
    SkeletonFile all = ReadSkeleton(Value::ParseJson(*text), depth + 1);
    if (!own.model.empty()) all.model = own.model;
    if (!own.layer.IsNull()) all.layer = own.layer;
    if (!own.points.IsNull()) all.points = own.points;
    if (own.bones.IsNull()) return all;
    for (const auto& [name, line] : own.bones.AsObject()) {
        if (!all.bones.Find(name) && !line.Find("on"))
            throw Error(own.like + " has no bone \"" + name + "\"");
        for (const auto& [key, value] : line.AsObject()) all.bones[name][key] = value;
    }
    return all;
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

    // Solids that only show from near by are too small to be hit.
    void Measure(const Model& model) {
        for (const Solid& solid : model.Solids()) {
            int bone = Find(model.Bones()[solid.bone]);
            Matrix place = solid.place;
            for (; bone >= 0 && bones[bone].form == BoneForm::None; bone = bones[bone].parent)
                place = Matrix::Place(bones[bone].at, Rotation::Euler(bones[bone].turn), Vec3::One()) * place;
            if (bone < 0 || solid.onlyNear) continue;
            for (int i = 0; i < 8; ++i) {
                const Vec3 corner = place.Point(
                    solid.size * Vec3{i & 1 ? 0.5f : -0.5f, i & 2 ? 0.5f : -0.5f, i & 4 ? 0.5f : -0.5f});
                bones[bone].low = Min(bones[bone].low, corner);
                bones[bone].high = Max(bones[bone].high, corner);
            }
        }
        for (int i = 0; i < Count(); ++i) {
            const Vec3 size = Max(bones[i].high - bones[i].low, {});
            if (const int body = BodyAt(i); body >= 0)
                bones[body].ownMass += size.x * size.y * size.z * kDensity;
        }
    }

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
    int Find(const std::string& name) const {
        const auto found = std::ranges::find(bones, name, &BoneLine::name);
        return found == bones.end() ? -1 : static_cast<int>(found - bones.begin());
    }
    // The nearest bone from here upward that becomes a loose body.
    int BodyAt(int bone) const {
        while (bone >= 0 && bones[bone].joint == BoneJoint::None) bone = bones[bone].parent;
        return bone;
    }

    void AddLine(const std::string& name, const Value& data) {
        BoneLine line;
        Value::Members own;
        for (const Value::Member& member : data.AsObject()) {
            const std::string& key = member.first;
            const bool isExtra =
                std::isupper(static_cast<unsigned char>(key[0])) || key == "tag" || key == "layer";
            (isExtra ? line.extras : own).push_back(member);
        }
        ReadFields(&line, BoneLine::DescribedType(), own);
        if (line.chain < 1 || line.chain > 32) throw Error("chain: from 1 to 32 bones");
        const int parent = Find(line.on);
        if (parent >= 0 && bones[parent].both) line.both = true;
        if (line.both && !name.ends_with('L'))
            throw Error("the name of a bone on both sides must end with L");
        AddChain(line, line.both ? name.substr(0, name.size() - 1) : name, line.both ? "L" : "");
        if (!line.both) return;
        if (parent >= 0 && bones[parent].both) line.on.back() = 'R';
        line.at.x *= -1, line.step.x *= -1, line.turn.y *= -1, line.turn.z *= -1;
        AddChain(line, name.substr(0, name.size() - 1), "R");
    }

    void AddChain(BoneLine line, const std::string& stem, const char* side) {
        for (int link = 1; link <= line.chain; ++link) {
            line.name = stem + (line.chain > 1 ? std::to_string(link) : "") + side;
            line.parent = Find(line.on);
            if (line.parent < 0 && !line.on.empty())
                throw Error("there is no bone \"" + line.on + "\" above this line");
            if (Find(line.name) >= 0) throw Error("there are two bones \"" + line.name + "\"");
            bones.push_back(line);
            line.on = line.name, line.at = line.step, line.turn = {};
        }
    }

    static Value::Member ColliderOf(const BoneLine& bone) {
        const Vec3 size = bone.high - bone.low;
        const float lengths[] = {size.x, size.y, size.z}, sum = size.x + size.y + size.z;
        const auto along = std::ranges::max_element(lengths) - lengths;
        const float width = (sum - lengths[along]) / 2;
        const bool isLong = bone.joint != BoneJoint::None && lengths[along] > 1.9f * width;
        Value collider;
        collider["centre"] = WriteValue((bone.low + bone.high) / 2);
        if (bone.form == BoneForm::Ball) {
            collider["radius"] = sum / 5;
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

    Value JointOf(const BoneLine& bone) const {
        std::string path = "..";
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
        if (bone.low.x <= bone.high.x) {
            object.AsObject().push_back(ColliderOf(bone));
            if (!layer.IsNull()) object["layer"] = layer;
        }
        if (bone.joint != BoneJoint::None) {
            // A joint between a very light and a very heavy body trembles.
            const float least = std::max(0.1f, std::ranges::max(bones, {}, &BoneLine::ownMass).ownMass / 10);
            object["RigidBody"] = Value::Members{
                {"enabled", false}, {"mass", bone.mass > 0 ? bone.mass : std::max(least, bone.ownMass)}};
            if (bone.joint != BoneJoint::Loose && BodyAt(bone.parent) >= 0)
                object["LimbJoint"] = JointOf(bone);
        }
        for (const auto& [key, value] : bone.extras) {
            if (!object.Find(key) || !value.IsObject())
                object[key] = value;
            else
                for (const auto& [field, changed] : value.AsObject()) object[key][field] = changed;
        }
        object["children"] = ChildrenOf(index);
        return object;
    }

    Value layer;
    std::vector<BoneLine> bones;  // parents before their children
};

}  // namespace

Value WriteOutSkeleton(const Value& skeleton, const Value& object) {
    SkeletonFile file = ReadSkeleton(skeleton);
    const Value* solids = object.Find("Solids");
    if (const Value* shown = solids ? solids->Find("model") : nullptr; shown && file.model.empty())
        file.model = shown->AsText();
    SkeletonWriter writer(file);
    if (!file.model.empty()) {
        const Ref<Model> model = Model::Named(file.model);
        if (!model) throw Error("there is no model \"" + file.model + "\"");
        writer.Measure(*model);
    }
    Value members = Value::Members{{"Figure", Value::Members{}}, {"children", writer.ChildrenOf(-1)}};
    if (!file.points.IsNull()) members["Figure"]["points"] = file.points;
    if (!writer.CanFall()) return members;
    members["RigidBody"]["kinematic"] = true;
    members["Ragdoll"] = Value::Members{};
    return members;
}

}  // namespace engine
