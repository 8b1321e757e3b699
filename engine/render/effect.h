#pragma once

#include "engine/scene/template.h"

namespace engine {

class SpawnPool;

// Makes the particles, lines, solids and lights on and below its object one effect, with one start, tint,
// size and end. It ends when all its particles and clips have, and goes back to its pool. Effects can hold
// others.
//
//     Effect::Play("Prefab/Effect/Ring", point)->SetTint(ice).SetSize(3);
class Effect final : public Component {
    DESCRIBED(Component)
public:
    static Ref<Effect> Play(const TemplateRef& original, Vec3 position, const Rotation& turn = {});
    static Ref<Effect> Play(std::string_view path, Vec3 position, const Rotation& turn = {});

    // These hold until it is switched off.
    Effect& SetTint(const Colour& next);  // in place of those of all effects within
    Effect& SetSize(float times);         // of its template's
    Effect& SetDelay(float seconds);
    Effect& SetLasts(float seconds);
    Effect& SetEnd(Vec3 point);  // of a bolt or beam: where its object "End" is

    void Finish();  // nothing new comes, and it fades
    bool IsOver() const { return run.isOver; }

    // What the effects above an object say of it.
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
    bool GoesOn() const;
    void SetClipSpeeds();

    Colour tint = Colour::Clear();  // clear: none
    float delay = 0;
    float lasts = 0;     // seconds after which it fades; 0 for as long as something plays
    bool stays = false;  // until Finish, also when nothing plays
    float fade = 0.3f;

    struct Run {
        Colour tint;
        float delay = 0, lasts = 0, age = 0, alpha = 1;
        bool isFinishing = false, isOver = false;
        Vec3 scale;
        Ref<SpawnPool> pool;
    } run;
};

}  // namespace engine
