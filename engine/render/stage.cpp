#include "engine/render/stage.h"

#include "engine/render/drawable.h"
#include "engine/scene/scene_object.h"

namespace engine {

DESCRIBE(Stage, camera, air, hasSky, size)

void Stage::OnEnable() {
    for (const Ref<Drawable>& drawable : Object().GetAllBelow<Drawable>(true)) drawable->SetStage(Id());
    camera->SetStage(Id(), air, hasSky);
    camera->SetTarget(Texture());
}

const Ref<RenderTexture>& Stage::Texture() {
    if (!texture) texture = RenderTexture::Make(ToInt(size.x), ToInt(size.y));
    return texture;
}

void Stage::SetSize(Vec2 pixels) {
    if (std::exchange(size, pixels) == pixels) return;
    texture = {};
    camera->SetTarget(Texture());
}

}  // namespace engine
