#include "engine/ui/scroll_view.h"

#include "engine/core/time.h"
#include "engine/input/screen.h"
#include "engine/render/painter.h"
#include "engine/ui/canvas.h"
#include "engine/ui/palette.h"

namespace engine {

DESCRIBE(ScrollView, sideways, upDown, pages, bar, content)

// Where the content's lower left corner is, and between which points it may be. Content that is smaller than
// the view stands at its upper left.
struct ScrollView::Range {
    Vec2 low, high, now;
    bool sideways, upDown;

    Vec2 Allowed(Vec2 place) const {
        return {sideways ? std::clamp(place.x, low.x, high.x) : now.x,
                upDown ? std::clamp(place.y, low.y, high.y) : now.y};
    }
};

ScrollView::Range ScrollView::FindRange() const {
    const engine::Box& box = Content();
    const Rect view = Box().Area(), inside = box.Area();
    const Vec2 now = box.Object().LocalPosition().XY() + inside.Corner();
    const float top = view.Top() - inside.height;
    return {{std::min(view.Right() - inside.width, view.x), top},
            {view.x, std::max(view.y, top)},
            now,
            sideways,
            upDown};
}

engine::Box& ScrollView::Content() const {
    if (!content && Object().ChildCount() == 0) SceneObject::Create("Content", &Object());
    return *(content ? *content : Object().Child(0)).GetOrAdd<engine::Box>();
}

void ScrollView::MoveBy(Vec2 way) {
    if (way == Vec2{}) return;
    engine::Box& box = Content();
    box.SetOffset(box.Offset() + way);
    moved.Raise(Scroll());
}

Vec2 ScrollView::Scroll() const {
    const Range range = FindRange();
    return {InverseLerp(range.high.x, range.low.x, range.now.x),
            InverseLerp(range.high.y, range.low.y, range.now.y)};
}

void ScrollView::SetScroll(Vec2 scroll) {
    Canvas::LayoutNow();
    const Range range = FindRange();
    Stop();
    MoveBy(range.Allowed(
               {Lerp(range.high.x, range.low.x, scroll.x), Lerp(range.high.y, range.low.y, scroll.y)}) -
           range.now);
}

Tween ScrollView::ScrollTo(Vec2 end, float seconds) {
    const Ref<ScrollView> view = this;
    return Tween::To(
        *this, [view] { return view->Scroll(); }, [view](Vec2 now) { view->SetScroll(now); }, end, seconds);
}

Tween ScrollView::ScrollTo(const engine::Box& target, float seconds) {
    return ScrollTo(ScrollFor(target), seconds);
}

// Adds up local positions, as world positions tell nothing while the scale of an opening screen is still 0.
Vec2 ScrollView::ScrollFor(const engine::Box& target) const {
    Canvas::LayoutNow();
    const Range range = FindRange();
    Vec2 middle = target.Area().Centre();
    for (const SceneObject* at = &target.Object(); at && at != &Object(); at = at->Parent())
        middle += at->LocalPosition().XY();
    const Vec2 place = range.now + Box().Area().Centre() - middle;
    const Vec2 end = range.Allowed(place);
    return {InverseLerp(range.high.x, range.low.x, end.x), InverseLerp(range.high.y, range.low.y, end.y)};
}

// ---- Pages

// Where the content stands for each.
std::vector<Vec2> ScrollView::PagePlaces() const {
    const Range range = FindRange();
    std::vector<Vec2> places;
    for (const SceneObject* child : Content().Object().Children())
        if (const auto box = child->Get<engine::Box>(); box && child->IsActive()) {
            const Vec2 middle =
                child->LocalPosition().XY() + box->Area().Centre() - Content().Area().Corner();
            places.push_back(range.Allowed(Box().Area().Centre() - middle));
        }
    return places;
}

void ScrollView::ShowPage(int next) {
    next = std::clamp(next, 0, std::max(static_cast<int>(PagePlaces().size()) - 1, 0));
    if (std::exchange(page, next) != next) pageChanged.Raise(page);
}

// ---- The finger

bool ScrollView::GoesSideways() const { return sideways; }
bool ScrollView::GoesUpDown() const { return upDown; }
bool ScrollView::IsDragged() const { return isDragged; }

namespace {
bool GoesAlong(const ScrollView& list, Vec2 way) {
    return std::abs(way.x) > std::abs(way.y) ? list.GoesSideways() : list.GoesUpDown();
}
}  // namespace

bool ScrollView::ListensTo(Gesture gesture) const {
    if (gesture == Gesture::DragSideways) return sideways;
    if (gesture == Gesture::DragUpDown) return upDown;
    if (gesture == Gesture::Press || GoesAlong(*this, Input::Wheel())) return true;
    // A turn of the wheel that only the list around it goes along with is left to that one.
    const SceneObject* parent = Object().Parent();
    const Ref<ScrollView> around = parent ? parent->GetAbove<ScrollView>() : nullptr;
    return !around || !GoesAlong(*around, Input::Wheel());
}

void ScrollView::OnDragBegin(const Touch&) {
    isDragged = true;
    speed = dragged = {};
}

void ScrollView::OnDrag(const Touch& touch) {
    const float pixels = std::max(Object().Scale().x, 1e-3f);
    dragged += Vec2{sideways ? touch.moved.x : 0, upDown ? touch.moved.y : 0} / pixels;
}

void ScrollView::OnDragEnd(const Touch&) {
    isDragged = false;
    if (!pages) return;
    const Vec2 aim = FindRange().now + speed * 0.2f;  // a push is enough to turn one page
    const std::vector<Vec2> places = PagePlaces();
    const auto nearest = [&](Vec2 to) {
        return static_cast<int>(
            std::ranges::min_element(places, {}, [&](Vec2 place) { return Distance(place, to); }) -
            places.begin());
    };
    const int reached = nearest(FindRange().now);
    ShowPage(reached != page ? reached : std::clamp(nearest(aim), page - 1, page + 1));
}

void ScrollView::OnWheel(Vec2 turned) {
    // Down and right lead onward.
    if (pages) return ShowPage(page + (turned.y - turned.x < 0 ? 1 : -1));
    constexpr float kStep = 120;
    const Range range = FindRange();
    const Vec2 by{(upDown ? -turned.x : turned.y - turned.x) * kStep, -turned.y * kStep};
    MoveBy(range.Allowed(range.now + by) - range.now);
}

void ScrollView::OnDisable() {
    isDragged = false;
    Stop();
}

void ScrollView::OnFrame() {
    // A finger that comes down stops it, also on a button in the list.
    for (const Touch& touch : Input::Touches())
        if (touch.Began() && Box().AreaOnScreen().Contains(touch.position)) Stop();
    isDragged ? FollowFinger() : GlideOn();
}

void ScrollView::FollowFinger() {
    const Range range = FindRange();
    const Vec2 wanted = range.now + std::exchange(dragged, {}), inside = range.Allowed(wanted);
    speed = Lerp(speed, (wanted - range.now) / std::max(Time::UnscaledDelta(), 1e-3f), 0.4f);
    const bool isBeyond = !(range.Allowed(range.now) == range.now) || !(inside == wanted);
    MoveBy(isBeyond ? (wanted - range.now) * 0.4f : wanted - range.now);
}

void ScrollView::GlideOn() {
    const Range range = FindRange();
    const float time = Time::UnscaledDelta();
    const std::vector<Vec2> places = pages ? PagePlaces() : std::vector<Vec2>();
    const bool isOnPage = page < static_cast<int>(places.size());
    const Vec2 back =
        (isOnPage ? places[static_cast<std::size_t>(page)] : range.Allowed(range.now)) - range.now;
    if (isOnPage || !(back == Vec2{})) {
        speed = {};
        MoveBy(back.Length() < 0.5f ? back : back * (1 - std::exp(-14 * time)));
    } else if (speed.Length() > 8) {
        MoveBy(speed * time);
        speed *= std::exp(-3 * time);
    } else {
        speed = {};
    }
}

// ---- Its look

Vec2 ScrollView::ContentSize(float maxWidth) const {
    const engine::Box& box = Content();
    const float width = sideways || maxWidth == kInfinity ? box.WantedWidth() : maxWidth;
    const float highest = Screen::Size().y / std::max(Object().Scale().y, 1e-3f);
    return {width, std::min(box.WantedHeight(width), highest)};
}

void ScrollView::Surround(Painter& painter, const Rect& area) const { painter.Clip(area); }

void ScrollView::PaintOver(Painter& painter, const Rect& area) const {
    constexpr float kWidth = 8, kInset = 4;
    if (!bar || pages) return;
    const Rect room = area.Grown(-kInset);
    const Vec2 whole = Content().Size(), scroll = Scroll();
    const Colour colour = Palette::QuietText.WithAlpha(0.55f);
    if (upDown && whole.y > area.height + 1) {
        const float length = std::max(room.height * area.height / whole.y, 48.0f);
        painter.Box({room.Right() - kWidth, room.y + (room.height - length) * scroll.y, kWidth, length},
                    colour, kWidth);
    }
    if (sideways && whole.x > area.width + 1) {
        const float length = std::max(room.width * area.width / whole.x, 48.0f);
        painter.Box({room.x + (room.width - length) * scroll.x, room.y, length, kWidth}, colour, kWidth);
    }
}

}  // namespace engine
