#include "unused/meta/medals/feat_quest_item.h"

#include "core/event_manager.h"
#include "effects/sound_manager.h"
#include "game/d_system.h"
#include "game/trade.h"
#include "terms/effect_id.h"
#include "ui/actions/gear_actions.h"
#include "ui/game_director.h"
#include "ui/gui_manager.h"
#include "unused/meta/medals/medal_system_helper.h"

namespace Orvale {

DESCRIBE(FeatQuestItem, _lbGo, Claim, Go)

void FeatQuestItem::Claim() {
    MedalSystemHelper& medals = *MedalSystemHelper::Instance();
    if (!feat || medals.GetFeatStatus(feat->id) == FeatSaveData::kClaimed) return;
    Trade{}.Make([&] {
        DSystem::instance()->AddPayMoney(feat->goldReward, TradeFeature::MedalSystem);
        medals.SetFeatStatus(feat->id, FeatSaveData::kClaimed);
    });
    GUIManager::instance()->BackHandle(ViewLayerType::Topmost);
    GameDirector::Events().HandleEvent(MedalSystemUIActionEvent(MedalSystemUIAction::RefreshCurrentMedal));
    SoundManager::instance()->PlayAudio2D(EffectID::FeatClaim);
}

void FeatQuestItem::Go() {
    GUIManager::instance()->BackHandle(ViewLayerType::Topmost);
    if (feat) MedalSystemHelper::Instance()->GoAction(_lbGo->Name(), feat->objectId);
    SoundManager::instance()->PlayAudio2D(EffectID::FeatGO);
}

}  // namespace Orvale
