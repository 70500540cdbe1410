/*
 * Collects the texts and values by which separate parts of the game refer to the same screen,
 * advert place, setting or content child. Nearly all of it is compile-time text that callers pass
 * on as it stands, so the text matters to the receiver and the member's name only to the code. The
 * curves are the exception: they are functions, defined in the source file.
 */
#pragma once

#include "engine/tween/Curve.h"

namespace vellicor::app {

// Names and values that several parts of the game must agree on. A feature keeps its own constants in its own
// folder.
struct Constants {
    // Screens, as navigation and analytics call them.
    struct Windows {
        // These are plain character pointers. Comparing one with a std::string compares the text,
        // but comparing two pointers with == compares addresses.
        static constexpr const char* About = "about";
        static constexpr const char* GameScreen = "game_screen";
        static constexpr const char* Loading = "loading";
        static constexpr const char* GalleryScreen = "gallery_screen";
        static constexpr const char* NoInternet = "no_internet";
        static constexpr const char* Settings = "settings";
        // Member and text do not always match: SplashWindow is "splash" here, and Store below is
        // "inapp_store". Search for both when tracing a screen.
        static constexpr const char* SplashWindow = "splash";
        static constexpr const char* WinScreen = "win_screen";
        static constexpr const char* DcScreen = "dc_screen";
        static constexpr const char* Collections = "collections";
        static constexpr const char* AwardsScreen = "awards_screen";
        static constexpr const char* LoScreen = "lo_screen";
        static constexpr const char* DcBanner = "dc_banner";
        static constexpr const char* CheatsScreen = "cheats_screen";
        static constexpr const char* ScreenCaster = "screencaster";
        static constexpr const char* TdgWidget = "tdg_widget";
        static constexpr const char* Me = "me";
        static constexpr const char* Store = "inapp_store";
    };

    // Places of adverts, as the ads services know them.
    struct AdsPlacements {
        static constexpr const char* GameHintRewarded = "game_hint";
        static constexpr const char* WinScreenDoubleReward = "winscreen_double_reward";
        static constexpr const char* SkipRewardedStore = "skip_rewarded_store";
        static constexpr const char* Bottom = "bottom";
        static constexpr const char* GameStart = "game_start";
        static constexpr const char* GameFinish = "game_finish";
        // ProgressInter asks for this placement only when an interstitial is reported ready, after
        // the lead-in and the animation.
        static constexpr const char* GameScreenProgress = "gamescreen_progress";
        // Used for the same moment when no interstitial is ready. ProgressInter tells the two
        // apart by this text when a show fails: a failure here resumes play without an advert,
        // while other placements go to the base class. The two texts must therefore stay
        // different.
        static constexpr const char* GameScreenProgressIsReadyFalse = "gamescreen_progress_is_ready_false";
        static constexpr const char* GameStartDC = "game_start_dc";
        static constexpr const char* GameFinishDC = "game_finish_dc";
        static constexpr const char* GameBack = "gamescreen_exit";
        static constexpr const char* WaterSortEventScreen = "watersort_event_screen";
    };

    // What the player did in the profile and the settings.
    struct AnalyticsParams {
        // Each switch has one text per direction, so the action alone tells the new state and
        // needs no further value.
        static constexpr const char* SoundOff = "sound_off";
        static constexpr const char* SoundOn = "sound_on";
        static constexpr const char* TapticOn = "taptic_on";
        static constexpr const char* TapticOff = "taptic_off";
        static constexpr const char* SyncOn = "sync_on";
        static constexpr const char* SyncOff = "sync_off";
        static constexpr const char* AboutLicense = "about_license";
        static constexpr const char* ManualPlacementOn = "manual_placement_on";
        static constexpr const char* ManualPlacementOff = "manual_placement_off";
    };

    // Keys of the remote configuration.
    struct ConfigParamNames {
        static constexpr const char* NextLevelsToDownload = "next_levels_to_download";
        static constexpr const char* CompletedLevelsOnDevice = "completed_levels_on_device";
        static constexpr const char* StartHints = "start_hints";
        // ProgressInter shows adverts only while this value is exactly 1, which is also its
        // default when it asks. A value of 0 or 2 turns them off, even after the delay has passed.
        static constexpr const char* GameScreenInterState = "gsinter_state";
        static constexpr const char* BannerGameScreen = "banner_gamescreen";
    };

    // The children of a level's content.
    struct LevelGroupsName {
        // These texts begin with capitals, unlike the keys above, and a lookup by exact name
        // depends on that.
        static constexpr const char* AdditionalObjectName = "Additional";
        static constexpr const char* AnimatedPiecesName = "AnimatedPieces";
        static constexpr const char* BackgroundObjectName = "Background";
        static constexpr const char* LinesObjectName = "Lines";
    };

    struct Animations {  // in seconds
        static constexpr float DelayAfterOpenLink = 0.2f;
    };

    struct Curves {
        // A function lets the curve be created at first use instead of during static
        // initialisation.
        static const Curve& DefaultTween();
        static const Curve& InOutSine();
        static const Curve& OutBack();
    };
};

}  // namespace vellicor::app
