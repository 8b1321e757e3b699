#include "services/ads/ad_video_manager.h"

#include "engine/data/settings_store.h"

namespace Orvale {

DESCRIBE(AdVideoManager, interstitialAdController)

int AdVideoManager::AdCountEndBattle() const { return engine::SettingsStore::GetInt("count_ad"); }

}  // namespace Orvale
