/*
 * Shows the game's version and opens the maker's pages from six buttons. OnInit loads the
 * addresses that the button handlers read, so it has to run before any of them. Each handler
 * builds its address and leaves the rest to OpenSoon, which gives touch feedback and opens the
 * link after a short wait. Unsubscribing cancels a link that is still waiting.
 */
#include "screens/me/AboutForMeWindow.h"

#include "app/common/Constants.h"
#include "core/extensions/TextMask.h"
#include "core/utils/ApplicationUtils.h"
#include "engine/Application.h"
#include "engine/Routine.h"
#include "engine/assets/Assets.h"
#include "presentation/localization/ArabicFixer.h"
#include "presentation/localization/LocalizationControllerBase.h"
#include "screens/me/MeSettings.h"

namespace vellicor::screens {

namespace {
// In seconds.
constexpr float LinkOpenDelay = 0.3f;
}  // namespace

std::string AboutForMeWindow::ScreenId() const {
    return app::Constants::Windows::About;
}

void AboutForMeWindow::OnInit(const std::any&) {
    _links = App().GetAssets().Get<MakerLinks>(MakerLinks::Shipped);
}

void AboutForMeWindow::ShowLogic() {
    const auto texts = ProjectContext::GetInstance<presentation::LocalizationController>();
    // The localized text holds a mask that the version is filled into; the Arabic fix comes after,
    // so that it works on the finished line.
    const std::string version = FillMask(texts->GetValueByKey("settings_about_version"), App().Options().Version);
    _version->SetText(presentation::FixIfArabic(*texts, version, presentation::ArabicDigits::European));
    GetNode()->SetActive(true);
}

void AboutForMeWindow::OnSubscribe() {
    _moreGames->Subscribe(this, &AboutForMeWindow::OnMoreGamesButton);
    _visitSite->Subscribe(this, &AboutForMeWindow::OnVisitTalvenorButton);
    _social->Subscribe(this, &AboutForMeWindow::OnFacebookButton);
    _terms->Subscribe(this, &AboutForMeWindow::OnTermsButton);
    _privacyPolicy->Subscribe(this, &AboutForMeWindow::OnPrivacyPolicyButton);
    _licences->Subscribe(this, &AboutForMeWindow::OnLicencesButton);
}

void AboutForMeWindow::OnUnsubscribe() {
    StopRoutines();  // a player who leaves at once isn't sent to the browser
    for (const auto& link : {_moreGames, _visitSite, _social, _terms, _privacyPolicy, _licences})
        link->UnsubscribeAll();
}

void AboutForMeWindow::OnMoreGamesButton() {
    // The stored page must have no query of its own, since one is started here.
    OpenSoon(_links->DeveloperPage + "?id=" + _links->DeveloperId + "&hl=en");
}

void AboutForMeWindow::OnVisitTalvenorButton() {
    // The site is stored without a slash at its end; this and the other pages add their own.
    OpenSoon(_links->Site + "/");
}

void AboutForMeWindow::OnFacebookButton() {
    // The one link that also has an address for an app.
    OpenSoon(_links->SocialWeb, _links->SocialApp);
}

void AboutForMeWindow::OnTermsButton() {
    OpenSoon(_links->Site + "/terms.html");
}

void AboutForMeWindow::OnPrivacyPolicyButton() {
    OpenSoon(_links->Site + "/policy.html");
}

void AboutForMeWindow::OnLicencesButton() {
    SendAction(app::Constants::AnalyticsParams::AboutLicense);
    OpenSoon(_links->Site + "/terms/license-compliance#");
}

void AboutForMeWindow::OpenSoon(std::string webAddress, std::string appAddress) {
    PlayTouchFeedback();
    // The strings move into the callback because it runs after this method has returned. OpenURL
    // takes the app's address first, the reverse of this method's order.
    Delay(LinkOpenDelay,
          [web = std::move(webAddress), app = std::move(appAddress)] { ApplicationUtils::OpenURL(app, web); });
}

}  // namespace vellicor::screens
