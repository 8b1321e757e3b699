#include "engine/ui/canvas.h"

#include <algorithm>
#include <cmath>
#include <unordered_map>

#include "engine/core/at_start.h"
#include "engine/core/contain.h"
#include "engine/core/frame_loop.h"
#include "engine/core/per_run.h"
#include "engine/core/time.h"
#include "engine/input/screen.h"
#include "engine/render/display.h"
#include "engine/render/painter.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/motion.h"

namespace engine {

DESCRIBE(Canvas, order, ownOrder, referenceSize, match)

namespace {

struct Canvases {
    std::vector<Canvas*> active;  // in the order in which they were switched on
    std::uint64_t latestChange = 1, laidOut = 0;
    Vec2 screen;
};
PerRun<Canvases> canvases;

template <class Action>
void EachWidgetOf(const SceneObject& object, const Action& action) {
    for (Component* component : object.Components())
        if (component->IsEnabled() && component->IsA(Widget::DescribedType()))
            action(static_cast<Widget&>(*component));
}

struct PaintedScale {
    float scale = 0, changedAt = -kInfinity;
};
// Of objects that are not in their own size.
PerRun<std::unordered_map<std::uint64_t, PaintedScale>> paintedScales;

// True when it has grown or shrunk within the last second.
bool NoteScaleChange(const SceneObject& object) {
    constexpr std::size_t kMostKnown = 4096;
    constexpr float kRest = 1;
    const Vec3 scale = object.LocalScale();
    if (scale.x == 1 || scale.x <= 0 || scale.x != scale.y || !Display::IsOpen()) return false;
    if (paintedScales->size() > kMostKnown) paintedScales->clear();
    const auto [entry, isNew] = paintedScales->try_emplace(object.Id());
    PaintedScale& painted = entry->second;
    if (std::exchange(painted.scale, scale.x) != scale.x && !isNew) painted.changedAt = Time::UnscaledNow();
    return Time::UnscaledNow() - painted.changedAt < kRest;
}

// What grows keeps the letters and icons of its own size meanwhile: to draw them for each size on the way
// would take longer than a frame lasts.
void PlaceObject(const SceneObject& object, Painter& painter) {
    const bool grows = NoteScaleChange(object);
    painter.Place(
        Matrix::Place(object.LocalPosition(), object.LocalTurn(), grows ? Vec3::One() : object.LocalScale()));
    if (grows) painter.Zoom({}, object.LocalScale().x);
}

void PaintObject(SceneObject& object, Painter& painter) {
    const Ref<Box> box = object.Get<Box>();
    if (!box) return;  // not laid out yet
    const auto kept = painter.Keep();
    PlaceObject(object, painter);
    const Rect area = box->Area();
    EachWidgetOf(object, [&](const Widget& widget) { widget.Surround(painter, area); });
    if (!painter.ShowsAnything()) return;
    EachWidgetOf(object,
                 [&](const Widget& widget) { Contain(&widget, [&] { widget.Paint(painter, area); }); });
    int number = 0;
    for (SceneObject* child : object.Children()) {
        if (!child->IsActive()) continue;
        if (const auto canvas = child->Get<Canvas>(); canvas && !canvas->PaintsWithParent()) continue;
        const auto keptForChild = painter.Keep();
        const Rect place{child->LocalPosition().x, child->LocalPosition().y, 0, 0};
        EachWidgetOf(object, [&](const Widget& widget) { widget.SurroundChild(painter, place, number); });
        PaintObject(*child, painter);
        ++number;
    }
    EachWidgetOf(object, [&](const Widget& widget) { widget.PaintOver(painter, area); });
}

// `point` as seen from the object's parent.
Widget* FindSolid(SceneObject& object, Vec2 point) {
    const Ref<Box> box = object.Get<Box>();
    if (!box) return nullptr;
    const Vec3 scale = object.LocalScale();
    if (scale.x == 0 || scale.y == 0) return nullptr;
    if (std::abs(object.LocalTurn().Forward().z) < 1e-3f) return nullptr;  // seen from its edge
    const Vec3 turned = object.LocalTurn().Inverse() * (Vec3(point) - Vec3(object.LocalPosition().XY()));
    const Vec2 own{turned.x / scale.x, turned.y / scale.y};
    const Rect area = box->Area();

    bool isReachable = true;
    EachWidgetOf(object, [&](const Widget& widget) { isReachable &= widget.IsReachable(own, area); });
    if (!isReachable) return nullptr;
    const auto children = object.Children();
    for (auto child = children.rbegin(); child != children.rend(); ++child) {
        if (!(*child)->IsActive()) continue;
        if (const auto canvas = (*child)->Get<Canvas>(); canvas && !canvas->PaintsWithParent()) continue;
        if (Widget* found = FindSolid(**child, own)) return found;
    }
    Widget* solid = nullptr;
    if (area.Contains(own))
        EachWidgetOf(object, [&](Widget& widget) {
            if (widget.IsSolid() && (!solid || !solid->ListensTo(Widget::Gesture::Press))) solid = &widget;
        });
    return solid;
}

}  // namespace

// ---- Which there are

void Canvas::OnEnable() {
    canvases->active.push_back(this);
    if (!Get<Box>()) Object().Add<Box>()->SetAnchor(Anchor::Fill());
    LayoutSoon();
}
void Canvas::OnDisable() { std::erase(canvases->active, this); }

bool Canvas::IsTop() const {
    const SceneObject* parent = Object().Parent();
    return !parent || !parent->Get<Box>();
}

std::vector<Canvas*> Canvas::BackToFront() {
    std::vector<Canvas*> shown;
    for (Canvas* canvas : canvases->active)
        if (!canvas->PaintsWithParent()) shown.push_back(canvas);
    std::ranges::stable_sort(shown, {}, &Canvas::order);
    return shown;
}

// ---- Layout

void Canvas::SetReferenceSize(Vec2 size) {
    referenceSize = size;
    LayoutSoon();
}

float Canvas::PixelsPerUnit() const {
    const Vec2 screen = Screen::Size();
    const float width = screen.x / referenceSize.x, height = screen.y / referenceSize.y;
    if (match < 0) return std::min(width, height);
    return std::exp2(Lerp(std::log2(width), std::log2(height), match));
}

void Canvas::Place() {
    const float scale = PixelsPerUnit();
    Box& box = *Object().GetOrAdd<Box>();
    box.actualSize = Screen::Size() / scale;
    const Vec3 middle(Screen::Size() / 2), size{scale, scale, scale};
    if (!(Object().Position() == middle)) Object().SetPosition(middle);
    if (!(Object().LocalScale() == size)) Object().SetLocalScale(size);
}

void Canvas::LayoutSoon() { ++canvases->latestChange; }
std::uint64_t Canvas::LatestChange() { return canvases->latestChange; }

void Canvas::LayoutNow() {
    Canvases& all = *canvases;
    const Vec2 screen = Screen::Size();
    if (!(std::exchange(all.screen, screen) == screen)) LayoutSoon();
    for (Canvas* canvas : all.active) {
        const std::uint64_t treeVersion = canvas->Object().TreeVersion();
        if (std::exchange(canvas->treeVersion, treeVersion) != treeVersion) LayoutSoon();
    }
    // The first layout gives a box to each object that has none yet, which may change those around it.
    for (int pass = 0; pass < 2 && all.laidOut != all.latestChange; ++pass) {
        all.laidOut = all.latestChange;
        for (std::size_t i = 0; i < all.active.size(); ++i) {
            Canvas& canvas = *all.active[i];
            if (!canvas.IsTop()) continue;
            canvas.Place();
            canvas.Object().Get<Box>()->LayOutBelow();
        }
    }
}

namespace {
const FrameJob layoutJob(FramePart::Layout, &Canvas::LayoutNow);
const AtStart showCanvases([] { Display::SetUi(&Canvas::PaintAll); });
}  // namespace

// ---- Seeing and touching

void Canvas::PaintAll(Painter& painter) {
    LayoutNow();
    for (const Canvas* canvas : BackToFront()) {
        const auto kept = painter.Keep();
        SceneObject* parent = canvas->Object().Parent();
        if (parent) painter.Place(parent->ToWorldMatrix());
        for (; parent; parent = parent->Parent())
            if (const auto group = parent->Get<CanvasGroup>()) painter.Fade(group->Alpha());
        PaintObject(canvas->Object(), painter);
    }
    Popup::PaintClosed(painter);
}

Ref<Widget> Canvas::WidgetAt(Vec2 point) {
    const std::vector<Canvas*> shown = BackToFront();
    for (auto canvas = shown.rbegin(); canvas != shown.rend(); ++canvas) {
        SceneObject& object = (*canvas)->Object();
        const SceneObject* parent = object.Parent();
        bool isReachable = true;
        for (const SceneObject* above = parent; above; above = above->Parent())
            if (const auto group = above->Get<CanvasGroup>()) isReachable &= group->BlocksTouches();
        if (!isReachable) continue;
        if (Widget* found = FindSolid(object, parent ? parent->ToLocal(Vec3(point)).XY() : point))
            return found;
    }
    return {};
}

}  // namespace engine
