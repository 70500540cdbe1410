/*
 * Turns values into the menu's texts and writes them to its labels. AddStringValue and AddIntValue
 * register a value in a panel's list together with a callback that shows each report under a
 * button. The Refresh methods go through RefreshValue, which sets the text and marks a value that
 * isn't the original one in bold. SortReadable orders texts so that the numbers in them count by
 * their value.
 */
#include "devtools/menu/PirkUiExtensions.h"

#include "core/extensions/ParseWhole.h"
#include "core/time/ETime.h"
#include "devtools/menu/PirkUtils.h"
#include "devtools/menu/widgets/PirkLocaleUiAdapter.h"

namespace vellicor::devtools {

namespace {

void RefreshClockValue(Text* text, const DateTime& time, bool original) {
    PirkUiExtensions::RefreshValue(text, PirkUtils::DateTimeToString(time), original);
    text->SetColor(original ? PirkUiExtensions::GrayColor : PirkUiExtensions::RedColor);
}

// Walks through both texts at once and compares runs of digits as numbers. "Page2" comes before
// "Page10", because the letters match and 2 is less than 10.
bool IsReadablyBefore(std::string_view a, std::string_view b) {
    for (size_t i = 0, j = 0; i < a.size() && j < b.size();) {
        const size_t digitsA = PirkUiExtensions::GetDigitsIntervalCount(a, i);
        const size_t digitsB = PirkUiExtensions::GetDigitsIntervalCount(b, j);
        if (digitsA == 0 || digitsB == 0) {
            // At least one side has no digit here, so single characters are compared. The first
            // difference leaves the decision to the plain comparison at the end.
            if (a[i++] != b[j++]) break;
            continue;
        }
        int64_t numberA = 0, numberB = 0;
        // A run that doesn't fit into int64_t can't be compared as a number, so the plain
        // comparison decides here too.
        if (!ParseWhole(a.substr(i, digitsA), numberA) || !ParseWhole(b.substr(j, digitsB), numberB)) break;
        if (numberA != numberB) return numberA < numberB;
        i += digitsA;
        j += digitsB;
    }
    // Also settles texts whose numbers are equal but written differently: "a01" comes before "a1".
    return a < b;
}

}  // namespace

std::string PirkUiExtensions::ToUI(const std::string& text) {
    return text.empty() ? Empty : text;
}

std::string PirkUiExtensions::ToUI(int number, bool isPositiveOnly) {
    return isPositiveOnly && number < 0 ? Empty : std::to_string(number);
}

std::string PirkUiExtensions::ToUI(const std::optional<DateTime>& date) {
    return date ? PirkUtils::DateToString(*date) : Empty;
}

PirkExternalValue<std::string>* PirkUiExtensions::AddStringValue(PirkValueList& values, const std::string& key,
                                                                 PirkButton* button) {
    button->SetSubText(Empty);
    // The callback holds a plain pointer to the button. WhileAlive ties it to the button's life,
    // so that a later report doesn't reach a destroyed row.
    return AddValue<std::string>(values, key, {}, WhileAlive(button, [button](const std::string& text, bool original) {
                                     RefreshValue(button->SubLabel(), ToUI(text), original);
                                 }));
}

PirkExternalValue<int>* PirkUiExtensions::AddIntValue(PirkValueList& values, const std::string& key,
                                                      PirkButton* button) {
    button->SetSubText(Empty);
    // The value starts at -1, which ToUI shows as Empty because negative numbers are left out
    // here.
    return AddValue<int>(values, key, -1, WhileAlive(button, [button](const int& number, bool original) {
                             RefreshValue(button->SubLabel(), ToUI(number, true), original);
                         }));
}

// The button is optional; without one, the method only returns the text. A negative side is shown
// as Empty.
std::string PirkUiExtensions::ResolutionToUI(PirkResolution resolution, bool original, PirkButton* button) {
    const std::string text = "W:" + ToUI(resolution.Width, true) + ", H:" + ToUI(resolution.Height, true);
    if (button) RefreshValue(button->SubLabel(), text, original);
    return text;
}

void PirkUiExtensions::RefreshValue(Text* text, const std::string& value, bool original) {
    if (!text) return;
    text->SetText(value);
    text->SetBold(!original);
}

void PirkUiExtensions::RefreshCurrentTimeValue(Text* text) {
    RefreshClockValue(text, ETime::Now(), PirkUtils::IsOriginalCurrentTime());
}

void PirkUiExtensions::RefreshCurrentServerTimeValue(Text* text) {
    RefreshClockValue(text, EServerTime::Now(), PirkUtils::IsOriginalCurrentServerTime());
}

void PirkUiExtensions::RefreshDaysValue(Text* text, int days, bool original) {
    RefreshValue(text, std::to_string(days), original);
    // A negative count, such as the -1 of PirkDaysState without an installation date, is shown as
    // a number, but in red.
    text->SetColor(days < 0 ? RedColor : BlackColor);
}

void PirkUiExtensions::RefreshLocaleValue(Text* text, const PirkLocaleUiAdapter& locale) {
    RefreshValue(text, ToUI(locale.ToString()), locale.IsOriginal());
}

// Leading zeros and overlong numbers make the comparison intransitive, which a binary insertion survives and std::sort
// may not.
void PirkUiExtensions::SortReadable(std::vector<std::string>& texts) {
    for (auto next = texts.begin(); next != texts.end(); ++next) {
        // The texts before `next` are sorted already. The rotation moves `*next` to its place
        // among them and shifts the ones behind it by one; equal texts keep their order.
        std::rotate(std::upper_bound(texts.begin(), next, *next, IsReadablyBefore), next, next + 1);
    }
}

size_t PirkUiExtensions::GetDigitsIntervalCount(std::string_view text, size_t offset) {
    // In "a12b" at offset 1, the next character that is no digit is at 3, which gives 2. Digits up
    // to the end yield npos, which is cut to the size. An offset past the end gives 0.
    return offset < text.size() ? std::min(text.find_first_not_of("0123456789", offset), text.size()) - offset : 0;
}

PirkLabel* PirkUiExtensions::SetFontSize(PirkLabel* label, float size) {
    label->Label()->SetFontSize(size);
    return label;
}

PirkButton* PirkUiExtensions::SetBlueArrowStyle(PirkButton* button) {
    return button->SetMainColor(BlueColor)->SetImageArrowRightColor(BlueColor)->SetImageArrowRight();
}

PirkToggleSwitch* PirkUiExtensions::ToPirkToggleSwitch(Toggle* toggle) {
    if (auto* found = toggle->Get<PirkToggleSwitch>()) return found;
    // Callers may use the result without a null check, because a toggle of another kind ends in
    // this exception.
    throw std::logic_error("[pirk] Toggle is not PirkToggleSwitch");
}

}  // namespace vellicor::devtools
