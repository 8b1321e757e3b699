#include "game/helpers/d_define.h"

#include "engine/core/per_run.h"
#include "engine/data/user_files.h"
#include "game/helpers/game_text.h"

namespace Orvale {

namespace {

constexpr int kSecondHuntText = 10421, kWheelOfFortuneText = 10422;

struct EventNames {
    std::string second = DUtil::GetString(kSecondHuntText);
    std::string wheel = DUtil::GetString(kWheelOfFortuneText);
};
engine::PerRun<EventNames> eventNames;

}  // namespace

const std::string& DDefine::BPN_NAME_2() { return eventNames->second; }
const std::string& DDefine::BPN_NAME_WHEEL() { return eventNames->wheel; }

std::string DDefine::LocalCDNFilePath() {
    return engine::UserFiles::Path("AssetBundles/designRelacementList.txt");
}

}  // namespace Orvale
