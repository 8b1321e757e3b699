/*
 * Shows optional HUD parts by type. The first request for a type clones its template under the
 * root and caches the item, and later requests reuse it. Show hides what is cached and then picks
 * the parts anew, while an event from the director can bring up the medals at another time.
 */
#include "unused/ui/screens/hud/techs/in_game_hud.h"

#include <algorithm>

#include "ui/game_director.h"
#include "unused/meta/medals/medal_system_helper.h"

namespace Orvale {

DESCRIBE(InGameHUD, hudRoot, huds)

void InGameHUD::OnCreate() {
    View::OnCreate();
    GameDirector::Events().AddEventHandler<&InGameHUD::Dispatch>(this);
}

void InGameHUD::OnDestroy() {
    // Mirrors OnCreate; a handler left behind would be called on a destroyed view.
    GameDirector::Events().RemoveEventHandler<&InGameHUD::Dispatch>(this);
    View::OnDestroy();
}

void InGameHUD::Dispatch(const InGameHudActionEvent& event) {
    if (event.ActionType == InGameHudAction::ActiveMedalHUD) ShowHUD(InGameHUDType::MedalInfo);
}

void InGameHUD::Show() {
    View::Show();
    // Medals shown last time must not linger when the helper now says no.
    HideAllHUDs();
    if (MedalSystemHelper::Instance()->IsShowMedalIconHUD()) ShowHUD(InGameHUDType::MedalInfo);
    ShowHUD(InGameHUDType::TechInBattle);
}

void InGameHUD::ShowHUD(InGameHUDType type, const std::function<void(InGameHUDItem&)>& prepare) {
    const auto item = GetHUD(type);
    if (!item) return;
    // Runs at every showing, not just after the clone, so a reused item can be filled again before
    // it appears.
    if (prepare) prepare(*item);
    item->Show();
}

engine::Ref<InGameHUDItem> InGameHUD::GetHUD(InGameHUDType type) {
    if (const auto made = hudItemsCached.find(type); made != hudItemsCached.end()) return made->second;
    const auto asset = std::ranges::find(huds, type, &InGameHUDAssetRef::hudType);
    if (asset == huds.end()) return {};
    const auto item = asset->AssetRef->Clone();
    item->SetParent(hudRoot.Get(), engine::SceneObject::Keep::Local);
    return hudItemsCached[type] = item->Get<InGameHUDItem>();
}

void InGameHUD::HideAllHUDs() {
    for (const auto& [type, item] : hudItemsCached) item->Hide();
}

}  // namespace Orvale
