/*
 * Turns an amount into a short localized text. The amount is split into a whole part, one decimal
 * digit and a suffix for thousands or millions, and these parts then fill a localized mask. The
 * decimal separator comes from the localization provider.
 */
#include "ui/controls/AmountFormatter.h"

#include "core/extensions/TextMask.h"
#include "presentation/localization/ArabicFixer.h"
#include "presentation/localization/ILocalizationFileProvider.h"
#include "presentation/localization/LocalizationControllerBase.h"
#include "ui/controls/UiElementsTheme.h"

namespace vellicor::ui::controls {

using namespace presentation;

std::string AmountFormatter::GetAmountLocalized(int32_t rewardAmount, bool withPlus) {
    const LocalizationControllerBase& texts = *Ref(LocalizationControllerBase::Instance());
    const auto symbol = [&](const char* key) { return FixIfArabic(texts, texts.GetValueByKey(key)); };
    return GetCounterFormatted(rewardAmount, texts.GetValueByKey(Constants::Localization::CounterMask),
                               symbol(Constants::Localization::CounterK), symbol(Constants::Localization::CounterM),
                               withPlus);
}

std::tuple<int32_t, int32_t, bool, std::string> AmountFormatter::GetCounterValuesFormatted(int32_t value,
                                                                                           const std::string& symbolK,
                                                                                           const std::string& symbolM) {
    constexpr int32_t Thousand = 1'000, Million = 1'000'000;
    // Negative amounts take this branch too, so they are written out in full.
    if (value < Thousand) return {value, 0, false, {}};
    // The digit is cut off, not rounded: 1,290 gives 1 and 290 / 100 = 2. So 999,999 becomes 999
    // and 9, and never reaches 1,000 thousands.
    if (value < Million) return {value / Thousand, value % Thousand / (Thousand / 10), true, symbolK};
    return {value / Million, value % Million / (Million / 10), true, symbolM};
}

std::string AmountFormatter::GetCounterFormatted(int32_t amount, const std::string& mask, const std::string& symbolK,
                                                 const std::string& symbolM, bool withPlus) {
    auto [whole, decimal, hasSuffix, suffix] = GetCounterValuesFormatted(amount, symbolK, symbolM);
    // A zero digit is dropped, so 2,000 shows 2 with the suffix and not 2.0. Amounts without a
    // suffix never have a decimal.
    std::string number = hasSuffix && decimal ? FormatDecimal(whole, decimal) : std::to_string(whole);
    return FillMask(mask, withPlus ? "+" : "", number, suffix);
}

std::string AmountFormatter::FormatDecimal(int32_t first, int32_t second) {
    auto* texts = LocalizationControllerBase::Instance();
    // Without a controller, a provider or a separator of its own, the number falls back to a dot,
    // so the two parts never run together.
    std::string separator =
        texts && texts->Provider() ? texts->Provider()->GetSeparator(SeparatorType::NumberDecimalSeparator) : "";
    return std::to_string(first) + (separator.empty() ? "." : separator) + std::to_string(second);
}

}  // namespace vellicor::ui::controls
