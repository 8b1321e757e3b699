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

constexpr bool kWithInactive = true;  // for GetAllBelow

// The number of objects below `above` that have this name.
int CountNamed(const SceneObject& above, const std::string& name) {
    int count = 0;
    for (const SceneObject* child : above.Children())
        count += (child->Name() == name ? 1 : 0) + CountNamed(*child, name);
    return count;
}

// Whether `name` is probably a misspelling of `known`: they differ in capitals only, in one small
// letter, or in the order of two small letters. Names such as "ArmL" and "ArmR", or "Slot1" and
// "Slot2", differ on purpose.
bool IsMisspelt(const std::string& name, const std::string& known) {
    constexpr std::size_t kShortName = 3;  // names with so few letters may differ in one of them
    if (name == known) return false;
    if (ToLower(name) == ToLower(known)) return true;
    // Removes what both have in common at the beginning and at the end.
    std::string_view a = name, b = known;
    while (!a.empty() && !b.empty() && a.front() == b.front()) {
        a.remove_prefix(1);
        b.remove_prefix(1);
    }
    while (!a.empty() && !b.empty() && a.back() == b.back()) {
        a.remove_suffix(1);
        b.remove_suffix(1);
    }
    const auto isSmall = [](std::string_view part) { return std::ranges::all_of(part, ::islower); };
    const bool isSwap = a.size() == 2 && b.size() == 2 && a[0] == b[1] && a[1] == b[0];
    const bool isOneLetter = a.size() <= 1 && b.size() <= 1;
    return known.size() > kShortName && isSmall(a) && isSmall(b) && (isSwap || isOneLetter);
}

// Checks the names in one file, and reports mistakes with the file's path.
class Checker {
public:
    explicit Checker(std::string path) : path(std::move(path)) {}

    // Checks a scene or template. `top` is the loaded object, and `data` the file's content.
    void Tree(SceneObject& top, const Value& data) {
        CheckOverrides(data, /*inherited=*/nullptr);
        for (const auto& solids : top.GetAllBelow<Solids>(kWithInactive)) CheckShown(*solids);
        for (const auto& player : top.GetAllBelow<ClipPlayer>(kWithInactive)) CheckPlayer(*player);
        for (const auto& animator : top.GetAllBelow<Animator>(kWithInactive))
            if (const Ref<Controller>& controller = animator->GetController())
                CheckStates(*controller, animator->Object());
        for (const auto& figure : top.GetAllBelow<Figure>(kWithInactive))
            for (const auto& [point, bone] : figure->Points())
                CheckBone(figure->Object(), bone, "the point " + point);
    }

    // A material sets properties of its shader, whose names begin with "_", and colours of a model. If the
    // model isn't known (null), each name without "_" counts as one of its colours.
    void Properties(const Material& material, const Model* model) {
        const Ref<Shader> shader = material.Shader() ? material.Shader() : Assets::Make<Shader>();
        for (const std::string& name : material.Names()) {
            const bool isColour =
                model ? IsOneOf(name, model->Colours(), &Model::NamedColour::name) : !name.starts_with('_');
            // `tint`, `flash` and the like contain the names that the shader has for these properties.
            if (!isColour && name != shader->tint && name != shader->flash && name != shader->emission &&
                name != shader->dissolve && name != DShaderParam::Fill && !shader->recolours.contains(name) &&
                !shader->fills.contains(name) && !IsOneOf(name, shader->keeps))
                Fail("neither shader nor model knows the property \"" + name + "\"");
        }
    }

private:
    void Fail(const std::string& text) const { log::Error(path + ": " + text); }

    // Reports a bone that is missing or exists twice. `user` says in the message what needs the bone. An
    // empty name or "." stands for the figure itself.
    void CheckBone(SceneObject& figure, const std::string& name, const std::string& user,
                   bool isOptional = false) {
        const bool isFigureItself = name.empty() || name == ".";
        const int count = isFigureItself ? 1 : CountNamed(figure, name);
        if (count == 0 && !isOptional) Fail(figure.Name() + " has no bone \"" + name + "\" for " + user);
        if (count > 1) Fail(figure.Name() + " has two bones \"" + name + "\" for " + user);
    }

