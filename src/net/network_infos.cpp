#include "net/network_infos.h"

#include "core/build_info.h"
#include "engine/core/per_run.h"
#include "engine/text/text.h"

namespace Orvale {

namespace {
engine::PerRun<std::string> contentServer{std::string(engine::Trim(BuildInfo::CdnServer))};
engine::PerRun<std::string> contentFolder{"Data_v4"};
}  // namespace

std::string& NetworkInfos::CdnServer() { return *contentServer; }
std::string& NetworkInfos::CdnEventBundleOutputFolder() { return *contentFolder; }

std::string NetworkInfos::CdnUrl(std::string_view path) {
    const std::string& server = CdnServer();
    if (BuildInfo::AllowsCheats() && server.starts_with("http://127.0.0.1:"))
        return server + std::string(path);
    const std::size_t scheme = server.find("://");
    return "https://" + server.substr(scheme == std::string::npos ? 0 : scheme + 3) + std::string(path);
}

}  // namespace Orvale
