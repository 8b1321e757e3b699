#include "engine/animation/clip.h"

#include <algorithm>
#include <map>

#include "engine/data/resources.h"

// The keys of a file become smooth curves, and these are sampled once, at loading. Playing a clip then only
// mixes two neighbouring rows of samples.
namespace engine {

namespace {

constexpr float kSamplesPerSecond = 30;

using KeysOfBones = std::map<std::string, Value>;

struct ClipFile {
    DESCRIBED_RECORD()
    float length = 1;
    bool loop = false;
    std::vector<float> at;  // the moments of the keys, parts of the length
    Value travel = 0;
    KeysOfBones turn, move, scale;
    std::vector<ClipEvent> events;

    // Hands curves through x, y and z of `keys` to `use`. There is a key for each moment, null where it has
    // none, or a single one for all time. A number alone stands for that many times `unit`.
    template <class Use>
    void Trace(const Value& keys, Vec3 unit, const Use& use) const {
        const Value::List list = keys.IsList() ? keys.AsList() : Value::List{keys};
        if (list.size() != 1 && list.size() != at.size())
            throw Error("there are " + std::to_string(list.size()) + " keys for the " +
                        std::to_string(at.size()) + " moments of \"at\"");
        std::vector<Vec2> x, y, z;
        const auto add = [&](float time, Vec3 value) {
            x.push_back({time, value.x});
            y.push_back({time, value.y});
            z.push_back({time, value.z});
        };
        for (std::size_t i = 0; i < list.size(); ++i) {
            if (list[i].IsNull()) continue;
            Vec3 value;
            ReadValue(value, list[i]);
            if (list[i].IsNumber()) value = value * unit;
            const float time = list.size() == 1 ? 0 : at[i];
            add(time, value);
            if (!loop) continue;
            add(time - 1, value);  // with the laps before and after, the loop closes smoothly
            add(time + 1, value);
        }
        use(Curve::Through(x), Curve::Through(y), Curve::Through(z));
    }
};

DESCRIBE(ClipFile, length, loop, at, travel, turn, move, scale, events)

}  // namespace

DESCRIBE(ClipEvent, at, call, with)
DESCRIBE(Clip)

bool Clip::Load() {
    const auto text = Resources::Text(Path());
    if (!text) return false;
    ClipFile file;
    FromJson(file, *text);
    if (file.length <= 0) throw Error("a clip must be longer than 0 seconds");
    if (file.loop && !file.at.empty() && file.at.back() >= 1)
        throw Error("a loop ends as it starts: leave out the keys at 1");
    if (file.loop && file.travel.IsList()) throw Error("a loop travels evenly: one number of metres");

    length = file.length;
    loops = file.loop;
    events = std::move(file.events);
    if (file.travel.IsNumber())
        travel[2] = Curve::Linear(0, static_cast<float>(file.travel.AsNumber()));
    else
        file.Trace(file.travel, Vec3::Forward(), [&](const Curve& x, const Curve& y, const Curve& z) {
            travel[0] = x, travel[1] = y, travel[2] = z;
        });

    for (const KeysOfBones* keys : {&file.turn, &file.move, &file.scale})
        for (const auto& [bone, values] : *keys)
            if (std::ranges::find(bones, bone) == bones.end()) bones.push_back(bone);
    rows = std::max(1, ToInt(std::ceil(length * kSamplesPerSecond)));
    samples.resize(bones.size() * static_cast<std::size_t>(rows + 1), BonePose{.share = 1});

    const auto sample = [&](const KeysOfBones& keys, Vec3 unit, void (*put)(BonePose&, Vec3)) {
        for (const auto& [bone, values] : keys) {
            auto place = static_cast<std::size_t>(std::ranges::find(bones, bone) - bones.begin());
            const auto fill = [&](const Curve& x, const Curve& y, const Curve& z) {
                for (int row = 0; row <= rows; ++row, place += bones.size()) {
                    const float time = static_cast<float>(row) / static_cast<float>(rows);
                    put(samples[place], {x.At(time), y.At(time), z.At(time)});
                }
            };
            try {
                file.Trace(values, unit, fill);
            } catch (const Error& error) {
                throw Error(bone + ": " + error.what());
            }
        }
    };
    sample(file.turn, Vec3::Right(),
           [](BonePose& pose, Vec3 angles) { pose.turn = Rotation::Euler(angles); });
    sample(file.move, Vec3::Up(), [](BonePose& pose, Vec3 way) { pose.move = way; });
    sample(file.scale, Vec3::One(), [](BonePose& pose, Vec3 size) { pose.scale = size; });
    return true;
}

Vec3 Clip::Travel(float progress) const {
    const auto at = [this](float time) {
        return Vec3{travel[0].At(time), travel[1].At(time), travel[2].At(time)};
    };
    const float laps = loops ? std::floor(progress) : 0;
    return at(1) * laps + at(progress - laps);
}

void Clip::Sample(float progress, std::span<const int> slots, Pose& pose) const {
    const float place = Wrap(progress, 1, loops ? WrapMode::Loop : WrapMode::Hold) * static_cast<float>(rows);
    const int row = std::min(ToInt(place), rows - 1);
    const float way = place - static_cast<float>(row);
    const BonePose* a = samples.data() + static_cast<std::size_t>(row) * bones.size();
    const BonePose* b = a + bones.size();
    for (const int slot : slots) {
        pose[static_cast<std::size_t>(slot)] = {Lerp(a->turn, b->turn, way), Lerp(a->move, b->move, way),
                                                Lerp(a->scale, b->scale, way), 1};
        ++a, ++b;
    }
}

}  // namespace engine
