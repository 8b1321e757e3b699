#include "engine/render/stage.h"

#include "engine/render/drawable.h"
#include "engine/scene/scene_object.h"

namespace engine {

DESCRIBE(Stage, camera, air, hasSky, size)

void Stage::OnEnable() {
    const auto drawables = Object().GetAllBelow<Drawable>(/*withInactive=*/true);
    for (const Ref<Drawable>& drawable : drawables) drawable->SetStage(Id());
    camera->SetStage(Id(), air, hasSky);
    camera->SetTarget(Texture());
}

const Ref<RenderTexture>& Stage::Texture() {
    if (!texture) texture = RenderTexture::Make(ToInt(size.x), ToInt(size.y));
    return texture;
}

void Stage::SetSize(Vec2 pixels) {
    if (size == pixels) return;
    size = pixels;
    texture = {};  // Texture() makes a new one of this size
    camera->SetTarget(Texture());
}

}  // namespace engine
