#include "engine/render/still_solids.h"

#include <algorithm>
#include <chrono>
#include <string_view>
#include <thread>
#include <unordered_map>

#include "engine/core/per_run.h"

namespace engine {
namespace {

// Calls `work(begin, end)` for parts of a range, each in a thread of its own.
template <class Work>
void InParallel(std::size_t begin, std::size_t end, const Work& work) {
    // A thread for fewer corners would cost more time than it saves.
    constexpr std::size_t kLeastPerThread = 512;
    const std::size_t cores = std::max(1u, std::thread::hardware_concurrency());  // 0 if it isn't known
    const std::size_t count = std::clamp<std::size_t>((end - begin) / kLeastPerThread, 1, cores);
    const std::size_t step = (end - begin + count - 1) / count;
    std::vector<std::jthread> threads;
    for (std::size_t first = begin + step; first < end; first += step)
        threads.emplace_back([&work, first, last = std::min(end, first + step)] { work(first, last); });
    work(begin, std::min(end, begin + step));
}

// A cache for the results of FindShade. The same place is often shown several times: on its card in a menu,
// while it loads, and then in the battle. The key is a hash of the corners and blockers. The value has two
// numbers for each corner: Surface::open and Surface::moonlit.
PerRun<std::unordered_map<std::size_t, std::vector<std::uint8_t>>> keptShades;
constexpr std::size_t kMostKept = 1024;

// Whether a corner glows so much that shadows on it can't be seen.
bool ShinesItself(const StillSolids::Corner& corner) {
    const std::uint8_t glow = corner.colour[3];
    return glow > 100;
}

// T has to consist of plain numbers, because their bytes are hashed.
template <class T>
std::size_t HashOf(const std::vector<T>& values) {
    return std::hash<std::string_view>()(
        {reinterpret_cast<const char*>(values.data()), values.size() * sizeof(T)});
}

}  // namespace

StillSolids& StillSolids::Current() {
    static PerRun<StillSolids> current;
    return *current;
}

int StillSolids::Add(const Model& model, const Matrix& place, int layer) {
    const int number = static_cast<int>(things.size());
    AddBlockers(model, place, number);
    // The keys are combinations of levels of detail. A solid that looks the same at several levels is added
    // only once.
    std::map<unsigned, Mesh> meshes;
    for (const Solid& solid : model.Solids()) {
        const unsigned fartherDetails = solid.onlyNear ? kMiddle : kMiddle | kFar;
        if (solid.round > 0) {
            AddSolid(meshes[kNear], solid, /*isNear=*/true);
            AddSolid(meshes[fartherDetails], solid, /*isNear=*/false);
        } else {
            AddSolid(meshes[kNear | fartherDetails], solid, /*isNear=*/false);
        }
    }
    Thing thing{.layer = layer,
                .begin = corners.size(),
                .low = Vec3::One() * kInfinity,
                .high = Vec3::One() * -kInfinity};
    for (const auto& [details, mesh] : meshes) AddMesh(mesh, place, details, number);
    thing.end = corners.size();
    for (std::size_t i = thing.begin; i < thing.end; ++i) {
        thing.low = Min(thing.low, corners[i].place);
        thing.high = Max(thing.high, corners[i].place);
    }
    things.push_back(thing);
    return number;
}

void StillSolids::Show(std::uint64_t id, const Model& model, const Matrix& place, int layer) {
    const auto [number, isNew] = numbers.try_emplace(id, 0);
    if (isNew) number->second = Add(model, place, layer);
    things[number->second].isShown = true;
}

void StillSolids::Hide(std::uint64_t id) {
    if (const auto number = numbers.find(id); number != numbers.end()) things[number->second].isShown = false;
}

void StillSolids::Remove(std::uint64_t id) {
    const auto number = numbers.find(id);
    if (number == numbers.end()) return;
    const int thing = number->second;
    numbers.erase(number);
    things[thing].isShown = false;
    std::erase_if(blockers, [thing](const Blocker& blocker) { return blocker.thing == thing; });
    std::erase_if(groups, [thing](const Group& group) { return group.thing == thing; });
    things[thing].isGone = true;
    goneCorners += things[thing].end - things[thing].begin;
}

// Removes the corners and triangles of things that are gone, and moves the others into the gaps. Things keep
// their numbers.
void StillSolids::Compact() {
    std::size_t end = 0;
    std::vector<std::uint32_t> moved(things.size());  // how far the corners of each thing move
    for (std::size_t i = 0; i < things.size(); ++i) {
        Thing& thing = things[i];
        const std::size_t count = thing.isGone ? 0 : thing.end - thing.begin;
        moved[i] = static_cast<std::uint32_t>(thing.begin - end);
        std::copy_n(corners.begin() + static_cast<std::ptrdiff_t>(thing.begin), count,
                    corners.begin() + static_cast<std::ptrdiff_t>(end));
        std::copy_n(surfaces.begin() + static_cast<std::ptrdiff_t>(thing.begin), count,
                    surfaces.begin() + static_cast<std::ptrdiff_t>(end));
        thing.begin = end;
        end += count;
        thing.end = end;
    }
    corners.resize(end);
    surfaces.resize(end);
    std::vector<std::uint32_t> kept;
    for (Group& group : groups) {
        const auto begin = static_cast<std::uint32_t>(kept.size());
        for (std::uint32_t i = group.begin; i < group.end; ++i)
            kept.push_back(triangles[i] - moved[static_cast<std::size_t>(group.thing)]);
        group.begin = begin;
        group.end = static_cast<std::uint32_t>(kept.size());
    }
    triangles = std::move(kept);
    goneCorners = 0;
    ++timesMoved;
    changed = {0, end};
}

// Each solid casts the shadow of a box. The box of a solid that tapers has the average width, and that of a
// round solid is a little smaller than its bounds, so that its corners don't cast shadows where nothing is.
void StillSolids::AddBlockers(const Model& model, const Matrix& place, int thing) {
    for (const Solid& solid : model.Solids()) {
        if (!solid.blocksLight || solid.shape == Solid::Shape::Sheet) continue;
        const Matrix whole = place * solid.place;
        Blocker blocker;
        blocker.thing = thing;
        blocker.centre = whole.Point({solid.lean.x / 2, 0, solid.lean.y / 2});
        const Vec3 axes[] = {Vec3::Right(), Vec3::Up(), Vec3::Forward()};
        const float scale = whole.Direction(Vec3::Up()).Length();
        for (int i = 0; i < 3; ++i) blocker.axes[i] = whole.Direction(axes[i]).Normalized();
        constexpr float kHalf = 0.5f, kHalfOfRound = 0.45f;
        const bool isRound = solid.shape != Solid::Shape::Box, isBall = solid.shape == Solid::Shape::Ball;
        const float half = isRound ? kHalfOfRound : kHalf;
        blocker.half = solid.size *
                       Vec3{half * std::max(0.5f, (1 + solid.taper.x) / 2), isBall ? half : kHalf,
                            half * std::max(0.5f, (1 + solid.taper.y) / 2)} *
                       scale;
        blocker.radius = blocker.half.Length();
        blockers.push_back(blocker);
    }
}

void StillSolids::AddMesh(const Mesh& mesh, const Matrix& place, unsigned details, int thing) {
    const auto first = static_cast<std::uint32_t>(corners.size());
    for (const Mesh::Vertex& vertex : mesh.vertices) {
        const Vec3 normal{static_cast<float>(vertex.normal[0]), static_cast<float>(vertex.normal[1]),
                          static_cast<float>(vertex.normal[2])};
        constexpr int kByteToShort = 257;  // turns 255 into 65535
        corners.push_back({.place = place.Point(vertex.position),
                           .light = {},
                           .glow = static_cast<std::uint16_t>(vertex.glow * kByteToShort),
                           .colour = {vertex.colour[0], vertex.colour[1], vertex.colour[2], vertex.glow}});
        surfaces.push_back({.normal = place.Direction(normal).Normalized(), .open = 255, .moonlit = 255});
    }
    std::array<std::vector<std::uint32_t>, Group::kNoSide + 1> bySide;
    for (std::size_t i = 0; i < mesh.triangles.size(); i += 3) {
        const std::uint32_t triangle[] = {first + mesh.triangles[i], first + mesh.triangles[i + 1],
                                          first + mesh.triangles[i + 2]};
        const Vec3 a = corners[triangle[0]].place, b = corners[triangle[1]].place,
                   c = corners[triangle[2]].place;
        const Vec3 normal = Cross(b - a, c - a).Normalized();
        int side = Group::kNoSide;
        for (int axis = 0; axis < 3; ++axis) {
            const bool facesAxis = std::abs(normal[axis]) > 0.999f, facesUpperEnd = normal[axis] > 0;
            if (facesAxis) side = axis * 2 + (facesUpperEnd ? 1 : 0);
        }
        bySide[side].insert(bySide[side].end(), std::begin(triangle), std::end(triangle));
    }
    for (int side = 0; side <= Group::kNoSide; ++side) {
        if (bySide[side].empty()) continue;
        Group group{.thing = thing,
                    .details = details,
                    .begin = static_cast<std::uint32_t>(triangles.size()),
                    .end = 0,
                    .side = side,
                    .low = Vec3::One() * kInfinity,
                    .high = Vec3::One() * -kInfinity};
        for (const std::uint32_t corner : bySide[side]) {
            group.low = Min(group.low, corners[corner].place);
            group.high = Max(group.high, corners[corner].place);
            triangles.push_back(corner);
        }
        group.end = static_cast<std::uint32_t>(triangles.size());
        groups.push_back(group);
    }
}

void StillSolids::MarkOutdated(std::size_t begin, std::size_t end) {
    if (begin < end) outdated.push_back({begin, end});
}

void StillSolids::MarkLitBy(const PointLight& lamp) {
    for (std::size_t i = 0; i < things.size(); ++i)
        if (DistanceTo(static_cast<int>(i), lamp.position) < lamp.range)
            MarkOutdated(things[i].begin, things[i].end);
}

bool StillSolids::IsSeen(int thing, const Matrix& toScreen, LayerMask layers) const {
    return things[thing].isShown && layers.Contains(things[thing].layer) &&
           IsInView(toScreen, things[thing].low, things[thing].high);
}

float StillSolids::DistanceTo(int thing, Vec3 point) const {
    const Vec3 nearestPlace = Max(things[thing].low, Min(things[thing].high, point));  // within its bounds
    return Distance(point, nearestPlace);
}

void StillSolids::SetLamp(std::uint64_t id, const PointLight& lamp) {
    const auto [entry, isNew] = lamps.try_emplace(id, lamp);
    if (!isNew) {
        const PointLight& old = entry->second;
        if (old.position == lamp.position && old.light == lamp.light && old.range == lamp.range) return;
        MarkLitBy(old);
        entry->second = lamp;
    }
    MarkLitBy(lamp);
}

void StillSolids::RemoveLamp(std::uint64_t id) {
    const auto lamp = lamps.find(id);
    if (lamp == lamps.end()) return;
    MarkLitBy(lamp->second);
    lamps.erase(lamp);
}

// There are three steps: calculate the shadows on new corners, calculate the light of all corners for which
// it has changed, and close the gaps that removed things have left.
bool StillSolids::Update(const Air& air, bool mayTakeFrames) {
    const bool isNothingNew = shadedUntil == corners.size();
    using Clock = std::chrono::steady_clock;
    constexpr std::size_t kAtOnce = 4096;  // corners
    constexpr std::chrono::milliseconds kLongestInFrame{12};
    const auto start = Clock::now();
    const auto hasTime = [&] { return !mayTakeFrames || Clock::now() - start <= kLongestInFrame; };
    while (shadedUntil < corners.size() && hasTime()) {
        const std::size_t end = std::min(corners.size(), shadedUntil + kAtOnce);
        FindShade(shadedUntil, end, air.keyFrom);
        MarkOutdated(shadedUntil, end);
        shadedUntil = end;
    }
    // `keyFrom` isn't compared, so a change of this direction alone doesn't renew the light.
    const std::array currentAir{air.key.Linear(),
                                air.fill.Linear(),
                                air.above.Linear(),
                                air.below.Linear(),
                                air.fillFrom,
                                Vec3{air.cover.r, air.cover.g, air.cover.b},
                                Vec3{air.cover.a, air.foreground, 0}};
    if (currentAir != lastAir) {
        lastAir = currentAir;
        outdated = {{0, corners.size()}};
    }
    // Ranges often overlap, for example when several lamps light the same thing. `done` avoids lighting a
    // corner twice.
    std::ranges::sort(outdated, {}, &Range::begin);
    std::size_t done = 0;
    for (const Range& range : outdated) {
        const std::size_t begin = std::max(done, range.begin);
        if (begin >= range.end) continue;
        Light(begin, range.end, air);
        done = range.end;
    }
    outdated.clear();
    // Compact gives corners other numbers, so it has to wait until `outdated` is empty.
    const bool isHalfGone = goneCorners > corners.size() / 2;
    if (isNothingNew && isHalfGone) {
        Compact();
        shadedUntil = corners.size();
    }
    return shadedUntil == corners.size();
}

StillSolids::Range StillSolids::TakeChanged() { return std::exchange(changed, {}); }

void StillSolids::FindShade(std::size_t begin, std::size_t end, Vec3 keyFrom) {
    std::vector<Vec3> input{keyFrom};  // everything besides the blockers that the result depends on
    for (std::size_t i = begin; i < end; ++i) {
        input.push_back(corners[i].place);
        input.push_back(ShinesItself(corners[i]) ? Vec3{} : surfaces[i].normal);
    }
    if (keptShades->size() > kMostKept) keptShades->clear();
    std::vector<std::uint8_t>& kept = (*keptShades)[HashOf(input) * 31 + HashOf(blockers)];
    if (!kept.empty()) {
        for (std::size_t i = begin; i < end; ++i) {
            surfaces[i].open = kept[2 * (i - begin)];
            surfaces[i].moonlit = kept[2 * (i - begin) + 1];
        }
        return;
    }

    // Neighbouring corners share a SkyView, because the same blockers matter for them.
    constexpr std::size_t kTogether = 64;
    InParallel(begin, end, [&](std::size_t first, std::size_t last) {
        for (; first < last; first += kTogether) {
            const std::size_t until = std::min(last, first + kTogether);
            Vec3 low = corners[first].place, high = low;
            for (std::size_t i = first; i < until; ++i) {
                low = Min(low, corners[i].place);
                high = Max(high, corners[i].place);
            }
            SkyView view(blockers, (low + high) / 2, Distance(low, high) / 2, keyFrom);
            for (std::size_t i = first; i < until; ++i) {
                if (ShinesItself(corners[i])) continue;
                Surface& surface = surfaces[i];
                const Vec3 place = corners[i].place, normal = surface.normal;
                surface.open = ToInt<std::uint8_t>(255 * view.OpenSky(place, normal));
                surface.moonlit = ToInt<std::uint8_t>(255 * view.Moonlight(place, normal));
            }
        }
    });
    for (std::size_t i = begin; i < end; ++i) {
        kept.push_back(surfaces[i].open);
        kept.push_back(surfaces[i].moonlit);
    }
}

void StillSolids::Light(std::size_t begin, std::size_t end, const Air& air) {
    const Vec3 keyFrom = air.keyFrom.Normalized(), fillFrom = air.fillFrom.Normalized();
    const Vec3 key = air.key.Linear(), fill = air.fill.Linear(), above = air.above.Linear(),
               below = air.below.Linear();
    const float cover[] = {air.cover.r, air.cover.g, air.cover.b};
    // `air.foreground` has its full effect up to the first distance from the scene's origin, and none from
    // the second on. Both are metres.
    constexpr float kForeground = 4, kBackground = 13;
    constexpr float kOwnLight = 1.6f;  // the light on a corner that glows fully
    for (std::size_t i = begin; i < end; ++i) {
        Corner& corner = corners[i];
        const Surface& surface = surfaces[i];
        const Vec3 normal = surface.normal;
        const float open = static_cast<float>(surface.open) / 255;
        const float moonlit = static_cast<float>(surface.moonlit) / 255;
        // Solid.glsl lights moving things by the same formula. Even surfaces that face away from the light
        // get a small part of it.
        Vec3 light = LerpUnclamped(below, above, normal.y * 0.5f + 0.5f) * open +
                     key * (std::max(0.0f, Dot(normal, keyFrom) * 0.8f + 0.2f) * moonlit) +
                     fill * (std::max(0.0f, Dot(normal, fillFrom) * 0.7f + 0.3f) * open);
        // Lamps cast no shadows, but corners that see little of the sky get less of their light.
        for (const auto& [id, lamp] : lamps) light += lamp.On(corner.place, normal) * open;
        light *=
            Lerp(air.foreground, 1.0f, InverseLerp(kForeground, kBackground, corner.place.Flat().Length()));
        const float covered = air.cover.a * std::max(0.0f, normal.y) * open;  // for example by snow
        const float glow = static_cast<float>(corner.colour[3]) / 255;
        for (int j = 0; j < 3; ++j) {
            const float colour = Lerp(static_cast<float>(corner.colour[j]) / 255, cover[j], covered);
            const float lit = colour * colour * LerpUnclamped(light[j], kOwnLight, glow);
            corner.light[j] = ToInt<std::uint16_t>(std::sqrt(std::min(1.0f, lit / 4)) * 65535);
        }
    }
    const bool isFirstChange = changed.begin == changed.end;
    changed =
        isFirstChange ? Range{begin, end} : Range{std::min(changed.begin, begin), std::max(changed.end, end)};
}

}  // namespace engine
