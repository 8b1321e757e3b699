#include <typeinfo>

#include "engine/services/store.h"
#include "engine/ui/widgets.h"

namespace Orvale {

namespace {

// Says in a window that sells for money that the test store takes none. A platform's store, which has a class
// of its own, brings no such line.
class TestStoreLine final : public engine::Component {
    DESCRIBED(engine::Component)
    void OnCreate() override {
        const engine::Store& store = engine::Store::Current();
        Object().SetActive(typeid(store) == typeid(engine::Store));
    }
};
DESCRIBE(TestStoreLine)

}  // namespace

}  // namespace Orvale
