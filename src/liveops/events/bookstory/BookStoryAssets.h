/*
 * Holds the data classes that give a book its looks and options, each listing its stored fields in
 * a static Describe. EventsBookStoryData is the centre: it keeps paths rather than loaded objects,
 * and several of them lead to the other classes here. Checking therefore has two levels. The data
 * classes check that paths are set, while the reward pages and the locked popup check their own
 * pointers, which takes a loaded object.
 */
#pragma once

#include "engine/text/Font.h"
#include "liveops/events/kit/lasting/LastingAssets.h"
#include "liveops/events/kit/lasting/LastingSettings.h"
#include "liveops/events/kit/ui/EventUiAssets.h"
#include "presentation/sound/SoundModels.h"

// The settings assets of the story book: the game's own, and those that an event's bundles bring.
namespace vellicor::bookstory {

class EventsBookStorySettings : public events::LastingSettings {
public:
    static constexpr const char* Shipped = "events/BookStorySettings";

    static void Describe(auto& fields) {
        using Self = EventsBookStorySettings;
        fields.template Class<Self, LastingSettings>();
        fields("additionalValueForPopupsSortingIndex", &Self::AdditionalValueForPopupsSortingIndex);
        fields("isPageFlipBySwipeEnabled", &Self::IsPageFlipBySwipeEnabled);
        fields("boldFont", &Self::BoldFont);
        // The stored name differs from the member's. The member can be renamed freely, but a
        // changed string no longer matches the assets already saved.
        fields("sounds", &Self::EngineSettingsScriptable);
    }

    int AdditionalValueForPopupsSortingIndex = 1;
    bool IsPageFlipBySwipeEnabled = true;
    std::shared_ptr<Font> BoldFont;  // of the numbers on the pages
    std::shared_ptr<presentation::SoundEngineSettingsScriptable> EngineSettingsScriptable;  // may be null
};

// The ids of the sounds of all books.
enum class EventsBookStorySounds { EventsBookStoryClick, EventsBookStoryFlipAnimation };

// Adds no fields: the four paths that its check demands are inherited. It is an asset apart from
// EventsBookStoryData, so a banner can be checked without the data of the book itself.
class EventsBookStoryBannerData : public events::LastingBannerData {
public:
    static constexpr const char* AssetName = "EventsBookStoryBanner";

    static void Describe(auto& fields) { fields.template Class<EventsBookStoryBannerData, LastingBannerData>(); }

    bool IsDataValid(std::string& error) const override;
};

// Adds the paths that only a book has; the others that its check names, such as those of the
// themes and the tutorials, are inherited. A new path that every book needs has to go into
// Describe, IsDataValid and RequiredAssets alike.
class EventsBookStoryData : public events::LastingResourcesData {
public:
    static constexpr const char* AssetName = "EventsBookStoryData";

    static void Describe(auto& fields) {
        using Self = EventsBookStoryData;
        fields.template Class<Self, LastingResourcesData>();
        fields("uiSceneSettingsScorePointsPath", &Self::UiSceneSettingsScorePointsPath);
        fields("storyPicturesPath", &Self::StoryPicturesPath);
        fields("rewardsPagesPath", &Self::RewardsPagesPath);
        fields("currencyIconScriptablePath", &Self::CurrencyIconScriptablePath);
        fields("gradualLaunchLockedPopupScriptable", &Self::GradualLaunchLockedPopupScriptable);
        fields("walletWidgetDataPath", &Self::WalletWidgetDataPath);
        fields("widgetsScriptable", &Self::WidgetsScriptable);
        fields("hasAvatarSupport", &Self::HasAvatarSupport);
    }

    // Demanded whatever the mode is, since IsDataValid isn't told the mode.
    std::string UiSceneSettingsScorePointsPath;
    std::string StoryPicturesPath;                                 // an EventsBookStorySpritesScriptable
    std::string RewardsPagesPath;                                  // an EventsBookStoryRewardsSliderPagesScriptable
    // Neither IsDataValid nor RequiredAssets names these two, so a valid book may still have them
    // empty, and their users have to allow for that.
    std::string CurrencyIconScriptablePath, WalletWidgetDataPath;  // each an EventArtScriptableData
    std::string GradualLaunchLockedPopupScriptable;                // without it, the event is never locked
    std::string WidgetsScriptable;                                 // an EventBookStoryWinScreenWidgetsScriptableData
    // Read only by the check that takes isAvatars. As it starts as false, data that says nothing
    // about avatars is refused for an event with avatars.
    bool HasAvatarSupport = false;

    bool IsDataValid(std::string& error) const override;
    // This looks at avatar support alone and doesn't run the path check above, so passing one says
    // nothing about the other.
    bool IsDataValid(bool isAvatars, std::string& error) const;
    std::vector<std::string> RequiredAssets(events::LevelsMode mode) const override;
    // This tells only that a path is set, not that its asset can be loaded.
    bool HasGradualPopup() const override { return !GradualLaunchLockedPopupScriptable.empty(); }
};

// The picture of each chapter.
class EventsBookStorySpritesScriptable : public Asset {
public:
    static void Describe(auto& fields) {
        fields.template Class<EventsBookStorySpritesScriptable, Asset>();
        fields("sprites", &EventsBookStorySpritesScriptable::Sprites);
    }

    std::vector<std::shared_ptr<Sprite>> Sprites;
};

// Both pages that the check asks for are inherited fields; this class adds only the rule that
// neither may be null.
class EventsBookStoryRewardsSliderPagesScriptable : public events::EventRewardsSliderPagesScriptable {
public:
    static void Describe(auto& fields) {
        fields.template Class<EventsBookStoryRewardsSliderPagesScriptable, EventRewardsSliderPagesScriptable>();
    }

    bool IsDataValid(std::string& error) const;
};

// The card of the win screen, and its content for each mode.
class EventBookStoryWinScreenWidgetsScriptableData : public Asset {
public:
    static void Describe(auto& fields) {
        using Self = EventBookStoryWinScreenWidgetsScriptableData;
        fields.template Class<Self, Asset>();
        fields("baseWidget", &Self::BaseWidgetPrefab);
        fields("contentDefault", &Self::ContentDefaultPrefab);
        fields("contentScorePoints", &Self::ContentScorePointsPrefab);
        fields("contentProgress", &Self::ContentProgressPrefab);
    }

    std::shared_ptr<Template> BaseWidgetPrefab, ContentDefaultPrefab, ContentScorePointsPrefab;
    std::shared_ptr<Template> ContentProgressPrefab;  // for the mode Currency
};

// The inherited Content is the one field that its check requires.
class EventsBookStoryGradualLaunchLockedPopupScriptable : public events::EventPopupScriptableData {
public:
    static void Describe(auto& fields) {
        fields.template Class<EventsBookStoryGradualLaunchLockedPopupScriptable, EventPopupScriptableData>();
    }

    bool IsDataValid(std::string& error) const;
};

}  // namespace vellicor::bookstory
