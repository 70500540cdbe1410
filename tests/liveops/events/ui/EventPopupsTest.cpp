/*
 * Opens the event popups in a running game and checks what the player sees, which callbacks run
 * and which analytics go out. Most tests build settings whose callbacks write single words to a
 * journal, open a popup, let game time pass and press nodes by path. Taking the journal or the
 * sent analytics also empties them, so each check covers just the steps since the previous take. A
 * test that loops over cases relies on this and on every case ending with its popup closed.
 */
#include <gmock/gmock.h>

#include "core/di/ProjectContext.h"
#include "liveops/awards/AwardPictures.h"
#include "liveops/awards/AwardsManager.h"
#include "liveops/events/ui/popups/CommonFinishPopup.h"
#include "tests/liveops/events/ui/EventUiTest.h"
#include "ui/windows/core/UiSceneSettings.h"
#include "ui/windows/popups/LoadingScreen.h"

namespace vellicor::tests {
namespace {

using testing::AllOf;
using testing::ElementsAre;
using testing::HasSubstr;

struct EventPopupsTest : EventUiTest {
    using Promo = events::CommonPromoPopupVc;

    // The play, ok and close callbacks exist only in settings that are or derive from the common
    // promo settings. The compile-time branch lets the same helper serve the finish and paged
    // popups, which lack those fields.
    template <class Settings>
    Settings Noted() {
        auto settings = SampleSettings<Settings>();
        settings.OnOpen = Note("open");
        settings.OnClosed = Note("closed");
        settings.SoundClick = Note("click");
        if constexpr (std::is_base_of_v<events::CommonPromoPopupSettings, Settings>) {
            settings.OnPlayPressed = Note("play");
            settings.OnOkPressed = Note("ok");
            settings.OnClosePressed = Note("close");
        }
        return settings;
    }

    // A failed assertion in here returns from this helper only, so the calling test goes on
    // without its popup. The 0.6 seconds let the opening animation end, because an animated popup
    // takes no input right after the call.
    template <class Popup, class Settings>
    void Open(const Settings& settings) {
        ASSERT_TRUE(EventsUi().OpenCommon<Popup>(settings));
        Game.Seconds(0.6);
    }

