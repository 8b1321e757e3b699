#include "liveops/short_time/event_short_time_widgets.h"

#include "config/config_manager.h"
#include "config/tables/liveops/config_est_tokens.h"
#include "engine/render/sprite.h"
#include "game/game_hub.h"
#include "game/helpers/decimals.h"
#include "game/helpers/game_text.h"
#include "game/user_data.h"
#include "liveops/event_live_ops_controller.h"
#include "liveops/short_time/event_short_time_battle_controller.h"
#include "liveops/short_time/event_short_time_controller.h"
#include "meta/skins/skin_collection_controller.h"

namespace Orvale {

using Outbreak = EventShortTimeController;  // players know the event by this name

DESCRIBE(EventShortTimeSwitch)
DESCRIBE(EventShortTimeOnly, Dummy)
DESCRIBE(EventShortTimeExcept, Dummy, MyTypeVal)
DESCRIBE(EventShortTimeImageOverride, spriteName, atlasType)
DESCRIBE(EventShortTimeTextOverride, textId)
DESCRIBE(EventShortTimeSpecialSprite, spriteName, checkTheme, spriteRenderer, image)
DESCRIBE(EventShortTimeTimer, wording)
DESCRIBE(EventShortTimePlayerBuff, _type, _buff, _buffValue)

void EventShortTimeSwitch::OnCreate() {
    Outbreak::OnStateChanged().Add(this, &EventShortTimeSwitch::Refresh);
}
void EventShortTimeSwitch::OnDestroy() {
    Outbreak::OnStateChanged().Remove(this, &EventShortTimeSwitch::Refresh);
}

void EventShortTimeOnly::Refresh() { Dummy->SetActive(Outbreak::IsInSpecialSpace()); }

void EventShortTimeExcept::Refresh() {
    const auto& events = EventLiveOpsController::Instance;
    bool isUnlocked = false;
    if (MyTypeVal == MyType::SkinCollection) isUnlocked = SkinCollectionController::Instance->IsUnlocked();
    if (MyTypeVal == MyType::EventLiveOps) isUnlocked = events && events->IsUnlocked();
    Dummy->SetActive(isUnlocked && !Outbreak::IsInSpecialSpace());
}

void EventShortTimeImageOverride::Refresh() {
    const auto image = Get<engine::Image>();
    if (!cacheSprite) cacheSprite = image->ShownPicture();
    if (!Outbreak::IsInSpecialSpace()) return image->SetPicture(cacheSprite);
    image->SetPicture(atlasType == AtlasType::RGB ? Outbreak::GetSpriteRGB(spriteName)
                                                  : Outbreak::GetSpriteRGBA(spriteName));
}

void EventShortTimeTextOverride::Refresh() {
    const auto label = Get<engine::Label>();
    if (usual.empty()) usual = label->Text();
    label->SetText(Outbreak::IsInSpecialSpace() ? DUtil::GetString(textId) : usual);
}

void EventShortTimeSpecialSprite::OnEnable() {
    if (!Outbreak::Instance) return;
    const auto picture =
        Outbreak::GetEventSpecialSprite(checkTheme ? Outbreak::Instance->Themed(spriteName) : spriteName);
    if (spriteRenderer) spriteRenderer->SetPicture(picture);
    if (image) image->SetPicture(picture);
}

void EventShortTimeTimer::OnEnable() {
    CountTo(Outbreak::Instance ? Outbreak::Instance->NextMoment() : std::nullopt, wording);
}

void EventShortTimePlayerBuff::OnFrame() {
    const bool isOn = Outbreak::HasTokens() && IsOn();
    if (isOn == _buff->IsActiveSelf()) return;
    _buff->SetActive(isOn);
    if (!isOn) return;
    const auto& boosters = *ConfigManager::instance()->ConfigESTTokenBooster();
    const auto* boost = _type == EventShortTimePlayerBuffType::TokenBoost
                            ? boosters.GetTokenBoostConfig()
                            : boosters.GetHiddenObjectBoosterConfig();
    if (boost) _buffValue->SetText("+" + DUtil::PercentText(boost->BoostValue));
}

bool EventShortTimePlayerBuff::IsOn() const {
    return _type == EventShortTimePlayerBuffType::TokenBoost
               ? GameHub::instance()->userData->EST_activeTokenBoost
               : EventShortTimeBattleController::instance()->isHiddenObjectDestroyed;
}

}  // namespace Orvale
