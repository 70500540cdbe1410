/*
 * Holds the whole start as one table and runs it a frame at a time. A row joins a frame number, a
 * name for the log and a function that takes the context; rows hand services to later rows by
 * binding them there. The frame number decides in which call a row runs, and its position decides
 * the order within that call. Rows that install thus come before the rows that start the same
 * service, either by a lower frame or by a higher place in the table.
 */
#include "start/StartOrder.h"

#include "engine/Log.h"
#include "start/Installs.h"

namespace vellicor::start {

// To place a new row, look at what its function fetches from the context. "start themes" is in
// frame 6 because StartThemes reads the IDataProvider that "preferences" binds in frame 2. "start
// texts" is in frame 3: it needs the texts bound in frame 2 and the help desk bound in frame 0.
// Within frame 0 only position helps: "help desk" subscribes to events of the controller bound by
// "application and splash", so it must stay below it.
const std::vector<StartRow>& StartOrder() {
    // The table is built once, on the first call, and is constant afterwards. The frames are
    // written in ascending order, from 0 to 11, but nothing checks this: a row of frame 2 at the
    // very end would still run in frame 2, after the other rows of that frame. Duplicates are not
    // detected either, so a function listed twice runs twice. "first scene" is the last row of the
    // highest frame, so when the frames are run in ascending order, everything else has been
    // through its step before that scene is loaded.
    static const std::vector<StartRow> order = {
        // clang-format off
        // The first frame: what everything else needs.
        {0, "update of the application",                InstallApplicationUpdate},
        {0, "application and splash",                   InstallAppController},
        {0, "configuration and device",                 InstallDeviceServices},
        {0, "local storage",                            savedata::InstallLocalStorage},
        {0, "migration of old save files",              MigrateLegacySaveFiles},
        {0, "save files",                               savedata::InstallSaveFiles},
        {0, "groups in A/B tests",                      app::InstallAbController},
        {0, "migration flags",                          InstallMigrationFlags},
        {0, "migrator of the daily challenge",          adapters::InstallDailyChallengeMigrator},
        {0, "counters of analytics",                    game::InstallAnalytics},
        {0, "store",                                    app::InstallStore},
        {0, "help desk",                                InstallHelpDesk},

        // Once the groups are known, the services are created and bound, whether their feature is on or not.
        {1, "metrics",                                  InstallMetrics},
        {1, "metrics of play",                          app::InstallPlayMetrics},
        {1, "orientation lock",                         variants::InstallOrientationLock},
        {1, "migration of preferences",                 RunEarlyMigrations},
        {1, "tester's overrides",                       devtools::InstallAbParamsOverrider},
        {1, "features and tunable values",              app::InstallConfigValues},

        {2, "tab bar buttons",                          app::InstallTabBarButtons},
        {2, "background of the game screen",            game::InstallGameBackground},
        {2, "opening animation of a level",             game::InstallFieldAnimation},
        {2, "controls",                                 ui::InstallUi},
        {2, "border of the board",                      game::InstallGameBorder},
        {2, "magnet",                                   game::InstallMagnet},
        {2, "groups of the catalogue",                  app::InstallAbGroups},
        {2, "reminders",                                retention::InstallNotifications},
        {2, "deep links",                               adapters::InstallDeeplinks},
        {2, "links on focus",                           FollowFocus},
        {2, "debug menu",                               devtools::InstallDebugMenu},
        {2, "network",                                  net::InstallNetwork},
        {2, "internet state",                           net::InstallInternetState},
        {2, "date and status bar",                      InstallDateAndStatusBar},
        {2, "preferences",                              InstallPreferences},
        {2, "languages and fonts",                      InstallTexts},
        {2, "headers of requests",                      net::InstallClientHeaders},
        {2, "remote resources",                         net::InstallRemoteResources},
        {2, "deck variants",                            variants::InstallDeckParams},
        {2, "loading texts",                            app::InstallLoadingTexts},

        {3, "reward multipliers",                       screens::InstallRewardMultipliers},
        {3, "modifiers of a level",                     game::InstallModifiers},
        {3, "modifiers of the gallery",                 screens::InstallMainScreenModifiers},
        {3, "modifiers of the win screen",              screens::InstallWinScreenModifiers},
        {3, "layout of the game screen",                game::InstallGameScreenLayout},
        {3, "win handlers",                             game::InstallWinHandlers},
        {3, "piece handlers",                           game::InstallPiecePutHandlers},
        {3, "widgets of the gallery",                   screens::InstallMainScreenWidgets},
        {3, "level assets",                             levels::InstallLevelAssets},
        {3, "animations before a win",                  game::InstallPreWinAnimations},
        {3, "titles of the win screen",                 screens::InstallWinScreenTitles},
        {3, "start conditions of a level",              levels::InstallLevelStartConditions},
        {3, "start texts",                              StartTexts},

        {4, "modifiers of live events",                 game::InstallLiveModifiers},
        {4, "visibility of levels",                     screens::InstallLevelsVisibility},
        {4, "game screen",                              game::InstallGameWindow},
        {4, "extra pieces",                             retention::InstallExtraPieces},
        {4, "economy",                                  economy::InstallEconomy},
        {4, "board",                                    game::InstallBoard},
        {4, "segmentation of levels",                   levels::InstallLevelsSegmentation},
        {4, "piece animations",                         variants::InstallPieceAnimations},
        {4, "migration of the content folder",          MigrateContentFolder},
        {4, "level catalogue",                          levels::InstallLevelCatalog},
        {4, "gallery",                                  screens::InstallGallery},
        {4, "miniatures and previews",                  screens::InstallMiniatures},
        {4, "player data",                              savedata::InstallPlayerData},
        {4, "sound and vibration",                      app::InstallSound},
        {4, "levels",                                   levels::InstallLevels},
        {4, "navigation",                               app::InstallNavigation},
        {4, "adverts",                                  app::InstallAds},
        {4, "pause timer",                              variants::InstallPauseTimer},
        {4, "themes",                                   InstallThemes},
        {4, "awards",                                   adapters::InstallAwards},
        {4, "cleaner of event levels",                  levels::InstallEventLevelsCleaner},
        {4, "old live events",                          liveops::InstallOldLiveEvents},
        {4, "rewarded videos",                          app::InstallRewardedVideos},
        {4, "loading window",                           app::InstallLoadingWindow},
        {4, "faded paper",                              screens::InstallFadedPaper},
        {4, "rate us",                                  app::InstallRateUs},
        {4, "tournaments",                              adapters::InstallTournaments},
        {4, "tooltips",                                 screens::InstallTooltips},
        {4, "live events",                              adapters::InstallLiveEvents},
        {4, "gradual conditions",                       liveops::InstallGradualConditions},
        {4, "profile screen",                           screens::InstallMe},
        {4, "pieces",                                   game::InstallPieces},
        {4, "tablet design",                            variants::InstallTabletDesign},
        {4, "first interstitial",                       variants::InstallFirstInterstitial},
        {4, "animation before an interstitial",         app::InstallPreInterAnimation},
        {4, "border of the win screen",                 game::InstallWinScreenBorder},
        {4, "hint offer",                               variants::InstallHintOffer},
        {4, "affirmations and streak",                  retention::InstallAffirmationsAndStreak},
        {4, "flow of the win screen",                   screens::InstallWinScreenFlows},
        {4, "hints",                                    game::InstallHints},
        {4, "storytelling",                             variants::InstallStorytelling},
        {4, "soft hint",                                variants::InstallSoftHint},
        {4, "game screen animations",                   variants::InstallGsAnimations},
        {4, "stage celebration",                        variants::InstallStageCelebration},
        {4, "soft pieces",                              variants::InstallSoftPieces},
        {4, "achievements",                             adapters::InstallAchievements},
        {4, "banner animation",                         variants::InstallBannerAnimation},
        {4, "free hints",                               app::InstallHintFreeStatus},
        {4, "orientation",                              InstallOrientation},
        {4, "tab bar and toasts",                       ui::InstallWindowTemplates},
        {4, "today's goals",                            adapters::InstallTodaysGoals},
        {4, "cloud saves",                              adapters::InstallSync},
        {4, "daily challenge",                          adapters::InstallDailyChallenge},
        {4, "popups of the gallery",                    adapters::InstallGalleryPopups},
        {4, "banners of the gallery",                   screens::InstallMainScreenBanners},
        {4, "templates of widgets",                     screens::InstallWidgetTemplates},
        {4, "magnet grid",                              variants::InstallMagnetGrid},

        // Then they are started. Gameplay modifiers and listeners run in the order in which they are added here.
        {4, "start orientation lock",                   variants::StartOrientationLock},
        {4, "start deck variants",                      variants::StartDeckParams},
        {4, "start tablet design",                      variants::StartTabletDesign},
        {4, "start status bar",                         StartStatusBar},
        {4, "server settings",                          net::InstallServerSettings},
        {4, "font settings",                            screens::StartTextMaterials},
        {4, "application state and sessions",           FollowAppState},

        {5, "start level assets",                       levels::StartLevelAssets},
        {5, "late migrations",                          RunLateMigrations},
        {5, "start reloader after a crash",             levels::StartCrashLevelReloader},
        {5, "start metrics of play",                    app::StartPlayMetrics},

        {6, "start themes",                             StartThemes},
        {6, "start awards",                             adapters::StartAwards},

        {7, "start daily challenge",                    adapters::StartDailyChallenge},

        {8, "start player data",                        savedata::StartPlayerData},
        {8, "start magnet",                             game::StartMagnet},
        {8, "start segmentation of levels",             levels::StartLevelsSegmentation},
        {8, "start level catalogue",                    levels::StartLevelCatalog},
        {8, "start cleaner of event levels",            levels::StartEventLevelsCleaner},
        {8, "start old live events",                    liveops::StartOldLiveEvents},
        {8, "start hint offer",                         variants::StartHintOffer},
        {8, "start affirmations and streak",            retention::StartAffirmationsAndStreak},
        {8, "start rewarded videos",                    app::StartRewardedVideos},
        {8, "start live events",                        adapters::StartLiveEvents},
        {8, "start gradual conditions",                 liveops::StartGradualConditions},
        {8, "start placing on release",                 game::StartPlaceOnRelease},
        {8, "start visibility of levels",               screens::StartLevelsVisibility},
        {8, "start best move",                          game::StartBestMove},
        {8, "start storytelling",                       variants::StartStorytelling},
        {8, "start soft hint",                          variants::StartSoftHint},

        {9, "start reminders",                          retention::StartNotifications},
        {9, "start cross promotion",                    app::StartCrossPromo},
        {9, "start sound",                              app::StartSound},
        {9, "start loading window",                     app::StartLoadingWindow},
        {9, "start cloud saves",                        adapters::StartSync},
        {9, "start rate us",                            app::StartRateUs},

        {10, "start tournaments",                       adapters::StartTournaments},
        {10, "start level strategies",                  levels::StartLevelStrategies},
        {10, "start today's goals",                     adapters::StartTodaysGoals},

        {11, "start achievements",                      adapters::StartAchievements},
        {11, "start tooltips",                          screens::StartTooltips},
        {11, "start level history",                     levels::StartLevelHistory},
        {11, "start profile screen",                    screens::StartMe},
        {11, "start animation before an interstitial",  app::StartPreInterAnimation},
        {11, "start extra pieces",                      retention::StartExtraPieces},
        {11, "start economy",                           economy::StartEconomy},
        {11, "start piece animations",                  game::StartPieceAnimations},
        {11, "start flash of a finished picture",       variants::StartFinishFx},
        {11, "start game screen animations",            variants::StartGsAnimations},
        {11, "start stage celebration",                 variants::StartStageCelebration},
        {11, "start soft pieces",                       variants::StartSoftPieces},
        {11, "start first interstitial",                variants::StartFirstInterstitial},
        {11, "start pieces per minute",                 game::StartPiecesPerMinute},
        {11, "start magnet grid",                       variants::StartMagnetGrid},
        {11, "start analytics of boosters",             game::StartBoosterAnalytics},
        {11, "start game service events",               adapters::StartGameServiceEvents},
        {11, "first scene",                             app::LoadFirstScene},
        // clang-format on
    };
    // A reference to the static table is returned, not a copy, so callers may keep it between
    // frames. The names point to string literals, which live as long as the program.
    return order;
}

// Has to be called once for each frame, in ascending order, with the same context, because a later
// frame fetches what an earlier one has bound. It keeps no record of what has run: a second call
// with the same number installs those services again, and a skipped number goes unnoticed until
// some row misses a binding.
void RunStartFrame(const std::vector<StartRow>& rows, int frame, core::ContextBase& context) {
    // The whole table is scanned on each call, from top to bottom, which is what makes the
    // position of a row count. With frame 6, for example, the loop passes over the rows of frames
    // 0 to 5, calls StartThemes and then StartAwards, and passes over the rest. With frame 7 it
    // calls only StartDailyChallenge.
    for (const StartRow& row : rows) {
        // The comparison is for equality, so rows of earlier frames are not caught up on. A frame
        // without rows does nothing and raises no error, and a row whose number is never passed in
        // is silently left out. Whoever adds a row with a number above 11 must make sure that this
        // frame is run as well.
        if (row.Frame != frame) continue;
        try {
            // The function runs to its end before the next row begins, so a row can rely on the
            // bindings of those above it in the same frame. It must be a valid function, since the
            // pointer is not checked for null. A step that may fail without ending the start has
            // to catch its own exceptions, as InstallApplicationUpdate does.
            row.Install(context);
        } catch (...) {
            // Catching everything means that the row is named even for an exception not derived
            // from std::exception. The log holds only the name, for instance "store"; the
            // exception's own message is left to whoever catches it further up.
            LogError(std::string("The start has failed at the row \"") + row.Name + '"');
            // A bare throw passes on the same exception object with its original type. The
            // remaining rows of the frame are not run, and what earlier rows have bound is not
            // undone, so the context is left half filled.
            throw;
        }
    }
}

}  // namespace vellicor::start
