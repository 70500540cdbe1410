/*
 * Shows a level's story in one of three ways, chosen from the configuration's number when
 * Initialize runs. For an overlay or a toast it adds one gameplay modifier, which creates and
 * plays the view when it is initialized for a level that has a story. For the loading screen it
 * hands itself to the aggregator as the provider of texts. The modifier and the aggregator share
 * TryGetTexts, which asks the registry about the level's id before it looks up the localized
 * strings.
 */
#include "variants/animations/storytelling/LevelStorytellingWrapper.h"

#include <fmt/format.h>

#include <algorithm>
#include <array>

#include "app/common/Constants.h"
#include "app/config/IConfigValueProvider.h"
#include "app/features/FeatureExtensions.h"
#include "app/features/OptionalObjectsProvider.h"
#include "core/di/ContextBase.h"
#include "core/di/ProjectContext.h"
#include "game/modifiers/GameplayModifiers.h"
#include "game/window/IGameWindowView.h"
#include "levels/model/LevelModel.h"
#include "platform/analytics/TalvenorAnalytics.h"
#include "presentation/localization/LocalizationControllerBase.h"
#include "variants/animations/storytelling/LevelStorytellingViews.h"

namespace vellicor::variants {

namespace {

// These numbers are the ones that the configuration holds, so changing one here would change what
// an existing configuration shows.
enum class StorytellingMode { Overlay = 1, LoadingTexts = 2, Toast = 3 };

class LevelStorytellingDisplayModifier : public game::GameplayModifierBase {
public:
    LevelStorytellingDisplayModifier(app::OptionalObjectType view, LevelStorytellingWrapper& wrapper)
        : _viewType(view), _wrapper(&wrapper) {}

protected:
    void OnInitialize() override {
        std::string title, description;
        // The texts come first, so a level without a story never creates a view.
        if (!_wrapper->TryGetTexts(LevelModelData->OrvilId, title, description)) return;
        _view = ProjectContext::GetInstance<app::OptionalObjectsProvider>()->Create<LevelStorytellingViewBase>(
            _viewType, GameWindowView->InfoMessageContainer()->GetNode());
        if (!_view) return;
        // The handler is added before Play, so a tap is reported however early it comes.
        _view->OnClosedByTap.Add(this, &LevelStorytellingDisplayModifier::ReportSkip);
        _view->Play(title, description);
    }

    void OnUnInitialize() override {
        // There may be no view here, as OnInitialize can leave before it creates one. Otherwise
        // the handler has to go, or a view that lives on could still call this modifier.
        if (_view) _view->OnClosedByTap.RemoveAll(this);
    }

private:
    void ReportSkip(float seconds) {
        platform::TalvenorAnalytics::Create("g_screen_action")
            .AddParam("screen", app::Constants::Windows::GameScreen)
            .AddParam("action", "skip_animation_level_storytelling")
            .AddParam("time_1s", seconds)
            .Send();
    }

    app::OptionalObjectType _viewType;
    Ref<LevelStorytellingWrapper> _wrapper;
    Ref<LevelStorytellingViewBase> _view;
};

}  // namespace

bool LevelStorytellingRegistry::Contains(int levelId) {
    constexpr std::array BuiltIn{1000, 1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12};
    constexpr std::array OfCatalogues{
        2354,  9062,  9022,  9050,  9023,  9052,  15933, 9053,  15918, 15919, 9051,  9055,  9056,  15917, 15914,
        15935, 13039, 15913, 1004,  13231, 15915, 13340, 15916, 12034, 12036, 12035, 13304, 12013, 13230, 13339,
        13229, 13335, 13288, 12039, 13227, 12011, 12048, 13334, 13226, 13280, 13336, 13333, 13289, 13222, 12008,
        13225, 13332, 13331, 1034,  14870, 13224, 13223, 13338, 13278, 13337, 13330, 13329, 1043,  12041, 14875,
        14874, 14980, 1048,  1049,  14878, 14879, 13022, 1053,  1054,  13292, 13020, 13291, 13302, 13017, 1060,
        13301, 1062,  13015, 1064,  1065,  13014, 1067,  1068,  1069,  13013, 1071,  13012, 13299, 13010, 1075,
        1076,  13009, 1078,  1079,  13310, 1081,  1082,  13311, 1099};
    // Both lists are searched from end to end, so neither their order nor an id that stands in
    // both matters. For 1004 the sum is 0 + 1, for 13 it is 0 + 0 and the level has no story.
    return std::ranges::count(BuiltIn, levelId) + std::ranges::count(OfCatalogues, levelId) > 0;
}

void LevelStorytellingWrapper::Initialize(core::ContextBase& context) {
    if (app::FeatureExtensions::Disabled(app::Feature::LevelsStorytelling)) return;
    // Levels are not sorted out here: the condition is built with a plain true, and the modifier
    // itself leaves early when TryGetTexts returns false.
    const auto addView = [&](app::OptionalObjectType view) {
        context.GetInstance<game::GameplayModifiersProvider>()->AddModifier(
            std::make_shared<game::PredefinedCondition>(true),
            std::make_shared<LevelStorytellingDisplayModifier>(view, *this));
    };
    const int mode =
        context.GetInstance<app::IConfigValueProvider>()->GetConfigValue<int>(app::ConfigValue::storytelling);
    // The cast takes any number. One that has no case, such as 0, registers nothing, and the game
    // runs without stories.
    switch (static_cast<StorytellingMode>(mode)) {
        case StorytellingMode::Overlay:
            return addView(app::OptionalObjectType::StorytellingOverlayView);
        case StorytellingMode::Toast:
            return addView(app::OptionalObjectType::StorytellingToastView);
        case StorytellingMode::LoadingTexts:
            return context.GetInstance<app::LoadingTextProviderAggregator>()->SetProvider(Shared(this));
    }
}

// Both strings are emptied first, so a caller that reuses them never sees the story of an earlier
// level after a false. True promises only that one of the two has text, so the other may be empty.
bool LevelStorytellingWrapper::TryGetTexts(int levelId, std::string& title, std::string& description) {
    title.clear();
    description.clear();
    if (!LevelStorytellingRegistry::Contains(levelId)) return false;
    const auto texts = ProjectContext::GetInstance<presentation::LocalizationController>();
    // Level 7 asks for level_storytell_7_title and level_storytell_7_description.
    title = texts->GetValueByKey(fmt::format("level_storytell_{}_title", levelId));
    description = texts->GetValueByKey(fmt::format("level_storytell_{}_description", levelId));
    return !title.empty() || !description.empty();  // a catalogue may name a level whose story this version lacks
}

}  // namespace vellicor::variants
