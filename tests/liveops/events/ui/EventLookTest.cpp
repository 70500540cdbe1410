// The texts, themes and sounds that an event brings, and the components that show them.

#include <gmock/gmock.h>

#include "engine/animation/BoundCall.h"
#include "engine/drawing/TwoColorGradient.h"
#include "liveops/events/ui/CommonEventSoundsController.h"
#include "liveops/events/ui/SubControllerLocalization.h"
#include "liveops/events/ui/SubControllerThemes.h"
#include "liveops/events/ui/components/CommonEventsButtons.h"
#include "liveops/events/ui/components/CommonEventsGiftBox.h"
#include "liveops/events/ui/components/CommonEventsLocalizedTmpText.h"
#include "liveops/events/ui/components/CommonEventsThemedLists.h"
#include "liveops/events/ui/components/CurvePathAnimation.h"
#include "liveops/events/ui/popups/CommonPopupBackground.h"
#include "presentation/sound/PlaybackController.h"
#include "presentation/sound/SoundModels.h"
#include "presentation/themes/ThemeManager.h"
#include "tests/liveops/events/ui/EventUiTest.h"
#include "tests/presentation/localization/Languages.h"

namespace vellicor::tests {
namespace {

constexpr Color LookRed{1, 0, 0, 1}, LookGreen{0, 1, 0, 1}, LookBlue{0, 0, 1, 1};

// A source with given colours, one sprite and one state. An empty optional means that the key is
// unknown here and lets the lookup go on to the next source. The names passed to SetTheme are kept
// in order, so a test can tell how often and with what the source was switched.
struct GivenTheme : events::IEventThemesProvider {
    explicit GivenTheme(std::map<std::string, Color> colors) : Colors(std::move(colors)) {}

    std::map<std::string, Color> Colors;
    std::vector<std::string> Selected;

    void SetTheme(const std::string& name) override { Selected.push_back(name); }
    std::optional<Color> FindColor(const std::string& key) const override {
        return Colors.contains(key) ? std::optional(Colors.at(key)) : std::nullopt;
    }
    std::optional<events::ThemeSprite> FindSprite(const std::string& key) const override {
        return key == "gift" ? std::optional(events::ThemeSprite{ShippedAsset<Sprite>("coin"), 0}) : std::nullopt;
    }
    std::optional<bool> FindState(const std::string& key) const override {
        return key == "off" ? std::optional(false) : std::nullopt;
    }
};

// Texts and Themes belong to the running events controller, so whatever a test adds there also
// reaches the components that are bound to the same type and id.
struct EventLookTest : EventUiTest {
    events::SubControllerLocalization& Texts = events::EventsController::Instance()->Localization();
    events::SubControllerThemes& Themes = events::EventsController::Instance()->Themes();

    static std::shared_ptr<GivenTheme> Theme(std::map<std::string, Color> colors) {
        return std::make_shared<GivenTheme>(std::move(colors));
    }

