/*
 * Builds the rows of the cheat panels and ties them to the cheats behind them. The subviews share
 * one cycle: OnCreated lets the subclass build its rows, Open shows the panel and keeps a
 * callback, and Close hides it and runs that callback. The percentages and the quality flag are
 * read from storage at each use, so the panels hold no copy that could go stale.
 */
#include "devtools/cheats/CheatPanels.h"

#include "core/extensions/ParseWhole.h"
#include "devtools/cheats/GameCheats.h"
#include "devtools/cheats/LevelInPlay.h"
#include "devtools/cheats/LevelsLockerCheat.h"
#include "devtools/cheats/VellicorDbgPirkItem.h"
#include "devtools/menu/PirkUiExtensions.h"
#include "engine/Application.h"
#include "engine/Preferences.h"
#include "variants/animations/TransparencyLinesWrapper.h"

namespace vellicor::devtools {

namespace {

variants::TransparencyLinesConfigProvider::Percents StoredPercents() {
    using Provider = variants::TransparencyLinesConfigProvider;
    return Provider().GetConfig().value_or(Provider::Percents());
}

}  // namespace

void MiniCheats::OnCreated() {
    const auto add = [this](const char* title, void (LevelsLockerCheat::*cheat)() const) {
        // Each tap makes a new cheat without arguments, whereas the buttons of AddLockerButton
        // hand ClosePirk to theirs.
        PirkUiTemplates::CreateButton(GetNode(), title, [cheat] { (LevelsLockerCheat().*cheat)(); });
    };
    add("Complete level", &LevelsLockerCheat::UnlockLevel);
    PirkUiTemplates::CreateButton(GetNode(), "Complete stage", [] {
        // Without a level in play the tap does nothing.
        if (const auto level = LevelInPlay::Find()) CompleteStageDebugCommand(*level).Execute();
    });
    add("Complete stage minus one", &LevelsLockerCheat::CompleteStageMinusOnePiece);
    add("Match one piece", &LevelsLockerCheat::MatchOnePiece);
    add("Match hint piece", &LevelsLockerCheat::MatchHintPiece);
    PirkUiTemplates::CreateButton(GetNode(), "Add one hint", [] { AddHints(1); });
    add("Unlock levels for special levels", &LevelsLockerCheat::UnlockLevelsForSpecialLevelsUnlock);
}

// ---- Subviews ----

void CheatSubview::OnCreated() {
    // Build is called from here and not from a constructor, so the subclass's override runs. A
    // subclass that overrides OnCreated must call this one, or it loses both its rows and the
    // close button.
    Build();
    PirkUiTemplates::CreateButton(GetNode(), "Close", WhileAlive(this, &CheatSubview::Close))
        ->SetMainColor(PirkUiExtensions::BlueColor);
}

void CheatSubview::Open(Action onClose) {
    GetNode()->SetActive(true);
    // Stored before OnOpen, so that a panel which closes itself there still reports it.
    _onClose = std::move(onClose);
    OnOpen();
}

void CheatSubview::Close() {
    GetNode()->SetActive(false);
    // The member is emptied before the call. The callback thus runs once per opening, and may open
    // the panel again without its new callback being lost.
    Call(std::exchange(_onClose, {}));
    OnClose();
}

void BoostersCheat::Build() {
    PirkUiTemplates::CreateButton(GetNode(), "Add 1 hint", [] { AddHints(1); });
    PirkUiTemplates::CreateButton(GetNode(), "Add 10 hints", [] { AddHints(10); });
}

void StartLevelCheats::Build() {
    _levelId = PirkUiTemplates::CreateInputField(GetNode(), "Level id", "", "Enter id...", {}, "Level id");
    PirkUiTemplates::CreateButton(GetNode(), "Play", WhileAlive(this, &StartLevelCheats::Play));
}

void StartLevelCheats::Play() {
    int levelId = 0;
    // Text that is no number leaves the panel open, to be corrected.
    if (!ParseWhole(_levelId->GetText(), levelId)) return;
    OpenDebugLevel(levelId);
    // Closing the subview first brings its button back, so the page is in its resting state when
    // the menu goes.
    Close();
    ClosePirk();
}

void TransparentLinesCheatsSubview::Build() {
    const auto percents = StoredPercents();
    for (size_t stage = 0; stage < percents.size(); ++stage) {
        const auto set = [this, stage](const JsonValue& percent) { SetPercent(stage, percent.To<int>()); };
        // Titles count from 1 and indices from 0: stage 0 is shown as "Stage: 1", while its node
        // is named "0".
        _fields.push_back(DebugInputField::Create(GetNode(), "Stage: " + std::to_string(stage + 1), percents[stage],
                                                  TypeOf<int>(), WhileAlive(this, set)));
        _fields.back()->GetNode()->SetName(std::to_string(stage));
    }
}

void TransparentLinesCheatsSubview::ShowStored() {
    const auto percents = StoredPercents();
    // The fields were counted when the panel was built, so the shorter of the two lengths is the
    // limit.
    for (size_t stage = 0; stage < std::min(percents.size(), _fields.size()); ++stage) {
        _fields[stage]->SetValue(percents[stage]);
    }
}

void TransparentLinesCheatsSubview::SetPercent(size_t stage, int percent) {
    auto percents = StoredPercents();
    // 0 and 100 are both accepted. An entry such as 120 is not saved, and the fields go back to
    // the stored numbers.
    if (percent < 0 || percent > 100 || stage >= percents.size()) return ShowStored();
    percents[stage] = percent;
    variants::TransparencyLinesConfigProvider().Save(percents);
}

// ---- Single rows ----

void AnalyticsCheats::OnCreated() {
    const Ref field = PirkUiTemplates::CreateInputField(GetNode(), "Levels", "1", "Enter count...", {}, "Levels");
    PirkUiTemplates::CreateButton(GetNode(), "Send game finish", [field] {
        if (int count = 0; TryParseCount(field->GetText(), count)) SendFakeCompletions(count);
    });
}

bool ForceLowQualityCheat::IsForceLowQualityEnabled() {
    // A flag that was never stored is an empty optional, which doesn't equal 1 and so counts as
    // off.
    return App().GetPreferences().Number(Key) == 1;
}

void ForceLowQualityCheat::OnCreated() {
    _button = PirkUiTemplates::CreateButton(GetNode(), "Low quality", WhileAlive(this, &ForceLowQualityCheat::Toggle));
    UpdateText();
}

void ForceLowQualityCheat::Toggle() {
    Preferences& preferences = App().GetPreferences();
    // Swaps 0 and 1. An absent flag counts as 0, so the first tap stores 1.
    preferences.Set(Key, 1 - preferences.Number(Key).value_or(0));
    UpdateText();
}

void ForceLowQualityCheat::UpdateText() {
    // The text names what a tap will do, not the present state.
    _button->SetMainText(std::string(IsForceLowQualityEnabled() ? "Disable" : "Enable") + " force low quality");
}

}  // namespace vellicor::devtools
