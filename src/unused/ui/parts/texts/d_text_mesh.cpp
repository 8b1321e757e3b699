/*
 * Looks up the text that the object now shows and puts the localised one in its place.
 */
#include "unused/ui/parts/texts/d_text_mesh.h"

#include "config/config_manager.h"
#include "config/tables/screens/config_localize_static.h"
#include "engine/render/world_text.h"

namespace Orvale {

DESCRIBE(DTextMesh)

void DTextMesh::OnEnable() {
    // An object with this tag keeps its text as it is.
    if (Object().Tag() == "ignoreTranslate") return;
    engine::WorldText& textMesh = *Get<engine::WorldText>();
    textMesh.SetText(ConfigManager::instance()->configLocalizeStatic()->GetCurLocalizeText(textMesh.Text()));
}

}  // namespace Orvale
