#include "debug/look/name_checks.h"

#include <algorithm>

#include "core/d_shader_param.h"
#include "core/is_one_of.h"
#include "debug/look/asset_kind.h"
#include "engine/animation/animator.h"
#include "engine/animation/clip_player.h"
#include "engine/animation/controller.h"
#include "engine/animation/short_skeleton.h"
#include "engine/core/log.h"
#include "engine/data/resources.h"
#include "engine/render/figure.h"
#include "engine/render/particle_effect.h"
#include "engine/render/solids.h"
#include "engine/scene/bones.h"
#include "engine/text/text.h"

namespace Orvale::Look {

namespace {

using namespace engine;

int CountNamed(const SceneObject& above, const std::string& name) {
    int count = 0;
    for (const SceneObject* child : above.Children())
        count += (child->Name() == name) + CountNamed(*child, name);
    return count;
}

// One slip of the finger apart. "ArmL" and "ArmR", or "Slot1" and "Slot2", are meant so.
bool IsMisspelt(const std::string& one, const std::string& other) {
    if (one == other) return false;
    if (ToLower(one) == ToLower(other)) return true;
    std::string_view a = one, b = other;
    while (!a.empty() && !b.empty() && a.front() == b.front()) a.remove_prefix(1), b.remove_prefix(1);
    while (!a.empty() && !b.empty() && a.back() == b.back()) a.remove_suffix(1), b.remove_suffix(1);
    const auto isSmall = [](std::string_view part) { return std::ranges::all_of(part, ::islower); };
    const bool isSwap = a.size() == 2 && b.size() == 2 && a[0] == b[1] && a[1] == b[0];
    return other.size() > 3 && isSmall(a) && isSmall(b) && (isSwap || (a.size() <= 1 && b.size() <= 1));
}

class Checker {
public:
    explicit Checker(std::string path) : path(std::move(path)) {}

    void Tree(SceneObject& top, const Value& data) {
        Overrides(data, nullptr);
        for (const auto& solids : top.GetAllBelow<Solids>(true)) Shown(*solids);
        for (const auto& player : top.GetAllBelow<ClipPlayer>(true)) Player(*player);
        for (const auto& animator : top.GetAllBelow<Animator>(true))
            if (const Ref<Controller>& controller = animator->GetController())
                States(*controller, animator->Object());
        for (const auto& figure : top.GetAllBelow<Figure>(true))
            for (const auto& [point, bone] : figure->Points())
                Bone(figure->Object(), bone, "the point " + point);
    }

    // Without a model, any name that is not a property's may be one of its colours.
    void Properties(const Material& material, const Model* model) {
        const Ref<Shader> shader = material.Shader() ? material.Shader() : Assets::Make<Shader>();
        for (const std::string& name : material.Names()) {
            const bool isColour =
                model ? IsOneOf(name, model->Colours(), &Model::NamedColour::name) : !name.starts_with('_');
            if (!isColour && name != shader->tint && name != shader->flash && name != shader->emission &&
                name != shader->dissolve && name != DShaderParam::Fill && !shader->recolours.contains(name) &&
                !shader->fills.contains(name) && !IsOneOf(name, shader->keeps))
                Fail("neither shader nor model knows the property \"" + name + "\"");
        }
    }

private:
    void Fail(const std::string& text) const { log::Error(path + ": " + text); }

    void Bone(SceneObject& figure, const std::string& name, const std::string& user,
              bool isOptional = false) {
        const int count = name.empty() || name == "." ? 1 : CountNamed(figure, name);
        if (count == 0 && !isOptional) Fail(figure.Name() + " has no bone \"" + name + "\" for " + user);
        if (count > 1) Fail(figure.Name() + " has two bones \"" + name + "\" for " + user);
    }

    void Shown(Solids& solids) {
        const Ref<Model>& model = solids.Shown();
        if (!model) return;
        for (const std::string& bone : model->Bones())
            Bone(solids.Skeleton(), bone, model->Path(), model->IsOptional(bone));
        if (solids.SharedMaterial()) Properties(*solids.SharedMaterial(), model.Get());
    }

