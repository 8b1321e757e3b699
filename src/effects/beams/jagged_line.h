#pragma once

#include <vector>

#include "engine/core/random.h"
#include "engine/render/line.h"
#include "engine/render/particle_system.h"
#include "engine/scene/scene_object.h"

namespace Orvale {

// A flash of lightning: a line with random bends, glowing dust along the line, and sparks at its end. It
// fades within a fifth of a second. All places are in the space of this object.
class JaggedLine : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void StartAction(engine::Vec3 begin, engine::Vec3 end);
    virtual void Play();  // gives the line a new shape between the same ends
    // Takes effect with the next StartAction. If `texture` is absent, the line keeps its picture.
    void Recolour(const engine::Colour& tint, const engine::Ref<engine::Picture>& texture);

protected:
    static constexpr float ALPHA_MESH = 0.2f;  // seconds in which the line fades

    void OnFrame() override;
    // Whether a piece of the line gets no further bend. `displacement` begins with TotalDisplace, and is
    // halved with each division.
    virtual bool IsStraight(int displacement) const { return displacement <= 1; }
    virtual void Fade(float alpha);     // sets the opacity of the line, from 0 to 1
    void FindPoints(float jitter = 1);  // `jitter` is a factor for how far the bends move aside
    void Draw(float glowSize = 1);      // `glowSize` is a factor for the size of the dust

    engine::Ref<engine::Line> LightingMesh;
    engine::Ref<engine::ParticleSystem> SpaxParticles;  // the sparks at the end; can be absent
    engine::Ref<engine::ParticleSystem> Glow;           // the dust along the line; can be absent
    engine::Colour GlowColor;
    float GlowTime = 0.18f;               // seconds until the dust vanishes
    engine::Vec2 RandomParSize{0.7f, 1};  // the smallest and the largest size of the dust
    // The number of straight pieces, rounded down to a power of two. A larger number also moves the bends
    // farther aside: the first one by up to `TotalDisplace` times the ranges below.
    int TotalDisplace = 8;
    engine::Vec2 RndX{-0.12f, 0.12f}, RndY{-0.12f, 0.12f}, RndZ{-0.12f, 0.12f};  // metres
    engine::Colour BeginColor, Endcolor;  // of the two ends of the line
    // If there are any objects here, the line runs through them, and the places of StartAction are ignored.
    std::vector<engine::Ref<engine::SceneObject>> PosChain;

    engine::Vec3 BeginPos, EndPos;
    std::vector<engine::Vec3> TempVectorDic;  // the points of the line

private:
    void Subdivide(engine::Vec3 from, engine::Vec3 to, int displacement, float jitter);

    float alphaMesh = 0;  // seconds that are left until the line has faded
    bool playing = false;
    // Separate random numbers, so that drawing lightning doesn't change the random events of the battle.
    engine::RandomSource random{Id()};
};

}  // namespace Orvale
