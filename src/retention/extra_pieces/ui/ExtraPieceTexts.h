#pragma once

#include "core/extensions/TextMask.h"
#include "ui/controls/CountdownFormatter.h"

namespace vellicor::retention {

std::string FillLocalizedMask(const std::string& key, std::span<const MaskValue> values);

// Returns the key's text with these numbers, ready for a label that code writes.
std::string LocalizedCount(const std::string& key, std::same_as<int> auto... numbers) {
    return FillLocalizedMask(key, std::array<MaskValue, sizeof...(numbers)>{MaskValue(numbers)...});
}

// The short countdown of the banner and the card: "2d 05h", "3h 04m", "59m 08s".
class ExtraPieceTimeFormatter : public ui::ITimerFormatter {
public:
    ExtraPieceTimeFormatter();

    void Reset() override { _units.Reset(); }
    std::optional<std::string> Format(TimeSpan left) override;

private:
    ui::CountdownFormatter _units;
};

// The long countdown of the popups: days, hours and minutes, or on the last day hours, minutes and seconds.
class ExtraPiecePopupTimeFormatter : public ui::ITimerFormatter {
public:
    void Reset() override {}
    std::optional<std::string> Format(TimeSpan left) override;
};

}  // namespace vellicor::retention
