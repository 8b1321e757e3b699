#include <algorithm>

#include "debug/look/asset_kind.h"
#include "debug/look/look.h"
#include "engine/animation/clip_player.h"
#include "engine/core/time.h"
#include "engine/core/timer.h"
#include "engine/data/resources.h"
#include "engine/input/screen.h"
#include "engine/physics/collider.h"
#include "engine/physics/ragdoll.h"
#include "engine/render/camera.h"
#include "engine/render/effect.h"
#include "engine/render/figure.h"
#include "engine/render/particle_system.h"
#include "engine/render/solids.h"
#include "engine/render/trail.h"
#include "engine/scene/bones.h"
#include "engine/scene/tree_tools.h"
#include "engine/text/format.h"
#include "engine/text/text.h"

// The modes of ./look for everything that is not a screen or an icon. Things, figures and clips are
// shown on a plain floor. Effects and guns are shown in the demo's street, because its bright end makes
// them easy to see.
namespace Orvale::Look {

namespace {

using engine::Ref, engine::SceneObject, engine::Template, engine::Vec3;

constexpr const char* kUsualFigure = "Prefab/Street/Worker";
constexpr float kFrameSeconds = 1 / 60.0f;

AssetKind KindOf(const Request& request) { return Look::KindOf(request.asset, request.data); }

SceneObject& ContentOf(const std::string& path) {
    const Ref<Template> original = Template::Named(path);
    if (!original) throw engine::Error("there is no template \"" + path + "\"");
    return original->Content();
}

// Shows a template without the game's own components, because these would look for a battle. Its animator and
// agent are left out, too: they would move the figure.
Ref<SceneObject> ShowBare(const std::string& path, SceneObject* parent = nullptr) {
    const auto keeps = [](const engine::Component& component) {
        const engine::TypeInfo& type = component.DynamicType();
        return type.qualified.starts_with("engine::") && type.name != "Animator" &&
               type.name != "NavigationAgent";
    };
    const Ref<SceneObject> shown = SceneObject::Clone(*engine::BareCopy(ContentOf(path), keeps), parent);
    shown->SetActive(true);
    return shown;
}

// Creates the objects that the text describes, which is written like a template's file.
Ref<SceneObject> ShowJson(const std::string& json) {
    const auto tree = SceneObject::CreateInert("Look");
    engine::ReadTree(*tree, engine::Value::ParseJson(json), "look");
    return SceneObject::Clone(*tree);
}

// A clip also names places on guns, such as "LeftHand@Grip". Only the part before the "@" is a bone.
bool HasBones(SceneObject& figure, const std::vector<std::string>& bones) {
    return std::ranges::all_of(bones, [&](const std::string& bone) {
        return bone.empty() || engine::FindBone(figure, bone.substr(0, bone.find(engine::Clip::kHolds)));
    });
}

// Returns the figure that can wear the model or play the clip of the request. This is the figure of --with,
// or else the first that has all these bones. Templates that name the asset are tried first, then the usual
// figure, and then all others with a skeleton. Without such a figure, the text is empty.
std::string FigureWith(const Request& request, const std::vector<std::string>& bones) {
    if (!request.with.empty()) return request.with;
    std::vector<std::string> candidates{kUsualFigure};
    for (const char* folder : {"Prefab", "bundles"})
        for (const std::string& path : engine::Resources::TextsBelow(folder)) {
            const std::string text = engine::Resources::Bytes(path, ".json").value_or("");
            if (text.find("\"Solids\"") == text.npos) continue;
            const bool namesIt = text.find('"' + request.asset + '"') != text.npos;
            if (namesIt || text.find("\"skeleton\"") != text.npos)
                candidates.insert(namesIt ? candidates.begin() : candidates.end(), path);
        }
    const auto found =
        std::ranges::find_if(candidates, [&](const auto& path) { return HasBones(ContentOf(path), bones); });
    return found == candidates.end() ? "" : *found;
}

// Takes eight pictures while the next seconds pass. If one picture is enough, it is the third, which shows
// the moment after a quarter of the time.
std::vector<Picture> Strip(const Request& request, float seconds) {
    constexpr int kPictures = 8, kBestPicture = 2;
    const int frames = std::max(kPictures, engine::RoundToInt(seconds * 60));
    std::vector<Picture> pictures;
    int frame = 0;
    for (int i = 0; i < kPictures; ++i) {
        for (; frame < 1 + i * frames / kPictures; ++frame) RunFor(kFrameSeconds);
        if (!request.onlyOne || i == kBestPicture)
            pictures.push_back(Snap(engine::Format("{0:F2} s", static_cast<float>(frame) / 60)));
    }
    return pictures;
}

// A floor, even light, and a camera that sees the whole thing. With a larger `room`, the camera is farther
// away, for things that move.
class Studio {
public:
    explicit Studio(SceneObject& thing, float room = 1) {
        // The lowest and the highest corner of all solids, which are boxes.
        Vec3 low = Vec3::One() * engine::kInfinity, high = -low;
        for (const Ref<engine::Solids>& solids : thing.GetAllBelow<engine::Solids>()) {
            if (!solids->Shown()) continue;
            for (const engine::Solid& solid : solids->Shown()->Solids()) {
                const engine::Matrix place = solids->Bones()[solid.bone]->ToWorldMatrix() * solid.place;
                // Each bit of `i` chooses one of the two sides in one direction.
                for (int i = 0; i < 8; ++i) {
                    const Vec3 side{i & 1 ? 0.5f : -0.5f, i & 2 ? 0.5f : -0.5f, i & 4 ? 0.5f : -0.5f};
                    const Vec3 corner = place.Point(solid.size * side);
                    low = Min(low, corner);
                    high = Max(high, corner);
                }
            }
        }
        const bool hasNoSolids = low.x > high.x;
        if (hasNoSolids) {
            low = -Vec3::One();
            high = Vec3::One();
        }
        centre = (low + high) / 2;
        distance = Distance(low, high) * 2 * room;
        engine::Screen::SetSize({440, 480});
        ShowJson(R"({"Environment": {"air": {"hasFog": false, "vignette": 0, "keyFrom": [-0.4, 0.8, 0.5],
            "key": {"colour": "#FFE8D8", "strength": 0.8}, "above": {"colour": "#C0C0F0", "strength": 0.5}}}})");
        const auto floor = ShowJson(
            R"({"layer": "Ground", "BoxCollider": {"centre": [0, -0.5, 0], "size": [99, 1, 99]}, "children": [
            {"at": [0, -0.5, 0], "scale": [99, 1, 99], "Solids": {"model": "Models/Marker/Floor", "castsShadow": false}}]})");
        // The floor is at the height 0, or under a thing that reaches deeper.
        floor->SetPosition({0, low.y < -0.1f ? low.y : 0, 0});
        camera = ShowJson(R"({"Camera": {"fieldOfView": 30, "clear": "Colour", "background": "#4A3C80"}})");
    }

    // Places the camera. 0 degrees of `yaw` show the front of a figure, and 180 its back. `pitch` is how many
    // degrees the camera looks down.
    void LookFrom(float yaw, float pitch = 8) const {
        const auto turn = engine::Rotation::Euler(pitch, yaw + 180, 0);
        camera->SetPlace(centre - turn.Forward() * distance, turn);
    }

