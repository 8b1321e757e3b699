/*
 * Builds links for sharing a screenshot and handles addresses of profile pictures.
 * ShareScreenshotByNativeApp writes the screen to a PNG, then either opens the link from ShareLink
 * or falls back to OfferSocialApp. The picture functions only build or read text and values; they
 * send nothing themselves.
 */
#include "unused/game/helpers/sharing.h"

#include "core/build_info.h"
#include "core/util/parsing.h"
#include "engine/data/user_files.h"
#include "engine/data/wall_clock.h"
#include "engine/host/open_link.h"
#include "engine/render/display.h"
#include "game/helpers/scene_tools.h"
#include "net/network_infos.h"
#include "ui/d_message_box.h"

namespace Orvale::DUtil {

namespace {

constexpr int kSharedWidth = 480;

void OfferSocialApp() {
    const std::string& page = NetworkInfos::Servers().SocialAppStorePage;
    // Without a store page there is nowhere to send the player, so no question is asked.
    if (page.empty()) return;
    const auto hide = [] { DMessageBox::instance()->Hide(); };
    // Captures copies, because the message box calls this after the function has returned.
    const auto goToStore = [hide, page] {
        engine::OpenLink(page);
        hide();
    };
    DMessageBox::instance()->Show(DMessageType::Question, "Infos",
                                  "You need install facebook app. Go to store?", goToStore, hide,
                                  engine::Align::Centre, false, true);
}

}  // namespace

engine::Routine<> ShareScreenshotByNativeApp(int kind) {
    // The frame must be fully drawn before the screen is read.
    co_await engine::EndOfFrame();
    const std::string name = engine::WallClock::Now().ToText("yyyy-MM-dd-HHmmss") + ".png";
    const std::string file = engine::UserFiles::Path(name);
    engine::WritePng(file, ScaleTexture(engine::Display::TakeScreenshot(), kSharedWidth));
    if (CheckPackageAppIsPresent(BuildInfo::SocialAppPackage))
        engine::OpenLink(ShareLink(kind, file));
    else
        OfferSocialApp();
}

std::string ShareLink(int kind, std::string_view picture) {
    const ServerSettings& addresses = NetworkInfos::Servers();
    // Values are escaped because a raw & or # inside them would cut the query short.
    std::string link = engine::Format("{0}?picture={1}", addresses.SocialShareLink, MyEscapeURL(picture));
    if (kind == 1 || kind == 2) link += "&hashtag=" + MyEscapeURL("#TorvaneFPSGame");
    if (kind == 2 && !addresses.STORE_URL.empty()) link += "&href=" + MyEscapeURL(addresses.STORE_URL);
    return link;
}

std::string GetPictureURL(std::string_view userId, std::optional<int> width, std::optional<int> height,
                          std::optional<std::string_view> type) {
    // The query is opened here, so each later part can start with &. User 42 with only a width of
    // 100 gives "/42/picture?g&width=100&redirect=false".
    std::string url = engine::Format("/{0}/picture?g", userId);
    if (width) url += engine::Format("&width={0}", *width);
    if (height) url += engine::Format("&height={0}", *height);
    if (type) url += engine::Format("&type={0}", *type);
    return url + "&redirect=false";
}

std::optional<std::string> DeserializePictureURLObject(const engine::Value& answer) {
    // Reads data.url; if either level is absent, the result is empty.
    const engine::Value* data = answer.Find("data");
    const engine::Value* url = data ? data->Find("url") : nullptr;
    return url ? std::optional(url->AsText()) : std::nullopt;
}

std::string ParseUniqueIdFromAvatarUrlFB(std::string_view link) {
    constexpr std::size_t kEnding = 6;  // letters after the id
    // Without a question mark, find gives npos and substr keeps the whole link.
    const std::string_view path = link.substr(0, link.find('?'));
    const std::size_t slash = path.rfind('/');
    if (slash == path.npos || path.size() - slash - 1 < kEnding) return "unknown";
    // "a/12345ABCDEF?x=1" gives "12345": the query goes first, then the last six letters. Exactly
    // six letters after the slash leave an empty id.
    return std::string(path.substr(slash + 1, path.size() - slash - 1 - kEnding));
}

}  // namespace Orvale::DUtil
