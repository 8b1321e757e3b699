#include "debug/samples/notice_board.h"

#include "engine/test/game.h"

using Orvale::NoticeBoard;

TEST(NoticeBoard, PaysForEachNoticeOnce) {
    engine::test::Game game;
    const auto board = game.Spawn<NoticeBoard>("UI/NoticeBoard");
    board->Show(
        {{1, "The harbour is open again", 50}, {2, "Blood moon on Friday", 120}, {3, "Lost", 5, true}});

    game.Play("tap Row 2");
    EXPECT_EQ(board->Paid(), 120);
    game.Play("tap readAll");
    EXPECT_EQ(board->Paid(), 170);
    EXPECT_FALSE(board->Find<engine::Button>("Greybox/Content/Columns/Column1/readAll")->IsInteractable());
}
