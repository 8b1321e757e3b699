#include "unused/meta/quests/skull_level.h"

#include <algorithm>

#include "engine/core/log.h"
#include "engine/scene/template.h"
#include "engine/ui/box.h"

namespace Orvale {

DESCRIBE(SkullLevelItem, foreGround, backGround)
DESCRIBE(SkullLevel, distance, maxLevel, isShowBackground, ManualSort, Init, Show, Reset, DestroyMe)

void SkullLevelItem::Init(int index, bool showBackground) {
    this->index = index;
    isShowBackGround = showBackground;
    Object().SetName(SkullName + std::to_string(index));
    Face(false, false);
}

void SkullLevelItem::Face(bool skull, bool slot) {
    foreGround->SetLocalAngles(skull ? showPos : hidePos);
    backGround->SetLocalAngles(slot ? showPos : hidePos);
}

void SkullLevel::Init() {
    if (isInitialized) return;
    DestroyMe();
    isInitialized = true;
    currLevel = 0;
    for (int index = 0; index < maxLevel; ++index) {
        const auto cell = engine::Template::Named("Prefab/UI/Quest/Skull")->Clone(&Object());
        cell->Get<engine::Box>()->SetOffset({distance * static_cast<float>(index), 0});
        listItem.emplace_back(cell->Get<SkullLevelItem>())->Init(index, isShowBackground);
    }
    if (ManualSort || listItem.empty()) return;
    engine::Vec3 place = Object().LocalPosition();
    place.x = -distance * static_cast<float>(maxLevel - 1) / 2;
    Object().SetLocalPosition(place);
}

void SkullLevel::Show(int level) {
    if (level > maxLevel) return engine::log::Error("current level > maxlevel");
    currLevel = level;
    for (const auto& cell : listItem)
        cell->index < level ? cell->Show(isShowBackground) : cell->Hide(isShowBackground);
}

engine::Ref<engine::SceneObject> SkullLevel::GetNextSkull() const {
    if (listItem.empty()) return nullptr;
    return listItem[std::clamp(currLevel, 0, static_cast<int>(listItem.size()) - 1)]->backGround;
}

void SkullLevel::DestroyMe() {
    isInitialized = false;
    for (const auto& cell : std::exchange(listItem, {})) cell->Object().DestroyNow();
}

}  // namespace Orvale
