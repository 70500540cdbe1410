/*
 * Opens the shared windows with sample content, so they can be looked at without the screens that
 * normally fill them. The profile window takes its rows from SampleRows, whose first big row opens
 * a CarouselPage, and that page takes its banners from SampleBanners. The rows and the banners are
 * shared through the app, so a later step can change the banners of a carousel that is already
 * open. The toast step needs the profile window on top, while the slider and the loading screen
 * stand alone.
 */
#include "core/di/ProjectContext.h"
#include "core/time/ETime.h"
#include "engine/assets/Assets.h"
#include "engine/drawing/RectangleMask.h"
#include "presentation/localization/ArabicFixer.h"
#include "presentation/localization/LocalizationControllerBase.h"
#include "presentation/themes/ThemeManager.h"
#include "tests/touring/Step.h"
#include "tests/touring/Tour.h"
#include "ui/banners/ClientBannersController.h"
#include "ui/banners/JexoBannerHolder.h"
#include "ui/banners/TimerJexoBannerView.h"
#include "ui/effects/ThemedGradient.h"
#include "ui/windows/core/WindowsManager.h"
#include "ui/windows/popups/JexoSliderPopupController.h"
#include "ui/windows/popups/LoadingScreen.h"
#include "ui/windows/templates/InstallWindowTemplates.h"
#include "ui/windows/templates/MeWindowController.h"

// The shared windows, filled with samples. Their words are borrowed from other screens, so they exist in every language.
namespace vellicor::tests {
namespace {

// Without a type this gives a template, which is what most callers want; sprites are asked for by
// naming the type.
template <class T = Template>
std::shared_ptr<T> Shipped(const std::string& name) {
    return App().GetAssets().Get<T>(name);
}

ui::WindowsManager& SceneWindows() {
    return *ProjectContext::GetInstance<ui::WindowsManager>();
}

// ---- The "me" window, with a carousel as the page of its first row ----

struct SampleBanners : Object, ui::banners::IBannersProvider {
    // Describes one banner: its data, and a function that builds its node when the carousel wants
    // it. The number decides its id, its look, its end and the value 100 - number, which is 99 for
    // the first and falls from there.
    static ui::banners::BannerCreationData Request(uint32_t number, bool wasShownBefore) {
        struct Look {
            const char *Title, *Top, *Bottom;
        };
        // The looks repeat after three, so banner 4 looks like banner 1. The titles are keys of
        // existing texts, not words.
        static constexpr Look Looks[] = {{"daily_notification_1_title", "sky", "sky_deep"},
                                         {"tab_bar_collections", "orange", "coral"},
                                         {"main_screen_next_picture", "leaf", "sky_deep"}};
        // The cube spreads the timers out, so that they show different lengths of time. Banner 1
        // ends in 11,111 seconds, about three hours, banner 2 in 88,888, a little over a day, and
        // banner 3 in 299,997, about three and a half days.
        auto end = static_cast<uint32_t>(ETime::UtcNow().UnixSeconds()) + number * number * number * 11'111;
        return {std::make_shared<ui::banners::JexoBannerTimerData>(wasShownBefore, JexoId(number), 100 - number, end),
                [look = Looks[(number - 1) % std::size(Looks)]] {
                    // Every call makes a new detached node, so banners built from the same
                    // template don't share their title or colors. The look was copied into the
                    // function, which may run long after Request has returned.
                    std::shared_ptr<Node> banner = Shipped("ui/banners/timer")->InstantiateDetached();
                    banner->Find("Title")->Get<presentation::LocalizedTmpTextFieldV2>()->SetKey(look.Title);
                    auto* gradient = banner->Find("Face")->Get<ui::ThemedGradient>();
                    gradient->TopKey = look.Top;
                    gradient->BottomKey = look.Bottom;
                    return std::make_shared<Template>(banner);
                }};
    }
    // The carousel starts with banner 1 alone, marked as shown before. Others are offered later
    // through sample-banner.
    std::vector<ui::banners::BannerCreationData> GetVisibleBanners() override { return {Request(1, true)}; }
    void Hide(uint32_t number) { RequestHide(JexoId(number)); }
};

// The page inside the first big row. It owns no logic of its own: it creates the carousel and
// passes the window's events on to it.
struct CarouselPage : ui::AbstractWindowContent {
    static void Describe(auto& fields) { fields.template Class<CarouselPage, AbstractWindowContent>(); }

