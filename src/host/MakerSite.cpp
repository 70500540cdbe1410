/*
 * Catches addresses whose site ends in ".example" and shows a page or notice of the program
 * instead, once StandInForMakerSite has put its function into the shared LocalPages.
 */
#include "host/MakerSite.h"

#include "core/utils/LocalPages.h"
#include "engine/Application.h"
#include "host/Notice.h"
#include "host/Words.h"

namespace vellicor::host {

namespace {

bool TryShowMakerPage(const std::string& address) {
    // Without a colon, find gives npos, and npos + 1 is 0, so the whole address is kept.
    std::string_view rest = std::string_view(address).substr(address.find(':') + 1);
    if (rest.starts_with("//")) rest.remove_prefix(2);
    const std::string_view site = rest.substr(0, rest.find_first_of("/?#"));
    if (!site.ends_with(".example")) return false;
    if (rest.substr(site.size()).starts_with("/terms/license-compliance")) {
        Notice::ShowPage("host/credits");
    } else {
        Notice::Show(std::string(site), Words("host_browser_text"));
    }
    return true;
}

}  // namespace

void StandInForMakerSite() {
    App().Shared<LocalPages>().TryShow = &TryShowMakerPage;
}

}  // namespace vellicor::host