    // Checks that the figure has all bones of the model that it shows.
    void CheckShown(Solids& solids) {
        const Ref<Model>& model = solids.Shown();
        if (!model) return;
        for (const std::string& bone : model->Bones())
            CheckBone(solids.Skeleton(), bone, model->Path(), model->IsOptional(bone));
        if (solids.SharedMaterial()) Properties(*solids.SharedMaterial(), model.Get());
    }

    // Checks a clip that this figure plays: its bones, the objects that it shows or hides, and its events,
    // which a component of the figure must handle.
    void CheckPlayed(const Clip& clip, SceneObject& figure) {
        for (const std::string& bone : clip.Bones())
            // "LeftHand@Grip" names a bone and a place on a gun. Only the bone is checked.
            CheckBone(figure, bone.substr(0, bone.find(Clip::kHolds)), clip.Path(), clip.IsOptional(bone));
        for (const Clip::Showing& showing : clip.Showings())
            CheckBone(figure, showing.object, clip.Path(), clip.IsOptional(showing.object));
        for (const ClipEvent& event : clip.Events()) {
            const auto handlesEvent = [&](auto* component) {
                return component->DynamicType().FindOperation(event.call);
            };
            if (!clip.IsOptional(event.call) && std::ranges::none_of(figure.Components(), handlesEvent))
                Fail("nothing on " + figure.Name() + " hears the event \"" + event.call + "\" of " +
                     clip.Path());
        }
    }

    void CheckPlayer(ClipPlayer& player) {
        // The fields "start" and "clips" are private, so they are read in the form of a template's file.
        const Value fields = WriteFields(&player, ClipPlayer::DescribedType());
        const std::string& start = fields.Find("start")->AsText();
        bool hasStart = start.empty();
        for (const Value& name : fields.Find("clips")->AsList()) {
            const Ref<Clip> clip = name.IsText() ? Assets::Load<Clip>(name.AsText()) : nullptr;
            if (!clip) continue;
            CheckPlayed(*clip, player.Object());
            hasStart = hasStart || clip->Name() == start;
        }
        if (!hasStart) Fail("there is no clip \"" + start + "\" to start with");
    }

    void CheckStates(const Controller& controller, SceneObject& figure) {
        for (const std::string& name : controller.ClipNames())
            CheckPlayed(*controller.FindClip(name), figure);
        for (const StateGraph::Layer& layer : controller.Graph().layers)
            for (const std::string& bone : layer.bones) CheckBone(figure, bone, "the layer " + layer.name);
    }

    // A template can change the children of the template that it is based on: it names them again. If a name
    // is misspelt, this adds a new child instead. So this reports new children with nearly the name of an
    // inherited one. `inherited` is the object of the other template, or null.
    void CheckOverrides(const Value& data, const SceneObject* inherited) {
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
            CheckOverrides(child, known.Get());
        }
    }

    std::string path;
};

// Loading a file reports most mistakes by itself, so most kinds are only loaded. Only scenes, templates and
// materials need more checks.
void Check(const std::string& path, const Value& data) {
    switch (Look::KindOf(path, data)) {
        case AssetKind::Scene: {
            const Ref<SceneObject> top = SceneObject::CreateInert(path);
            ReadTree(*top, data, path);
            Checker(path).Tree(*top, data);
            return top->DestroyNow();
        }
        case AssetKind::Template:
            // A piece that several screens use is checked together with these screens.
            if (data.Find("parameters")) return;
            if (const TemplateRef original = Template::Named(path))
                Checker(path).Tree(original->Content(), data);
            return;
        case AssetKind::Material:
            if (const auto material = Assets::Load<Material>(path))
                Checker(path).Properties(*material, /*model=*/nullptr);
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