    Ref<ui::banners::ClientBannersController> Carousel;

    void OnInit(const std::any&) override {
        // The other methods use the carousel without a check, so OnInit has to run before them.
        Carousel = Shipped("ui/banners/carousel")->Instantiate<ui::banners::ClientBannersController>(GetNode());
        Carousel->GetRectangle()->SetAnchoredPosition({0, -16});
        GetNode()->Add<RectangleMask>();
        // The provider is the shared object that sample-banner also uses. With a separate one,
        // that step's requests would never reach this carousel.
        Carousel->Initialize({{&App().Shared<SampleBanners>()},
                              std::make_shared<ui::banners::BannerHolderFactory>(Shipped("ui/banners/holder"))});
    }
    void ShowLogic() override {
        // The node is switched on before the carousel hears that it is shown, and the banners come
        // last. HideLogic goes the opposite way, so the carousel is told while its node is still
        // active.
        GetNode()->SetActive(true);
        Carousel->OnScreenShown();
        Carousel->ShowBanners();
    }
    void HideLogic() override {
        Carousel->OnScreenHidden();
        GetNode()->SetActive(false);
    }
    void OnSubscribe() override { Carousel->OnSubscribe(); }
    void OnUnsubscribe() override { Carousel->OnUnsubscribe(); }
    void OnOrientationChanged() override { Carousel->OnOrientationChanged(); }
    void OnUnload() override {}
};

// Gives the profile window its rows and answers its events. Any tab closes the window again.
struct SampleRows : Object, ui::IMeWindowAppStateSender {
    ui::MeWindowElementsSettings GetElementsSettings(ui::MeWindowController&) override {
        ui::MeWindowElementsSettings rows;
        // Adds one row and returns it, so that the caller can fill in the rarer settings. The list
        // holds the same object, which is why changes made after the call still count.
        auto add = [&](const char* kind, float height, int group = 0, const char* title = "", const char* icon = "",
                       const char* color = "card") {
            auto row = std::make_shared<ui::MeWindowElementSettingsBase>();
            row->ControlTemplate = Shipped(std::string("ui/me/") + kind);
            row->Height = height;
            row->GroupId = group;
            // One key serves as the title of both the row and its page.
            row->LocalizationKeyTitle = row->LocalizationKeyContentTitle = title;
            // An empty icon name, as for spaces and dividers, leaves the row without a sprite
            // instead of asking for a file that has no name.
            if (*icon) row->Sprite = Shipped<Sprite>(std::string("icons/") + icon);
            presentation::ThemeManager::GetColorStatic(color, row->SpriteBackColor);
            rows.ElementsList.push_back(row);
            return row;
        };
        add("space", 12);
        // The default element is also an ordinary entry of the list, not a copy, so the lines
        // below change the row that is shown.
        rows.DefaultElement = add("big-row", 82, 0, "tab_bar_collections", "trophy");
        rows.DefaultElement->LocalizationKeySubtitile = "session_repeat_notification_1_description";
        rows.DefaultElement->CustomContentPadding.OverridePadding = true;
        // The page is built when the window asks for the content. It is a bare node with a
        // rectangle and the CarouselPage, wrapped as a template because that is what the setting
        // expects.
        rows.DefaultElement->GetContentTemplateFunc = [](ui::MeWindowElementModel&) {
            std::shared_ptr<Node> page = Node::Make("Banners");
            page->Add<Rectangle>();
            page->Add<CarouselPage>();
            return std::make_shared<Template>(page);
        };
        add("space", 24);
        // These three rows share group 1 with the dividers between them. The support row after the
        // space is back in group 0, so it stands apart.
        add("row", 54, 1, "tab_bar_shop", "shop", "orange");
        add("divider", 1, 1);
        add("row", 54, 1, "um_sync_activated_text", "cloud-done", "sky");
        add("divider", 1, 1);
        add("row", 54, 1, "completed_popup_restart", "restart", "coral");
        add("space", 16);
        add("row", 54, 0, "um_smth_wrong_popup_button", "support", "leaf");
        return rows;
    }
    void OnTabBarClick(ui::TabBarButtonType) override { SceneWindows().Back(); }
    void OnClickSound() override {}
    void OnBack() override {}
};

void OpenSampleMe(Tour&, StepValue) {
    using enum ui::TabBarButtonType;
    auto templates = ProjectContext::GetInstance<ui::WindowTemplates>();
    // The window gets the address of the rows, so they live in the app and not in this function,
    // which returns while the window is still open.
    SceneWindows().Open<ui::MeWindowController>(ui::MeWindowSettings{&App().Shared<SampleRows>(),
                                                                     templates->TabBar,
                                                                     templates->Toast,
                                                                     {CustomButton1, Main, DailyChallenge, Me}},
                                                false);
}

void ChangeSampleBanners(Tour& tour, StepValue value) {
    auto& banners = App().Shared<SampleBanners>();
    int number = static_cast<int>(NumberOf(value));
    // The sign chooses: 2 offers banner 2 as not shown before, and -2 takes it back. Numbers below
    // 1 go to Hide with the sign turned.
    number > 0 ? banners.OnBannerShowRequest(SampleBanners::Request(number, false)) : banners.Hide(-number);
    // Two seconds let the carousel finish its change before the next step looks at it.
    tour.Seconds(2);
}

void ShowSampleToast(Tour&, StepValue) {
    // The toast gets finished text instead of keys, so the Arabic fix has to be made here; other
    // languages pass through unchanged.
    auto text = [](const char* key) {
        auto* localization = presentation::LocalizationControllerBase::Instance();
        std::string value = localization->GetValueByKey(key);
        return localization->IsArabic() ? presentation::ArabicFixer::Fix(value) : value;
    };
    // The profile window must be on top, so sample-me comes first. With another window there, the
    // cast throws std::bad_cast.
    ui::ToastController* toast = dynamic_cast<ui::MeWindowController&>(*SceneWindows().GetTop()).ToastInstance();
    // The toast is filled before it is shown, and its touches are subscribed to once the show has
    // played. Both callbacks hold a plain pointer to the toast, which is why they are tied to its
    // life with WhileAlive.
    toast->OnInit({text("um_no_internet_popup_title"), text("um_no_internet_popup_text"),
                   WhileAlive(toast, [toast] { toast->PlayHide({}, true); }), ui::ToastColors::OfTheme()});
    toast->PlayShow(WhileAlive(toast, &ui::ToastController::OnSubscribe), true);
}

// ---- Popups ----

void OpenSampleSlider(Tour&, StepValue) {
    // Makes one page from a text key and a sprite. The picture's size and template are the same on
    // each page, so the pages differ in just these two.
    auto page = [](const char* key, const char* sprite) {
        return ui::JexoSliderPageData{
            key, Shipped("ui/slider/picture"),
            ui::JexoSliderPageContentSimpleConfigurableData{.ContentHeight = 140,
                                                            .SubContentSize = {140, 140},
                                                            .UseArabicReverse = true,
                                                            .ImageTyped = Shipped<Sprite>(sprite)}};
    };
    ui::JexoSliderPopupData data{.ScreenId = "sample",
                                 .Pages = {page("daily_notification_1_description", "ui/app-icon"),
                                           page("daily_notification_3_description", "bulb"),
                                           page("session_repeat_notification_1_description", "ui/banner-gift")},
                                 .TitleKey = "daily_notification_1_title"};
    // The data is copied into a shared pointer, because the popup goes on using it after this
    // function has returned.
    SceneWindows().Open<ui::JexoSliderPopupController>(std::make_shared<ui::JexoSliderPopupData>(data), true);
}

const Steps WindowSteps("Samples of the shared windows",
                        {
                            {"sample-me", "opens the profile window; its first row's page is a carousel", OpenSampleMe},
                            {"sample-banner=NUMBER", "offers that carousel a banner; a negative number takes it back",
                             ChangeSampleBanners},
                            {"sample-toast", "shows the profile window's toast", ShowSampleToast},
                            {"sample-slider", "opens a slider popup of three pages", OpenSampleSlider},
                            {"sample-loading", "opens a loading screen",
                             [](Tour&, StepValue) { SceneWindows().Open<ui::LoadingScreen>(Action(), false); }},
                        });

}  // namespace
}  // namespace vellicor::tests
