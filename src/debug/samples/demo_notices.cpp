#include "debug/samples/notice_board.h"

namespace Orvale {

// Fills the notice board of the demo. Its button shows and hides the board.
class DemoNotices : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void OnNoticesClick() { board->Object().SetActive(!board->Object().IsActive()); }

private:
    void OnSceneStart() override {
        board->Show({{.id = 1, .title = "The harbour is open again", .reward = 50},
                     {.id = 2, .title = "Blood moon on Friday", .reward = 120},
                     {.id = 3, .title = "Lost: one left glove", .reward = 5},
                     {.id = 4, .title = "The chemist buys old batteries", .reward = 30}});
    }

    engine::Ref<NoticeBoard> board;
};

DESCRIBE(DemoNotices, board, OnNoticesClick)

}  // namespace Orvale
