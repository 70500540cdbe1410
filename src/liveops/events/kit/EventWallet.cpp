/*
 * Keeps an event's currency by writing through references into a record that belongs to the owner.
 * Earn has IncomeOf scale the base value and apply the owner's modifiers, then hands the result to
 * Add, which credits, reports and commits. Commit saves before it raises Changed, so a listener
 * runs after the save.
 */
#include "liveops/events/kit/EventWallet.h"

namespace vellicor::events {

namespace {

void AddWithoutWrapping(uint32_t& total, uint32_t value) {
    // Caps the sum instead of wrapping: adding 8 to UINT32_MAX - 5 adds only 5.
    total += std::min(value, UINT32_MAX - total);
}

}  // namespace

uint32_t EventWallet::SpentTotal() const {
    const Account account = _owner.GetAccount();
    if (account.SpentTotal) return *account.SpentTotal;
    // With 100 earned and 30 left, 70 were spent; a balance of 120 gives 0, where a plain
    // subtraction would wrap.
    return account.EarnedTotal - std::min(account.EarnedTotal, account.Balance);  // a synced balance may be larger
}

void EventWallet::Add(uint32_t value, const IncomeSource& source, bool save) {
    const Account account = _owner.GetAccount();
    AddWithoutWrapping(account.Balance, value);
    AddWithoutWrapping(account.EarnedTotal, value);
    _owner.ReportIncome(value, source);
    Commit(save);
}

void EventWallet::AddInitial(uint32_t value, const IncomeSource& source) {
    if (EarnedTotal() == 0) Add(value, source);
}

bool EventWallet::TrySpend(uint32_t value, bool save) {
    const Account account = _owner.GetAccount();
    if (account.Balance < value) return false;
    // The local is const, but its members are references, so this changes the record itself.
    account.Balance -= value;
    if (account.SpentTotal) AddWithoutWrapping(*account.SpentTotal, value);
    Commit(save);
    return true;
}

void EventWallet::Set(uint32_t value, bool save) {
    _owner.GetAccount().Balance = value;
    Commit(save);
}

void EventWallet::Commit(bool save) {
    if (save) _owner.Save();
    Changed();
}

void EventWallet::Earn(float baseValue, const LevelIncome& level, int mode) {
    _lastIncome = IncomeOf(baseValue, level);
    if (_lastIncome > 0 || _rules.ReportsZero) {
        Add(_lastIncome, {std::to_string(mode)});
    } else {
        // Add is skipped here, so nothing is saved, reported or announced.
        _lastModifierResult.reset();
    }
}

void EventWallet::EarnFlat(uint32_t value, const IncomeSource& source) {
    _lastIncome = value;
    _lastModifierResult.reset();
    Add(value, source);
}

void EventWallet::Estimate(float baseValue, const LevelIncome& level) {
    _lastPreLoseIncome = IncomeOf(baseValue, level);
    _lastModifierResult.reset();  // nothing was earned that a card could show
}

void EventWallet::ForgetLastIncome() {
    _lastIncome = _lastPreLoseIncome = 0;
    _lastModifierResult.reset();
}

uint32_t EventWallet::IncomeOf(float baseValue, const LevelIncome& level) {
    // Cleared first, so that without modifiers no result of an earlier level remains.
    _lastModifierResult.reset();
    const uint32_t income = ComputeIncome(_rules, baseValue, level);
    const auto modifiers = _owner.GetModifiers();
    if (!modifiers) return income;
    _lastModifierResult = engagement::ModifiersApplier::ApplyModifiers(income, *modifiers);
    return _lastModifierResult->ResultAmount;
}

}  // namespace vellicor::events