    void Played(const Clip& clip, SceneObject& figure) {
        for (const std::string& bone : clip.Bones())
            Bone(figure, bone.substr(0, bone.find(Clip::kHolds)), clip.Path(), clip.IsOptional(bone));
        for (const Clip::Showing& showing : clip.Showings())
            Bone(figure, showing.object, clip.Path(), clip.IsOptional(showing.object));
        for (const ClipEvent& event : clip.Events())
            if (!clip.IsOptional(event.call) && std::ranges::none_of(figure.Components(), [&](auto* one) {
                    return one->DynamicType().FindOperation(event.call);
                }))
                Fail("nothing on " + figure.Name() + " hears the event \"" + event.call + "\" of " +
                     clip.Path());
    }

    void Player(ClipPlayer& player) {
        const Value fields = WriteFields(&player, ClipPlayer::DescribedType());
        const std::string& start = fields.Find("start")->AsText();
        bool hasStart = start.empty();
        for (const Value& name : fields.Find("clips")->AsList()) {
            const Ref<Clip> clip = name.IsText() ? Assets::Load<Clip>(name.AsText()) : nullptr;
            if (!clip) continue;
            Played(*clip, player.Object());
            hasStart = hasStart || clip->Name() == start;
        }
        if (!hasStart) Fail("there is no clip \"" + start + "\" to start with");
    }

    void States(const Controller& controller, SceneObject& figure) {
        for (const std::string& name : controller.ClipNames()) Played(*controller.FindClip(name), figure);
        for (const StateGraph::Layer& layer : controller.Graph().layers)
            for (const std::string& bone : layer.bones) Bone(figure, bone, "the layer " + layer.name);
    }

    // A child whose name is nearly that of an inherited one was meant to change it.
    void Overrides(const Value& data, const SceneObject* inherited) {
        if (const Value* base = data.Find("template")) {
            const TemplateRef original = Template::Named(base->AsText());
            inherited = original ? &original->Content() : nullptr;
        }
        const Value* children = data.Find("children");
        for (const Value& child : children ? children->AsList() : Value::List()) {
            const Value* name = inherited ? child.Find("name") : nullptr;
            const Ref<SceneObject> known = name ? inherited->Find(name->AsText()) : nullptr;
            if (name && !known)
                for (const SceneObject* other : inherited->Children())
                    if (IsMisspelt(name->AsText(), other->Name()))
                        Fail("the child \"" + name->AsText() + "\" is new, beside \"" + other->Name() + "\"");
            Overrides(child, known.Get());
        }
    }

    std::string path;
};

void Check(const std::string& path, const Value& data) {
    switch (Look::KindOf(path, data)) {
        case AssetKind::Scene: {
            const Ref<SceneObject> top = SceneObject::CreateInert(path);
            ReadTree(*top, data, path);
            Checker(path).Tree(*top, data);
            return top->DestroyNow();
        }
        case AssetKind::Template:
            if (data.Find("parameters")) return;  // a piece of the kit is checked where it is used
            if (const TemplateRef original = Template::Named(path))
                Checker(path).Tree(original->Content(), data);
            return;
        case AssetKind::Material:
            if (const auto material = Assets::Load<Material>(path))
                Checker(path).Properties(*material, nullptr);
            return;
        case AssetKind::Skeleton:
            return void(WriteOutSkeleton(path, {}));
        case AssetKind::Model:
            return void(Model::Named(path));
        case AssetKind::Clip:
            return void(Assets::Load<Clip>(path));
        case AssetKind::Controller:
            return void(Assets::Load<Controller>(path));
        case AssetKind::Particles:
            return void(Assets::Load<ParticleEffect>(path));
        case AssetKind::FigureLook:
            return void(Assets::Load<FigureLook>(path));
        case AssetKind::Icon:
            return void(engine::Picture::Named(path));
        case AssetKind::Shader:
            return void(Assets::Load<Shader>(path));
        case AssetKind::Other:  // read by the template or the code that knows its type
            return;
    }
}

}  // namespace

void CheckAsset(const std::string& path) {
    try {
        Check(path, Value::ParseJson(Resources::Bytes(path, ".json").value()));
    } catch (const std::exception& error) {
        log::Error(path + ": " + error.what());
    }
}

}  // namespace Orvale::Look
