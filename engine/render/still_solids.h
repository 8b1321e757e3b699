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

// Everything that never moves, put together into one mesh. When a thing is added, the shadows on each of its
// corners are calculated, which takes long. After that the light of lamps and air can change quickly.
class StillSolids {
public:
    // A corner as the shader Still.glsl reads it.
    struct Corner {
        Vec3 place;
        // The light that the corner sends to the eye: red, green and blue as sqrt(light / 4) * 65535. The
        // root keeps dark values exact.
        std::uint16_t light[3];
        std::uint16_t glow;      // the part of the light that is the solid's own, from 0 to 65535
        std::uint8_t colour[4];  // red, green and blue; the fourth value is the glow again, from 0 to 255
    };
    static constexpr unsigned kNear = 1, kMiddle = 2, kFar = 4;  // levels of detail, as bits
    // Triangles of one thing that face the same way. They are drawn or left out together.
    struct Group {
        static constexpr int kNoSide = 6;

        int thing;                 // the number of the thing that has these triangles
        unsigned details;          // the levels of detail at which the group is drawn
        std::uint32_t begin, end;  // the range of the group in Triangles()
        // Where the triangles face: `axis * 2` for the lower end of the axis, and `axis * 2 + 1` for the
        // upper end. kNoSide for triangles that face no axis.
        int side;
        Vec3 low, high;  // the bounds of the group
    };

    static StillSolids& Current();  // the still solids of the world, for this run of the game

    // `id` is any number that belongs to the caller alone. The thing is added when it is shown for the first
    // time. Later calls ignore everything but `id`.
    void Show(std::uint64_t id, const Model& model, const Matrix& place, int layer = 0);
    void Hide(std::uint64_t id);    // until the thing is shown again
    void Remove(std::uint64_t id);  // a later Show would add the thing anew
    // `thing` is a number as in Group::thing.
    bool IsSeen(int thing, const Matrix& toScreen, LayerMask layers) const;
    float DistanceTo(int thing, Vec3 point) const;  // to the box around the thing; 0 inside of it

    void SetLamp(std::uint64_t id, const PointLight& lamp);  // adds or changes a lamp
    void RemoveLamp(std::uint64_t id);

    // Calculates the light of everything that has changed since the last call. That takes long for a whole
    // street. With `mayTakeFrames` a call ends after some milliseconds, and the next frames go on. The result
    // is false as long as something is left to do.
    bool Update(const Air& air, bool mayTakeFrames);

    const std::vector<Corner>& Corners() const { return corners; }
    const std::vector<std::uint32_t>& Triangles() const { return triangles; }
    const std::vector<Group>& Groups() const { return groups; }
    struct Range {
        std::size_t begin = 0, end = 0;
    };
    Range TakeChanged();  // contains all corners that have changed since the last call
    // How often corners and triangles have got other numbers, because the gaps of removed things were closed.
    int TimesMoved() const { return timesMoved; }

private:
    int Add(const Model& model, const Matrix& place, int layer);  // gives the number of the new thing
    struct Thing {
        bool isShown = true, isGone = false;  // a thing is gone after Remove
        int layer = 0;
        std::size_t begin = 0, end = 0;  // the thing's range of corners
        Vec3 low, high;                  // the box around the thing
    };
    // What the light on a corner depends on.
    struct Surface {
        Vec3 normal;
        std::uint8_t open, moonlit;  // how much of the sky and of the moon can be seen from there: 0 to 255
    };

    // Adds the boxes that cast the shadow of a thing.
    void AddBlockers(const Model& model, const Matrix& place, int thing);
    void AddMesh(const Mesh& mesh, const Matrix& place, unsigned details, int thing);
    // `begin` and `end` are indices of corners.
    // FindShade sets `open` and `moonlit`. `keyFrom` is the direction from which the moonlight comes.
    void FindShade(std::size_t begin, std::size_t end, Vec3 keyFrom);
    void Light(std::size_t begin, std::size_t end, const Air& air);  // sets the light
    void Compact();  // closes the gaps that removed things have left
    void MarkOutdated(std::size_t begin, std::size_t end);
    void MarkLitBy(const PointLight& lamp);  // marks all things in the lamp's range as outdated

    std::map<std::uint64_t, int> numbers;  // the index in `things` for each id
    std::vector<Thing> things;
    std::vector<Blocker> blockers;
    std::vector<Corner> corners;
    std::vector<Surface> surfaces;         // one surface for each corner
    std::vector<std::uint32_t> triangles;  // indices of corners
    std::vector<Group> groups;
    std::map<std::uint64_t, PointLight> lamps;  // by their ids

    std::size_t shadedUntil = 0;  // FindShade is done for the corners before this one
    std::size_t goneCorners = 0;  // corners of removed things that Compact hasn't removed yet
    int timesMoved = 0;
    std::vector<Range> outdated;  // corners whose light has to be calculated again
    Range changed;                // the result of the next TakeChanged
    std::array<Vec3, 7> lastAir;  // the values of the air with which the light was last calculated
};

}  // namespace engine
