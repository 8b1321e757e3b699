#pragma once

#include <vector>

#include "core/singleton_mono.h"
#include "engine/ui/widgets.h"

namespace Orvale {

struct DailyQuestData;

// A bar on the map that suggests a quest to do next, where DSystem::useNoticePanelForQuest is set.
class DRecommend : public SingletonMono<DRecommend> {
    DESCRIBED(SingletonMono)
public:
    enum class RecommendTask { Daily_Quest = 0, Main_Quest = 1, Event_Quest = 2, None = 3 };

    static engine::Routine<> ShowSoon();
    void ShowDailyRecommend(const std::vector<DailyQuestData>& quests);
    void ShowMainReCommend(const std::vector<int>& questIds);
    void ShowEventRecommend() { ShowKind(RecommendTask::Event_Quest); }
    void HideRecommend();

    // Each writes one of the quests, by chance.
    void RefreshDailyQuest(const std::vector<DailyQuestData>& quests);
    void RefreshMainQuest(const std::vector<int>& questIds);

    RecommendTask currentrecommend = RecommendTask::None;

private:
    void OnCreate() override;
    void OnDestroy() override;
    void OnSceneStart() override { ShowKind(currentrecommend); }
    void OnLoad();
    void ShowKind(RecommendTask kind);

    engine::Ref<engine::SceneObject> group;  // none when it was made on demand
    engine::Ref<engine::Label> lbTitle, lbDes;
};

}  // namespace Orvale
