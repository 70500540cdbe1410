#pragma once

#include <array>
#include <functional>
#include <optional>
#include <string>

#include "engine/DateTime.h"

namespace vellicor::ui {

// Turns the time that is left into a countdown's text.
class ITimerFormatter {
public:
    virtual ~ITimerFormatter() = default;
    // Reads the language again and forgets what was shown last.
    virtual void Reset() = 0;
    // Returns null when the text is the same as last time.
    virtual std::optional<std::string> Format(TimeSpan left) = 0;
};

// Two numbers with their units: "5d 03h", "2h 15m", "9m 07s"; a negative time is the empty text. Arabic comes in the
// order in which it is seen, so the label needs a LocalizedTmpFont, not a right-to-left field.
class CountdownFormatter : public ITimerFormatter {
public:
    struct Options {
        // Days, hours, minutes, seconds. Without a key for days the hours count on beyond 23.
        std::array<std::string, 4> Keys{"um_timer_d", "um_timer_h", "um_timer_m", "um_timer_s"};
        // Returns a key's text ready to show. By default the general texts are used.
        std::function<std::string(const std::string& key)> Translate{};
        TimeSpan HoursFrom{1, 0, 0};  // below it, minutes and seconds are shown
        bool RoundsLastMinute = false;
        bool AllowsHinduDigits = true;
    };

    CountdownFormatter() = default;
    explicit CountdownFormatter(Options options) : _options(std::move(options)) {}
    // The four keys of a family: "um_postcard_timer_" stands for "um_postcard_timer_d" and so on.
    static std::array<std::string, 4> KeysOf(const std::string& prefix);

    void Reset() override;
    std::optional<std::string> Format(TimeSpan left) override;
    // The text, whatever was shown before.
    std::string FormatTime(TimeSpan left);

private:
    enum Unit { Days, Hours, Minutes, Seconds };
    struct Reading {
        Unit Larger;
        int First, Second;
        bool operator==(const Reading&) const = default;
    };

    Reading Read(TimeSpan left) const;

    Options _options;
    std::optional<std::array<std::string, 4>> _words;
    bool _isArabic = false, _useHindu = false;
    std::optional<Reading> _last;
};

}  // namespace vellicor::ui
