#pragma once

#include "engine/render/stage.h"
#include "engine/scene/template.h"

namespace engine {

// Plays a clip into a picture. A clip is no film but a template with a Stage at its top, which acts it out.
class VideoPlayer final : public Component {
    DESCRIBED(Component)
public:
    void Prepare(const TemplateRef& clip);  // in place of the one before
    bool IsPrepared() const { return static_cast<bool>(stage); }
    void Play();  // from its beginning
    void Stop();  // it has to be prepared again
    bool IsPlaying() const { return stage && stage->IsActive(); }

    // Of one that is prepared.
    float Width() const { return stage->Size().x; }
    float Height() const { return stage->Size().y; }
    Ref<RenderTexture> Texture() const { return stage->Texture(); }

private:
    void OnDisable() override { Stop(); }

    Ref<Stage> stage;
};

}  // namespace engine