private:
    Vec3 centre;
    float distance;
    Ref<SceneObject> camera;
};

// Draws the edges of all colliders in front of everything else: triggers are yellow,
// and other colliders green.
class ColliderEdges final : public engine::Drawable {
    DESCRIBED(engine::Drawable)
public:
    void Draw(engine::CameraShot& shot) override {
        for (const Ref<engine::Collider>& collider : Object().GetAllBelow<engine::Collider>()) {
            const auto colour = engine::Colour::Hex(collider->IsTrigger() ? 0xFFCB45 : 0x57D9A3);
            constexpr float kPixels = 2;  // the width of an edge in the picture
            const float width =
                kPixels * Distance(shot.view.eye, collider->Position()) / shot.view.PixelsPerMetre();
            const std::vector<Vec3> corners = collider->Triangles();  // three corners for each triangle
            for (std::size_t i = 0; i < corners.size(); ++i) {
                const Vec3 nextOfTriangle = corners[i / 3 * 3 + (i + 1) % 3];
                shot.front.effects.Beam(shot.view, {corners[i], width, colour},
                                        {nextOfTriangle, width, colour}, engine::EffectList::Blend::Paint);
            }
        }
    }
};
DESCRIBE(ColliderEdges)

// Shows a template as it is. A model with several bones takes the place of a figure's own models.
Ref<SceneObject> ShowThing(const Request& request) {
    if (KindOf(request) == AssetKind::Template) return ShowBare(request.asset);
    const Ref<engine::Model> model = engine::Model::Named(request.asset);
    if (!model) throw engine::Error("it can't be shown");
    const std::string figure = model->Bones().size() > 1 ? FigureWith(request, model->Bones()) : request.with;
    const Ref<SceneObject> thing = figure.empty() ? SceneObject::Create("Thing") : ShowBare(figure);
    for (const Ref<engine::Solids>& solids : thing->GetAllBelow<engine::Solids>()) solids->SetModel({});
    thing->Add<engine::Solids>()->SetModel(model);
    return thing;
}

