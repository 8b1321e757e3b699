#include "engine/ui/scroll_view.h"

#include "engine/core/time.h"
#include "engine/input/screen.h"
#include "engine/render/painter.h"
#include "engine/ui/canvas.h"
#include "engine/ui/palette.h"

namespace engine {

DESCRIBE(ScrollView, sideways, upDown, pages, bar, content)

// Where the content's lower left corner is now, and between which points it may be. If the content is smaller
// than the view, it stands in the view's upper left corner.
struct ScrollView::Range {
    // At `low` the content's right and upper ends are seen, and at `high` its left and lower ends.
    Vec2 low, high, now;
    bool sideways, upDown;

    // The nearest place to this one where the content's corner may be.
    Vec2 Allowed(Vec2 place) const {
        return {sideways ? std::clamp(place.x, low.x, high.x) : now.x,
                upDown ? std::clamp(place.y, low.y, high.y) : now.y};
    }
};

ScrollView::Range ScrollView::FindRange() const {
    const engine::Box& box = Content();
    const Rect view = Box().Area(), inside = box.Area();
    const Vec2 now = box.Object().LocalPosition().XY() + inside.Corner();
    // The height of the content's lower left corner while its upper end is seen.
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
    // To show its right or upper end, the content has to stand furthest to the left or lowest.
    const Vec2 place{Lerp(range.high.x, range.low.x, scroll.x), Lerp(range.high.y, range.low.y, scroll.y)};
    MoveBy(range.Allowed(place) - range.now);
}

Tween ScrollView::ScrollTo(Vec2 end, float seconds) {
    const Ref<ScrollView> view = this;
    return Tween::To(
        *this, [view] { return view->Scroll(); }, [view](Vec2 now) { view->SetScroll(now); }, end, seconds);
}

Tween ScrollView::ScrollTo(const engine::Box& target, float seconds) {
    return ScrollTo(ScrollFor(target), seconds);
}

// Adds up local positions. World positions would be of no use while a screen opens,
// because its scale is still 0 then.
Vec2 ScrollView::ScrollFor(const engine::Box& target) const {
    Canvas::LayoutNow();
    const Range range = FindRange();
    Vec2 middle = target.Area().Centre();
    for (const SceneObject* object = &target.Object(); object && object != &Object();
         object = object->Parent())
        middle += object->LocalPosition().XY();
    const Vec2 place = range.now + Box().Area().Centre() - middle;
    const Vec2 end = range.Allowed(place);
    return {InverseLerp(range.high.x, range.low.x, end.x), InverseLerp(range.high.y, range.low.y, end.y)};
}

// ---- Pages

// For each page, where the content's lower left corner is when this page is in the middle of the view.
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
    const int lastPage = std::max(static_cast<int>(PagePlaces().size()) - 1, 0);
    next = std::clamp(next, 0, lastPage);
    if (next == page) return;
    page = next;
    pageChanged.Raise(page);
}

// ---- The finger

bool ScrollView::GoesSideways() const { return sideways; }
bool ScrollView::GoesUpDown() const { return upDown; }
bool ScrollView::IsDragged() const { return isDragged; }

namespace {
// Whether a list can be scrolled in the direction in which the wheel was turned.
bool GoesAlong(const ScrollView& list, Vec2 way) {
    return std::abs(way.x) > std::abs(way.y) ? list.GoesSideways() : list.GoesUpDown();
}
}  // namespace

bool ScrollView::ListensTo(Gesture gesture) const {
    if (gesture == Gesture::DragSideways) return sideways;
    if (gesture == Gesture::DragUpDown) return upDown;
    // A press ends here, so that it doesn't reach a button above this list in the tree.
    if (gesture == Gesture::Press || GoesAlong(*this, Input::Wheel())) return true;
    // The wheel is turned in a direction in which this list can't be scrolled. If there is another list
    // around this one that can, the wheel is left to that list.
    const SceneObject* parent = Object().Parent();
    const Ref<ScrollView> around = parent ? parent->GetAbove<ScrollView>() : nullptr;
    return !around || !GoesAlong(*around, Input::Wheel());
}

void ScrollView::OnDragBegin(const Touch&) {
    isDragged = true;
    speed = {};
    dragged = {};
}

void ScrollView::OnDrag(const Touch& touch) {
    const float pixelsPerUnit = std::max(Object().Scale().x, 1e-3f);
    dragged += Vec2{sideways ? touch.moved.x : 0, upDown ? touch.moved.y : 0} / pixelsPerUnit;
}

