#pragma once

#include <functional>

#include "engine/services/store.h"
#include "engine/ui/widgets.h"

namespace engine {

// The sheet on which the test store shows a product and its price, and asks the player whether he buys it.
class TestStoreSheet final : public Component {
    DESCRIBED(Component)
public:
    static void Show(const StoreProduct& sold, std::function<void(bool buys)> onEnd);

private:
    Ref<Label> product, price;
};

}  // namespace engine