// Three pictures from different sides. With --fall, pictures of a figure that is pushed over instead.
std::vector<Picture> DrawThing(const Request& request) {
    constexpr float kRoomToFall = 1.7f, kSecondsToFall = 1.6f;
    const Vec3 push{1, 0, -4};  // metres a second, backwards and a little to the side
    const Ref<SceneObject> thing = ShowThing(request);
    if (request.colliders) thing->Add<ColliderEdges>();
    const Studio studio(*thing, request.fall ? kRoomToFall : 1);
    RunFor(0.05f);  // components start in the first frames
    if (request.fall) {
        studio.LookFrom(/*yaw=*/70, /*pitch=*/15);
        thing->Get<engine::Ragdoll>()->GoLimp();
        thing->Get<engine::Figure>()->Point("chest").GetAbove<engine::RigidBody>()->ApplyForce(
            push, engine::ForceMode::VelocityChange);
        return Strip(request, kSecondsToFall);
    }
    std::vector<Picture> pictures;
    for (const auto& [name, yaw] : {std::pair{"front", 25.0f}, {"side", 90.0f}, {"back", 205.0f}}) {
        studio.LookFrom(yaw);
        pictures.push_back(Snap(name));
    }
    return pictures;
}

// Returns the clip's length in seconds, or 0 if there is no such clip.
float PlayClip(SceneObject& object, const std::string& path) {
    const auto clip = engine::Assets::Load<engine::Clip>(path);
    if (!clip) return 0;
    const Ref<engine::ClipPlayer> player = object.GetOrAdd<engine::ClipPlayer>();
    player->Play(player->Add(clip).name);
    return clip->Length();
}

std::vector<Picture> DrawClip(const Request& request) {
    const std::string path = FigureWith(request, engine::Assets::Load<engine::Clip>(request.asset)->Bones());
    if (path.empty()) throw engine::Error("no figure has its bones: name one with --with");
    const Ref<SceneObject> figure = ShowBare(path);
    constexpr float kRoomToMove = 1.15f;
    Studio(*figure, kRoomToMove).LookFrom(/*yaw=*/65);  // the floor, light and camera stay in the scene
    return Strip(request, PlayClip(*figure, request.asset));
}

// Shows a gun in the player's hands. The request names the gun, a clip of the hands, or both (with --with).
std::vector<Picture> DrawGun(const Request& request) {
    const bool isClip = KindOf(request) == AssetKind::Clip;
    const std::string& clip = isClip ? request.asset : request.with;
    const std::string& gunAsset = isClip ? request.with : request.asset;
    ShowBare("Prefab/Street/Street");
    const Ref<SceneObject> eye = ShowBare("Prefab/Street/FirstPerson");
    eye->SetPosition({0, 1.7f, -0.6f});
    // An enemy in front of the gun.
    ShowBare(kUsualFigure)->SetPlace({0.5f, 0, 0.6f}, engine::Rotation::Euler(0, 200, 0));
    Ref<SceneObject> gun = eye->Find("Hands/Holder/Gun");
    if (!gunAsset.empty()) {
        gun->DestroyNow();
        gun = ShowBare(gunAsset, eye->Find("Hands/Holder").Get());
    }
    if (!clip.empty()) {
        engine::Screen::SetSize({640, 360});
        // Beside a clip of the hands, such as "HandReload", there can be one of the gun: "GunReload".
        const std::size_t name = clip.rfind('/');
        PlayClip(*gun, clip.substr(0, name) + engine::Replace(clip.substr(name), "/Hand", "/Gun"));
        return Strip(request, PlayClip(*eye->Find("Hands"), clip));
    }
    engine::Screen::SetSize({1280, 720});
    if (SceneObject* muzzle = engine::FindBone(*gun, "Muzzle")) ShowBare("Prefab/Effect/MuzzleFlash", muzzle);
    RunFor(kFrameSeconds);
    return {Snap(request.asset)};
}

// An effect is a file with particles, a template, or a look, which colours a figure (FigureLook).
Ref<SceneObject> ShowEffect(const Request& request) {
    if (KindOf(request) == AssetKind::Particles)
        return ShowJson(R"({"Effect": {}, "ParticleSystem": {"effect": )" +
                        engine::Value(request.asset).ToJson() + "}}");
    if (KindOf(request) == AssetKind::Template) return ShowBare(request.asset);
    const Ref<SceneObject> figure = ShowBare(request.with.empty() ? kUsualFigure : request.with);
    // Figures know their looks without the folder "Looks/".
    figure->Get<engine::Figure>()->Begin(request.asset.substr(request.asset.find('/') + 1));
    return figure;
}

