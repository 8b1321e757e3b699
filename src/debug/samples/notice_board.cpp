#include "debug/samples/notice_board.h"

#include <algorithm>
#include <functional>

namespace Orvale {

DESCRIBE(NoticeBoard, count, readAll, rows, paid, OnReadAllClick)

void NoticeBoard::Show(std::vector<Notice> all) {
    notices = std::move(all);
    Draw();
}

void NoticeBoard::OnReadAllClick() {
    for (const Notice& notice : notices) Read(notice.id);
}

void NoticeBoard::Read(int id) {
    const auto notice = std::ranges::find(notices, id, &Notice::id);
    if (notice == notices.end() || notice->read) return;
    notice->read = true;
    paid += notice->reward;
    Draw();
}

void NoticeBoard::Draw() {
    count->SetText("{0}", notices.size());
    readAll->SetInteractable(std::ranges::any_of(notices, std::not_fn(&Notice::read)));
    rows.Show(notices, [this](engine::Button& row, const Notice& notice) {
        row.SetText("{0}  +{1}", notice.title, notice.reward);
        row.SetInteractable(!notice.read);
        row.SetClick([this, id = notice.id] { Read(id); });
    });
}

}  // namespace Orvale
