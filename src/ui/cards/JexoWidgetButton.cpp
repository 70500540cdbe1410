/*
 * Colours a card's header button, fits it to its text and passes its clicks to the module. Until
 * Initialize has stored Data, the text and the clicks do nothing. Subscribe connects the click,
 * the theme and the language, and Unsubscribe releases them.
 */
#include "ui/cards/JexoWidgetButton.h"

#include "presentation/localization/LocalizationControllerBase.h"
#include "presentation/themes/ThemeManager.h"
#include "ui/controls/TextPill.h"

namespace vellicor::ui::cards {

using presentation::LocalizationControllerBase;
using presentation::ThemeManager;

void JexoWidgetButton::Initialize(std::shared_ptr<JexoWidgetButtonData> data,
                                  std::shared_ptr<JexoAbstractWidgetControllerData> widgetData) {
    Data = std::move(data);
    WidgetData = std::move(widgetData);
    // Only the colours are set here; the text waits for UpdateText.
    UpdateButtonColors();
}

void JexoWidgetButton::Subscribe() {
    // The exchange returns the old flag, so a repeated call does not add the handlers twice.
    if (std::exchange(_isSubscribed, true)) return;
    Button->Clicked.Add(this, &JexoWidgetButton::OnClick);
    ThemeManager::OnThemeChanged().Add(this, &JexoWidgetButton::UpdateButtonColors);
    if (auto* texts = LocalizationControllerBase::Instance()) {
        texts->OnLanguageChange.Add(this, &JexoWidgetButton::OnLanguageChange);
    }
}

void JexoWidgetButton::Unsubscribe() {
    if (!std::exchange(_isSubscribed, false)) return;
    Button->Clicked.RemoveAll(this);
    ThemeManager::OnThemeChanged().RemoveAll(this);
    if (auto* texts = LocalizationControllerBase::Instance()) texts->OnLanguageChange.RemoveAll(this);
}

void JexoWidgetButton::UpdateButtonColors() {
    // The module's colours need both the flag and the getter; otherwise the theme decides.
    if (Data && Data->Ui.OverrideColors && Data->Ui.GetColors) {
        auto [background, text] = Data->Ui.GetColors();
        ButtonBackground->SetColor(background);
        Text->SetColor(text);
        return;
    }
    Color color;
    // A key for which the lookup returns false leaves the present colour.
    if (ThemeManager::GetColorStatic(ThemeKeyBackground, color)) ButtonBackground->SetColor(color);
    if (ThemeManager::GetColorStatic(ThemeKeyText, color)) Text->SetColor(color);
}

void JexoWidgetButton::UpdateText() {
    if (!Data || !GetNode()->Active()) return;
    PrepareFont(*Text);
    Text->SetText(Data->GetButtonText());
    float width = Text->PreferredWidth();
    // With the default sizes a text of 40 gives max(72, 60) = 72, and one of 90 gives 110.
    ButtonRect->SetWidth(std::max(MinWidth, width + 2 * Paddings));
    Text->GetRectangle()->SetWidth(width);
}

void JexoWidgetButton::OnClick() {
    // Click takes the card's record by reference, so a button with a Click needs a non-null
    // widgetData in Initialize.
    if (Data && Data->Click) Data->Click(*WidgetData);
}

}  // namespace vellicor::ui::cards
