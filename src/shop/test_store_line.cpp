#include <typeinfo>

#include "engine/services/store.h"
#include "engine/ui/widgets.h"

namespace Orvale {

namespace {

// A line of text on every screen that sells something for real money. It says that the test store charges
// nothing. engine::Store itself is the test store. A platform can replace it by a class derived from it, and
// then the line hides itself.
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
