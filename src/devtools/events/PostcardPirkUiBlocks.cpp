/*
 * Runs the four sections of the postcard page around one shared selection. The general block lists
 * the events and keeps the chosen one in Selected. The other blocks listen to its SelectionChanged
 * signal between Show and Hide, and answer it by hiding or redrawing themselves. Actions on the
 * event go through OnSelected, which checks the selection anew at the click. Build has to run
 * before Show, because Show writes to the widgets that Build made.
 */
#include "devtools/events/PostcardPirkUiBlocks.h"

#include "core/extensions/DateTimeExtensions.h"
#include "core/extensions/ParseWhole.h"
#include "core/utils/ApplicationUtils.h"
#include "devtools/cheats/VellicorDbgPirkItem.h"
#include "devtools/events/PostcardScreenCheats.h"
#include "devtools/menu/PirkUiExtensions.h"
#include "devtools/menu/PirkUtils.h"
#include "engine/Preferences.h"
#include "liveops/events/postcard/PostcardController.h"
#include "liveops/events/postcard/ui/PostcardUi.h"
#include "liveops/events/postcards/screen/PostcardScreencast.h"

namespace vellicor::devtools {

using events::EventPackageType;
using postcard::PostcardController;
using postcard::PostcardEvent;

namespace {

// The erase slider runs from 0 to 1, so letting go at 0.96 only sends it back, while 0.97 erases.
constexpr float EraseThreshold = 0.97f;
constexpr float ButtonRowHeight = 40, ButtonGap = 8;
constexpr const char* PirkPlacement = "pirk";

constexpr Color InvalidColor = ColorOfBytes(164, 0, 0);

Color ColorOfPackage(const events::CommonEventPackageFileController& file,
                     const events::ICommonEventPackageValidator* validator) {
    // The order of the checks decides the colour: the validator's verdict outranks the download
    // state. A downloaded file that has not been validated yet gets past both validator checks and
    // takes the third colour.
    if (validator && validator->IsPackageValid()) return ColorOfBytes(0, 100, 0);
    if (validator && validator->IsPackageValidated()) return InvalidColor;
    if (file.IsDownloaded()) return ColorOfBytes(0, 100, 120);
    return file.IsDownloadRequestFinished() ? ColorOfBytes(210, 100, 0) : ColorOfBytes(180, 100, 130);
}

std::string DatesOf(const PostcardEvent& event) {
    // A start date of 0 stands for a date that is not known yet, and must not be printed as a real
    // timestamp.
    if (event.StartDate() == 0) return "Unconfirmed";
    return PirkUtils::DateTimeToString(FromUnixTimestamp(event.StartDate())) + "\n" +
           PirkUtils::DateTimeToString(FromUnixTimestamp(event.FinishDate()));
}

uint32_t KeysOf(const std::string& text) {
    // The result of the parse is not looked at, so zero is the answer whenever the parse writes
    // nothing.
    uint32_t keys = 0;
    ParseWhole(text, keys);
    return keys;
}

postcard::PostcardUi& ScreensOf(PostcardEvent& event) {
    // A cast to a reference throws std::bad_cast for a UI of another type, rather than giving
    // null.
    return dynamic_cast<postcard::PostcardUi&>(events::EventTypeUi::Of(event));
}

}  // namespace

// ---- The choice of the event ----

void PostcardPirkUiBlockGeneral::Build() {
    _erase = PirkUiTemplates::CreateSlider(Root(), "!!! Erase Module Data !!!", 0, 1, 0,
                                           WhileAlive(this, &PostcardPirkUiBlockGeneral::OnEraseDragEnded));
    _erase->SetAccentColor(InvalidColor);
    _erase->SetLabelColor(InvalidColor);
    _erase->SetBackgroundColor(ColorOfBytes(255, 130, 130));
    _events = PirkUiTemplates::CreateDropdown(Root(), "Select Event:", {"None"}, 0,
                                              WhileAlive(this, &PostcardPirkUiBlockGeneral::OnEventChosen));
}

void PostcardPirkUiBlockGeneral::Show() {
    // The processor is remembered so that Hide can unsubscribe from the same object without asking
    // the controller again, and can tell whether Show ever ran.
    _processor = &PostcardController::Instance()->Processor();
    _processor->OnEventCollectionModified.Add(this, &PostcardPirkUiBlockGeneral::ListEvents);
    ListEvents();
}

void PostcardPirkUiBlockGeneral::Hide() {
    if (_processor) _processor->OnEventCollectionModified.RemoveAll(this);
}

void PostcardPirkUiBlockGeneral::ListEvents() {
    // The choices and the options are filled in step, so an option's index is also the index of
    // its event, with None and null at 0. A selected event that is no longer listed leaves the
    // dropdown on None, but Selected itself is not cleared here.
    _choices = {nullptr};
    std::vector<std::string> options = {"None"};
    int chosen = 0;
    for (const auto& event : PostcardController::Instance()->Events()) {
        // The size before the push is the index that this event is about to get: for the second
        // event the list holds null and the first, so chosen becomes 2.
        if (event == Selected) chosen = static_cast<int>(_choices.size());
        _choices.push_back(event);
        options.push_back(std::to_string(event->EventId()));
    }
    _events->SetOptions(std::move(options));
    _events->SetValueQuietly(chosen);
}

void PostcardPirkUiBlockGeneral::OnEventChosen(int option) {
    // The index comes from the dropdown, and at throws if it lies outside the list. The selection
    // must be stored before the signal, since the listeners read it from here.
    Selected = _choices.at(option);
    CallSelectionChanged();
}

void PostcardPirkUiBlockGeneral::OnEraseDragEnded(float value) {
    // The drag stopped short of the threshold, so the slider returns to its start and nothing is
    // erased.
    if (value < EraseThreshold) return _erase->GetSlider()->SetValue(0);
    PostcardController::Instance()->EraseRecords();
    // Saving stands between erasing and quitting so that the preferences are written in their
    // state after the erasing.
    App().GetPreferences().Save();
    ApplicationUtils::Quit();
}

// ---- What the other blocks share ----

void PostcardPirkUiBlockConcreteBase::Show() {
    _general->SelectionChanged.Add(this, &PostcardPirkUiBlockConcreteBase::OnSelectionChanged);
    // The signal only tells of later changes, so the block has to bring itself up to date with the
    // present selection once.
    OnSelectionChanged();
}

void PostcardPirkUiBlockConcreteBase::Hide() {
    if (_general) _general->SelectionChanged.RemoveAll(this);
}

void PostcardPirkUiBlockConcreteBase::OnSelectionChanged() {
    // The local pointer keeps the event alive for the whole call. Refresh can therefore rely on an
    // event that exists and suits the block.
    const std::shared_ptr<PostcardEvent> event = _general->Selected;
    const bool isShown = event && Suits(*event);
    Root()->SetActive(isShown);
    if (isShown) Refresh(*event);
}

void PostcardPirkUiBlockConcreteBase::OnSelected(const EventAction& action) const {
    // The check is repeated at the click, because the event may have terminated since the block
    // was last drawn. Holding a copy of the pointer keeps the event alive even if the action
    // changes the selection.
    const std::shared_ptr<PostcardEvent> event = _general->Selected;
    if (event && !event->IsTerminated() && Suits(*event)) action(*event);
}

void PostcardPirkUiBlockConcreteBase::BuildButtonsLayout(const Buttons& buttons) {
    Node* row = nullptr;
    for (const auto& [label, action] : buttons) {
        // A new row begins at the first button and whenever the current one holds two. The space
        // is added only between rows, so five buttons give three rows with two spaces, and the
        // last row has no space below it.
        if (!row || row->ChildCount() == 2) {
            if (row) PirkUiTemplates::CreateSpace(Root(), ButtonGap);
            HorizontalLayout* layout = PirkUiTemplates::CreateHorizontLay(Root(), ButtonRowHeight);
            layout->SetSpacing(ButtonGap);
            row = layout->GetNode();
        }
        // The action is copied into the click, since the list it comes from may be gone once the
        // layout is built.
        const auto click = [this, action] { OnSelected(action); };
        PirkButton* button = PirkUiTemplates::CreateButton(row, label, WhileAlive(this, click), false);
        // Both halves of a row are equally wide, whatever their texts need.
        auto* size = button->GetNode()->GetOrAdd<LayoutElement>();
        size->SetMinWidth(0);
        size->SetPreferredWidth(0);
        size->SetFlexibleWidth(1);
        button->SubLabel()->GetNode()->SetActive(false);
        Text& text = *button->MainLabel();
        text.GetNode()->GetOrAdd<LayoutElement>()->SetFlexibleWidth(1);
        text.SetWraps(false);
        text.SetAlignment(HorizontalAlignment::Center);
        text.SetMinSize(10);
        text.SetMaxSize(17);
        text.SetAutoSize(true);
        // The label is the key for later lookups, so a repeated label would replace the earlier
        // button here.
        _buttonsDict[label] = button;
    }
}

// ---- The state ----

void PostcardPirkUiBlockCommon::Build() {
    // The value is only a placeholder until Refresh writes the state of a selected event.
    const auto addRow = [this](const std::string& title, const std::string& value) {
        return PirkUiTemplates::CreateButton(Root(), title)->SetSubText(value);
    };
    PirkUiTemplates::CreateButton(Root(), "Force Start", WhileAlive(this, &PostcardPirkUiBlockCommon::ForceStart))
        ->SetMainColor(PirkUiExtensions::BlueColor);
    _status = addRow("Status:", "Unknown");
    _dates = addRow("Start-Finish Dates:", "0-0");
    _segment = addRow("Segment:", "Not Selected");
    _packages = {{EventPackageType::Banner, addRow("Banner", "PackId")},
                 {EventPackageType::Resources, addRow("Res", "PackId")},
                 {EventPackageType::Localization, addRow("Loc", "PackId")},
                 {EventPackageType::Levels, addRow("Levels", "PackId")}};
}

void PostcardPirkUiBlockCommon::Refresh(PostcardEvent& event) {
    _status->SetSubText(EnumName(event.Meta().GeneralState));
    _dates->SetSubText(DatesOf(event));
    const bool hasSegment = event.HasFlag(events::EventFlag::SegmentSelected);
    _segment->SetSubText(hasSegment ? std::to_string(event.Segment()) : "Not Selected");
    for (const auto& [type, row] : _packages) {
        const auto* file = event.Packages().GetPackageFileController(type);
        if (!file) continue;
        row->SetSubText(std::to_string(file->MainPackage().PackageId));
        row->SetSubColor(ColorOfPackage(*file, event.Packages().GetPackageValidator(type)));
    }
}

void PostcardPirkUiBlockCommon::ForceStart() {
    // This block suits every event, so the start can also be forced for one whose full UI cannot
    // be shown yet.
    OnSelected([](PostcardEvent& event) { event.Lifecycle().OnConditionsReached(); });
    // The start may change which blocks suit the event, so all subscribed blocks check and redraw
    // themselves, this one included.
    _general->CallSelectionChanged();
}

// ---- The progress ----

void PostcardPirkUiBlockProgress::Build() {
    using postcards::PostcardScreencast;
    using Progress = postcard::PostcardEventProgressController;
    // Turns one of the progress controller's methods into a button action. The method is fixed
    // when the page is built, while the event is the one selected at the click.
    const auto step = [](void (Progress::*change)()) -> EventAction {
        return [change](PostcardEvent& event) {
            (event.Progress().*change)();
            ShowChangedProgress(event);
        };
    };
    const auto removeKeys = [](PostcardEvent& event) {
        event.Wallet().Set(0);
        ClosePirk();
    };
    BuildButtonsLayout({{"Complete +1", step(&Progress::PlusOneDev)},
                        {"Complete -1", step(&Progress::MinusOneDev)},
                        {"Complete Stage-1", step(&Progress::CompleteStageMinusOneDev)},
                        {"Complete Stage", step(&Progress::CompleteStageDev)},
                        {"Remove keys", removeKeys}});
    PirkUiTemplates::CreateSpace(Root(), ButtonGap);
    PirkUiTemplates::CreateInputField(Root(), "Add keys", "10", "Add keys",
                                      WhileAlive(this, &PostcardPirkUiBlockProgress::AddKeys), "Add keys");
    PirkUiTemplates::CreateToggle(Root(), "Custom keys for level",
                                  PostcardScreencast::Instance().IsCustomMovesValueForLevel,
                                  [](bool isOn) { PostcardScreencast::Instance().IsCustomMovesValueForLevel = isOn; });
    // Unlike the button actions, this writes to the shared PostcardScreencast object and needs no
    // selected event.
    const auto setCustomKeys = [](std::string text) {
        PostcardScreencast::Instance().CustomMovesValue = KeysOf(text);
        ClosePirk();
    };
    PirkUiTemplates::CreateInputField(Root(), "Custom keys", "10", "Add keys", setCustomKeys, "Custom keys value:");
}

void PostcardPirkUiBlockProgress::AddKeys(std::string text) {
    // OnSelected calls the action before it returns, so capturing the text by reference is sound.
    // The menu closes even if no suitable event was selected.
    OnSelected([&](PostcardEvent& event) { event.Wallet().Add(KeysOf(text), {}); });
    ClosePirk();
}

// ---- The popups ----

void PostcardPirkUiBlockPopups::Build() {
    using enum events::EventsRewardType;
    using Promo = postcard::PostcardPromoPopupType;
    using Paths = events::StageBundleData;
    // The rewards are copied into the action, which outlives this call. An empty list is the solo
    // case, and the multi case passes three entries.
    const auto reward = [](std::vector<events::EventsReward> rewards) -> EventAction {
        return [rewards](PostcardEvent& event) {
            ScreensOf(event).OpenStepRewardPopup(event, {event.Awards().Id(), 0, rewards}, {PirkPlacement});
        };
    };
    const auto tutorial = [](std::string Paths::*path) -> EventAction {
        // The star before event applies first: the bundle is dereferenced, and then the path that
        // the member pointer names is read from it. This happens at the click, so the path belongs
        // to the event selected then.
        return [path](PostcardEvent& event) { ScreensOf(event).OpenTutorialAt(event, *event.Bundle().*path, 0, {}); };
    };
    const auto promo = [](Promo type) -> EventAction {
        return [type](PostcardEvent& event) { ScreensOf(event).OpenPromoPopupOfType(event, type, {PirkPlacement}); };
    };
    const EventAction avatarPopup = [](PostcardEvent&) {};  // the type has none
    Buttons buttons = {
        {"reward solo", reward({})},
        {"reward multi", reward({{Hints, 6}, {Coins, 1000}, {Custom, 3000000}})},
        {"win", [](PostcardEvent& event) { ScreensOf(event).OpenFinishPopupWin(event, {PirkPlacement}); }},
        {"lose", [](PostcardEvent& event) { ScreensOf(event).OpenFinishPopupLose(event, {PirkPlacement}); }},
        {"tutorial", tutorial(&Paths::TutorialsPath)},
        {"tutorialThroughProgress", tutorial(&Paths::TutorialsPathThroughProgress)},
        {"avatar promo", avatarPopup},
        {"avatar reward", avatarPopup},
        {"promo", promo(Promo::Default)},
        {"promo close button", promo(Promo::DefaultWithCloseButton)},
        {"promo gradient", promo(Promo::WithGradient)},
        {"gradual",
         [](PostcardEvent& event) { ScreensOf(event).TryOpenGradualLaunchLockedPopup(event, {PirkPlacement}); }},
        {"get more", [](PostcardEvent& event) { ScreensOf(event).OpenGetMorePopup(event, PirkPlacement); }},
        {"no more", [](PostcardEvent& event) { event.Controller().Rewarded().GetReward(event, {}); }},
        {"promo gr & cl. btn", promo(Promo::WithGradientAndCloseButton)},
    };
    for (auto& [label, open] : buttons) {
        // The old action has to be captured by value, because the wrapper takes its place in the
        // list and would otherwise call itself. The menu collapses before the popup opens.
        open = [open](PostcardEvent& event) {
            ClosePirk();
            open(event);
        };
    }
    BuildButtonsLayout(buttons);
}

void PostcardPirkUiBlockPopups::Refresh(PostcardEvent& event) {
    // The two fill one row, which has a space below it.
    Node* row = _buttonsDict.at("avatar promo")->GetNode()->Parent();
    row->SetActive(event.IsAvatars());
    // The next sibling is the space that was added before the fifth row. Hiding it along with the
    // row avoids a double gap.
    Root()->Child(row->SiblingIndex() + 1)->SetActive(event.IsAvatars());
}

}  // namespace vellicor::devtools
