// Older notices of the world map. Nothing brings them on the screen.
#pragma once

#include <string>
#include <vector>

#include "core/singleton_mono.h"
#include "engine/core/ordered_map.h"
#include "engine/ui/widgets.h"

namespace Orvale {

struct DailyQuestData;

// The banner of a finished quest. It drops what is queued, one message a frame, without showing it.
class DNofitication : public SingletonMono<DNofitication> {
    DESCRIBED(SingletonMono)
public:
    void ShowDailyQuest(const std::string& title, const std::string& message) {
        dicMessage["E7701E|" + title] = message;
    }
    void MoveIn();
    void MoveOut();

    engine::OrderedMap<std::string, std::string> dicMessage;
    bool isShow = false;

private:
    void OnFrame() override;

    engine::Ref<engine::CanvasGroup> group;
    engine::Vec2 positionIn, positionOut{0, 300};
    float timeToHide = 0;
};

// Suggests a quest to do next, where DSystem::useNoticePanelForQuest is set.
class DRecommend : public SingletonMono<DRecommend> {
    DESCRIBED(SingletonMono)
public:
    enum class RecommendTask { Daily_Quest = 0, Main_Quest = 1, Event_Quest = 2, None = 3 };

    static engine::Routine<> ShowSoon();
    void ShowDailyRecommend(const std::vector<DailyQuestData>& quests);
    void ShowMainReCommend(const std::vector<int>& questIds);
    void ShowEventRecommend() { ShowKind(RecommendTask::Event_Quest); }
    void HideRecommend() { group->SetActive(false); }

    RecommendTask currentrecommend = RecommendTask::None;

private:
    void OnSceneStart() override { ShowKind(currentrecommend); }
    void ShowKind(RecommendTask kind);

    engine::Ref<engine::SceneObject> group;
    engine::Ref<engine::Label> lbTitle, lbDes;
};

class NoticeControl : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void ShowMe() { Object().SetActive(true); }
    void OnCloseClick() { Object().SetActive(false); }
};

// Three switches for the device's notifications. Back undoes them.
class NotificationGuiEvent : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Show();
    void NotifyDailyClick() { Flip(0); }
    void NotifyDailyQuestClick() { Flip(1); }
    void NotifyPromoPackClick() { Flip(2); }
    void Back();
    void Save() { Object().SetActive(false); }

private:
    void Flip(int index);
    void ShowSwitches();

    engine::Ref<engine::Button> lbDaily, lbDailyQuest, lbPromoPack;
    bool saved[3] = {true, true, true};
};

}  // namespace Orvale
