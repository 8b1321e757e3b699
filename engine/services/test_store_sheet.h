#pragma once

#include <functional>

#include "engine/services/store.h"
#include "engine/ui/widgets.h"

namespace engine {

// What the test store asks the player, before the whole game as a real store does: does he want to pay that?
class TestStoreSheet final : public Component {
    DESCRIBED(Component)
public:
    static void Show(const StoreProduct& sold, std::function<void(bool buys)> onEnd);

private:
    Ref<Label> product, price;
};

}  // namespace engine
