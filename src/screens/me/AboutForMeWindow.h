/*
 * Declares the page with the version and the maker's links. The texts and buttons are filled in
 * from the template through Describe, while the addresses are loaded in OnInit and shared by the
 * button handlers.
 */
#pragma once

#include "engine/text/Text.h"
#include "screens/me/MePage.h"
#include "ui/controls/JexoButton.h"

namespace vellicor::screens {

// A shared pointer may be declared to an incomplete type, so only the source file needs the
// definition.
class MakerLinks;

// The game's version, and links to the maker's pages.
class AboutForMeWindow : public MePage {
public:
    static void Describe(auto& fields) {
        fields.template Class<AboutForMeWindow, MePage>();
        fields("version", &AboutForMeWindow::_version);
        fields("moreGames", &AboutForMeWindow::_moreGames);
        fields("visitSite", &AboutForMeWindow::_visitSite);
        fields("social", &AboutForMeWindow::_social);
        fields("terms", &AboutForMeWindow::_terms);
        fields("privacyPolicy", &AboutForMeWindow::_privacyPolicy);
        fields("licences", &AboutForMeWindow::_licences);
    }

    std::string ScreenId() const override;
    void OnInit(const std::any& data) override;
    void ShowLogic() override;
    void OnSubscribe() override;
    void OnUnsubscribe() override;

private:
    void OnMoreGamesButton();
    void OnVisitTalvenorButton();
    void OnFacebookButton();
    void OnTermsButton();
    void OnPrivacyPolicyButton();
    void OnLicencesButton();
    // An empty `appAddress` means that the link has a web address only.
    void OpenSoon(std::string webAddress, std::string appAddress = {});

    Ref<Text> _version;
    Ref<ui::JexoButton> _moreGames, _visitSite, _social, _terms, _privacyPolicy, _licences;
    // Null until OnInit; the button handlers use it without checking.
    std::shared_ptr<MakerLinks> _links;
};

}  // namespace vellicor::screens
