#include "engine/ui/model_view.h"

#include <array>

#include "engine/animation/clip.h"
#include "engine/animation/clip_player.h"
#include "engine/core/at_start.h"
#include "engine/core/per_run.h"
#include "engine/core/time.h"
#include "engine/render/camera.h"
#include "engine/render/display.h"
#include "engine/render/gl.h"
#include "engine/render/solids.h"
#include "engine/scene/bones.h"
#include "engine/scene/tree_tools.h"
#include "engine/ui/canvas.h"

namespace engine {

DESCRIBE(ModelView, shows, model, clip, frame, eye, pitch, turn, spin, zoom, live, stands, corner, air)

namespace {

PerRun<std::vector<ModelView*>> modelViews;
const AtStart prepareStages([] { Display::SetUiPreparation(&ModelView::PrepareAll); });

constexpr float kStageView = 26, kEyeView = 52;  // degrees
constexpr float kFineness = 2;                   // texels for a pixel: that smooths the edges
constexpr float kLongestSide = 4096;             // texels

struct Framing {
    float low, high;  // the part of the figure's height that is seen
    float turn;       // of the figure, from facing the camera
};
constexpr std::array kFramings{Framing{-0.06f, 1.06f, -22}, Framing{0.56f, 1.07f, -14},
                               Framing{0.76f, 1.04f, -10}, Framing{-0.2f, 1.2f, -80}, Framing{0, 1, 0}};

struct Extent {
    Vec3 low = Vec3::One() * kInfinity, high = Vec3::One() * -kInfinity;
};

template <class Visit>
void VisitSolids(const SceneObject& figure, const Visit& visit) {
    for (const Ref<Solids>& solids : figure.GetAllBelow<Solids>()) {
        if (!solids->Shown()) continue;
        for (const Solid& solid : solids->Shown()->Solids())
            visit(solid,
                  solids->Bones()[static_cast<std::size_t>(solid.bone)]->ToWorldMatrix() * solid.place);
    }
}

Extent ExtentOf(const SceneObject& figure) {
    Extent extent;
    VisitSolids(figure, [&](const Solid& solid, const Matrix& place) {
        for (int corner = 0; corner < 8; ++corner) {
            const auto side = [&](int bit, float length) { return corner & bit ? length / 2 : -length / 2; };
            const Vec3 point =
                place.Point({side(1, solid.size.x), side(2, solid.size.y), side(4, solid.size.z)});
            extent = {Min(extent.low, point), Max(extent.high, point)};
        }
    });
    return extent.low.x <= extent.high.x ? extent : Extent{{}, Vec3::One()};
}

void TakePose(SceneObject& figure, const Ref<Clip>& clip, float seconds) {
    const Ref<ClipPlayer> player = figure.Add<ClipPlayer>();
    player->SetRealTime(true);
    ClipPlayer::Track& track = player->Add(clip);
    player->Play(track.name);
    track.time = seconds;
    player->PoseNow();
}

// The height on which it rests. What is thin, such as antlers, doesn't bear it.
float FootOf(const SceneObject& figure) {
    constexpr float kThin = 0.15f;               // of all that it weighs
    std::vector<std::pair<float, float>> parts;  // the lowest point and the weight of each
    float all = 0, below = 0;
    VisitSolids(figure, [&](const Solid& solid, const Matrix& place) {
        const Vec3 half = solid.size / 2;
        const Vec3 reach{place.Direction({half.x, 0, 0}).y, place.Direction({0, half.y, 0}).y,
                         place.Direction({0, 0, half.z}).y};
        const float depth = solid.shape == Solid::Shape::Ball
                                ? reach.Length()
                                : std::abs(reach.x) + std::abs(reach.y) + std::abs(reach.z);
        const float weight = half.x * half.y * half.z;
        parts.emplace_back(place.Point({}).y - depth, weight);
        all += weight;
    });
    std::ranges::sort(parts);
    for (const auto& [low, weight] : parts)
        if ((below += weight) > kThin * all) return low;
    return 0;
}

// Nothing of it is below the ground, whichever way it turns.
void KeepAboveGround(SceneObject& figure) {
    SceneObject& turntable = *figure.Parent();
    const float rise = turntable.LocalPosition().y - FootOf(figure);
    turntable.SetLocalPosition({0, std::max(rise, 0.0f), 0});
}

// Of a figure at the clip's end, its beginning and now. One that stands on the ground may fall down in the
// clip: its width is that of the end throughout.
Extent ExtentOfMotion(SceneObject& figure, const Clip& clip, bool stands) {
    ClipPlayer& player = *figure.Get<ClipPlayer>();
    ClipPlayer::Track& track = *player.Find(clip.Name());
    const float now = track.time;
    Extent all;
    for (const float moment : {clip.Length(), 0.0f, now}) {
        track.time = moment;
        player.PoseNow();
        if (stands) KeepAboveGround(figure);
        Extent extent = ExtentOf(figure);
        if (stands && moment != clip.Length()) extent.low.x = all.low.x, extent.high.x = all.high.x;
        all = {Min(all.low, extent.low), Max(all.high, extent.high)};
    }
    return all;
}

// Each at another point of the clip.
void PoseCrowd(SceneObject& place, const Ref<Clip>& clip) {
    constexpr float kApart = 0.37f;  // seconds
    float seconds = 0;
    for (const Ref<Solids>& solids : place.GetAllBelow<Solids>())
        if (solids->Bones().size() > 1) TakePose(solids->Object(), clip, seconds += kApart);
}

}  // namespace

// Warm light from the camera's left, and the dusk's own edge from behind.
ModelView::ModelView() {
    air.hasFog = false;
    air.keyFrom = {0.5f, 0.6f, 0.65f};
    air.key = {Colour::Hex(0xFFE2C4), 1.15f};
    air.fillFrom = {-0.7f, 0.1f, 0.6f};
    air.fill.strength = 0.4f;
}
ModelView::~ModelView() = default;

void ModelView::SetTemplate(TemplateRef next) {
    if (std::exchange(shows, next) != next) Forget();
}
void ModelView::SetModel(Ref<Model> next) {
    if (std::exchange(model, next) != next) Forget();
}
void ModelView::SetClip(Ref<Clip> next) {
    if (std::exchange(clip, next) != next) Forget();
}
void ModelView::SetStands(bool next) {
    if (std::exchange(stands, next) != next) Forget();
}
void ModelView::SetWeather(std::function<void(Air&)> next) {
    weather = std::move(next);
    Forget();
}
void ModelView::SetDressing(std::function<void(SceneObject&)> next) {
    dressing = std::move(next);
    Forget();
}

void ModelView::ShowAs(const ModelView& other) {
    ClearStage();
    CopyFields(this, &other, DescribedType());
    weather = other.weather;
    dressing = other.dressing;
    picture = other.picture;
    drawnIn = other.drawnIn;
    if (!picture) shows = {}, model = {};
}

void ModelView::Forget() {
    ClearStage();
    picture = {};
}

void ModelView::ClearStage() {
    if (!stage) return;
    camera->SetEnabled(false);
    std::exchange(stage, {})->Destroy();
}

void ModelView::OnEnable() {
    Widget::OnEnable();
    modelViews->push_back(this);
}
void ModelView::OnDisable() {
    std::erase(*modelViews, this);
    ClearStage();
}

void ModelView::PrepareAll() {
    if (modelViews->empty()) return;
    Canvas::LayoutNow();
    for (ModelView* view : std::vector(*modelViews)) view->Prepare();
}

void ModelView::Prepare() {
    const Ref<Canvas> canvas = Object().GetAbove<Canvas>();
    if (!canvas || (!shows && !model) || Box().Area().IsEmpty()) return;
    const Vec2 size = Box().Size();
    const Vec2 wanted =
        size * std::min(canvas->PixelsPerUnit() * kFineness, kLongestSide / std::max(size.x, size.y));
    const bool fits =
        picture && drawnIn == gl::Context() && Distance(picture->Size(), wanted) < wanted.Length() / 16;
    if (fits && !live && picture->IsDrawn()) return ClearStage();
    if (!fits) picture = RenderTexture::Make(ToInt(wanted.x), ToInt(wanted.y));
    drawnIn = gl::Context();
    if (!stage) SetUpStage();
    camera->SetTarget(picture);
    if (!fits) Aim();
    figure->Parent()->SetLocalAngles(
        {0, kFramings[Index(frame)].turn + turn + spin * Time::UnscaledNow(), 0});
    if (stands) KeepAboveGround(*figure);
}

void ModelView::SetUpStage() {
    stage = SceneObject::Create("Stage");
    stage->Persist();
    const Ref<SceneObject> turntable = SceneObject::Create("Turntable", stage.Get());
    if (shows) {
        const Ref<SceneObject> bare = BareCopy(shows->Content(), [](const Component& component) {
            return component.IsA(Drawable::DescribedType());
        });
        figure = SceneObject::Clone(*bare, Vec3{}, {}, turntable.Get());
        figure->SetActive(true);
        bare->Parent()->DestroyNow();
    } else {
        figure = SceneObject::Create("Figure", turntable.Get());
        figure->Add<Solids>();
    }
    if (model) figure->GetBelow<Solids>()->SetModel(model);
    if (dressing) dressing(*figure);
    for (const Ref<Drawable>& drawable : figure->GetAllBelow<Drawable>(true)) drawable->SetStage(stage->Id());
    const bool isPlace = frame == Frame::Eye;
    if (clip) isPlace ? PoseCrowd(*figure, clip) : TakePose(*figure, clip, 0);
    const Ref<Environment> own = shows ? shows->Content().GetBelow<Environment>(true) : Ref<Environment>();
    camera = SceneObject::Create("Camera", stage.Get())->Add<Camera>();
    Air shown = own ? own->air : isPlace ? Air{} : air;
    if (weather) weather(shown);
    camera->SetStage(stage->Id(), shown, isPlace);
    Aim();
}

// Of a figure that faces forward.
static const Framing& ChooseFraming(SceneObject& figure, ModelView::Frame frame) {
    if (frame != ModelView::Frame::Bust) return kFramings[Index(frame)];
    // A bust of a dog would be its ears, one of a bat its wings.
    const Framing& bust = kFramings[Index(frame)];
    const auto [low, high] = ExtentOf(figure);
    const bool isLong = high.z - low.z > high.y - low.y;
    const SceneObject* const head = FindBone(figure, "Head", false);
    const bool hasBust = !isLong && !(head && head->Position().y < Lerp(low.y, high.y, bust.low));
    return hasBust ? bust : kFramings[Index(ModelView::Frame::Whole)];
}

void ModelView::Aim() {
    camera->SetFieldOfView((frame == Frame::Eye ? kEyeView : kStageView) / zoom);
    if (frame == Frame::Eye) return camera->Object().SetPlace(eye, Rotation::Euler(pitch, 0, 0));
    figure->Parent()->SetLocalAngles({});
    const Framing& framing = ChooseFraming(*figure, frame);
    figure->Parent()->SetLocalAngles({0, framing.turn + turn, 0});
    const auto [low, high] = live && clip ? ExtentOfMotion(*figure, *clip, stands) : ExtentOf(*figure);
    const Vec3 size = high - low;
    const bool isAll = framing.low < 0;
    const float width = isAll ? (spin ? std::max(size.x, size.z) : size.x) * 1.12f : 0;
    const float seen =
        std::max(size.y * (framing.high - framing.low), width * Box().Height() / Box().Width());
    Vec3 middle = isAll && !spin ? (low + high) / 2 : Vec3{};
    middle.y = low.y + size.y * (framing.low + framing.high) / 2;
    if (stands) {
        const float parts = framing.high - framing.low, free = seen / parts - size.y;
        const float lower = std::min(size.z / 16, free);  // as is what is near
        middle.y = seen * (0.5f + framing.low / parts) - lower;
    }
    const float distance =
        seen / 2 / std::tan(kStageView / 2 / kDegreesPerRadian) + (isAll ? size.z / 4 : 0.1f);
    camera->SetPosition(middle + Vec3{0, 0.06f, 1} * distance);
    camera->Object().LookAt(middle);
}

std::optional<Vec2> ModelView::PlaceOf(std::string_view part) const {
    if (!stage) return std::nullopt;
    for (const Ref<Solids>& solids : figure->GetAllBelow<Solids>()) {
        for (const Ref<SceneObject>& bone : solids->Bones()) {
            if (bone->Name() != part) continue;
            const Vec3 seen = camera->Object().ToLocal(bone->Position());
            return Vec2{seen.x, seen.y} *
                   (Box().Height() / 2 / (seen.z * std::tan(camera->FieldOfView() / 2 / kDegreesPerRadian)));
        }
    }
    return std::nullopt;
}

void ModelView::Paint(Painter& painter, const Rect& area) const {
    if (picture && picture->IsDrawn()) painter.ImageRounded(*picture, area, corner, colour);
}

}  // namespace engine
