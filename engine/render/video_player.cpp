#include "engine/render/video_player.h"

#include "engine/scene/scene_object.h"

namespace engine {

DESCRIBE(VideoPlayer)

void VideoPlayer::Prepare(const TemplateRef& clip) {
    Stop();
    if (!clip || !clip->Content().Get<Stage>()) return;
    const Ref<SceneObject> object = clip->Clone();
    object->SetActive(false);  // until Play
    stage = object->Get<Stage>();
}

void VideoPlayer::Play() {
    if (stage) stage->Object().SetActive(true);
}

void VideoPlayer::Stop() {
    const Ref<Stage> old = std::exchange(stage, {});
    if (old) old->Object().Destroy();
}

}  // namespace engine
