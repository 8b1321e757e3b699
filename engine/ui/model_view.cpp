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

constexpr float kStageView = 26;      // the camera's field of view on a stage, in degrees
constexpr float kEyeView = 52;        // the same in a place, for Frame::Eye
constexpr float kFineness = 2;        // texels for each pixel of the screen, which smooths the edges
constexpr float kLongestSide = 4096;  // texels

struct Framing {
    float low, high;  // what is seen: 0 is the figure's foot, and 1 its top
    float turn;       // degrees by which the figure is turned from the camera
};
// By ModelView::Frame. The last entry is for Eye, which shows a place and no figure.
constexpr std::array kFramings{Framing{-0.06f, 1.06f, -22}, Framing{0.56f, 1.07f, -14},
                               Framing{0.76f, 1.04f, -10}, Framing{-0.2f, 1.2f, -80}, Framing{0, 1, 0}};

// The upright box around a figure. As long as the box has no points, `low` lies above `high`.
struct Extent {
    Vec3 low = Vec3::One() * kInfinity, high = Vec3::One() * -kInfinity;
};

// Calls `visit` with each solid (a simple shape of which models consist) and its place in the world.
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
        // Each bit of `corner` says on which side of one axis the corner is.
        for (int corner = 0; corner < 8; ++corner) {
            const auto side = [&](int bit, float length) { return corner & bit ? length / 2 : -length / 2; };
            const Vec3 point =
                place.Point({side(1, solid.size.x), side(2, solid.size.y), side(4, solid.size.z)});
            extent = {Min(extent.low, point), Max(extent.high, point)};
        }
    });
    // A figure without solids counts as a cube of one metre.
    return extent.low.x <= extent.high.x ? extent : Extent{{}, Vec3::One()};
}

// Poses the figure as at this time of the clip. In a live view the clip goes on from there.
void TakePose(SceneObject& figure, const Ref<Clip>& clip, float seconds) {
    const Ref<ClipPlayer> player = figure.Add<ClipPlayer>();
    player->SetRealTime(true);
    ClipPlayer::Track& track = player->Add(clip);
    player->Play(track.name);
    track.time = seconds;
    player->PoseNow();
}

// The height of the ground on which a figure rests. Thin parts, such as antlers, can't bear it and sink into
// the ground: the lowest parts are left out until they are more than kThin of the figure's weight.
float FootOf(const SceneObject& figure) {
    constexpr float kThin = 0.15f;
    std::vector<std::pair<float, float>> parts;  // the lowest point and the weight of each solid
    float wholeWeight = 0, weightBelow = 0;
    VisitSolids(figure, [&](const Solid& solid, const Matrix& place) {
        const Vec3 half = solid.size / 2;
        // How much each half side of the solid, as it is turned now, points up or down.
        const Vec3 reach{place.Direction({half.x, 0, 0}).y, place.Direction({0, half.y, 0}).y,
                         place.Direction({0, 0, half.z}).y};
        // How far the solid reaches below its middle.
        const float depth = solid.shape == Solid::Shape::Ball
                                ? reach.Length()
                                : std::abs(reach.x) + std::abs(reach.y) + std::abs(reach.z);
        const float weight = half.x * half.y * half.z;
        parts.emplace_back(place.Point({}).y - depth, weight);
        wholeWeight += weight;
    });
    std::ranges::sort(parts);
    for (const auto& [low, weight] : parts) {
        weightBelow += weight;
        if (weightBelow > kThin * wholeWeight) return low;
    }
    return 0;  // the figure has no solids
}

// Lifts the figure's turntable if the figure would sink into the ground in its present pose.
void KeepAboveGround(SceneObject& figure) {
    SceneObject& turntable = *figure.Parent();
    // FootOf contains the turntable's present height. At the height `rise`, the foot is on the ground.
    const float rise = turntable.LocalPosition().y - FootOf(figure);
    turntable.SetLocalPosition({0, std::max(rise, 0.0f), 0});
}

// The room that a figure needs during a clip: at the clip's end, at its beginning and now. A figure that
// stands on the ground may fall down in the clip. Then only its width at the end counts, so that the picture
// is centred on the figure that lies there.
Extent ExtentOfMotion(SceneObject& figure, const Clip& clip, bool stands) {
    ClipPlayer& player = *figure.Get<ClipPlayer>();  // TakePose has added this player and its track
    ClipPlayer::Track& track = *player.Find(clip.Name());
    const float now = track.time;
    Extent all;
    // The end comes first, because the other moments take over its width. The last moment leaves the figure
    // in its present pose.
    for (const float moment : {clip.Length(), 0.0f, now}) {
        track.time = moment;
        player.PoseNow();
        if (stands) KeepAboveGround(figure);
        Extent extent = ExtentOf(figure);
        const bool isAtEnd = moment == clip.Length();
        if (stands && !isAtEnd) {
            extent.low.x = all.low.x;
            extent.high.x = all.high.x;
        }
        all = {Min(all.low, extent.low), Max(all.high, extent.high)};
    }
    return all;
}

