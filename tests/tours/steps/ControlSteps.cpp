/*
 * Adds a component to a mockup page that fills its controls with sample data and answers their
 * touches. All the filling happens once, in OnCreated; after that the page lives from callbacks,
 * which switch tabs, count boosters down, flip toggles, fill a bar and play emoji reactions. The
 * step sample-controls must come before play-faces, because the faces are created by the component
 * and are not there before it.
 */
#include "core/di/ProjectContext.h"
#include "engine/ui/TouchArea.h"
#include "presentation/localization/ArabicFixer.h"
#include "presentation/localization/LocalizationControllerBase.h"
#include "tests/touring/Step.h"
#include "tests/touring/Tour.h"
#include "ui/controls/Countdown.h"
#include "ui/controls/Curves.h"
#include "ui/controls/FillBar.h"
#include "ui/controls/JexoBadge.h"
#include "ui/controls/JexoBoosterButton.h"
#include "ui/controls/JexoToggleButton.h"
#include "ui/controls/RoundedProgressBar.h"
#include "ui/controls/ScreenCover.h"
#include "ui/controls/UiElementsController.h"
#include "ui/controls/emoji/JexoEmojiElementBase.h"
#include "ui/controls/segments/SegmentedControls.h"
#include "ui/controls/segments/SegmentedControlsV2.h"

// Fills the page ui/mockups/controls as its owners would. Its words are borrowed, so they exist in every language.
namespace vellicor::tests {
namespace {

class ControlsSample : public Component {
public:
    static void Describe(auto& fields) { fields.template Class<ControlsSample, Component>(); }

    void OnCreated() override {
        FillTabs();
        FillButtons();
        FillBadges();
        FillProgress();
        FillFaces();
        // Comes after the filling, so that the faces added by FillFaces are already below this
        // node.
        presentation::SetColorSourceBelow(*GetNode(), presentation::IColorSource::Global());
        OnClick("Gradients/Leave", [this] { StartOver(); });
    }

private:
    // Paths start below Content/Pages of the component's own node: "Buttons/Counted" means
    // Content/Pages/Buttons/Counted. The template must have each path used here, with a T to be
    // found from that node.
    template <class T>
    T& Part(const std::string& path) {
        return *Ref(Ref(GetNode()->Find("Content/Pages/" + path))->GetInChildren<T>(true));
    }
    void OnClick(const std::string& path, Action action) { Part<Button>(path).Clicked.AddCall(this, action); }
    static bool IsArabic() { return presentation::LocalizationControllerBase::Instance()->IsArabic(); }
    // Arabic text goes through ArabicFixer before it reaches a control; text in other languages is
    // used as it is.
    static std::string Word(const std::string& key) {
        std::string text = presentation::LocalizationControllerBase::Instance()->GetValueByKey(key);
        return IsArabic() ? presentation::ArabicFixer::Fix(text) : text;
    }

    void FillTabs() {
        GetInChildren<ui::SegmentedControlsV2>()->Init(
            {{{Word("main_screen_play")}, {Word("win_screen_next"), "3"}, {Word("sc_title_5")}, {Word("sc_title_1")}},
             [this](int index) { ShowPage(index); }});
        // The callback keeps a reference to this control, which is why it is taken by reference
        // here and not copied.
        auto& counted = Part<ui::SegmentedControls>("Buttons/Counted");
        counted.Init({{{Word("sc_title_1"), 0}, {Word("sc_title_5"), 12}, {Word("sc_title_12"), 0}},
                      [&counted](int index) { counted.SelectControl(index, true); }});
        counted.SelectControl(0, false);
    }
    // A page belongs to the tab whose index equals its position among its siblings, so the order
    // of the pages in the template must follow the order of the tabs in FillTabs.
    void ShowPage(int index) {
        GetInChildren<ui::SegmentedControlsV2>()->SelectControl(index, true);
        for (const auto& page : GetNode()->Find("Content/Pages")->Children()) {
            page->SetActive(page->SiblingIndex() == index);
        }
        // The short countdown and the ring start when their tab is chosen, not when the page is
        // created, or they could be over before anyone looks. Choosing the tab again starts them
        // again.
        if (index != 1) return;
        Part<ui::Countdown>("Progress/Times/Seconds").StartTimer(DateTime::Now().AddSeconds(5));
        Part<ui::ProgressBarAnimation>("Progress/Rings/Counting").Play(10, 5);
    }
    void StartOver() {
        auto* cover = GetInChildren<ui::ScreenCover>();
        // The first tab is brought back only once the cover has faded in, so the change happens
        // behind it; the cover then fades out over the new page.
        cover->FadeIn(0.2f, Ease::InOutQuad)->OnComplete(this, [this, cover] {
            ShowPage(0);
            cover->FadeOut(0.3f, ui::Curves::Default());
        });
    }

