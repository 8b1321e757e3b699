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
    std::uint64_t latestChange = 1;
    std::uint64_t laidOut = 0;  // the value of latestChange at the last layout
    Vec2 screen;                // the screen's size at the last layout
};
PerRun<Canvases> canvases;

template <class Action>
void EachWidgetOf(const SceneObject& object, const Action& action) {
    for (Component* component : object.Components())
        if (component->IsEnabled() && component->IsA(Widget::DescribedType()))
            action(static_cast<Widget&>(*component));
}

struct PaintedScale {
    float scale = 0, changedAt = -kInfinity;  // `changedAt` is a Time::UnscaledNow
};
// The scale with which an object was last painted, by the object's id, for objects with another scale than 1.
PerRun<std::unordered_map<std::uint64_t, PaintedScale>> paintedScales;

// Notes the object's scale. True if the scale has changed within the last second. Objects that are hidden,
// mirrored or stretched, or have the scale 1, are not noted.
bool NoteScaleChange(const SceneObject& object) {
    // With more entries, all are dropped. Nothing else removes the entries of destroyed objects.
    constexpr std::size_t kMostEntries = 4096;
    constexpr float kChangeLasts = 1;  // seconds
    const Vec3 scale = object.LocalScale();
    if (scale.x == 1 || scale.x <= 0 || scale.x != scale.y || !Display::IsOpen()) return false;
    if (paintedScales->size() > kMostEntries) paintedScales->clear();
    const auto [entry, isNew] = paintedScales->try_emplace(object.Id());
    PaintedScale& painted = entry->second;
    const bool hasChanged = painted.scale != scale.x && !isNew;
    painted.scale = scale.x;
    if (hasChanged) painted.changedAt = Time::UnscaledNow();
    return Time::UnscaledNow() - painted.changedAt < kChangeLasts;
}

// While an object grows or shrinks, its letters and icons are not drawn anew for each size, which would take
// longer than a frame lasts. Instead the painter stretches the letters and icons that were drawn for scale 1.
void PlaceObject(const SceneObject& object, Painter& painter) {
    const bool isChangingSize = NoteScaleChange(object);
    const Vec3 scale = isChangingSize ? Vec3::One() : object.LocalScale();
    painter.Place(Matrix::Place(object.LocalPosition(), object.LocalTurn(), scale));
    if (isChangingSize) painter.Zoom({}, object.LocalScale().x);
}

void PaintObject(SceneObject& object, Painter& painter) {
    const Ref<Box> box = object.Get<Box>();
    if (!box) return;                  // not laid out yet
    const auto kept = painter.Keep();  // undoes the changes to the painter when the function ends
    PlaceObject(object, painter);
    const Rect area = box->Area();
    EachWidgetOf(object, [&](const Widget& widget) { widget.Surround(painter, area); });
    if (!painter.ShowsAnything()) return;
    // Contain logs an error in Paint, and the other widgets are still painted.
    EachWidgetOf(object,
                 [&](const Widget& widget) { Contain(&widget, [&] { widget.Paint(painter, area); }); });
    int number = 0;
    for (SceneObject* child : object.Children()) {
        if (!child->IsActive()) continue;
        // PaintAll paints the canvases that have an order of their own.
        if (const auto canvas = child->Get<Canvas>(); canvas && !canvas->PaintsWithParent()) continue;
        const auto keptForChild = painter.Keep();
        const Rect place{child->LocalPosition().x, child->LocalPosition().y, 0, 0};
        EachWidgetOf(object, [&](const Widget& widget) { widget.SurroundChild(painter, place, number); });
        PaintObject(*child, painter);
        ++number;
    }
    EachWidgetOf(object, [&](const Widget& widget) { widget.PaintOver(painter, area); });
}

// The frontmost solid widget at a point, among those of this object and of everything below it. The point is
// relative to the object's parent.
Widget* FindSolid(SceneObject& object, Vec2 point) {
    const Ref<Box> box = object.Get<Box>();
    if (!box) return nullptr;
    const Vec3 scale = object.LocalScale();
    if (scale.x == 0 || scale.y == 0) return nullptr;
    const bool isSeenFromEdge = std::abs(object.LocalTurn().Forward().z) < 1e-3f;
    if (isSeenFromEdge) return nullptr;
    const Vec3 turned = object.LocalTurn().Inverse() * (Vec3(point) - Vec3(object.LocalPosition().XY()));
    const Vec2 localPoint{turned.x / scale.x, turned.y / scale.y};
    const Rect area = box->Area();

    bool isReachable = true;
    EachWidgetOf(object, [&](const Widget& widget) { isReachable &= widget.IsReachable(localPoint, area); });
    if (!isReachable) return nullptr;
    const auto children = object.Children();
    for (auto child = children.rbegin(); child != children.rend(); ++child) {
        if (!(*child)->IsActive()) continue;
        // WidgetAt searches the canvases that have an order of their own.
        if (const auto canvas = (*child)->Get<Canvas>(); canvas && !canvas->PaintsWithParent()) continue;
        if (Widget* found = FindSolid(**child, localPoint)) return found;
    }
    // Of several solid widgets on one object, the first one that can be pressed counts, else the last one.
    Widget* solid = nullptr;
    if (area.Contains(localPoint))
        EachWidgetOf(object, [&](Widget& widget) {
            if (widget.IsSolid() && (!solid || !solid->ListensTo(Widget::Gesture::Press))) solid = &widget;
        });
    return solid;
}

}  // namespace

// ---- The list of all canvases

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
    // With logarithms, the middle between half the size and twice the size is the full size.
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
    // LayoutSoon only raises `latestChange`. The last loop of this function then lays out everything at once.
    if (!(all.screen == screen)) LayoutSoon();
    all.screen = screen;
    for (Canvas* canvas : all.active) {
        const std::uint64_t treeVersion = canvas->Object().TreeVersion();
        if (canvas->treeVersion != treeVersion) LayoutSoon();
        canvas->treeVersion = treeVersion;
    }
    // The first pass gives a box to each object that has none yet. A new box may change the boxes around it,
    // and then asks for a second pass.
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
        // A canvas within another one is painted apart from its parents here, but moves and fades with them.
        SceneObject* parent = canvas->Object().Parent();
        if (parent) painter.Place(parent->ToWorldMatrix());
        for (; parent; parent = parent->Parent())
            if (const auto group = parent->Get<CanvasGroup>()) painter.Fade(group->Alpha());
        PaintObject(canvas->Object(), painter);
    }
    Popup::PaintClosed(painter);  // popups that were just closed still fade out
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
        const Vec2 pointInParent = parent ? parent->ToLocal(Vec3(point)).XY() : point;
        if (Widget* found = FindSolid(object, pointInParent)) return found;
    }
    return {};
}

}  // namespace engine