// Poses all figures of a place, each at another time of the clip, so that they don't move alike.
void PoseCrowd(SceneObject& place, const Ref<Clip>& clip) {
    constexpr float kApart = 0.37f;  // seconds
    float seconds = 0;
    for (const Ref<Solids>& solids : place.GetAllBelow<Solids>()) {
        const bool isFigure = solids->Bones().size() > 1;
        if (!isFigure) continue;
        seconds += kApart;
        TakePose(solids->Object(), clip, seconds);
    }
}

}  // namespace

// A stage has a warm light from the camera's left. The light on the edges of a figure (Air::rim) stays
// that of dusk, the default of Air.
ModelView::ModelView() {
    air.hasFog = false;
    air.keyFrom = {0.5f, 0.6f, 0.65f};
    air.key = {Colour::Hex(0xFFE2C4), 1.15f};
    air.fillFrom = {-0.7f, 0.1f, 0.6f};
    air.fill.strength = 0.4f;
}
ModelView::~ModelView() = default;

void ModelView::SetTemplate(TemplateRef next) {
    if (shows == next) return;
    shows = std::move(next);
    Forget();
}
void ModelView::SetModel(Ref<Model> next) {
    if (model == next) return;
    model = std::move(next);
    Forget();
}
void ModelView::SetClip(Ref<Clip> next) {
    if (clip == next) return;
    clip = std::move(next);
    Forget();
}
void ModelView::SetStands(bool next) {
    if (stands == next) return;
    stands = next;
    Forget();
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
    if (picture) return;
    shows = {};
    model = {};
}

void ModelView::Forget() {
    ClearStage();
    picture = {};
}

void ModelView::ClearStage() {
    if (!stage) return;
    camera->SetEnabled(false);  // Destroy only takes effect at the end of the frame
    const Ref<SceneObject> oldStage = std::exchange(stage, {});
    oldStage->Destroy();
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
    // The list is copied, because Prepare runs code of the game that may switch views on or off.
    for (ModelView* view : std::vector(*modelViews)) view->Prepare();
}

void ModelView::Prepare() {
    const Ref<Canvas> canvas = Object().GetAbove<Canvas>();
    if (!canvas || (!shows && !model) || Box().Area().IsEmpty()) return;
    const Vec2 size = Box().Size();
    const float texelsPerUnit =
        std::min(canvas->PixelsPerUnit() * kFineness, kLongestSide / std::max(size.x, size.y));
    const Vec2 wanted = size * texelsPerUnit;
    // A picture of about the right size is kept, so that small changes of the layout don't draw it anew. A
    // new graphics context has lost the pictures of the old one.
    const bool canKeepPicture =
        picture && drawnIn == gl::Context() && Distance(picture->Size(), wanted) < wanted.Length() / 16;
    const bool isDone = canKeepPicture && !live && picture->IsDrawn();
    if (isDone) return ClearStage();
    if (!canKeepPicture) picture = RenderTexture::Make(ToInt(wanted.x), ToInt(wanted.y));
    drawnIn = gl::Context();
    if (!stage) SetUpStage();
    camera->SetTarget(picture);
    if (!canKeepPicture) Aim();
    // The figure's parent is the turntable.
    figure->Parent()->SetLocalAngles(
        {0, kFramings[Index(frame)].turn + turn + spin * Time::UnscaledNow(), 0});
    if (stands) KeepAboveGround(*figure);
}