float LengthOfLook(const Request& request) {
    constexpr float kEndless = 2.4f;  // seconds that are shown of a look without an end
    const auto look = engine::Assets::Load<engine::FigureLook>(request.asset);
    return look->lasts > 0 ? look->lasts + look->fadeOut : kEndless;
}

std::vector<Picture> DrawEffect(const Request& request) {
    // To find out how long the effect lasts, it first plays without pictures.
    constexpr float kLongest = 1.6f, kStep = 0.05f;  // seconds
    const Ref<SceneObject> trial = ShowEffect(request);
    const Ref<engine::Effect> timed = trial->GetOrAdd<engine::Effect>();
    const bool isLook = KindOf(request) == AssetKind::FigureLook;
    float seconds = isLook ? LengthOfLook(request) : 0;
    for (; !isLook && seconds < kLongest && !timed->IsOver(); seconds += kStep) RunFor(kStep);
    trial->DestroyNow();
    RunFor(0.5f);  // until nothing of the trial is left

    engine::Screen::SetSize({480, 400});
    ShowBare("Prefab/Street/Street");
    ShowJson(R"({"at": [0, 1.7, -0.6], "turn": [6, 0, 0], "Camera": {"fieldOfView": 40}})");
    const Ref<SceneObject> shown = ShowEffect(request);
    // Effects whose particles lie on the ground, or start in a ring or disc, are shown on the ground. All
    // others are shown at the height of a chest.
    constexpr float kChest = 1.3f;
    const bool stands =
        isLook || std::ranges::any_of(shown->GetAllBelow<engine::ParticleSystem>(), [](const auto& system) {
            const engine::ParticleEffect& effect = *system->Played();
            return effect.facing == engine::ParticleFacing::Ground ||
                   effect.from != engine::ParticleSource::Box;
        });
    shown->SetPlace({0, stands ? 0 : kChest, 5}, engine::Rotation::Euler(0, 180, 0));
    // An effect with an object "End" goes from one point to another, as lightning does.
    if (SceneObject* end = engine::FindBone(*shown, "End")) {
        shown->SetPosition({1, 1, 3});
        end->SetPosition({-2, 1.8f, 8});
    }
    // A trail is only visible behind something that moves, so the effect flies in circles.
    if (shown->GetBelow<engine::Trail>())
        engine::Timer::EveryFrame([shown, from = engine::Time::Now()] {
            const float angle = (engine::Time::Now() - from) * 6;
            shown->SetPosition({std::cos(angle) * 1.4f, 1.5f + std::sin(angle) * 0.8f, 5});
        });
    return Strip(request, seconds);
}

// Whether the asset is a template that contains such a component.
bool IsTemplateWith(const Request& request, const engine::TypeInfo& type) {
    constexpr bool kWithInactive = true;
    return KindOf(request) == AssetKind::Template && ContentOf(request.asset).GetBelow(type, kWithInactive);
}

}  // namespace

// ---- The modes. Look::Main takes the first that fits.

// A template is shown as an effect if it has the component Effect, or particles but no solid parts.
const Mode kEffects{
    [](const Request& request) {
        if (KindOf(request) == AssetKind::Particles || KindOf(request) == AssetKind::FigureLook) return true;
        if (KindOf(request) != AssetKind::Template) return false;
        return ContentOf(request.asset).Get<engine::Effect>() ||
               (IsTemplateWith(request, engine::ParticleSystem::DescribedType()) &&
                !IsTemplateWith(request, engine::Solids::DescribedType()));
    },
    &DrawEffect};
// Guns have an object "Grip". Clips of the player's hands move the bone "Holder", which holds the gun.
const Mode kGuns{[](const Request& request) {
                     if (KindOf(request) == AssetKind::Clip)
                         return request.data.ToJson().find("\"Holder\"") != std::string::npos;
                     return KindOf(request) == AssetKind::Template && ContentOf(request.asset).Find("Grip");
                 },
                 &DrawGun};
const Mode kClips{[](const Request& request) { return KindOf(request) == AssetKind::Clip; }, &DrawClip};
// Models (with "parts"), and templates with solid parts.
const Mode kThings{[](const Request& request) {
                       return request.data.Find("parts") ||
                              IsTemplateWith(request, engine::Solids::DescribedType());
                   },
                   &DrawThing};

}  // namespace Orvale::Look
