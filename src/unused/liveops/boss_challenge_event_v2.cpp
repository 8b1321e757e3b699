#include "unused/liveops/boss_challenge_event_v2.h"

#include <algorithm>

#include "config/config_manager.h"
#include "config/tables/guns/config_weapon.h"
#include "engine/core/tween.h"
#include "engine/text/format.h"
#include "game/helpers/durations.h"
#include "game/helpers/game_text.h"
#include "game/server_config_manager.h"
#include "guns/gun_skin_manager.h"
#include "loading/download_manager.h"
#include "ui/d_message_box.h"
#include "ui/gui_manager.h"

namespace Orvale {

DESCRIBE(BossChallengeRewardItem, Icon, Number)
DESCRIBE(BossChallengeEventV2, goInfo, goInfoNotify, lbEventTime, rankGrid, ShowInfo, HideInfo, HideContent)

namespace {

constexpr int kRankHeight = 96, kChallengeEndsText = 5273;

const std::string& PictureNameOf(int gunId) {
    return ConfigManager::instance()->configItem()->GetConfigByID(gunId)->picName;
}

}  // namespace

void BossChallengeRewardItem::UpdateRewardSkin(int gunId, int skinIndex) {
    Number->SetActive(false);
    GUIManager::instance()->LoadSpriteGunOrSkin(*Icon,
                                                GunSkinManager::LookName(PictureNameOf(gunId), skinIndex));
}

void BossChallengeRewardItem::UpdateRewardGunPiece(int gunId, int number) {
    GUIManager::instance()->LoadSpriteGunOrSkin(*Icon, PictureNameOf(gunId));
    Number->SetActive(true);
    Number->SetText(number);
}

void BossChallengeEventV2::ShowInfo() {
    goInfo->SetActive(true);
    goInfoNotify->SetActive(false);
    if (KEY_VIEW_INFO_NOTIFY.Get() == 0) KEY_VIEW_INFO_NOTIFY.Set(1);
}

void BossChallengeEventV2::OnFrame() {
    constexpr std::int64_t kMoreThanThreeDays = 2'592'010'000'000;
    const std::int64_t left =
        endOfEvent ? endOfEvent->ToFileTime() - ServerConfigManager::instance()->lServerTime() : 0;
    lbEventTime->SetColour(engine::Colour::Hex(left >= kMoreThanThreeDays ? 0x00FF00 : 0xFF0000));
    lbEventTime->SetText(left < 0 ? "00 : 00"
                                  : DUtil::ParseString(kChallengeEndsText, DUtil::TimeToStringFull(left)));
}

int BossChallengeEventV2::HeightOfIndex(int row) { return std::max(row - 3, 0) * kRankHeight; }

std::vector<int> BossChallengeEventV2::IndexesAt(int height, int rows) {
    const int first = height / kRankHeight, beyond = height % kRankHeight;
    std::vector<int> indexes{first + 1, first + 2, first + 3};
    if (beyond < 30) indexes.push_back(first);
    if (beyond > 65) indexes.push_back(first + 4);
    std::erase_if(indexes, [=](int row) { return row < 0 || row >= rows; });
    return indexes;
}

void BossChallengeEventV2::RollToIndex(int row) {
    constexpr float kRollSeconds = 0.25f;
    const float from = rankGrid->Offset().y, to = static_cast<float>(HeightOfIndex(row));
    engine::Tween::Run(*this, kRollSeconds, [this, from, to](float share) {
        rankGrid->SetOffset({0, engine::Lerp(from, to, share)});
    });
}

bool BossChallengeEventV2::IsCachedMap(const std::string& bundle, const std::string& sceneName) {
    if (DownloadManager::Instance()->IsBundleCachedShort(bundle)) return true;
    DMessageBox::instance()->ShowNotice("Notice", engine::Format("You have to download {0} map", sceneName));
    return false;
}

}  // namespace Orvale
