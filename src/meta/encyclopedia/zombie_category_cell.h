#pragma once

#include "engine/ui/model_view.h"
#include "engine/ui/widgets.h"
#include "ui/parts/notification_dot.h"

namespace Orvale {

struct ConfigZombieCategoryRecord;
struct ZombieRecord;

// An enemy in the grid of the bestiary. Only his dark outline is visible until the player has won the mission
// that unlocks him.
class ZombieCategoryCell : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static constexpr engine::Colour kSilhouette{0.0555f, 0.0555f, 0.0555f, 1};

    void Init(const ZombieRecord& zombie, const ConfigZombieCategoryRecord& entry);
    void Select();
    void Unselect();
    void UnlockZombie();                            // only shows the enemy as unlocked
    void LockZombie();                              // only shows the enemy as locked
    void OnButtonZombie();                          // selects this enemy
    bool HasPicture() const { return hasPicture; }  // false while the enemy's bundles are downloaded

    const ZombieRecord* zbRecord = nullptr;
    const ConfigZombieCategoryRecord* unlockDataRecord = nullptr;  // the enemy's entry in the bestiary
    engine::Ref<NotificationDot> redNoti;

private:
    void OnFrame() override;

    engine::Ref<engine::Image> imgFrame, imgFrame2;  // the second frame is only for bosses
    engine::Ref<engine::CanvasGroup> imgSelected;
    engine::Ref<engine::ModelView> imgZB;
    engine::Ref<engine::Label> txtDesc, questionMark;
    engine::Ref<engine::SceneObject> waitingSign;  // shown while hasPicture is false
    engine::Tween fade;
    bool hasPicture = false;
};

}  // namespace Orvale
