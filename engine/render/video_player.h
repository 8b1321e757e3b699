#pragma once

#include "engine/render/stage.h"
#include "engine/scene/template.h"

namespace engine {

// Plays a clip into a picture. A clip is no video file but a template: a Stage, on which animated objects
// play the scene.
class VideoPlayer final : public Component {
    DESCRIBED(Component)
public:
    // Replaces the clip that was prepared before. If `clip` is absent or has no Stage, no clip is prepared
    // afterwards.
    void Prepare(const TemplateRef& clip);
    bool IsPrepared() const { return static_cast<bool>(stage); }
    void Play();
    void Stop();  // removes the clip; to play it again, call Prepare first
    bool IsPlaying() const { return stage && stage->IsActive(); }

    // These need a prepared clip.
    float Width() const { return stage->Size().x; }
    float Height() const { return stage->Size().y; }
    Ref<RenderTexture> Texture() const { return stage->Texture(); }

private:
    void OnDisable() override { Stop(); }

    Ref<Stage> stage;
};

}  // namespace engine
