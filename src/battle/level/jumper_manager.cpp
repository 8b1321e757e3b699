#include "battle/level/jumper_manager.h"

#include "core/list_extensions.h"
#include "zombies/zombie_base.h"

namespace Orvale {

DESCRIBE(JumperPos)
DESCRIBE(JumperManager)

void JumperManager::OnCreate() {
    ManualSingletonMono::OnCreate();
    jumperPos = Object().GetAllBelow<JumperPos>();
}

engine::Ref<JumperPos> JumperManager::GetJumperPosWithIndex(ZombieBase& zombie, int number) {
    if (number < 1 || number > std::ssize(jumperPos))
        throw engine::Error("there is no jumper point " + std::to_string(number));
    RegistJumperPos(zombie, number);
    return jumperPos[number - 1];
}

void JumperManager::RegistJumperPos(ZombieBase& zombie, int number) { reserved[&zombie] = number; }
void JumperManager::RemoveJumperPos(ZombieBase& zombie) { reserved.erase(&zombie); }

int JumperManager::GetRandomJumperPos(std::vector<int> candidates) const {
    const int first = candidates.at(0);
    for (const auto& [zombie, number] : reserved) std::erase(candidates, number);
    return candidates.empty() ? first : ListExtensions::RandomElement(candidates);
}

}  // namespace Orvale
