#pragma once

#include "engine/scene/template.h"

namespace engine {

class SpawnPool;

// Makes one effect of the particles, lines, solids and lights on and below its object, with a common start,
// tint, size and end. The effect is over when all its particles and clips have ended, and then returns to its
// pool. Effects can contain other effects. docs/effects.md shows how to make one.
//
//     Effect::Play("Prefab/Effect/Ring", point)->SetTint(ice).SetSize(3);
class Effect final : public Component {
    DESCRIBED(Component)
public:
    // Plays the effect of a template at a place in the world. Raises an error if there is no such effect.
    static Ref<Effect> Play(const TemplateRef& original, Vec3 position, const Rotation& turn = {});
    static Ref<Effect> Play(std::string_view path, Vec3 position, const Rotation& turn = {});

    // What these operations set applies until the effect is switched off. When its pool plays it again, the
    // effect is as in its template.
    Effect& SetTint(const Colour& next);  // also replaces the tints of the effects inside
    Effect& SetSize(float times);         // a factor for the size in the template
    Effect& SetDelay(float seconds);
    Effect& SetLasts(float seconds);  // how long the effect plays before it fades
    Effect& SetEnd(Vec3 point);       // only for a bolt or beam: moves its object "End"

    void Finish();  // stops new particles, and lets the effect fade
    bool IsOver() const { return run.isOver; }

    // How all effects on and above an object together change what it shows.
    struct Influence {
        Colour tint;
        float alpha = 1;
        bool isShown = true;
    };
    static Influence InfluenceOn(const SceneObject& object);

private:
    void OnEnable() override;
    void OnFrame() override;
    bool IsWaiting() const { return run.age < run.delay; }
    bool GoesOn() const;   // whether anything in the effect still plays
    void SetClipSpeeds();  // stops the clips while the effect is delayed

    Colour tint = Colour::Clear();  // Clear changes no colours
    float delay = 0;                // seconds
    float lasts = 0;                // seconds until the effect fades; 0 for as long as something in it plays
    bool stays = false;             // keeps the effect until Finish, even if nothing in it plays
    float fade = 0.3f;              // seconds that the fading takes

    // The values of the present run. They begin as in the template, and the setters change them.
    struct Run {
        Colour tint;
        float delay = 0, lasts = 0, age = 0;  // seconds
        float alpha = 1;
        bool isFinishing = false, isOver = false;
        Vec3 scale;           // the object's scale without SetSize
        Ref<SpawnPool> pool;  // absent for an effect that no pool has made
    } run;
};

}  // namespace engine