void ScrollView::OnDragEnd(const Touch&) {
    isDragged = false;
    if (!pages) return;
    // The content snaps to the page that is nearest now. If that is still the old page, a quick push is
    // enough to turn one page: then the place counts that the content would reach in kPushTime.
    constexpr float kPushTime = 0.2f;  // seconds
    const Vec2 aim = FindRange().now + speed * kPushTime;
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
    // `turned` counts notches right and up. Turning the wheel down or to the right leads to the next page.
    const bool isOnward = turned.y - turned.x < 0;
    if (pages) return ShowPage(isOnward ? page + 1 : page - 1);
    constexpr float kStep = 120;  // units for each notch of the wheel
    const Range range = FindRange();
    // A list that can only be scrolled sideways also follows the usual wheel, which turns up and down.
    const float turnedSideways = upDown ? -turned.x : turned.y - turned.x;
    const Vec2 way{turnedSideways * kStep, -turned.y * kStep};
    MoveBy(range.Allowed(range.now + way) - range.now);
}

void ScrollView::OnDisable() {
    isDragged = false;
    Stop();
}

void ScrollView::OnFrame() {
    // A finger that comes down anywhere in the view stops the gliding content, even on a
    // button, which takes the touch.
    for (const Touch& touch : Input::Touches())
        if (touch.Began() && Box().AreaOnScreen().Contains(touch.position)) Stop();
    if (isDragged)
        FollowFinger();
    else
        GlideOn();
}

void ScrollView::FollowFinger() {
    constexpr float kResistance = 0.4f;  // how much of the finger's way the content moves beyond its ends
    constexpr float kNewest = 0.4f;      // how much the newest frame counts in the average speed
    const Range range = FindRange();
    const Vec2 wanted = range.now + dragged, allowed = range.Allowed(wanted);
    dragged = {};
    speed = Lerp(speed, (wanted - range.now) / std::max(Time::UnscaledDelta(), 1e-3f), kNewest);
    const bool isBeyondEnd = !(range.Allowed(range.now) == range.now) || !(allowed == wanted);
    MoveBy(isBeyondEnd ? (wanted - range.now) * kResistance : wanted - range.now);
}

// Brings the content back to its page, or back from beyond its ends. Otherwise it glides on ever more slowly.
void ScrollView::GlideOn() {
    // How quickly the content comes back, and how quickly it loses its speed. Larger is quicker.
    constexpr float kReturnRate = 14, kBraking = 3;
    // The content jumps the last `kNear` units, and stops below `kSlowest` units a second.
    constexpr float kNear = 0.5f, kSlowest = 8;
    const Range range = FindRange();
    const float time = Time::UnscaledDelta();
    const std::vector<Vec2> places = pages ? PagePlaces() : std::vector<Vec2>();
    const bool isOnPage = page < static_cast<int>(places.size());
    const Vec2 restingPlace = isOnPage ? places[static_cast<std::size_t>(page)] : range.Allowed(range.now);
    const Vec2 back = restingPlace - range.now;
    if (isOnPage || !(back == Vec2{})) {
        speed = {};
        MoveBy(back.Length() < kNear ? back : back * (1 - std::exp(-kReturnRate * time)));
    } else if (speed.Length() > kSlowest) {
        MoveBy(speed * time);
        speed *= std::exp(-kBraking * time);
    } else {
        speed = {};
    }
}

// ---- Size and look

Vec2 ScrollView::ContentSize(float maxWidth) const {
    const engine::Box& box = Content();
    const float width = sideways || maxWidth == kInfinity ? box.WantedWidth() : maxWidth;
    const float highest = Screen::Size().y / std::max(Object().Scale().y, 1e-3f);
    return {width, std::min(box.WantedHeight(width), highest)};
}

void ScrollView::Surround(Painter& painter, const Rect& area) const { painter.Clip(area); }

void ScrollView::PaintOver(Painter& painter, const Rect& area) const {
    constexpr float kWidth = 8, kInset = 4, kShortest = 48;  // of the scroll bar, in units
    if (!bar || pages) return;
    const Rect room = area.Grown(-kInset);
    const Vec2 whole = Content().Size(), scroll = Scroll();
    const Colour colour = Palette::QuietText.WithAlpha(0.55f);
    if (upDown && whole.y > area.height + 1) {
        const float length = std::max(room.height * area.height / whole.y, kShortest);
        painter.Box({room.Right() - kWidth, room.y + (room.height - length) * scroll.y, kWidth, length},
                    colour, kWidth);
    }
    if (sideways && whole.x > area.width + 1) {
        const float length = std::max(room.width * area.width / whole.x, kShortest);
        painter.Box({room.x + (room.width - length) * scroll.x, room.y, length, kWidth}, colour, kWidth);
    }
}

}  // namespace engine
