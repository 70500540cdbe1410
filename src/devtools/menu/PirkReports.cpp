/*
 * Composes the testers' reports and opens them as mailto links. ShareTo shortens a long text and
 * gives it to MailTo, which opens the link that MailLink builds from the address, the title and
 * the message. AddGeneralInfo puts facts about the build and the device before the message. The
 * address is held in storage shared through the application, which TestEmail fills on demand and
 * SetTestEmail overwrites.
 */
#include <fmt/format.h>

#include <algorithm>

#include "app/common/ProjectSettings.h"
#include "core/utils/ApplicationUtils.h"
#include "core/web/WebRequest.h"
#include "devtools/menu/PirkController.h"
#include "engine/Application.h"
#include "engine/assets/Assets.h"
#include "engine/text/Utf8.h"

// PirkController's reports by mail.
namespace vellicor::devtools {

namespace {

constexpr const char* EmailKey = "PirkController.Email";

// A type of its own, because App().Shared finds its object by type.
struct ReportAddress {
    std::string Text;
};

// What a phone may speak. The codes are those of the device's languages, without country and script.
constexpr std::pair<std::string_view, const char*> LanguageNames[] = {
    {"af", "Afrikaans"}, {"ar", "Arabic"},     {"be", "Belarusian"}, {"bg", "Bulgarian"},  {"bn", "Bengali"},
    {"ca", "Catalan"},   {"cs", "Czech"},      {"da", "Danish"},     {"de", "German"},     {"el", "Greek"},
    {"en", "English"},   {"es", "Spanish"},    {"et", "Estonian"},   {"eu", "Basque"},     {"fa", "Persian"},
    {"fi", "Finnish"},   {"fil", "Filipino"},  {"fr", "French"},     {"he", "Hebrew"},     {"hi", "Hindi"},
    {"hr", "Croatian"},  {"hu", "Hungarian"},  {"id", "Indonesian"}, {"is", "Icelandic"},  {"it", "Italian"},
    {"ja", "Japanese"},  {"ka", "Georgian"},   {"kk", "Kazakh"},     {"ko", "Korean"},     {"lt", "Lithuanian"},
    {"lv", "Latvian"},   {"ms", "Malay"},      {"nb", "Norwegian"},  {"nl", "Dutch"},      {"no", "Norwegian"},
    {"pl", "Polish"},    {"pt", "Portuguese"}, {"ro", "Romanian"},   {"ru", "Russian"},    {"sk", "Slovak"},
    {"sl", "Slovenian"}, {"sr", "Serbian"},    {"sv", "Swedish"},    {"sw", "Swahili"},    {"ta", "Tamil"},
    {"th", "Thai"},      {"tr", "Turkish"},    {"uk", "Ukrainian"},  {"vi", "Vietnamese"}, {"zh", "Chinese"},
};

std::string SystemLanguageName() {
    const std::vector<std::string>& languages = App().Device().Languages;
    if (languages.empty()) return "Unknown";
    // "zh-Hant-TW" becomes "zh". A code without a separator stays whole, since substr accepts npos
    // as a length.
    const std::string code = languages.front().substr(0, languages.front().find_first_of("-_"));
    const auto* found = std::ranges::find(LanguageNames, code, &std::pair<std::string_view, const char*>::first);
    // A language that isn't in the table is reported by its full code, such as "cy-GB".
    return found == std::end(LanguageNames) ? languages.front() : found->second;
}

const char* ReachabilityName() {
    switch (ApplicationUtils::InternetReachability()) {
        case NetworkReachability::ViaCarrier:
            return "ReachableViaCarrierDataNetwork";
        case NetworkReachability::ViaLocalNetwork:
            return "ReachableViaLocalAreaNetwork";
        default:
            return "NotReachable";
    }
}

}  // namespace

std::string PirkController::TestEmail() {
    std::string& email = App().Shared<ReportAddress>().Text;
    // An empty text means that the address hasn't been read yet. The stored address goes before
    // the one in the shipped project settings, which is only the default.
    if (email.empty()) {
        const auto settings = App().GetAssets().Get<app::ProjectSettings>(app::ProjectSettings::Shipped);
        email = DataProvider().GetValue(EmailKey, settings->ReportAddress);
    }
    return email;
}

// Both places must be written: TestEmail doesn't read the stored value again while the shared text
// is filled, and the shared text alone wouldn't be stored.
void PirkController::SetTestEmail(const std::string& address) {
    App().Shared<ReportAddress>().Text = address;
    DataProvider().SetValue(EmailKey, address);
}

void PirkController::MailTo(const std::string& title, const std::string& message) {
    ApplicationUtils::OpenURL({}, MailLink(title, message));
}

std::string PirkController::MailLink(const std::string& title, const std::string& message) {
    // The address is escaped too, so that it can't add recipients or fields. Only its at sign stays.
    std::string address = EscapeUrl(TestEmail());
    // "a@b" has been escaped to "a%40b"; the three characters at index 1 turn back into the at
    // sign. Only the first one is restored.
    if (const size_t at = address.find("%40"); at != std::string::npos) address.replace(at, 3, "@");
    // The general info is added before the escaping, because its spaces and line breaks must be
    // escaped as well.
    return "mailto:" + address + "?subject=" + EscapeUrl(title) + "&body=" + EscapeUrl(AddGeneralInfo(message));
}

void PirkController::ShareTo(const std::string& message) {
    constexpr size_t Longest = 8000;
    // Counts and cuts whole code points, so that the cut can't split a character of several bytes.
    std::u32string text = DecodeUtf8(message);
    // Keeps the end of the text. Of 8005 characters the first 5 are dropped, and with the dots
    // 8003 remain. The limit applies before the general info and the escaping, so the link itself
    // gets longer.
    if (text.size() > Longest) text = U"..." + text.substr(text.size() - Longest);
    MailTo("Debug report", EncodeUtf8(text));
}

std::string PirkController::AddGeneralInfo(const std::string& message) {
    const ApplicationOptions& options = App().Options();
    // The message is an argument and not part of the format, so braces in it are left as they are.
    return fmt::format(
        "Bundle: {}\nVersion:{}\nInstall Mode:DeveloperBuild\nInternet: {}\nSystem Language: {}\nEngine: {}\n\nData: "
        "{}",
        options.PackageId, options.Version, ReachabilityName(), SystemLanguageName(),
        ApplicationOptions::BuildVersion(), message);
}

}  // namespace vellicor::devtools
