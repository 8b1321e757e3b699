#include "engine/services/store.h"

#include "engine/core/timer.h"
#include "engine/host/script_target.h"

namespace engine {

DESCRIBE(Store, outcome, isConnected)
static const ScriptTarget storeInScripts([] { return &Store::Current(); });

void Store::Buy(const std::string&, std::function<void(PurchaseOutcome)> onEnd) {
    Timer::AfterReal(0, [onEnd = std::move(onEnd),
                         outcome = isConnected ? outcome : PurchaseOutcome::Failed] { onEnd(outcome); });
}

}  // namespace engine
