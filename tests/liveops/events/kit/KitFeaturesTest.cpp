/*
 * Checks what an event's features do for the rest of the game: levels, links, reminders, texts,
 * sounds and rewards. Most tests launch a sample type, trigger something through a feature or one
 * of the event's helpers, and compare the words that the host noted with those expected.
 * ForEachType repeats this for several types and returns one result for each, in a fixed order,
 * which is how the tests show where types differ. The host's log and the sent messages are shared
 * by all steps, so helpers empty them before the step they measure.
 */
#include <fmt/format.h>

#include "engagement/rewarded/RewardedManager.h"
#include "engine/Files.h"
#include "engine/assets/Assets.h"
#include "host/DesktopHost.h"
#include "liveops/events/core/common/EventDeeplink.h"
#include "net/kiv/HashValue.h"
#include "presentation/localization/LocalizationTextFiles.h"
#include "presentation/sound/PlaybackController.h"
#include "presentation/sound/SoundModels.h"
#include "tests/liveops/events/kit/KitTest.h"

namespace vellicor::events {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

std::shared_ptr<presentation::ILocalizationFiles> EnglishTexts(const std::map<std::string, std::string>& texts) {
    using namespace presentation;
    // The texts are served as a document in memory, so no file is needed. The pair title and Cards
    // becomes an entry with "Key" title and "Value" Cards in LocalizationList.
    struct Source : ITextFileProvider {
        JsonValue Document;
        std::string GetTextFileString() const override { return Document.ToText(); }
    };
    const auto source = std::make_shared<Source>();
    for (const auto& [key, value] : texts) {
        source->Document["LocalizationList"].Add(JsonValue::Object{{"Key", key}, {"Value", value}});
    }
    const LocalizationTextFile english({{.Code = "en"}}, "en", "sample", false, true);
    return std::make_shared<SimpleLocalizationFiles>(
        false, false,
        std::vector<std::shared_ptr<ILocalizationTextFile>>{
            std::make_shared<SimpleLocalizationTextFile>(&english, source)});
}

struct KitFeaturesTest : KitTest {
    // Everything that can happen in a level; returns what the event has heard of it.
    std::string PlayLevel(int mode) {
        // The old log is dropped first so that the result belongs to this level alone.
        Host->TakeLog();
        const AnyLevel level{"1", mode};
        auto& levels = *Controller->GetFeature<IEventTypeFeatureAnyLevels>();
        levels.AnyLevelStarted(level);
        Controller->GetFeature<IEventTypeFeatureScorePoints>()->LevelScorePointsAchieved(level, 10, {});
        // The same level is nearly lost, lost and then won. No real game has all of this, but one
        // call thus shows each moment that a type listens to.
        levels.AnyLevelPreLose(level, {});
        levels.AnyLevelLose(level, {});
        levels.AnyLevelCompleted(level, {});
        return Host->TakeLog();
    }
    // Returns what opened, and what was reported of the link.
    std::string Follow(const std::string& query) {
        Host->TakeLog();
        Sent.Take();
        // The query is joined to the target without a separator, so it has to bring its own
        // question mark. A plain letter changes the target itself, which makes it another type's
        // link.
        const EventDeeplink link("vellicor://" + Type->Type.Deeplink.Target + query);
        const bool isOpened = Controller->GetFeature<IEventTypeFeatureDeeplink>()->TryOpenByDeeplink(link);
        // The feature's answer must agree with the host: it says that it opened something exactly
        // when the host noted something.
        EXPECT_EQ(isOpened, !Host->Log.empty());
        return fmt::format("{}[{}]", Host->Log, fmt::join(Reports("lo_", {"step", "uid", "result"}), ", "));
    }
};

TEST_F(KitFeaturesTest, AnEventHearsTheMomentsAndModesOfItsType) {
    auto heard = [&](int mode) {
        // The comma makes the launch happen first; only the words of PlayLevel become the result.
        return ForEachType([&](TimedTypeInfo type) { return Launch(std::move(type)), PlayLevel(mode); });
    };
    const Words all = {"Started Won", "Started PreLose Lost Won", "PreLose Won", "PreLose Won", ""};
    EXPECT_EQ(heard(3), all);
    // Book is not among the types of ForEachType and is launched by itself. In mode 3 it hears
    // nothing, with or without the settings below.
    Launch(SampleBook());
    EXPECT_EQ(PlayLevel(3), "");

    // Mode 1 now counts for progress and mode 2 for score. Mode 3 is in neither list, so outcomes
    // are no longer heard there, and one type still notes the start.
    Setup.CountedGameModes = {1};
    Setup.ScoreGameModes = {2};
    EXPECT_THAT(heard(3), ElementsAre("Started", "", "", "", ""));
    Launch(SampleBook());
    EXPECT_EQ(PlayLevel(1), "Started Lost Won");
    EXPECT_EQ(PlayLevel(2), "Scored");
}

TEST_F(KitFeaturesTest, OneLevelStillCountsAfterTheTimeHasRunOut) {
    EXPECT_THAT(ForEachType([&](TimedTypeInfo type) {
                    // The time runs out on day 7. One outcome of the level in play still counts,
                    // so a type that heard both a loss and a win before now hears a single one of
                    // them.
                    Launch(std::move(type))->OnBannerShown();
                    SetDay(7);
                    const std::string heard = PlayLevel(0);
                    Restart();
                    Reconfigure();
                    // The extra level has been used up, and neither a restart nor a new
                    // configuration may grant another.
                    EXPECT_EQ(PlayLevel(0), "");
                    return heard;
                }),
                ElementsAre("Won", "Lost", "PreLose", "Won", ""));

    // The extra level is for events whose time ran out. A completed event hears nothing, even
    // though its time is not over.
    Launch(SampleMoves())->Lifecycle().OnCompleted();
    EXPECT_EQ(PlayLevel(0), "");
}

TEST_F(KitFeaturesTest, AnEventsOwnLevelsComeFromItsPackageAndReportBackToIt) {
    const auto event = Launch(SampleMap());
    IEventTypeProviderLevels& levels = Controller->ProviderLevels();
    // Files in the pack are found by the hash of their name. A hash that is one off, or the right
    // hash with another event's id, gives no bytes.
    const uint32_t file = net::HashValue::Hash("balance1");
    EXPECT_EQ(TextOf(levels.GetBytesFromLevelPack(Id, file)), "balance1");
    EXPECT_THAT(levels.GetBytesFromLevelPack(Id, file + 1), IsEmpty());
    EXPECT_THAT(levels.GetBytesFromLevelPack(Id + 1, file), IsEmpty());

    event->RequestStartLevel();
    levels.EventLevelStarted({.EventId = Id});
    // This win belongs to another event and must be ignored, so own-won is noted once and not
    // twice.
    levels.EventLevelCompleted({.EventId = Id + 1}, {});
    levels.EventLevelCompleted({.EventId = Id}, {});
    EXPECT_EQ(Host->TakeLog(), "level own-started own-won");
    event->OnBannerShown();
    SetDay(7);
    // After the time is over the same request no longer leads to a level; the host is told of the
    // offer and of the start screen.
    event->RequestStartLevel();
    EXPECT_EQ(Host->TakeLog(), "changed offer start-screen");
}

TEST_F(KitFeaturesTest, ALinkOpensTheEventThatItNamesOrTheFirstThatOpens) {
    auto follow = [&](const std::string& query, bool isFirstLocked) {
        return ForEachType([&](TimedTypeInfo type) {
            Install(std::move(type));
            Host->Gate = std::make_shared<SampleGate>();
            // Event 1 can't open, since it needs 99 sessions. It stands between 2 and 3 so that a
            // link without an id has to get past it.
            MasterConfigEvent waiting = Config(1);
            waiting.Meta->StartConditions[static_cast<uint32_t>(EventConditionType::Sessions)] = 99;
            Configure({Config(2), waiting, Config(3)});
            for (uint32_t id : {2, 3}) {
                // The flag takes an event through the gate. Event 3 always has it, and event 2 has
                // it unless the case wants the first one locked.
                if (id == 3 || !isFirstLocked) Current(id)->SetFlag(EventFlag::GradualConditionsPassed);
            }
            return Follow(query);
        });
    };
    // Before the brackets is what opened, inside them what was reported: "2 1" is event 2 with
    // result 1, and "1d 2" is step 1d for event 2.
    EXPECT_THAT(follow("", false), ElementsAre("screen2@g_event_reminder[2 1]", "screen2@g_event_reminder[2 1]",
                                               "screen2@g_deeplink[1d 2, 2 1]", "screen2@g_deeplink[1d 2, 2 1]",
                                               "screen2@g_deeplink[1.4 2, 2 1]"));
    // Types differ when event 2 is locked: two open nothing, two open it all the same, and one
    // goes on to event 3.
    EXPECT_THAT(follow("", true), ElementsAre("[0 0]", "screen2@g_event_reminder[2 1]", "[0 0]",
                                              "screen3@g_deeplink[1d 3, 3 1]", "screen2@g_deeplink[1.4 2, 2 1]"));
    EXPECT_THAT(follow("?eventId=3", true),
                ElementsAre("screen3@g_event_reminder[3 1]", "screen3@g_event_reminder[3 1]", "screen3@g_deeplink[3 1]",
                            "screen3@g_deeplink[3 1]", "screen3@g_deeplink[1.4 3, 3 1]"));
    // A link that names an event never falls back to another one. The waiting event 1 is reported
    // with result 0, although 2 and 3 could open.
    EXPECT_THAT(follow("?eventId=1", false), ElementsAre("[1 0]", "[1 0]", "[1 0]", "[1 0]", "[1.4 1, 1 0]"));

    // An id that the controller doesn't hold is reported as event 0, not as 9.
    EXPECT_EQ(Follow("?eventId=9"), "[0 0]");
    EXPECT_EQ(Follow("s"), "[]") << "it is another type's link";
    Launch(SampleRace())->OnBannerShown();
    SetDay(7);
    EXPECT_EQ(Follow(""), "[0 0]");
}

TEST_F(KitFeaturesTest, OnlyARunningEventRemindsThePlayer) {
    const auto event = Launch(SampleCards());
    event->Texts().Register(EventPackageType::Localization, EnglishTexts({{"title", "Cards"}, {"body", "Come back"}}));
    auto reminders = [&] {
        Words planned;
        for (const auto& one : Controller->GetFeature<IEventTypeFeatureNotifications>()->GetNotifications()) {
            EXPECT_EQ(fmt::format("{} {}: {}", one.EventId, one.Title, one.Text), "7 Cards: Come back");
            planned.push_back(one.NotificationId + FromUnixTimestamp(one.TimeUnixSec).Format(" dd HH:mm"));
        }
        return planned;
    };
    // The event starts on the 9th and lasts a week, to the 16th, so three days left is the 13th
    // and five days left is the 11th. The list is not sorted by time.
    EXPECT_THAT(reminders(),
                ElementsAre("Start 09 13:00", "SecondDay 10 18:58", "ThreeDaysLeft 13 18:58", "FiveDaysLeft 11 18:58"));
    event->MarkScreenShown();
    event->Wallet().Add(1, {});
    // Day 5 is the 14th. The four times above have passed, and what is left is the last day, the
    // 15th.
    SetDay(5);
    EXPECT_THAT(reminders(), ElementsAre("LastDay 15 18:58"));
    event->Lifecycle().OnCompleted();
    EXPECT_THAT(reminders(), IsEmpty());
}

TEST_F(KitFeaturesTest, TextsAreTheEventsOwnAndGoWithIt) {
    Install(SampleCards());
    Host->Gate = std::make_shared<SampleGate>();
    Configure({Config()});
    const auto event = Current();
    EventTexts& texts = event->Texts();
    texts.Register(EventPackageType::Localization, EnglishTexts({{"cards_title", "Full"},
                                                                 {"cats", "Cats"},
                                                                 {"cards_counter_mask", "{0}{1}{2}"},
                                                                 {"cards_counter_k", "K"},
                                                                 {"cards_gradual_1_popup_text", "Win {0}"}}));
    texts.Register(EventPackageType::Banner, EnglishTexts({{"cards_title", "Banner"}, {"cards_play", "Go"}}));
    // Own puts the type's prefix before the key, so title becomes cards_title. Both packages have
    // it and Localization wins over Banner, while play is found in Banner alone.
    EXPECT_EQ(texts.Own("title") + " " + texts.Own("play"), "Full Go");
    // The mask joins a sign, the shortened number and the unit: 1500 becomes +, 1.5 and K.
    EXPECT_EQ(texts.Amount(1500, true), "+1.5K");
    // The game's general texts are searched only on request, so a missing text of the event is not
    // silently filled from there.
    EXPECT_EQ(texts.Get("event_moves_title"), "");
    EXPECT_NE(texts.Get("event_moves_title", {.General = true}), "");

    LocalizationKeysSwapDictionary swaps;
    // The key cards_title is listed twice and the first pair counts, so the title becomes Cats and
    // not Go. The popup mask keeps its own text in spite of its swap.
    swaps.Items = {{"cards_title", "cats"}, {"cards_title", "cards_play"}, {"cards_gradual_1_popup_text", "cats"}};
    texts.SetSwaps(swaps);
    EXPECT_EQ(texts.Own("title"), "Cats");
    EXPECT_EQ(texts.Own("title", {.Swap = false}), "Full");
    EXPECT_EQ(texts.LockedPopupMask(), "Win {0}");
    event->Lifecycle().Terminate();
    // The object is still held here, yet its texts are gone as soon as the event is terminated.
    EXPECT_EQ(texts.Own("play"), "");

    // Texts of Resources are registered before those of a second package. Book finds the second
    // text, Moves finds nothing and stays silent, and Map finds nothing and reports it.
    auto failures = [&](TimedTypeInfo type, EventPackageType second) {
        const auto event = Launch(std::move(type));
        event->Texts().Register(EventPackageType::Resources, EnglishTexts({{"first", "1"}}));
        event->Texts().Register(second, EnglishTexts({{"second", "2"}}));
        return fmt::format("{}{}", event->Texts().Get("second"), fmt::join(Reports("game_handled", {"object"}), ","));
    };
    EXPECT_EQ(failures(SampleBook(), EventPackageType::Levels), "2");
    EXPECT_EQ(failures(SampleMoves(), EventPackageType::Levels), "");
    EXPECT_EQ(failures(SampleMap(), EventPackageType::Levels), "ev_7_full");
}

TEST_F(KitFeaturesTest, SoundsAreMarkedWithTheirEventAndAlwaysCallBack) {
    using presentation::PlaybackController;
    const auto sounds = App().GetAssets().Get<presentation::SoundEngineSettingsScriptable>("sounds/Game");
    const std::string name = sounds->SoundsModels().front().Id;
    // The marker is added to the sound's name so that sounds of different events can be told
    // apart: nothing, the event's id 7, or the id and the number 2 given at registration.
    for (const auto& [type, marker] : {std::pair{SampleCards(), "_7"}, {SampleMap(), "_7_2"}, {SampleBook(), ""}}) {
        const auto event = Launch(type);
        event->Sounds().Register(*sounds, 2);
        event->Sounds().Play(name, {}, 2);
        EXPECT_EQ(PlaybackController::GetPlayingSounds(name + marker), 1) << marker;
        event->Sounds().StopAll();
        EXPECT_EQ(PlaybackController::GetPlayingSounds(name + marker), 0);
        // A sound that doesn't exist must still call back, or whoever waits for its end would wait
        // for ever.
        event->Sounds().Play("unknown", [&] { Host->Note("called"); });
        EXPECT_EQ(Host->TakeLog(), "called");
    }
}

TEST_F(KitFeaturesTest, AVideoPaysOnceAndAPlayerWithoutAdvertsIsOfferedALevel) {
    using Answer = host::HostSettings::AdvertAnswer;
    // This refers to the settings of the running device, so the answers set later in the test
    // reach its adverts directly.
    auto& adverts = host::DesktopHost::Running().GetDevice().Settings().Ads;
    adverts.Seconds = 1;
    Player.WaitForScreen("gallery_screen");
    Setup.RewardedManager->SetSettings(
        App().GetAssets().Get<engagement::RewardedManagerSettings>("ui/mockups/Rewards"));
    auto ask = [&](TimedTypeInfo type, Answer answer, bool isNoAds) {
        const auto event = Launch(std::move(type));
        adverts.Answer = answer;
        Controller->SetNoAds(isNoAds);
        Setup.RewardedManager->SetFreeStatus("plain", isNoAds);
        Controller->Rewarded().GetReward(
            *event, {.NeedPopup = isNoAds,
                     .AdsComplete = [&](uint32_t amount) { Host->Note(fmt::format("watched{}", amount)); },
                     .OnGotReward = [&](uint32_t amount) { Host->Note(fmt::format("got{}", amount)); }});
        // An advert lasts one second here, so three seconds are enough for it to end and for the
        // reward to be paid.
        Player.Seconds(3);
        return fmt::format("{}: {}", event->Wallet().Balance(), Host->TakeLog());
    };
    // The initial 3 and one reward of 20 make 23. The answer is repeated, and a second payment
    // would make it 43.
    EXPECT_EQ(ask(SampleCards(), Answer::Repeated, false), "23: watched20 got20");
    EXPECT_EQ(ask(SampleCards(), Answer::ClosedEarly, false), "3: ");
    EXPECT_EQ(ask(SampleCards(), Answer::Played, true), "3: ");
    // Of the two types asked without adverts, Race offers a level instead while Cards does
    // nothing. Neither pays at this point, so the balance stays 3.
    EXPECT_EQ(ask(SampleRace(), Answer::Played, true), "3: level");

    const auto event = Launch(SampleCards());
    // No callbacks are given, so the reward has to be shown and paid without them. The tap at the
    // left edge comes while the reward is on the screen.
    Controller->Rewarded().GetReward(*event, {});
    Player.WaitFor("+20");
    Player.Seconds(1);
    Player.Tap(Vec2{1, Player.ScreenSize().y / 2});
    Player.Seconds(1);
}

}  // namespace
}  // namespace vellicor::events
