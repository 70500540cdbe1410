/*
 * Plain data types whose members are registered by name in Describe; a member's initializer is
 * what remains where no value is given. Three of the assets hold page or content structs, and the
 * fourth holds the template of the locked popup's picture. The only logic is in IsPresent and
 * IsValid, which tell whether an optional part was supplied.
 */
#pragma once

#include "engine/assets/Template.h"
#include "engine/drawing/Sprite.h"

// What a tournament's bundle puts into the slider popups and the locked popup.
namespace vellicor::tournaments {

struct TournamentsPopupPageData {
    static void Describe(auto& fields) {
        fields.template Class<TournamentsPopupPageData>();
        fields("contentHeight", &TournamentsPopupPageData::ContentHeight);
        fields("subContentSize", &TournamentsPopupPageData::SubContentSize);
        fields("icon", &TournamentsPopupPageData::Icon);
    }

    float ContentHeight = 0;
    Vec2 SubContentSize;
    std::shared_ptr<Sprite> Icon;
};

// CalibrationPage is held by value, so it exists even if nothing was filled in, with a height of 0
// and a null icon. AwardPage is a pointer and can itself be null.
class TournamentsPopupsPagesScriptable : public Asset {
public:
    static void Describe(auto& fields) {
        fields.template Class<TournamentsPopupsPagesScriptable, Asset>();
        fields("calibrationPage", &TournamentsPopupsPagesScriptable::CalibrationPage);
        fields("awardPage", &TournamentsPopupsPagesScriptable::AwardPage);
    }

    TournamentsPopupPageData CalibrationPage;
    std::shared_ptr<Template> AwardPage;  // a TournamentsAwardSliderPage
};

// Serves two layouts, which is why it has two heights; changing one of them leaves the other
// layout as it was.
struct NextTimePopupContentSettings {
    static void Describe(auto& fields) {
        using Self = NextTimePopupContentSettings;
        fields.template Class<Self>();
        fields("titleKey", &Self::TitleKey);
        fields("descriptionKey", &Self::DescriptionKey);
        fields("contentSprite", &Self::ContentSprite);
        fields("contentSize", &Self::ContentSize);
        fields("popupHeight", &Self::PopupHeight);
        fields("jexoContentHeight", &Self::JexoContentHeight);
    }

    std::string TitleKey, DescriptionKey;
    std::shared_ptr<Sprite> ContentSprite;
    Vec2 ContentSize;
    float PopupHeight = 0;        // of the stand-alone window
    float JexoContentHeight = 0;  // of the picture's place in the slider popup

    // The title key alone decides, since the struct is held by value and cannot be null. With a
    // description but no title the content counts as absent; with a title but no sprite it counts
    // as present, so ContentSprite needs its own null check.
    bool IsPresent() const { return !TitleKey.empty(); }
};

class TournamentsNextTimePopupScriptable : public Asset {
public:
    static void Describe(auto& fields) {
        fields.template Class<TournamentsNextTimePopupScriptable, Asset>();
        fields("nextTimeSettings", &TournamentsNextTimePopupScriptable::NextTimeSettings);
        fields("tournamentEnded", &TournamentsNextTimePopupScriptable::TournamentEnded);
    }

    NextTimePopupContentSettings NextTimeSettings;
    NextTimePopupContentSettings TournamentEnded;  // for a player who never got past the lock; it may be absent
};

struct TournamentsTutorialPageData {
    static void Describe(auto& fields) {
        fields.template Class<TournamentsTutorialPageData>();
        fields("index", &TournamentsTutorialPageData::Index);
        fields("subContentSize", &TournamentsTutorialPageData::SubContentSize);
        fields("icon", &TournamentsTutorialPageData::Icon);
    }

    // Counts from 0 and does not depend on the page's position in its vector: a page with Index 2
    // takes the third text even if it is shown first. The value must stay below the number of
    // texts.
    int Index = 0;  // of the page's text in the settings' TutorialDescKey
    Vec2 SubContentSize;
    std::shared_ptr<Sprite> Icon;
};

class TournamentsTutorialPagesScriptable : public Asset {
public:
    static void Describe(auto& fields) {
        using Self = TournamentsTutorialPagesScriptable;
        fields.template Class<Self, Asset>();
        fields("contentHeight", &Self::ContentHeight);
        fields("tutorialPagesCup", &Self::TutorialPagesCup);
        fields("tutorialPagesStars", &Self::TutorialPagesStars);
    }

    // Shared by the cup and the stars pages, so a change made for one set also affects the other.
    float ContentHeight = 200;
    std::vector<TournamentsTutorialPageData> TutorialPagesCup, TutorialPagesStars;
};

// A bundle without these settings opens its tournament for everybody.
class TournamentsGradualLaunchSettings : public Asset {
public:
    static void Describe(auto& fields) {
        fields.template Class<TournamentsGradualLaunchSettings, Asset>();
        fields("popupContentTemplate", &TournamentsGradualLaunchSettings::PopupContentTemplate);
    }

    std::shared_ptr<Template> PopupContentTemplate;  // a TournamentsGradualLaunchLockedPopupContent

    // Settings can exist and still be invalid. This checks that a template is set, not that the
    // template holds the expected component.
    bool IsValid() const { return PopupContentTemplate != nullptr; }
};

}  // namespace vellicor::tournaments
