/*
 * Implements the lookups and changes of the shop's saved state, and repairs its times after the
 * clock was wrong. Lookups go through find, so asking for an unknown currency or product gives 0
 * and adds no entry.
 */
#include "savedata/records/IapEconomyDataContainer.h"

#include <algorithm>

#include "core/time/WrongClock.h"

namespace vellicor::savedata {

bool IapEconomyDataContainer::IsFocusMode(int levelId, uint8_t levelType) const {
    return std::ranges::find(_focusModeGames, FocusModeGame{levelId, levelType}) != _focusModeGames.end();
}

void IapEconomyDataContainer::RemoveFocusModeGame(int levelId, uint8_t levelType) {
    // Erases every equal entry, since AddFocusModeGame does not check for duplicates. A mark in
    // _focusModeGamesToRemove stays.
    std::erase(_focusModeGames, FocusModeGame{levelId, levelType});
}

void IapEconomyDataContainer::MarkLevelForFocusModeRemove(int levelId, uint8_t levelType) {
    FocusModeGame game{levelId, levelType};
    if (std::ranges::find(_focusModeGamesToRemove, game) == _focusModeGamesToRemove.end()) {
        _focusModeGamesToRemove.push_back(game);
    }
}

void IapEconomyDataContainer::RemoveCurrency(uint8_t currencyId, uint32_t amount) {
    auto found = _currencies.find(currencyId);
    // Taking 50 from 30 subtracts min(30, 50) = 30 and leaves 0, where a plain unsigned
    // subtraction would wrap round to a huge amount. The entry itself stays in the map.
    if (found != _currencies.end()) found->second -= std::min(found->second, amount);
}

uint32_t IapEconomyDataContainer::GetCurrency(uint8_t currencyId) const {
    auto found = _currencies.find(currencyId);
    return found == _currencies.end() ? 0 : found->second;
}

bool IapEconomyDataContainer::CorrectTimes(int shopDelayHours) {
    bool isAnyWrong = MoveToNowIfWrong(_featureFirstInitTime);
    // The |= evaluates its right side even if the first time was wrong already; with || this time
    // would then go uncorrected.
    isAnyWrong |= MoveToNowIfWrong(_starterPackShowTime);
    const int64_t now = LocalNowSeconds(), shopDelay = int64_t{shopDelayHours} * 60 * 60;
    // An offer that began on a clock without its time would be over at once. On a clock that never gets it, it just ends.
    const bool hasTimeAgain = !IsLostTime(now) && !IsClockBehind(now);
    if (_starterPackShowTime != 0 && IsLostTime(_starterPackShowTime) && hasTimeAgain) {
        _starterPackShowTime = static_cast<uint32_t>(now);
        isAnyWrong = true;
    }
    for (auto& [productId, time] : _lastPurchaseTime) {
        // With a delay of 24 hours, a purchase dated one hour ahead is tested as now - 82800. The
        // delay is 64 bits wide, so a time smaller than it gives a negative number and does not
        // wrap. A time of 0 means never and must stay 0.
        if (time == 0 || IsBelievable(time - shopDelay, now)) continue;
        time = static_cast<uint32_t>(now);
        isAnyWrong = true;
    }
    return isAnyWrong;
}

uint32_t IapEconomyDataContainer::GetLastPurchaseTime(const std::string& productId) const {
    auto found = _lastPurchaseTime.find(productId);
    return found == _lastPurchaseTime.end() ? 0 : found->second;
}

void IapEconomyDataContainer::SetLastPurchaseTime(const std::string& productId, uint32_t unixTime) {
    if (!productId.empty()) _lastPurchaseTime[productId] = unixTime;  // no reader of the record accepts an empty key
}

}  // namespace vellicor::savedata