void ModelView::SetUpStage() {
    stage = SceneObject::Create("Stage");
    stage->Persist();  // keeps the stage when another scene is loaded
    const Ref<SceneObject> turntable = SceneObject::Create("Turntable", stage.Get());
    if (shows) {
        // Only components that draw something are copied, so that the figure has no behaviour on the stage.
        const Ref<SceneObject> bare = BareCopy(shows->Content(), [](const Component& component) {
            return component.IsA(Drawable::DescribedType());
        });
        figure = SceneObject::Clone(*bare, Vec3{}, {}, turntable.Get());
        figure->SetActive(true);
        bare->Parent()->DestroyNow();  // the parent that BareCopy has made
    } else {
        figure = SceneObject::Create("Figure", turntable.Get());
        figure->Add<Solids>();
    }
    if (model) figure->GetBelow<Solids>()->SetModel(model);
    if (dressing) dressing(*figure);
    constexpr bool kWithInactive = true;
    for (const Ref<Drawable>& drawable : figure->GetAllBelow<Drawable>(kWithInactive))
        drawable->SetStage(stage->Id());  // only the stage's camera sees the figure
    const bool isPlace = frame == Frame::Eye;
    if (clip && isPlace) PoseCrowd(*figure, clip);
    if (clip && !isPlace) TakePose(*figure, clip, /*seconds=*/0);
    // A template can bring its own light and fog. Otherwise a place has the usual ones of the world, and a
    // figure has those of this view.
    const Ref<Environment> environment =
        shows ? shows->Content().GetBelow<Environment>(kWithInactive) : Ref<Environment>();
    camera = SceneObject::Create("Camera", stage.Get())->Add<Camera>();
    Air shownAir = environment ? environment->air : isPlace ? Air{} : air;
    if (weather) weather(shownAir);
    camera->SetStage(stage->Id(), shownAir, /*hasSky=*/isPlace);
    Aim();
}

// The part of the figure to show. The figure has to face forward. An animal is shown whole instead of as a
// bust: a dog's bust would be its ears, and a bat's bust its wings.
static const Framing& ChooseFraming(SceneObject& figure, ModelView::Frame frame) {
    if (frame != ModelView::Frame::Bust) return kFramings[Index(frame)];
    const Framing& bust = kFramings[Index(frame)];
    const auto [low, high] = ExtentOf(figure);
    const bool isLong = high.z - low.z > high.y - low.y;
    const SceneObject* const head = FindBone(figure, "Head", /*withInactive=*/false);
    const bool isHeadLow = head && head->Position().y < Lerp(low.y, high.y, bust.low);
    return isLong || isHeadLow ? kFramings[Index(ModelView::Frame::Whole)] : bust;
}

void ModelView::Aim() {
    camera->SetFieldOfView((frame == Frame::Eye ? kEyeView : kStageView) / zoom);
    if (frame == Frame::Eye) return camera->Object().SetPlace(eye, Rotation::Euler(pitch, 0, 0));
    figure->Parent()->SetLocalAngles({});  // ChooseFraming needs a figure that faces forward
    const Framing& framing = ChooseFraming(*figure, frame);
    figure->Parent()->SetLocalAngles({0, framing.turn + turn, 0});
    const auto [low, high] = live && clip ? ExtentOfMotion(*figure, *clip, stands) : ExtentOf(*figure);
    const Vec3 size = high - low;
    // All lengths are metres. The picture has to be high enough for the wanted part of the
    // figure, and wide enough for a whole figure, with some room at its sides. A figure that
    // spins also needs room for its depth.
    const bool isWhole = framing.low < 0;  // true for Frame::Whole and Frame::Side
    constexpr float kRoomAtSides = 1.12f;
    const float figureWidth = spin ? std::max(size.x, size.z) : size.x;
    const float width = isWhole ? figureWidth * kRoomAtSides : 0;
    const float seenHeight =
        std::max(size.y * (framing.high - framing.low), width * Box().Height() / Box().Width());
    // A part of a figure, and a figure that spins, are centred on the axis of the turntable.
    Vec3 middle = isWhole && !spin ? (low + high) / 2 : Vec3{};
    middle.y = low.y + size.y * (framing.low + framing.high) / 2;
    if (stands) {
        // The ground is at the lower edge of the picture. The camera looks slightly down, so the nearest
        // parts of the figure appear lower than its middle, and need some room below.
        const float parts = framing.high - framing.low, free = seenHeight / parts - size.y;
        const float roomBelow = std::min(size.z / 16, free);
        middle.y = seenHeight * (0.5f + framing.low / parts) - roomBelow;
    }
    // The camera stands further away from a figure that is deep, because its front parts appear larger.
    const float distance =
        seenHeight / 2 / std::tan(kStageView / 2 / kDegreesPerRadian) + (isWhole ? size.z / 4 : 0.1f);
    camera->SetPosition(middle + Vec3{0, 0.06f, 1} * distance);  // slightly above the middle
    camera->Object().LookAt(middle);
}

std::optional<Vec2> ModelView::PlaceOf(std::string_view part) const {
    if (!stage) return std::nullopt;
    for (const Ref<Solids>& solids : figure->GetAllBelow<Solids>()) {
        for (const Ref<SceneObject>& bone : solids->Bones()) {
            if (bone->Name() != part) continue;
            const Vec3 seen = camera->Object().ToLocal(bone->Position());
            // Half of the box's height shows half of the field of view.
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
