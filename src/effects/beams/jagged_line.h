#pragma once

#include <vector>

#include "engine/core/random.h"
#include "engine/render/line.h"
#include "engine/render/particle_system.h"
#include "engine/scene/scene_object.h"

namespace Orvale {

// A line that is bent at its middle again and again, with glowing dust along it and sparks at its end. It
// fades at once. Places are seen from its object.
class JaggedLine : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void StartAction(engine::Vec3 begin, engine::Vec3 end);
    virtual void Play();  // in a new shape
    void Recolour(const engine::Colour& tint, const engine::Ref<engine::Picture>& texture);

protected:
    static constexpr float ALPHA_MESH = 0.2f;  // seconds

    void OnFrame() override;
    virtual bool IsStraight(int displacement) const { return displacement <= 1; }
    virtual void Fade(float alpha);
    void FindPoints(float jitter = 1);
    void Draw(float glowSize = 1);

    engine::Ref<engine::Line> LightingMesh;
    // At the end, and along the line; either can be missing.
    engine::Ref<engine::ParticleSystem> SpaxParticles, Glow;
    engine::Colour GlowColor;
    float GlowTime = 0.18f;  // seconds
    engine::Vec2 RandomParSize{0.7f, 1};
    int TotalDisplace = 8;  // the line has as many bends, rounded down to a power of two
    engine::Vec2 RndX{-0.12f, 0.12f}, RndY{-0.12f, 0.12f}, RndZ{-0.12f, 0.12f};
    engine::Colour BeginColor, Endcolor;
    // When there are any, the line runs through them instead.
    std::vector<engine::Ref<engine::SceneObject>> PosChain;

    engine::Vec3 BeginPos, EndPos;
    std::vector<engine::Vec3> TempVectorDic;  // where it bends

private:
    void Subdivide(engine::Vec3 from, engine::Vec3 to, int displacement, float jitter);

    float alphaMesh = 0;  // seconds until it is gone
    bool playing = false;
    engine::RandomSource chance{Id()};  // its own, so that what is only seen changes nothing else
};

}  // namespace Orvale
