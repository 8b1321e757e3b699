/*
 * Computes values that change smoothly over time, from keys that hold a time, a value and the
 * slopes on both sides. ReadValue turns a number, a curve's name, a list of keys or an object into
 * a curve, and WriteValue does the reverse with keys. Whatever the source, the constructor puts
 * the keys in order of time, and At relies on this order when it searches for the two keys around
 * a moment.
 */
#include "engine/animation/curve.h"

#include <algorithm>

namespace engine {

namespace {

// The slope at a point between two neighbours. If the curve turns at the point, the slope is 0. Otherwise
// the slope is the weighted harmonic mean of the slopes on both sides. This is never so steep that the curve
// would go beyond the next point and come back.
float SlopeAt(Vec2 last, Vec2 point, Vec2 next) {
    const Vec2 before = point - last, after = next - point;
    const bool isTurn = before.y * after.y <= 0;
    // Also keeps the division below away from zero: a flat side counts as a turn, and points at
    // the same time end here. For (0, 0), (1, 1) and (3, 2) the weights are 5 and 4, and the slope
    // is 9 / 13, between the slopes 1 and 0.5 of the two sides.
    if (before.x <= 0 || after.x <= 0 || isTurn) return 0;
    const float weightBefore = 2 * after.x + before.x, weightAfter = after.x + 2 * before.x;
    return (weightBefore + weightAfter) /
           (weightBefore * before.x / before.y + weightAfter * after.x / after.y);
}

Curve NamedCurve(const std::string& name) {
    if (name == "Linear") return Curve::Linear();
    if (name == "EaseIn") return Curve::EaseIn();
    if (name == "EaseOut") return Curve::EaseOut();
    if (name == "EaseInOut") return Curve::EaseInOut();
    throw Error("there is no curve \"" + name + "\"");
}

Curve CurveThroughKeys(const Value::List& list, WrapMode wrap) {
    std::vector<Curve::Key> keys;
    std::vector<Vec2> points;
    for (const Value& element : list) {
        float numbers[4] = {};
        const Value::List& key = element.AsList();
        if (key.size() != 2 && key.size() != 4)
            throw Error("a key of a curve is [time, value] or [time, value, in, out]");
        for (std::size_t i = 0; i < key.size(); ++i) numbers[i] = static_cast<float>(key[i].AsNumber());
        keys.push_back({numbers[0], numbers[1], numbers[2], numbers[3]});
        if (key.size() == 2) points.push_back({numbers[0], numbers[1]});
    }
    // An empty list also ends here, and gives a curve that is 0 everywhere.
    if (points.size() == keys.size()) return Curve::Through(points, wrap);
    if (points.empty()) return Curve(std::move(keys), wrap);
    throw Error("either all keys of a curve have slopes or none has");
}

}  // namespace

Curve::Curve(std::vector<Key> keys, WrapMode wrap) : keys(std::move(keys)), wrap(wrap) {
    // Stable, so that keys of the same time keep their order and form a jump: from that time on,
    // At starts from the last of them.
    std::ranges::stable_sort(this->keys, {}, &Key::time);
}

Curve Curve::Through(const std::vector<Vec2>& points, WrapMode wrap) {
    std::vector<Key> keys;
    for (const Vec2 point : points) keys.push_back({point.x, point.y});
    Curve curve(std::move(keys), wrap);

    const auto point = [&](std::size_t i) { return Vec2{curve.keys[i].time, curve.keys[i].value}; };
    // The first and last key keep slope 0. Writing `i + 1 <` avoids `size() - 1`, which would wrap
    // around without keys.
    for (std::size_t i = 1; i + 1 < curve.keys.size(); ++i) {
        const float slope = SlopeAt(point(i - 1), point(i), point(i + 1));
        curve.keys[i].in = slope;
        curve.keys[i].out = slope;
    }
    return curve;
}

Curve Curve::Constant(float value) { return Curve({{0, value}}); }
Curve Curve::Linear(float from, float to) {
    const float slope = to - from;
    return Curve({{0, from, slope, slope}, {1, to, slope, slope}});
}
// Slopes that are left out are 0, so the curve is level there.
Curve Curve::EaseIn(float from, float to) { return Curve({{0, from}, {1, to, 2 * (to - from)}}); }
// With the factor 2 the cubic terms cancel out. From 0 to 1 this is 2t - t², so 0.75 at half time,
// where EaseIn gives 0.25.
Curve Curve::EaseOut(float from, float to) { return Curve({{0, from, 0, 2 * (to - from)}, {1, to}}); }
Curve Curve::EaseInOut(float from, float to) { return Curve({{0, from}, {1, to}}); }

float Curve::At(float time) const {
    if (keys.empty()) return 0;
    const float start = keys.front().time;
    time = start + Wrap(time - start, Length() - start, wrap);
    // The first key later than `time`. So a.time <= time < b.time below, and `length` can't be 0
    // even if keys share a time.
    const auto next = std::ranges::upper_bound(keys, time, {}, &Key::time);
    if (next == keys.begin()) return keys.front().value;
    const Key& a = *std::prev(next);
    if (next == keys.end()) return a.value;
    const Key& b = *next;

    // A cubic Hermite curve from a to b.
    const float length = b.time - a.time, t = (time - a.time) / length, t2 = t * t, t3 = t2 * t;
    // Slopes are per unit of time but t runs from 0 to 1, hence the factor `length`.
    return (2 * t3 - 3 * t2 + 1) * a.value + (t3 - 2 * t2 + t) * length * a.out +
           (3 * t2 - 2 * t3) * b.value + (t3 - t2) * length * b.in;
}

void ReadValue(Curve& curve, const Value& value) {
    if (value.IsNumber()) {
        curve = Curve::Constant(static_cast<float>(value.AsNumber()));
    } else if (value.IsText()) {
        curve = NamedCurve(value.AsText());
    } else if (value.IsObject()) {
        const Value* keys = value.Find("keys");
        const Value* wrap = value.Find("wrap");
        if (!keys) throw Error("the curve has no \"keys\"");
        curve = CurveThroughKeys(keys->AsList(), wrap ? ParseEnum<WrapMode>(wrap->AsText()) : WrapMode::Hold);
    } else {
        curve = CurveThroughKeys(value.AsList(), WrapMode::Hold);
    }
}

Value WriteValue(const Curve& curve) {
    Value::List keys;
    for (const Curve::Key& key : curve.Keys())
        keys.push_back(Value::List{key.time, key.value, key.in, key.out});
    // ReadValue gives a bare list this wrap mode, so it needn't be written.
    if (curve.Wrapping() == WrapMode::Hold) return keys;
    return Value::Members{{"keys", std::move(keys)}, {"wrap", ToText(curve.Wrapping())}};
}

}  // namespace engine
