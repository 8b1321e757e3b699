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
        dicMessage.erase(std::string(dicMessage.begin()->first));
        return;
    }
    if (GameHub::instance()->gameCurState == GameState::GAME_STATE_LOADING_SENCE) timeToHide = 0;
    if (isShow && timeToHide <= 0) MoveOut();
}

void DNofitication::MoveIn() {
    constexpr float kBannerSeconds = 3;
    isShow = true;
    timeToHide = kBannerSeconds;
    group->SetBlocksTouches(GameHub::instance()->gameCurState != GameState::GAME_STATE_ACTION_PHRASE);
    group->Box().SetOffset(positionIn);
    group->SetActive(true);
}

void DNofitication::MoveOut() {
    isShow = false;
    group->Box().SetOffset(positionOut);
    group->SetActive(false);
}

}  // namespace Orvale
