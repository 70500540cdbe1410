/*
 * Declares the settings, the layout component and the windows for showing won prizes one page at a
 * time. A caller fills the settings and passes them to the Open of the medals or avatars window,
 * and the shared base keeps them for building pages, reporting and closing. The derived windows
 * decide the button labels and what a press does. Each Describe hands its class's members to
 * `fields` under string names.
 */
#pragma once

#include "engine/assets/Template.h"
#include "liveops/tournaments/TournamentsConstants.h"
#include "liveops/tournaments/popups/TournamentsPopupSettings.h"
#include "ui/windows/popups/PagedPopup.h"

namespace vellicor::tournaments {

class TournamentsAwardPageBaseView;

struct TournamentAwardsPopUpSettings : TournamentsPopupSettings {
    std::vector<uint32_t> Awards;            // a page for each
    std::shared_ptr<Template> PageTemplate;  // a TournamentsAwardPageBaseView

    // This doesn't cover PageTemplate, which BuildPages checks for itself; without a template it
    // makes no pages.
    bool IsValid() const { return Tournament && !Awards.empty(); }
};

using TournamentMedalsPopUpSettings = TournamentAwardsPopUpSettings;

struct TournamentAvatarsPopUpSettings : TournamentAwardsPopUpSettings {
    // Receives the award of the page on which the button was pressed. It may be empty, in which
    // case the press is merely reported.
    std::function<void(uint32_t avatarId)> OnAvatarApply;
};

// Sizes an awards window for its texts and its dots. The defaults are those of the avatars' window.
class TournamentsFinishedWithAwardsLayoutConfigurator : public Component {
public:
    // `fields` is given the strings and not the members' own names, so a member can be renamed
    // freely while its string is what the other side goes by.
    static void Describe(auto& fields) {
        using Self = TournamentsFinishedWithAwardsLayoutConfigurator;
        fields.template Class<Self, Component>();
        fields("content", &Self::_contentRt);
        fields("buttonsContainer", &Self::_buttonsContainer);
        fields("paginator", &Self::_paginatorRt);
        fields("scrollView", &Self::_scrollViewRt);
        fields("additionalHeightForEveryLine", &Self::_additionalHeightForEveryLine);
        fields("scrollViewDefaultOffsetTop", &Self::_scrollViewDefaultOffsetTop);
        fields("preferredWidth", &Self::_preferredWidth);
        fields("minWidth", &Self::_minWidth);
        fields("paddingLeftRight", &Self::_paddingLeftRight);
        fields("paginatorPosY", &Self::_paginatorPosY);
        fields("descriptionOffsetWithPaginator", &Self::_descriptionOffsetWithPaginator);
        fields("descriptionOffsetWithoutPaginator", &Self::_descriptionOffsetWithoutPaginator);
        fields("contentHeightWithPaginator", &Self::_contentHeightWithPaginator);
        fields("contentHeightWithoutPaginator", &Self::_contentHeightWithoutPaginator);
    }

    float UpdateWidth();  // comes first, since texts wrap at this width
    void UpdateLayout(const Text& title, const Text& description, bool hasPaginator);

private:
    float ExtraHeightOf(const Text& label) const;

    // All four must be set before UpdateLayout runs, even for a single page, because the paginator
    // is positioned either way.
    Ref<Rectangle> _contentRt, _buttonsContainer, _paginatorRt, _scrollViewRt;
    // The first is added for each line after a text's first; the second is the scroll view's
    // distance from the top under a title of one line.
    float _additionalHeightForEveryLine = 20, _scrollViewDefaultOffsetTop = 60;
    // The minimum wins over the padding: a rectangle 310 wide leaves 278, yet the content becomes
    // 288 and leaves 22 beside it instead of 32.
    float _preferredWidth = 327, _minWidth = 288, _paddingLeftRight = 16;
    float _paginatorPosY = 150;
    // Added to the height of the buttons container to place the description above it. The dots
    // take 84 - 48 = 36 more.
    float _descriptionOffsetWithPaginator = 84, _descriptionOffsetWithoutPaginator = 48;
    float _contentHeightWithPaginator = 482, _contentHeightWithoutPaginator = 454;
};

// A window with a page for each prize. Only a button on its last page closes it.
class TournamentsFinishedWithAwards : public ui::PagedPopup {
public:
    static void Describe(auto& fields) {
        using Self = TournamentsFinishedWithAwards;
        fields.template Class<Self, ui::PagedPopup>();
        fields("description", &Self::_descriptionText);
        fields("layoutConfigurator", &Self::_layoutConfigurator);
    }

    std::string ScreenId() const override { return Constants::Screens::FinishAwards; }

protected:
    // `keyPrefix` begins the keys of the title and the description.
    void OpenAs(ScreenReport::PopupType screen, std::string keyPrefix, TournamentAwardsPopUpSettings settings);
    void Report(ScreenReport::CloseAction action) const;

    // Can run again for the same window, as it replaces the page views of the previous build.
    int BuildPages() override;
    void RequestButtonSound() override { RequestClickSound(); }
    void OnPageMoved(int from, int to) override;
    void OnClosed() override;

    // Filled by OpenAs and emptied by OnClosed. A page's index is also the index of its award
    // here.
    TournamentAwardsPopUpSettings Settings;

private:
    Ref<Text> _descriptionText;
    Ref<TournamentsFinishedWithAwardsLayoutConfigurator> _layoutConfigurator;
    std::vector<Ref<TournamentsAwardPageBaseView>> _pageViews;
    std::optional<ScreenReport> _report;  // null unless the settings are valid
    // "tournaments_finished_" becomes "tournaments_finished_title" and
    // "tournaments_finished_description", so the prefix must end with its underscore.
    std::string _keyPrefix;
};

class TournamentsFinishedWithMedals : public TournamentsFinishedWithAwards,
                                      public ui::IOpen<TournamentMedalsPopUpSettings> {
public:
    static void Describe(auto& fields) {
        fields.template Class<TournamentsFinishedWithMedals, TournamentsFinishedWithAwards>();
    }

    void Open(TournamentMedalsPopUpSettings settings) override;

private:
    void ShowButtonText(Text& label, bool isLastPage) override;
    // Moves between pages are reported by OnPageMoved, so this is the one button press that the
    // medals window reports.
    void OnDonePressed() override { Report(ScreenReport::CloseAction::collect); }
};

// On each page the player either puts the avatar on or leaves it for later.
class TournamentsFinishedWithAvatars : public TournamentsFinishedWithAwards,
                                       public ui::IOpen<TournamentAvatarsPopUpSettings> {
public:
    static void Describe(auto& fields) {
        using Self = TournamentsFinishedWithAvatars;
        fields.template Class<Self, TournamentsFinishedWithAwards>();
        fields("additionalButton", &Self::_additionalButton);
    }

    void Open(TournamentAvatarsPopUpSettings settings) override;

private:
    void ShowButtonText(Text& label, bool isLastPage) override;
    // Both buttons lead to Apply, so the avatar of any page can be put on, not just that of the
    // last.
    void OnNextPressed() override { Apply(); }
    void OnDonePressed() override { Apply(); }
    void OnSubscribe() override;
    void OnUnsubscribe() override;

    void Apply();
    void OnLaterPressed();

    Ref<Button> _additionalButton;
    std::function<void(uint32_t)> _onAvatarApply;
};

}  // namespace vellicor::tournaments
