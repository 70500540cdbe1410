/*
 * Splits a time into two neighbouring units and joins them with their translated words. Read picks
 * the units, Format compares that reading with the last one to skip repeats, and FormatTime builds
 * the text. The words and the language flags are cached by Reset, so a change of language shows
 * only after another Reset.
 */
#include "ui/controls/CountdownFormatter.h"

#include <cmath>

#include "presentation/localization/ArabicFixer.h"
#include "presentation/localization/LocalizationControllerBase.h"

namespace vellicor::ui {

std::array<std::string, 4> CountdownFormatter::KeysOf(const std::string& prefix) {
    return {prefix + "d", prefix + "h", prefix + "m", prefix + "s"};
}

void CountdownFormatter::Reset() {
    const auto& texts = *Ref(presentation::LocalizationControllerBase::Instance());
    _isArabic = texts.IsArabic();
    _useHindu = _isArabic && _options.AllowsHinduDigits && texts.UseHindu();
    _last.reset();
    // All four words start empty, so a unit without a key shows its number alone.
    _words.emplace();
    for (Unit unit : {Days, Hours, Minutes, Seconds}) {
        const std::string& key = _options.Keys[unit];
        if (key.empty()) continue;
        (*_words)[unit] =
            _options.Translate ? _options.Translate(key) : presentation::FixIfArabic(texts, texts.GetValueByKey(key));
    }
}

CountdownFormatter::Reading CountdownFormatter::Read(TimeSpan left) const {
    if (left.Days() > 0 && !_options.Keys[Days].empty()) return {Days, left.Days(), left.Hours()};
    // Without a key for days, 1 day and 3 hours become 1 * 24 + 3 = 27 hours.
    if (left >= _options.HoursFrom) return {Hours, left.Days() * 24 + left.Hours(), left.Minutes()};
    if (_options.RoundsLastMinute && left.Minutes() == 0) {
        // 59.6 seconds round to 60, which gives 60 / 60 = 1 and 60 % 60 = 0, so "1m 00s" instead
        // of "0m 59s".
        int seconds = static_cast<int>(std::lround(left.TotalSeconds()));
        return {Minutes, seconds / 60, seconds % 60};
    }
    return {Minutes, left.Minutes(), left.Seconds()};
}

std::optional<std::string> CountdownFormatter::Format(TimeSpan left) {
    if (!_words) Reset();
    std::optional<Reading> reading = left < TimeSpan() ? std::nullopt : std::optional(Read(left));
    // A negative time has no reading and so never counts as a repeat: the empty text is returned
    // each time.
    if (reading && reading == _last) return std::nullopt;
    _last = reading;
    return FormatTime(left);
}

std::string CountdownFormatter::FormatTime(TimeSpan left) {
    if (left < TimeSpan()) return {};
    if (!_words) Reset();
    auto [unit, firstNumber, secondNumber] = Read(left);
    std::string first = std::to_string(firstNumber);
    std::string second = (secondNumber < 10 ? "0" : "") + std::to_string(secondNumber);
    // Read never returns Seconds as the larger unit, so unit + 1 stays within the four words.
    const std::string &firstWord = (*_words)[unit], &secondWord = (*_words)[unit + 1];
    if (!_isArabic) return first + firstWord + " " + second + secondWord;
    if (_useHindu) {
        first = presentation::ArabicFixer::Fix(first);
        second = presentation::ArabicFixer::Fix(second);
    }
    // The order is mirrored as a whole: 9 minutes 7 seconds gives the seconds' word, 07, a space,
    // the minutes' word, 9.
    return secondWord + second + " " + firstWord + first;
}

}  // namespace vellicor::ui
