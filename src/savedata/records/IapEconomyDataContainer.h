/*
 * Holds the player's currencies, focus mode levels, purchase times and shop flags, and describes
 * them for one save file. Focus mode levels and currencies each have a second store beside the
 * main one: levels marked for removal, and stashed amounts. Nothing here moves entries between the
 * two; the caller reads the second store, applies it to the main one and then clears it. Times are
 * kept as unsigned seconds, with 0 for never.
 */
#pragma once

#include <map>

#include "core/extensions/DateTimeExtensions.h"
#include "savedata/player/SaveFile.h"

namespace vellicor::savedata {

// A level that is played in focus mode.
struct FocusModeGame {
    int LevelId = 0;
    uint8_t LevelType = 0;
    // Compares both fields, so the same LevelId with another LevelType is another game. The
    // searches and erasures in the container rely on this.
    bool operator==(const FocusModeGame&) const = default;

    static void Describe(auto& fields) {
        fields.template Class<FocusModeGame>(ClassId(49));
        fields("LevelId", &FocusModeGame::LevelId, At(0));
        fields("LevelType", &FocusModeGame::LevelType, At(1));
    }
};

// The player's purse and what he has seen of the shop.
class IapEconomyDataContainer {
public:
    using Currencies = std::map<uint8_t, uint32_t>;  // amounts by the currency's id

    bool ShopUnlockedEventSent = false;
    bool WasInterShownInFinishedGame = false;
    bool FocusModeTutorialShown = false;
    bool FocusModeUnlockedShown = false;
    int StarterPackSession = 0;
    bool WasShownStarterPack = false;
    bool WasPurchasedStarterPack = false;
    DateTime FeatureFirstInitTime() const { return FromUnixTimestamp(_featureFirstInitTime); }
    // CorrectTimes may later replace this value with the present time if it proves wrong.
    void SetFeatureFirstInitTime(DateTime date) { _featureFirstInitTime = ToUnixTimestamp(date); }
    DateTime StarterPackShowDateTime() const { return FromUnixTimestamp(_starterPackShowTime); }
    void SetStarterPackShowDateTime(DateTime date) { _starterPackShowTime = ToUnixTimestamp(date); }

    // Appends without looking for an equal entry; IsFocusMode and RemoveFocusModeGame give the
    // same result with one copy or several.
    void AddFocusModeGame(int levelId, uint8_t levelType) { _focusModeGames.push_back({levelId, levelType}); }
    bool IsFocusMode(int levelId, uint8_t levelType) const;
    void RemoveFocusModeGame(int levelId, uint8_t levelType);
    // Only notes the level, and at most once. IsFocusMode still returns true for it until
    // RemoveFocusModeGame is called.
    void MarkLevelForFocusModeRemove(int levelId, uint8_t levelType);
    // Refers to the member itself, so finish reading before ClearFocusModeGamesToRemove. Calling
    // RemoveFocusModeGame during the loop is possible, as it changes the other list.
    const std::vector<FocusModeGame>& GetFocusModeGamesToRemove() const { return _focusModeGamesToRemove; }
    void ClearFocusModeGamesToRemove() { _focusModeGamesToRemove.clear(); }

    void AddCurrency(uint8_t currencyId, uint32_t amount) { _currencies[currencyId] += amount; }
    // Does not report a shortfall; a caller that needs the full amount has to compare it with
    // GetCurrency first.
    void RemoveCurrency(uint8_t currencyId, uint32_t amount);  // down to 0
    uint32_t GetCurrency(uint8_t currencyId) const;
    const Currencies& GetCurrencies() const { return _currencies; }
    // Stashed amounts are kept apart from the purse: GetCurrency does not count them and
    // RemoveCurrency cannot spend them.
    void AddStashedCurrency(uint8_t currencyId, uint32_t amount) { _stashedCurrencies[currencyId] += amount; }
    const Currencies& GetStashedCurrencies() const { return _stashedCurrencies; }
    // Must come after the amounts were taken over, for instance by AddCurrency for each entry of
    // GetStashedCurrencies; clearing first would lose them.
    void ClearStashedCurrencies() { _stashedCurrencies.clear(); }

    // Moves the times that a wrong clock has left to now, and returns whether there were any. A purchase may lie ahead by
    // the delay after which the shop opens, since the first gift waits for that.
    bool CorrectTimes(int shopDelayHours);
    uint32_t GetLastPurchaseTime(const std::string& productId) const;  // 0: never
    void SetLastPurchaseTime(const std::string& productId, uint32_t unixTime);

    static void Describe(auto& fields) {
        using Data = IapEconomyDataContainer;
        fields.template Class<Data>(ClassId(48), ContainerId(41));
        // Positions are given explicitly and do not follow the order of declaration. No field here
        // uses 1 or 2.
        fields("FocusModeGames", &Data::_focusModeGames, At(0));
        fields("FocusModeUnlockedShown", &Data::FocusModeUnlockedShown, At(3));
        fields("StarterPackSession", &Data::StarterPackSession, At(4));
        fields("WasShownStarterPack", &Data::WasShownStarterPack, At(5));
        fields("StarterPackShowDateTime", &Data::_starterPackShowTime, At(6));
        fields("WasPurchasedStarterPack", &Data::WasPurchasedStarterPack, At(7));
        fields("Currencies", &Data::_currencies, At(8));
        fields("LastPurchaseTime", &Data::_lastPurchaseTime, At(9));
        fields("FocusModeTutorialShown", &Data::FocusModeTutorialShown, At(10));
        fields("WasInterShownInFinishedGame", &Data::WasInterShownInFinishedGame, At(11));
        fields("FocusModeGamesToRemove", &Data::_focusModeGamesToRemove, At(12));
        fields("StashedCurrencies", &Data::_stashedCurrencies, At(13));
        fields("FeatureFirstInitTime", &Data::_featureFirstInitTime, At(14));
        fields("ShopUnlockedEventSent", &Data::ShopUnlockedEventSent, At(15));
    }

private:
    std::vector<FocusModeGame> _focusModeGames;
    std::vector<FocusModeGame> _focusModeGamesToRemove;
    Currencies _currencies;
    Currencies _stashedCurrencies;
    std::map<std::string, uint32_t> _lastPurchaseTime;
    // 0 means that the offer was not shown yet, and CorrectTimes does not restart the offer in
    // that case.
    uint32_t _starterPackShowTime = 0;
    uint32_t _featureFirstInitTime = 0;
};

class IapEconomyDataWrapper final : public SaveFile<IapEconomyDataWrapper, IapEconomyDataContainer> {
public:
    static constexpr const char* FileName = "iap_economy_data";
};

}  // namespace vellicor::savedata
