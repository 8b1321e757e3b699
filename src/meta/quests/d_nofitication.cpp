#include "meta/quests/d_nofitication.h"

#include "engine/core/time.h"
#include "game/game_hub.h"

namespace Orvale {

DESCRIBE(DNofitication, group, positionIn, positionOut, MoveIn, MoveOut)

void DNofitication::ShowDailyQuest(const std::string& title, const std::string& message) {
    dicMessage["E7701E|" + title] = {NotifycationType::DailyQuest, message};
}

void DNofitication::OnFrame() {
    if (dicMessage.empty() && !isShow) return;
    if (timeToHide > 0) timeToHide -= engine::Time::UnscaledDelta();
    if (!isShow && timeToHide <= 0) {
        // Deletes the first message without showing it.
        dicMessage.erase(std::string(dicMessage.begin()->first));
        return;
    }
    // The banner disappears while a scene is loaded.
    if (GameHub::instance()->gameCurState == GameState::GAME_STATE_LOADING_SENCE) timeToHide = 0;
    if (isShow && timeToHide <= 0) MoveOut();
}

void DNofitication::MoveIn() {
    constexpr float kBannerSeconds = 3;
    isShow = true;
    timeToHide = kBannerSeconds;
    const bool isInBattle = GameHub::instance()->gameCurState == GameState::GAME_STATE_ACTION_PHRASE;
    group->SetBlocksTouches(!isInBattle);  // the player must be able to shoot through the banner
    group->Box().SetOffset(positionIn);
    group->SetActive(true);
}

void DNofitication::MoveOut() {
    isShow = false;
    group->Box().SetOffset(positionOut);
    group->SetActive(false);
}

}  // namespace Orvale