    float HeightOf(const std::string& path) { return Game.Find(path)->GetRectangle()->Size().y; }
    // The offset is negative below the top edge. Flipping the sign gives a distance downwards, so
    // an offset of -44 reads as 44.
    float TopOf(const std::string& path) { return -Game.Find(path)->GetRectangle()->OffsetMax().y; }
};

TEST_F(EventPopupsTest, EachWayOutOfThePromoIsReportedAndClosesItOnce) {
    const struct {
        bool HasCross;
        const char* Pressed;  // empty for the back key
        const char* Action;
    } cases[] = {{false, "Buttons/Play", "play"},
                 {false, "Buttons/Ok", "ok"},
                 {false, "", "close"},
                 {true, "Panel/Close", "close"}};
    for (const auto& c : cases) {
        auto settings = Noted<events::CommonPromoPopupSettings>();
        settings.NeedCloseButton = c.HasCross;
        Open<Promo>(settings);
        EXPECT_EQ(Top(), "events_promo_common");
        // The cross and the Ok button exclude each other: a promo with the cross has no Ok button.
        EXPECT_EQ(Game.TryFind("Buttons/Ok") == nullptr, c.HasCross);
        EXPECT_EQ(ReadLabel(Game.Find("Panel/Timer")), "2d 05h");
        EXPECT_EQ(TopOf("Panel/Title"), c.HasCross ? 44 : 32);
        // This is the room left under the text: panel height, less where the text begins, less the
        // text's own height. It is 52 smaller with the cross, 106 against 158.
        EXPECT_FLOAT_EQ(HeightOf("EventPromo/Panel") - TopOf("Panel/Text") - HeightOf("Panel/Text"),
                        c.HasCross ? 106 : 158);

        Press(c.Pressed);
        // The exact list proves that each callback ran once and in this order: the click sounds
        // first, the action follows, and closing is reported last.
        EXPECT_THAT(TakeJournal(), ElementsAre("open", "click", c.Action, "closed"));
        EXPECT_THAT(Sent.Take("lo_screen"), ElementsAre(HasSubstr("g_promo_popup"), HasSubstr(c.Action)));
        EXPECT_EQ(Top(), "gallery_screen");
    }
}

TEST_F(EventPopupsTest, AButtonThatOpensAWindowLeavesThatWindowInThePopupsPlace) {
    // Both actions open another window from inside the button callback, while the promo is still
    // on its way out.
    const std::pair<Action, const char*> cases[] = {
        {[] { EventsUi().ShowLoadingScreen({}, {}); }, "loading_screen"},
        {[] { EventsUi().ShowAlertPopup({.Type = events::EventsAlertPopupType::NoInternet}); }, "no_internet_popup"}};
    for (const auto& [open, screen] : cases) {
        auto settings = Noted<events::CommonPromoPopupSettings>();
        settings.OnPlayPressed = open;
        Open<Promo>(settings);
        Press("Buttons/Play");
        EXPECT_EQ(Top(), screen);
        // There is no "play" here, because the noted callback was replaced by the action that
        // opens the window.
        EXPECT_THAT(TakeJournal(), ElementsAre("open", "click", "closed"));
        Press("");
        EXPECT_EQ(Top(), "gallery_screen");
        // Being on top is not enough: the gallery must also take input again once the second
        // window has gone.
        EXPECT_TRUE(Windows().GetTop()->IsSubscribed());
    }
}

TEST_F(EventPopupsTest, APopupIsNotClosedByAnotherOverItButByTheEndOfItsScene) {
    Open<Promo>(Noted<events::CommonPromoPopupSettings>());
    // A second popup of the same kind is refused while the first is open. Its callbacks stay
    // silent too, which is why the journal later holds a single "open".
    EXPECT_FALSE(EventsUi().OpenCommon<Promo>(Noted<events::CommonPromoPopupSettings>()));
    EventsUi().ShowAlertPopup({.Type = events::EventsAlertPopupType::NoDiskSpace, .Sorting = {true, 3000}});
    Game.Seconds(0.6);
    // The back key goes to the alert on top. If it reached the promo below, "click" and "close"
    // would be in the journal.
    Press("");
    EXPECT_THAT(TakeJournal(), ElementsAre("open"));
    // Unloading the windows still reports "closed", but no click and no button action, since
    // nobody pressed anything.
    Windows().Unload();
    EXPECT_THAT(TakeJournal(), ElementsAre("closed"));
}

TEST_F(EventPopupsTest, OnlyThePopupThatWasAskedForSoComesWithoutAnimation) {
    const auto settings = Noted<events::CommonFinishPopupSettings>();
    for (const bool animated : {false, true}) {
        EventsUi().OpenCommon<events::CommonFinishPopupVc>(settings, animated);
        // Without animation the popup takes input as soon as the call returns. With animation it
        // has to finish appearing first.
        EXPECT_EQ(Windows().GetTop()->IsSubscribed(), !animated);
        Game.Seconds(0.6);
        EXPECT_TRUE(EventsUi().CloseCommon<events::CommonFinishPopupVc>(true));
        // Closing follows the way the popup was opened. The unanimated one has already reported
        // "closed" here, while the animated one has "open" as its last word and reports the
        // closing later.
        EXPECT_EQ(TakeJournal().back(), animated ? "open" : "closed");
        Game.Seconds(0.6);
    }

    Open<Promo>(Noted<events::CommonPromoPopupSettings>());
    // The refused request asked for no animation. It must not leave that choice behind for the
    // popup that is already open.
    EXPECT_FALSE(EventsUi().OpenCommon<Promo>(Noted<events::CommonPromoPopupSettings>(), false));
    EXPECT_TRUE(EventsUi().IsAnimatedOpen());
}

TEST_F(EventPopupsTest, TheFinishPopupSaysWhenTheTimeIsOver) {
    for (const bool isTimeOver : {true, false}) {
        auto settings = Noted<events::CommonFinishPopupSettings>();
        settings.AddTimerElapsed = isTimeOver;
        settings.LocalizedTimer = "Time is up";
        settings.OnButtonPressed = Note("ok");
        Open<events::CommonFinishPopupVc>(settings);
        EXPECT_EQ(Game.TryFind("Time is up") != nullptr, isTimeOver);
        // The line about the elapsed time pushes the text down by 46, from 24 to 70.
        EXPECT_FLOAT_EQ(TopOf("Panel/Text") - TopOf("Panel/Content") - 156, isTimeOver ? 70 : 24);
        // The back key counts as a press of the popup's button, so "ok" is expected although no
        // button was touched.
        Press("");
        EXPECT_THAT(TakeJournal(), ElementsAre("open", "click", "ok", "closed"));
        EXPECT_THAT(Sent.Take("lo_screen").at(0), HasSubstr(isTimeOver ? "g_event_time_over" : "g_event_win"));
    }
}

TEST_F(EventPopupsTest, TheGradientPromoNeedsNeitherPictureNorTimer) {
    auto settings = Noted<events::CommonPromoPopupWithGradientSettings>();
    settings.PopupContentTemplate = nullptr;
    settings.TimerSettings.reset();
    settings.NeedCloseButton = true;
    settings.PopupBackgroundTemplate = ShippedAsset("events/gift-box");
    Open<events::CommonPromoPopupWithGradientVc>(settings);
    EXPECT_EQ(Game.TryFind("Panel/Timer"), nullptr);
    // With no timer in the panel the title begins at 34 + 220 + 22 = 276.
    EXPECT_FLOAT_EQ(TopOf("Panel/Title"), 34 + 220 + 22);
    EXPECT_EQ(Game.Find("Panel/Card")->Child(0)->GetRectangle()->Size(), Vec2(40, HeightOf("Panel/Card")));
}

TEST_F(EventPopupsTest, RewardsArePagedAndOnlyTheLastButtonClosesThem) {
    auto settings = Noted<events::CommonPagedPopupSettings>();
    const auto counted = ShippedAsset("events/popups/counted-page");
    settings.Pages = {{counted, std::string("1")}, {counted, std::string("+12345")}, {counted, uint32_t{3}}};
    // An index past the end is brought back to the last page. With three pages, 7 becomes 2, so
    // the button already reads "Done".
    settings.StartIndex = 7;
    settings.OnPageChanged = [this](int page) { Journal.push_back(std::to_string(page)); };
    Open<events::CommonRewardPopupVc>(settings);
    EXPECT_EQ(ReadLabel(Game.Find("Panel/Button")), "Done");
    const auto counters = Game.Find("Pager/Strip")->GetAllInChildren<ui::TextPill>();
    // A short count keeps the pill at a width of 38, while a long one widens it to the label's
    // width plus 16. The page given a number instead of a string leaves its label empty.
    EXPECT_EQ(counters[0]->Width(), 38);
    EXPECT_FLOAT_EQ(counters[1]->Width(), counters[1]->Label->PreferredWidth() + 16);
    EXPECT_EQ(counters[2]->Label->GetText(), "");
    const float withDots = HeightOf("EventReward/Panel");

    // The opening page is reported as well, hence the "2" before any click. Two back presses lead
    // to pages 1 and 0, and the third does nothing on the first page, not even a click.
    for (int i = 0; i < 3; ++i) Press("");
    EXPECT_THAT(TakeJournal(), ElementsAre("open", "2", "click", "1", "click", "0"));
    for (int i = 0; i < 3; ++i) Press("Panel/Button");
    EXPECT_THAT(TakeJournal(), ElementsAre("click", "1", "click", "2", "click", "closed"));
    // Paging back sends nothing. The four entries are the opening, two "continue" and the final
    // "ok".
    EXPECT_THAT(Sent.Take("lo_screen"), ElementsAre(AllOf(HasSubstr("events_reward_common"), HasSubstr("ge_screen")),
                                                    HasSubstr("continue"), HasSubstr("continue"), HasSubstr("\"ok\"")));

    settings.Pages.resize(1);
    Open<events::CommonRewardPopupVc>(settings);
    EXPECT_EQ(Game.TryFind("Panel/Dots"), nullptr);
    // A single page needs no dots, and the panel gives up the 36 they took.
    EXPECT_FLOAT_EQ(HeightOf("EventReward/Panel"), withDots - 36);
}

TEST_F(EventPopupsTest, AnAwardThatArrivesAfterItsPageHasGoneChangesNothing) {
    ProjectContext::GetInstance<awards::AwardsManager>()->Pictures().CacheSprite(2000000, {}, true);
    Game.Seconds(10);
    auto settings = Noted<events::CommonPagedPopupSettings>();
    settings.Pages = {{ShippedAsset("events/popups/award-page"), uint32_t{2000000}}};
    // No game time passes between opening and closing, so the page is gone before its picture can
    // be delivered. The second that follows leaves room for a late delivery.
    EventsUi().OpenCommon<events::CommonRewardPopupVc>(settings, false);
    EventsUi().CloseCommon<events::CommonRewardPopupVc>(true);
    Game.Seconds(1);

    Open<events::CommonRewardPopupVc>(settings);
    EXPECT_TRUE(Game.WaitFor("Award/Award")->Get<Image>()->GetSprite());
    EXPECT_EQ(Game.TryFind("Award/Spinner"), nullptr);
}

TEST_F(EventPopupsTest, AnAlertReportsItsButtonsAndMayLeaveTheClosingToThem) {
    events::EventAlert alert{.OnClickButton1 = Note("ok"), .OnClickButton2 = Note("contact"), .UseBack = false};
    ASSERT_TRUE(EventsUi().ShowAlertPopup(alert));
    Game.Seconds(0.6);
    // With UseBack off the back key still runs the first button's callback, which is the "ok" in
    // the journal, but the alert stays open.
    Press("");
    EXPECT_EQ(Top(), "smth_wrong_popup");
    Press("Button2");
    EXPECT_THAT(Journal, ElementsAre("ok", "contact"));
    EXPECT_THAT(Sent.Take("lo_screen"),
                ElementsAre(HasSubstr("g_event_smth_wrong"), HasSubstr("\"ok\""), HasSubstr("contact_us")));
    EXPECT_TRUE(Game.TryFind("Your requests"));

    // A type that the alerts do not support is refused with false.
    alert.Type = static_cast<events::EventsAlertPopupType>(3);
    EXPECT_FALSE(EventsUi().ShowAlertPopup(alert));
}

TEST_F(EventPopupsTest, TheLoadingScreenIsOnlyClosedWhileItIsOpen) {
    EXPECT_FALSE(EventsUi().CloseLoadingScreen());
    ASSERT_TRUE(EventsUi().ShowLoadingScreen(Note("closed"), {}));
    Game.Seconds(1);
    EXPECT_TRUE(EventsUi().CloseLoadingScreen());
    Game.Seconds(1);
    EXPECT_THAT(Journal, ElementsAre("closed"));
    EXPECT_EQ(Top(), "gallery_screen");
}

TEST_F(EventPopupsTest, TheCurrentEventsTemplateWinsOverItsTypesAndTheCommonOne) {
    const auto common = ShippedAsset("events/popups/Promo");
    // Each copy is a separate object with the same content. The checks below compare pointers, so
    // they tell which listing the template came from.
    const auto copy = [&] { return std::make_shared<Template>(common->InstantiateDetached()); };
    const auto listing = [](const std::shared_ptr<Template>& popup) {
        return std::make_shared<ui::UiSceneSettings>(ui::DeviceTemplates{.ViewControllers = {popup}});
    };
    const auto ofType = copy(), ofEvent = copy();
    EventsUi().AddSceneSettingsSub(SampleType, listing(ofType));
    EventsUi().AddSceneSettingsEvent(SampleType, 1, listing(ofEvent));

    const auto scene = ShippedAsset<events::EventCoreSettingsSceneScriptable>("events/SharedWindows");
    // The lookup itself names no event. Its answer depends on the current type and id, which must
    // therefore be set first.
    const auto found = [&](uint32_t type, uint32_t id) {
        EventsUi().SetCurrent(type, id);
        return scene->GetViewController(ClassOf<Promo>(), true);
    };
    EXPECT_EQ(found(SampleType, 1), ofEvent);
    EXPECT_EQ(found(SampleType, 2), ofType);
    // Event 1 has a listing, but under another type. The id alone does not match, so the common
    // template is used.
    EXPECT_EQ(found(0, 1), common);
    EventsUi().RemoveSceneSettingsEvent(SampleType, 1);
    EXPECT_EQ(found(SampleType, 1), ofType);
}

}  // namespace
}  // namespace vellicor::tests
