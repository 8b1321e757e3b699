/*
 * Fills reward cells and runs the list and clock of a boss challenge screen. A cell takes a skin,
 * gloves or gun parts; gloves may have to be downloaded first, so the cell shows a waiting sign
 * until a callback brings the picture. The screen refreshes its countdown in OnFrame, aligns an
 * item once its label has been laid out, and turns scroll heights into row indexes and back. Two
 * static helpers check and load downloadable maps.
 */
#include "unused/liveops/boss_challenge_event_v2.h"

#include <algorithm>

#include "config/config_manager.h"
#include "config/tables/guns/config_hand_skin.h"
#include "config/tables/guns/config_weapon.h"
#include "engine/core/tween.h"
#include "engine/text/format.h"
#include "game/d_system.h"
#include "game/helpers/durations.h"
#include "game/helpers/game_text.h"
#include "game/loaded_scenes.h"
#include "game/server_config_manager.h"
#include "guns/gun_skin_manager.h"
#include "loading/bundle_util.h"
#include "loading/download_manager.h"
#include "ui/d_message_box.h"
#include "ui/gui_manager.h"

namespace Orvale {

DESCRIBE(EventSkinInfo, GunID, SkinIndex)
DESCRIBE(EventGloveInfo, handId)
DESCRIBE(BossChallengeRewardItem, Icon, Number, SkinInfo, GloveInfo, goGlovesWaiting, lbGlovesDownloadWarning)
DESCRIBE(BossChallengeEventV2, goInfo, goInfoNotify, goEventItemAlign, lbEventTime, lbEventItem, rankGrid,
         initRankReward, ShowInfo, HideInfo, HideContent, OnContentEnable)

namespace {

constexpr int kRankHeight = 96, kChallengeEndsText = 5273;

const std::string& PictureNameOf(int gunId) {
    return ConfigManager::instance()->configItem()->GetConfigByID(gunId)->picName;
}

}  // namespace

void BossChallengeRewardItem::UpdateRewardSkin(int gunId, int skinIndex) {
    // The cell may have shown gun parts before, whose number would otherwise stay on it.
    Number->SetActive(false);
    SkinInfo->GunID = gunId;
    SkinInfo->SkinIndex = skinIndex;
    GUIManager::instance()->LoadSpriteGunOrSkin(*Icon,
                                                GunSkinManager::LookName(PictureNameOf(gunId), skinIndex));
}

void BossChallengeRewardItem::UpdateRewardGlove(int handSkinId) {
    constexpr int kWillNotCome = -1;
    const HandSkinRecord* const gloves =
        ConfigManager::instance()->configHandSkin()->GetIDSkinRecords(handSkinId);
    // An unknown id leaves the cell as it was, so nothing is cleared above this check.
    if (!gloves) return;
    Number->SetActive(false);
    GloveInfo->handId = handSkinId;
    ActiveGlovesDownloadWarning(false);
    if (ShowGloves(gloves->picName)) return;
    // The answer can come after the cell is gone, so both callbacks hold a Ref and test it before
    // use.
    const auto arrived = [item = engine::Ref(*this)](const std::string& picture) {
        if (item) item->ShowGloves(picture);
    };
    const auto failed = [item = engine::Ref(*this)](int why) {
        if (!item || why != kWillNotCome) return;
        item->ActiveGlovesWaiting(false);
        item->ActiveGlovesDownloadWarning(true);
    };
    DSystem::instance()->RequestDownloadSkinFromCDN(gloves->picName, arrived, failed);
}

bool BossChallengeRewardItem::ShowGloves(const std::string& picture) {
    // Doubles as the test whether a download is needed: a missing picture turns the waiting sign
    // on and returns false.
    const auto* const here = BundleUtil::allSpriteFromCDN().Find(picture);
    if (here) Icon->SetPicture(*here);
    ActiveGlovesWaiting(!here);
    return here;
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
    // File time runs in ticks of 100 ns, so this is 259,201 seconds, three days and one second.
    // From there up the clock is green, below it red.
    constexpr std::int64_t kMoreThanThreeDays = 2'592'010'000'000;
    if (!initRankReward) return;
    // Without an end date left is 0, which is red but still goes through the normal text, as just
    // negative values give 00 : 00.
    const std::int64_t left =
        endOfEvent ? endOfEvent->ToFileTime() - ServerConfigManager::instance()->lServerTime() : 0;
    lbEventTime->SetColour(engine::Colour::Hex(left >= kMoreThanThreeDays ? 0x00FF00 : 0xFF0000));
    lbEventTime->SetText(left < 0 ? "00 : 00"
                                  : DUtil::ParseString(kChallengeEndsText, DUtil::TimeToStringFull(left)));
}

void BossChallengeEventV2::OnContentEnable() {
    if (initRankReward && IsActive()) StartRoutine(AlignItem());
}

engine::Routine<> BossChallengeEventV2::AlignItem() {
    constexpr int kItemWidth = 42;
    co_await engine::NextFrame();  // when the number has its width
    // Moves the item by half of what the label is wider than 42: a width of 100 gives (100 - 42) /
    // 2 = 29.
    const int place = (engine::ToInt(lbEventItem->Box().Width()) - kItemWidth) / 2;
    goEventItemAlign->SetLocalPosition({static_cast<float>(place), 0, 0});
}

// Rows 0 to 3 need no scrolling; row 5 gives (5 - 3) * 96 = 192.
int BossChallengeEventV2::HeightOfIndex(int row) { return std::max(row - 3, 0) * kRankHeight; }

std::vector<int> BossChallengeEventV2::IndexesAt(int height, int rows) {
    // At height 262, first is 2 and beyond is 70, so rows 3, 4, 5 and 6 come back; at 50, rows 1,
    // 2 and 3 do. The result isn't sorted, since first is appended behind the others.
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

void BossChallengeEventV2::LoadMapCDN(const std::string& sceneName) {
    if (!LoadedScenes::cdnSceneInRam->contains(sceneName))
        DSystem::instance()->LoadOrDownloadSceneFromMission(sceneName);
}

}  // namespace Orvale
