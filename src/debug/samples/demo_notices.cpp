#include "debug/samples/notice_board.h"

namespace Orvale {

// Gives the notice board of the demo something to show, and puts it up and away.
class DemoNotices : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void OnNoticesClick() { board->Object().SetActive(!board->Object().IsActive()); }

private:
    void OnSceneStart() override {
        board->Show({{1, "The harbour is open again", 50},
                     {2, "Blood moon on Friday", 120},
                     {3, "Lost: one left glove", 5},
                     {4, "The chemist buys old batteries", 30}});
    }

    engine::Ref<NoticeBoard> board;
};

DESCRIBE(DemoNotices, board, OnNoticesClick)

}  // namespace Orvale