    void FillButtons() {
        using enum ui::JexoBoosterButtonData::Layout;
        // Each entry pairs the name of a node below Buttons/Boosters with the data for it.
        const std::pair<std::string, ui::JexoBoosterButtonData> boosters[] = {{"Hint", {Normal, true, 3}},
                                                                              {"Zoom", {Normal, false, 1250}},
                                                                              {"Offer", {AdBackground, false, 1, 3}},
                                                                              {"Locked", {Normal, true, 0}}};
        for (const auto& [name, data] : boosters) {
            // A pointer, so that each callback copies its own; a captured reference to a loop
            // variable would not outlive its turn of the loop.
            auto* button = &Part<ui::JexoBoosterButton>("Buttons/Boosters/" + name);
            button->Initialize(data);
            // Reads the amount from the button's data at the moment of the click and passes on one
            // less.
            button->Clicked.AddCall(this, [button] { button->UpdateAmount(button->Data().Amount - 1, false); });
        }
        for (std::string name : {"Music", "Eye"}) {
            auto* toggle = &Part<ui::JexoToggleButton>("Buttons/Toggles/" + name);
            // Music starts switched on and Eye switched off; each click then turns the current
            // state round.
            toggle->Initialize(name == "Music");
            toggle->Clicked.AddCall(this, [toggle] { toggle->UpdateState(!toggle->IsOn(), false); });
        }
    }

    void FillBadges() {
        // The first entry is written as a std::pair because it gives the list its element type;
        // the braces after it are converted to that type.
        for (auto [name, count] : {std::pair("Dot", 1), {"Small", 7}, {"Medium", 128}, {"Large", 5}}) {
            auto& badge = Part<ui::JexoBadge>(std::string("Buttons/Badges/") + name);
            badge.Initialize(std::make_shared<ui::JexoBadgeData>(ui::JexoBadgeContentData::OfCount(true, count)));
            badge.Show(false);
        }
        // Only the large badge gets a gradient of its own. Both colour names must exist in the
        // global source, as the results are dereferenced at once.
        const auto& theme = *presentation::IColorSource::Global();
        Part<ui::JexoBadge>("Buttons/Badges/Large")
            .ApplyColorScheme(
                ui::JexoBadgeColorScheme::Gradient(*theme.FindColor("sky_deep"), *theme.FindColor("sky"), White, 45));
    }

    void FillProgress() {
        // Four parts begin with days and three with hours, so this one runs for 2 days, 3 hours
        // and 30 minutes, and the next for 11 hours, 15 minutes and 40 seconds.
        Part<ui::Countdown>("Progress/Times/Days").StartTimer(DateTime::Now() + TimeSpan(2, 3, 30, 0));
        Part<ui::Countdown>("Progress/Times/Hours").StartTimer(DateTime::Now() + TimeSpan(11, 15, 40));
        OnClick("Progress/Advance", [this] { Part<ui::FillBar>("Progress/Growing").FillTo(0.8f, 0.5f); });
    }

    // Builds one cell for each emoji prefab in the settings, so a new emoji appears here without a
    // change to this code. The cell bears the prefab's name and the touch parts, while the face is
    // a child of it.
    void FillFaces() {
        for (const auto& shipped :
             ProjectContext::GetInstance<ui::UiElementsController>()->Settings->Emojis->EmojisPrefabs) {
            Node* cell = Part<Rectangle>("Faces/Grid").GetNode()->AddChild(shipped->Prototype().Name());
            cell->GetOrAdd<Rectangle>();
            cell->Add<TouchArea>();
            auto* face = shipped->Instantiate<ui::JexoEmojiAnimationBase>(cell);
            // One name for all faces lets a tour reach any of them by the same path, the cell's
            // name followed by Face.
            face->GetNode()->SetName("Face");
            // The id is copied into the callback, so a click does not depend on the face still
            // being there.
            cell->Add<Button>()->Clicked.AddCall(this, [this, id = face->EmojiId] { React(id); });
        }
    }
    // All faces share the one stage: each touch initializes it anew with the touched emoji and
    // plays it. The words come from Word, so Arabic text is already fixed when it gets here, and
    // the flag tells the element about the language.
    void React(int id) {
        auto& reaction = Part<ui::JexoEmojiElementBase>("Faces/Stage");
        reaction.Initialize({.EmojiId = id,
                             .Text = Word("sc_title_15"),
                             .SubText = Word("gamescreen_congratulation9"),
                             .EmojiAreaSize = {340, 190},
                             .ShowParticles = true,
                             .FitEmojiHeightInAreaSize = true,
                             .IsArabic = IsArabic(),
                             .ShowBackground = true});
        reaction.PlayAnimation();
    }
};

void PlayFaces(Tour& tour, StepValue) {
    for (auto* face : tour.Await("Faces/Grid")->GetAllInChildren<ui::JexoEmojiAnimationBase>()) face->PlayAnimation();
}

const Steps ControlSteps("Samples of the controls",
                         {
                             {"sample-controls", "fills the template ui/mockups/controls and answers its touches",
                              [](Tour& tour, StepValue) {
                                  // Two levels up from Content/Pages is the node that holds
                                  // Content, which the component needs as its own because its
                                  // paths begin with Content.
                                  tour.Await("Content/Pages")->Parent()->Parent()->Add<ControlsSample>();
                              }},
                             {"play-faces", "plays all its emoji faces at once", PlayFaces},
                         });

}  // namespace
}  // namespace vellicor::tests
