#include "engine/ui/motion.h"

#include "engine/core/per_run.h"
#include "engine/core/time.h"
#include "engine/input/screen.h"
#include "engine/render/painter.h"

namespace engine {

DESCRIBE(Motion, does, stagger, delay)
DESCRIBE(Popup, Close)

namespace {

using MotionKind = Motion::Kind;

constexpr float kEnterTime = 0.28f, kLeaveTime = 0.14f, kStaggerStep = 0.06f;  // seconds
constexpr float kEnterWay = 90;     // how far an object moves while it comes in, in units of the canvas
constexpr int kLastStaggered = 12;  // the number of a child; all later ones come in together with this child
constexpr int kNoBody = -1;         // for Popup: none of its children has been painted yet

bool Enters(MotionKind kind) { return kind > MotionKind::None && kind < MotionKind::Pulse; }

void Shift(Painter& painter, Vec2 way) { painter.Place(Matrix::Place(Vec3(way), {}, Vec3::One())); }

// `done` goes from 0 to 1 while the object comes in. Below 0 the object is still unseen.
void ShowEntering(Painter& painter, MotionKind kind, Vec2 centre, float done) {
    if (done >= 1) return;
    done = Clamp01(done);
    painter.Fade(done * 2);  // fully visible after half of the time
    const float rest = 1 - Eased(Ease::OutCubic, done), way = rest * kEnterWay;
    if (kind == MotionKind::Pop) painter.Zoom(centre, 0.7f + 0.3f * Eased(Ease::OutBack, done));
    if (kind == MotionKind::Stamp) painter.Zoom(centre, 1 + rest);
    if (kind == MotionKind::Rise || kind == MotionKind::Drop)
        Shift(painter, {0, kind == MotionKind::Rise ? -way : way});
    if (kind == MotionKind::FromLeft || kind == MotionKind::FromRight)
        Shift(painter, {kind == MotionKind::FromLeft ? -way : way, 0});
}

// Motions that go on for ever, except Shine, which PaintOver paints. `age` is in seconds.
void ShowLasting(Painter& painter, MotionKind kind, Vec2 centre, float age) {
    constexpr float kDegreesPerSecond = 24;   // of Spin, clockwise
    const float wave = std::sin(age * 4.5f);  // from -1 to 1 and back in 1.4 seconds
    if (kind == MotionKind::Pulse) painter.Zoom(centre, 1 + 0.045f * wave);
    if (kind == MotionKind::Bob) Shift(painter, {0, 8 * wave});
    if (kind == MotionKind::Blink) painter.Fade(0.7f + 0.3f * wave);
    if (kind != MotionKind::Spin) return;
    const Rotation turn = Rotation::Euler({0, 0, -kDegreesPerSecond * age});
    painter.Place(Matrix::Place(Vec3(centre), turn, Vec3::One()));
    Shift(painter, -centre);
}

}  // namespace

void Motion::OnEnable() {
    Widget::OnEnable();
    Restart();
}

void Motion::Restart() {
    SetSpeed(1);  // also sets `since` to the present moment
    playedBefore = 0;
}

void Motion::SetSpeed(float factor) {
    playedBefore = Age() + delay;
    since = Time::UnscaledNow();
    speed = factor;
}

float Motion::Age() const { return playedBefore + (Time::UnscaledNow() - since) * speed - delay; }

void Motion::Surround(Painter& painter, const Rect& area) const {
    if (!Enters(does)) return ShowLasting(painter, does, area.Centre(), Age());
    ShowEntering(painter, does, area.Centre(), Age() / kEnterTime);
}

void Motion::SurroundChild(Painter& painter, const Rect& place, int number) const {
    const float wait = kStaggerStep * static_cast<float>(std::min(number, kLastStaggered));
    if (Enters(stagger)) ShowEntering(painter, stagger, place.Centre(), (Age() - wait) / kEnterTime);
}

// Paints Kind::Shine: a streak of light that passes over the object every few seconds.
void Motion::PaintOver(Painter& painter, const Rect& area) const {
    constexpr float kPeriod = 2.6f, kPassTime = 0.6f;  // seconds
    const float passed = Repeat(Age(), kPeriod) / kPassTime;
    if (does != Kind::Shine || passed >= 1) return;
    const auto kept = painter.Keep();
    painter.Clip(area.Grown(-8));
    const float lean = area.height * 0.3f, x = Lerp(area.x - lean, area.Right() + lean, passed);
    const Colour light = Colour::White().WithAlpha(0.3f * std::sin(passed * kPi));
    painter.Line({x - lean, area.y - 30}, {x + lean, area.Top() + 30}, 42, light);
}

// ---- Popups

// A popup's picture has two parts: what dims the screen behind the popup, which only fades, and the
// popup's children, which also shrink.
struct Popup::LastPicture {
    // Where the parts begin in the list of all that is painted in this frame: see Painter::Mark.
    int dimMark = 0, bodyMark = 0;
    std::shared_ptr<const Painter::Recording> dim, body;
    const Painter* painter = nullptr;  // the painter of the recordings: no other one has their letters
    float time = 0;                    // when the picture was painted
};

namespace {
PerRun<std::vector<Popup::LastPicture>> closedPopups;
}

Popup::Popup() : last(std::make_unique<LastPicture>()) {}
Popup::~Popup() = default;

void Popup::Surround(Painter& painter, const Rect&) const {
    last->dimMark = painter.Mark();
    last->bodyMark = kNoBody;
}

void Popup::SurroundChild(Painter& painter, const Rect&, int number) const {
    if (number == 0) last->bodyMark = painter.Mark();
}

void Popup::PaintOver(Painter& painter, const Rect&) const {
    if (last->bodyMark == kNoBody) last->bodyMark = painter.Mark();
    last->dim = painter.Record(last->dimMark, last->bodyMark);
    last->body = painter.Record(last->bodyMark, painter.Mark());
    last->painter = &painter;
    last->time = Time::UnscaledNow();
}

void Popup::OnDisable() {
    if (!last->body) return;  // the popup was never painted
    closedPopups->push_back(std::move(*last));
    *last = {};
}

void Popup::PaintClosed(Painter& painter) {
    // From 0 for a popup that was just closed to 1 for a picture that has vanished.
    const auto partGone = [](const LastPicture& picture) {
        return (Time::UnscaledNow() - picture.time) / kLeaveTime;
    };
    std::erase_if(*closedPopups, [&](const LastPicture& picture) {
        return partGone(picture) >= 1 || picture.painter != &painter;
    });
    for (const LastPicture& picture : *closedPopups) {
        const auto kept = painter.Keep();
        painter.Fade(1 - partGone(picture));
        painter.Replay(*picture.dim);
        painter.Zoom(Screen::Size() / 2, 1 - 0.15f * partGone(picture));
        painter.Replay(*picture.body);
    }
}

}  // namespace engine