    // Registers one part of the sample event's texts with an English and an Arabic file. The
    // result is false if the controller refuses the part.
    bool AddTexts(const std::string& part, const presentation::Texts& english, const presentation::Texts& arabic = {}) {
        const auto files = std::make_shared<presentation::SimpleLocalizationFiles>(
            false, false,
            std::vector{presentation::File({presentation::LocalizationLanguage("en")}, english, false, true),
                        presentation::File({presentation::LocalizationLanguage("ar")}, arabic, true)});
        return Texts.TryAddLocalizationEvent(Texts.CreateAdditionalProvider(SampleType, SampleId, files, part, 0));
    }
    // With general set, the game's own texts may answer too. Without withFix, Arabic comes back as
    // it was written and not shaped for display. A key that is not found gives an empty string.
    std::string Translate(const std::string& key, bool withFix = true, bool general = false, uint32_t id = SampleId) {
        return Texts.GetTranslation(key, SampleType, id, withFix, general);
    }
    static void Speak(const std::string& language) {
        presentation::LocalizationControllerBase::Instance()->SetLanguage(language);
    }
};

TEST_F(EventLookTest, TextsBelongToOneEventAndGoByParts) {
    ASSERT_TRUE(AddTexts("banner", {{"title", "Gifts"}}));
    ASSERT_TRUE(AddTexts("", {{"rules", "Open them"}}));
    // The second text for "rules" is refused and the first stays in force, as "Open them" shows
    // below.
    EXPECT_FALSE(AddTexts("main", {{"rules", "Twice"}}));

    EXPECT_EQ(Translate("title"), "Gifts");
    EXPECT_EQ(Translate("title", true, false, SampleId + 1), "");
    EXPECT_EQ(Translate("common_ok"), "");
    EXPECT_EQ(Translate("common_ok", true, true), "OK");

    EXPECT_TRUE(Texts.TryRemoveLocalizationEvent(SampleType, SampleId, "banner"));
    // Joining the two answers checks both at once: the title has gone with its part, and the rules
    // are untouched.
    EXPECT_EQ(Translate("title") + Translate("rules"), "Open them");
    ASSERT_TRUE(AddTexts("banner", {{"title", "Gifts"}}));
    // Without a part's name, all of the event's parts are removed. Doing it again with nothing
    // left still reports success.
    EXPECT_TRUE(Texts.TryRemoveLocalizationEvent(SampleType, SampleId));
    EXPECT_EQ(Translate("title") + Translate("rules"), "");
    EXPECT_TRUE(Texts.TryRemoveLocalizationEvent(SampleType, SampleId));
}

TEST_F(EventLookTest, AMissingMarloPackageGivesNoProvider) {
    const auto package = std::make_shared<events::CommonEventLocalizationMarloProvider>(3, 42);
    storage::Bytes bytes{1};
    std::string message;
    EXPECT_FALSE(package->TryGetKivData(1, bytes, message));
    EXPECT_EQ(message, "file not exists");
    // The unreadable package is noticed on creation, so the caller gets null and not a provider
    // that would fail on each key.
    EXPECT_EQ(Texts.TryCreateAdditionalProvider(JexoId(0, SampleType, SampleId), package, "", 0), nullptr);
}

TEST_F(EventLookTest, ALabelKeepsItsFirstEventAndCatchesUpWithTheLanguage) {
    const std::string arabic = "هدايا";
    AddTexts("", {{"title", "Gifts"}}, {{"title", arabic}});
    Node* label = Show("events/text");
    auto* text = label->Get<events::CommonEventsLocalizedTmpText>();
    text->SetNewKey("title");
    // The key and its text are both there, but a label that is not bound to an event has nowhere
    // to look.
    EXPECT_EQ(ReadLabel(label), "");

    events::BindToEvent(*label, SampleType, SampleId);
    // The second binding is ignored. The other event has no texts, so the label would turn empty
    // if it were taken.
    events::BindToEvent(*label, SampleType, SampleId + 1);
    EXPECT_EQ(ReadLabel(label), "Gifts");

    label->SetActive(false);
    Speak("ar");
    // An inactive label misses the change of language and keeps its English text. It reads the
    // translation again when it is activated.
    EXPECT_EQ(ReadLabel(label), "Gifts");
    label->SetActive(true);
    EXPECT_EQ(ReadLabel(label), Translate("title"));
    EXPECT_NE(Translate("title"), arabic);
    EXPECT_EQ(Translate("title", false), arabic);
}

TEST_F(EventLookTest, ThemesAreAskedInTheOrderOfTheLookup) {
    Themes.AddThemesProvider(SampleType, SampleId, Theme({{"all", LookRed}, {"root", LookRed}}));
    Themes.AddThemesProvider(SampleType, SampleId, 7, Theme({{"all", LookGreen}, {"parts", LookGreen}}));
    Themes.AddThemesProvider(SampleType, SampleId, 2, Theme({{"all", LookBlue}, {"parts", LookBlue}}));

    // Without a part, the event's own theme answers first, then its parts in the order they were
    // added: "parts" comes from part 7, although 2 is the lower number. With a part, that part
    // answers first and the event's own theme second, but other parts are not tried, so part 3
    // finds no "parts". UsePartsFallback set to false keeps the lookup to the source it names. The
    // game's palette comes last and knows "card".
    const struct {
        events::ThemeLookup Lookup;
        const char* Key;
        std::optional<Color> Found;
    } cases[] = {
        {{}, "all", LookRed},
        {{}, "parts", LookGreen},  // the part that was added first
        {{.UsePartsFallback = false}, "parts", {}},
        {{.Part = 2}, "all", LookBlue},
        {{.Part = 2}, "root", LookRed},
        {{.Part = 2, .UsePartsFallback = false}, "root", {}},
        {{.Part = 3}, "parts", {}},
        {{.Part = 3}, "card", White},
        {{.UseGlobalFallback = false}, "card", {}},
    };
    for (const auto& c : cases) {
        // The number of the failing case goes into the message.
        EXPECT_EQ(Themes.Access(SampleType, SampleId, c.Lookup)->FindColor(c.Key), c.Found) << &c - cases;
    }

    // The access object looks its sources up at each call. Once part 7 is removed, the same object
    // finds part 2.
    const auto kept = Themes.Access(SampleType, SampleId);
    Themes.RemoveThemesProvider(SampleType, SampleId, 7);
    EXPECT_EQ(kept->FindColor("parts"), LookBlue);
    // Removal without a part takes the remaining part as well. Otherwise "all" would still be
    // found there as blue.
    Themes.RemoveThemesProvider(SampleType, SampleId);
    EXPECT_EQ(kept->FindColor("all"), std::nullopt);
}

TEST_F(EventLookTest, SourcesSwitchBeforeAThemeChangeIsAnnounced) {
    const auto part = Theme({});
    Themes.AddThemesProvider(SampleType, SampleId, 1, part);
    size_t switchesAtTheNotice = 0;
    // The count is taken inside the notice, so it shows what the source had been told by the time
    // listeners ran. A listener that reads its colours again at that moment would get the old ones
    // if the sources switched afterwards.
    Themes.ThemeChanged.AddCall(&Themes, [&] { switchesAtTheNotice = part->Selected.size(); });
    presentation::ThemeManager::OnThemeChanged()();
    EXPECT_EQ(switchesAtTheNotice, 2u);
    EXPECT_EQ(part->Selected.front(), "paper");
}

TEST_F(EventLookTest, AThemesAssetPrefersTheNamedThemeToTheDefault) {
    events::CommonEventThemesProviderSimpleScriptableStrings asset;
    // The only theme is called "night" and is not marked as the default, so choosing "paper"
    // selects nothing.
    asset.Themes = {{"night", false, ShippedAsset<presentation::ThemeStringKeysSetting>("events/PaperColors")}};
    asset.SetTheme("paper");
    EXPECT_EQ(asset.FindColor("um_ev_core_popup_bg"), std::nullopt);

    // "day" is the default and answers for the unknown name "paper". It is put in front so that
    // choosing "night" afterwards proves that a matching name beats both the default and the
    // order. The default does not fill gaps either: "card" is not found under "night".
    asset.Themes.insert(asset.Themes.begin(),
                        {"day", true, ShippedAsset<presentation::ThemeStringKeysSetting>("themes/PaperPalette")});
    asset.SetTheme("paper");
    EXPECT_EQ(asset.FindColor("card"), White);
    asset.SetTheme("night");
    EXPECT_EQ(asset.FindColor("card"), std::nullopt);
    EXPECT_TRUE(asset.FindSprite("um_ev_core_popup_bg"));
}

TEST_F(EventLookTest, ThemedListsWaitForTheirEvent) {
    Themes.AddThemesProvider(SampleType, SampleId, Theme({{"tint", LookRed}}));
    Node* gift = Show("events/gift-box");
    auto* image = gift->GetInChildren<Image>();
    // Both values are set to be recognised later: the theme's red must keep this alpha of 0.5, and
    // the new sprite must bring the multiplier from 3 to 1.
    image->SetColor(White.WithAlpha(0.5f));
    image->SetPixelsPerUnitMultiplier(3);
    gift->Add<events::CommonEventsThemedColorList>()->Add({image, false, "tint"});
    gift->Add<events::CommonEventsThemedSpriteList>()->Add({image, false, true, "gift"});
    auto* states = gift->Add<events::CommonEventsThemedStateList>();
    states->Add({image->GetNode(), "off"});
    states->Add({gift, "unknown"});
    // The theme is already registered, yet the lists leave the image alone until they are bound to
    // the event.
    EXPECT_EQ(image->GetColor(), White.WithAlpha(0.5f));

    events::BindToEvent(*gift, SampleType, SampleId);
    EXPECT_EQ(image->GetColor(), LookRed.WithAlpha(0.5f));
    EXPECT_EQ(image->GetSprite(), ShippedAsset<Sprite>("coin"));
    EXPECT_EQ(image->PixelsPerUnitMultiplier(), 1);
    EXPECT_FALSE(image->GetNode()->ActiveSelf());
    // The theme has no state called "unknown", so the node stays as it was and is not switched
    // off.
    EXPECT_TRUE(gift->ActiveSelf());
}

TEST_F(EventLookTest, ButtonsOfTwoEventsShareAStyleButNotItsColours) {
    Themes.AddThemesProvider(SampleType, 1, Theme({{"um_ev_core_popup_btn_bg", LookRed}}));
    Themes.AddThemesProvider(SampleType, 2, Theme({{"um_ev_core_popup_btn_bg", LookBlue}}));
    std::vector<events::CommonEventsAnimatedButton*> buttons;
    // Event 3 has no theme of its own and shows what a button falls back to, the game's
    // "sun_deep".
    for (uint32_t id : {1, 2, 3}) {
        buttons.push_back(Show("events/button")->Get<events::CommonEventsAnimatedButton>());
        buttons.back()->EventInitialize(SampleType, id);
    }
    // The first button is checked after the other two were set up. All three come from one
    // template, so a colour written into a shared style would show up here as that of another
    // event.
    EXPECT_EQ(buttons[0]->GetButtonColors(ui::JexoButtonState::Pressed)->Background, LookRed.WithAlpha(0.8f));
    EXPECT_EQ(buttons[1]->Background->GetColor(), LookBlue);
    EXPECT_EQ(buttons[2]->Background->GetColor(), presentation::IColorSource::Global()->FindColor("sun_deep"));
}

TEST_F(EventLookTest, ABackgroundIsPaintedInBandsFromTheBottom) {
    const auto theme = Theme({{"a", LookRed}, {"b", LookGreen}, {"c", LookBlue}, {"d", White}});
    Node* node = Show("events/label");
    auto* background = node->Add<events::CommonEventsPopupBackgroundController>();
    using Band = std::tuple<float, float, Color, Color>;  // from, to, and the colours seen at the bottom and the top
    // Paints the same node again on each call, so the bands of the previous call have to go first.
    // The final call with no points proves it by finding none.
    const auto paint = [&](std::vector<events::CommonBackgroundSettings::GradientPoint> points) {
        background->Initialize({.Points = std::move(points)}, *theme);
        std::vector<Band> bands;
        for (const auto* gradient : node->GetAllInChildren<TwoColorGradient>()) {
            const Rectangle& place = *gradient->GetRectangle();
            const bool isFlipped = gradient->GetNode()->Scale().y < 0;
            // A gradient has Color2 at its bottom, unless a negative vertical scale turns it over.
            // The band records the colours as they are seen, whichever way they were produced.
            bands.emplace_back(place.AnchorMin().y, place.AnchorMax().y,
                               isFlipped ? gradient->Color1 : gradient->Color2,
                               isFlipped ? gradient->Color2 : gradient->Color1);
        }
        return bands;
    };

    // Four points make three bands, one between each pair of neighbours. The outer bands are
    // stretched to the edges, so the first starts at 0 and not at 0.1, and the last ends at 1 and
    // not at 0.9.
    EXPECT_EQ(paint({{"a", 0.1f}, {"b", 0.25f}, {"c", 0.5f}, {"d", 0.9f}}),
              (std::vector<Band>{
                  {0, 0.25f, LookRed, LookGreen}, {0.25f, 0.5f, LookGreen, LookBlue}, {0.5f, 1, LookBlue, White}}));
    EXPECT_EQ(paint({{"a"}, {"b"}}), (std::vector<Band>{{0, 1, LookGreen, LookRed}}));  // two run downwards
    // A single point fills the whole height with one colour.
    EXPECT_EQ(paint({{"c"}}), (std::vector<Band>{{0, 1, LookBlue, LookBlue}}));
    EXPECT_TRUE(paint({}).empty());
}

TEST_F(EventLookTest, SoundsGetTheirEventsMarkerOnceHoweverOftenTheyAreAdded) {
    using presentation::PlaybackController;
    const auto settings = ShippedAsset<presentation::SoundEngineSettingsScriptable>("sounds/Game");
    const std::string id = settings->SoundsModels().front().Id;
    events::CommonEventSoundsController sounds;
    sounds.AddSettings(5, *settings);
    // Adding the same settings again must not mark them twice, or the sound would answer to an id
    // ending in "_5_5".
    sounds.AddSettings(5, *settings);
    sounds.AddSettings(6, *settings, 2);
    // The asset is shared, so the marker goes on the controller's side and the asset's own id must
    // stay as it was. A part adds its number after the event's, as in "_6_2".
    EXPECT_EQ(settings->SoundsModels().front().Id, id);
    EXPECT_TRUE(PlaybackController::TryPlaySound(id + "_5"));
    EXPECT_TRUE(PlaybackController::TryPlaySound(id + "_6_2"));

    PlaybackController::StopAllSounds();
    sounds.RemoveSettings(5);
    // Here a removal without a part leaves part 2 alone, and its sound still plays below. Texts
    // and themes behave differently: there the same kind of call removes the parts too.
    sounds.RemoveSettings(6);
    EXPECT_FALSE(PlaybackController::TryPlaySound(id + "_5"));
    EXPECT_TRUE(PlaybackController::TryPlaySound(id + "_6_2"));
}

TEST_F(EventLookTest, AGiftSwingsAwayFromItsRestAndReturnsThere) {
    Node* gift = Show("events/gift-box");
    // Folds the angle into the range from -180 to 180, so that a rest at 356 degrees reads as -4.
    const auto angle = [&] { return std::remainder(gift->Find("Box")->Euler().z, 360.f); };
    gift->Get<events::CommonEventsGiftBox>()->SetStartAngle(-4);
    Game.Seconds(2.9);
    EXPECT_NEAR(angle(), -4, 0.01);
    Game.Seconds(0.2);
    // The swing reaches 9 and then -9 as angles of their own. Measured from the rest at -4 they
    // would be 5 and -13.
    EXPECT_NEAR(angle(), 9, 1);
    Game.Seconds(0.1);
    EXPECT_NEAR(angle(), -9, 1);
    gift->SetActive(false);
    // Deactivating the gift in mid-swing must put the box back at once, or it would be found
    // tilted when next shown.
    EXPECT_NEAR(angle(), -4, 0.01);
}

TEST_F(EventLookTest, BoundCallsPlaySpritesAndChangeTheirRectangle) {
    Node* node = Show("ui/mockups/event-calls");
    const Rectangle& place = *node->GetRectangle();
    for (const char* index : {"1", "2", "-1"}) BoundCall{node, "InvokeEventByIndex", index}.Invoke();
    BoundCall{node, "InvokeEventByKey", "go"}.Invoke();
    Game.Seconds(0.05);
    EXPECT_EQ(place.Size(), Vec2(40, 40));
    Game.Seconds(0.2);
    EXPECT_EQ(node->Get<Image>()->GetSprite(), ShippedAsset<Sprite>("coin"));
    // At 0.25 seconds the sprite has already changed while the position is still 0, so the shift
    // to 30 belongs to a later step than the sprite.
    EXPECT_EQ(place.AnchoredPosition().x, 0);
    Game.Seconds(0.1);
    EXPECT_EQ(std::tuple(place.Size().x, place.AnchoredPosition().x, node->Scale().x), std::tuple(80, 30, 2));
}

TEST_F(EventLookTest, ABendLeavesVerticallyAndArrivesHorizontally) {
    using Path = events::CurvePathAnimation;
    // The end comes first in the list, followed by the two control points, and the start is left
    // out. The first control point keeps the start's x and rises by a quarter: 1 + 0.25 * 8 = 3.
    // The second lies at the end's height and has gone a quarter of the way across: 1 + 0.25 * 4 =
    // 2. Each takes its z from the end of the curve it belongs to.
    EXPECT_EQ(Path::GetPoints({1, 1, 0}, {5, 9, 2}, Path::Bend::Of(0.25f)),
              (std::vector<Vec3>{{5, 9, 2}, {1, 3, 0}, {2, 9, 2}}));
}

}  // namespace
}  // namespace vellicor::tests
