#pragma once

#include <array>
#include <cstdint>
#include <map>
#include <vector>

#include "engine/render/camera_view.h"
#include "engine/render/environment.h"
#include "engine/render/model.h"
#include "engine/render/point_light.h"
#include "engine/render/sky_view.h"
#include "engine/scene/layers.h"

namespace engine {

// Everything that never moves, put together into one mesh. What light reaches each corner past all the others
// is worked out once, when the thing is added; after that lamps and air can change at little cost.
class StillSolids {
public:
    struct Corner {
        Vec3 place;
        std::uint16_t light[3];  // roots of a quarter of it
        std::uint16_t glow;
        std::uint8_t colour[4];
    };
    static constexpr unsigned kNear = 1, kMiddle = 2, kFar = 4;  // details, which can be combined
    // Triangles of one thing that look the same way, to be left out together.
    struct Group {
        int thing;
        unsigned details;          // those at which it is drawn
        std::uint32_t begin, end;  // in Triangles()
        int side;                  // axis * 2 + (0 low, 1 high); 6 for all others
        Vec3 low, high;
    };

    static StillSolids& Current();  // of this run

    // Whoever shows a thing names it by a number of its own. It is added when it is shown for the first time.
    void Show(std::uint64_t id, const Model& model, const Matrix& place, int layer = 0);
    void Hide(std::uint64_t id);
    void Remove(std::uint64_t id);
    bool IsSeen(int thing, const Matrix& toScreen, LayerMask layers) const;
    float DistanceTo(int thing, Vec3 point) const;

    void SetLamp(std::uint64_t id, const PointLight& lamp);
    void RemoveLamp(std::uint64_t id);

    // Works out the light of whatever has changed since the last time. A whole street takes long: it may be
    // left for the next frames, while a load hides it. Then this is false.
    bool Update(const Air& air, bool mayTakeFrames);

    const std::vector<Corner>& Corners() const { return corners; }
    const std::vector<std::uint32_t>& Triangles() const { return triangles; }
    const std::vector<Group>& Groups() const { return groups; }
    // Corners that changed since the last look.
    struct Range {
        std::size_t begin = 0, end = 0;
    };
    Range TakeChanged();
    int TimesMoved() const { return timesMoved; }  // corners and triangles have then taken other places

private:
    int Add(const Model& model, const Matrix& place, int layer);
    struct Thing {
        bool isShown = true, isGone = false;
        int layer = 0;
        std::size_t begin = 0, end = 0;  // corners
        Vec3 low, high;
    };
    struct Surface {
        Vec3 normal;
        std::uint8_t open, moonlit;  // parts of the sky and the moon that can be seen
    };

    void AddBlockers(const Model& model, const Matrix& place, int thing);
    void AddMesh(const Mesh& mesh, const Matrix& place, unsigned details, int thing);
    void FindShade(std::size_t begin, std::size_t end, Vec3 keyFrom);
    void Light(std::size_t begin, std::size_t end, const Air& air);
    void Compact();
    void MarkOutdated(std::size_t begin, std::size_t end);
    void MarkLitBy(const PointLight& lamp);

    std::map<std::uint64_t, int> numbers;
    std::vector<Thing> things;
    std::vector<Blocker> blockers;
    std::vector<Corner> corners;
    std::vector<Surface> surfaces;  // of the corners
    std::vector<std::uint32_t> triangles;
    std::vector<Group> groups;
    std::map<std::uint64_t, PointLight> lamps;

    std::size_t shadedUntil = 0, goneCorners = 0;
    int timesMoved = 0;
    std::vector<Range> outdated;  // corners whose light is out of date
    Range changed;
    std::array<Vec3, 7> lastAir;
};

}  // namespace engine
