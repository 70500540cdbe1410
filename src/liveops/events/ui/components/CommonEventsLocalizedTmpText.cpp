/*
 * Looks up the text of a key for an event, puts it into the label and, where asked, reorders its
 * Arabic lines. Binding to the event, a new key and a change of language all lead to
 * UpdateLocalization, which returns at once until the event is known. The reordering is done
 * either right away or by a routine that waits for the label.
 */
#include "liveops/events/ui/components/CommonEventsLocalizedTmpText.h"

#include "core/threading/RoutineManager.h"
#include "liveops/events/core/EventsController.h"
#include "liveops/events/ui/SubControllerLocalization.h"
#include "presentation/localization/LocalizationControllerBase.h"
#include "presentation/localization/TextFieldExt.h"
#include "ui/controls/TextPill.h"

namespace vellicor::events {

using presentation::LocalizationControllerBase;

void FixLinesIfArabic(Text& label) {
    // This asks the game's language, while UpdateLocalization asks the events' texts; the lines
    // are reordered only if both say Arabic.
    if (Ref(LocalizationControllerBase::Instance())->IsArabic()) {
        presentation::TextFieldExt::FixArabicLines(&label, true, {});
    }
}

void CommonEventsLocalizedTmpText::EventInitialize(uint32_t eventType, uint32_t eventId) {
    // Only the first event counts: later calls change neither the event nor the text.
    if (std::exchange(_isInitialized, true)) return;
    _eventType = eventType;
    _eventId = eventId;
    if (!_textField) _textField = Get<Text>();
    UpdateLocalization();
}

void CommonEventsLocalizedTmpText::SetNewKey(std::string newKey) {
    if (newKey == _key) return;
    // A key that is set before the event is known is just stored, and EventInitialize shows it.
    _key = std::move(newKey);
    UpdateLocalization();
}

void CommonEventsLocalizedTmpText::OnEnabled() {
    const Ref language = LocalizationControllerBase::Instance();
    language->OnLanguageChange.Add(this, &CommonEventsLocalizedTmpText::UpdateLocalization);
    // The label does not listen while it is disabled, so it catches up here with a change that it
    // missed.
    if (language->GetActual() != _lastLanguage) UpdateLocalization();
}

void CommonEventsLocalizedTmpText::OnDisabled() {
    if (auto* language = LocalizationControllerBase::Instance()) language->OnLanguageChange.RemoveAll(this);
}

void CommonEventsLocalizedTmpText::UpdateLocalization() {
    if (!_isInitialized || !_textField) return;
    const SubControllerLocalization& texts = Ref(EventsController::Instance())->Localization();
    _lastLanguage = LocalizationControllerBase::Instance()->GetActual();
    ui::PrepareFont(*_textField);
    _textField->SetText(texts.GetTranslation(_key, _eventType, _eventId, true, true));

    // A routine still waiting for the previous text would otherwise reorder the lines of the new
    // one.
    _delayedFix.Stop();
    if (_needFixLinesOrder && texts.IsArabic()) {
        if (_useFrameDelayToFixLinesOrder) {
            _delayedFix = RoutineManager::Instance()->StartCor(DelayedFixLinesRoutine(_textField));
        } else if (_textField->GetFont()) {
            FixLinesIfArabic(*_textField);
        }
    }

    // A pill only listens to the game's own texts.
    if (auto* pill = GetInParents<ui::TextPill>(); pill && pill->Label == _textField) pill->UpdateSize();
    // If the fix is delayed, listeners hear of the text before its lines are reordered.
    Changed();
}

Routine CommonEventsLocalizedTmpText::DelayedFixLinesRoutine(Ref<Text> text) {
    // Waits one frame at least, then for as long as the label has no font. The routine holds the
    // label and not the component, and ends quietly if the label is gone.
    do {
        co_await NextFrame();
    } while (text && !text->GetFont());
    if (text) FixLinesIfArabic(*text);
}

}  // namespace vellicor::events
