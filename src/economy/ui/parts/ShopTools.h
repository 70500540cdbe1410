#pragma once

#include "core/extensions/TextMask.h"
#include "economy/IapEconomyWrapper.h"
#include "engine/text/Text.h"

// What the economy's views and windows keep asking for.
namespace vellicor::economy {

IapEconomyWrapper& Economy();
// Returns null if the economy is off for this player.
IapEconomyController* TryGetEconomyController();

void PlayButtonClick();
Action WithClickSound(Action action);  // for a button
void PlayCoinsSound();

// Writes a number with the language's group separators.
std::string GroupedNumber(int value);

std::string TextOfKey(const std::string& key);
// Puts Arabic in the order in which it is seen, as labels that code writes need it. Tags stay where they are.
std::string ForLabel(const std::string& text);

// Returns the text of a key for such a label, with the values filled in.
template <class... Values>
std::string LabelText(const std::string& key, const Values&... values) {
    return ForLabel(FillMask(TextOfKey(key), values...));
}

}  // namespace vellicor::economy
