#pragma once

#include "engagement/modifiers/ModifiersApplier.h"
#include "liveops/events/kit/Income.h"

namespace vellicor::events {

// Where an amount came from, as analytics tells it.
struct IncomeSource {
    std::string Source;    // the game mode in decimal, "rewarded", …
    std::string Boosters;  // "rewarded" for the win screen's boost, otherwise empty
};

// The currency of one event: the balance, what was earned and spent, and the last income for the win screen to show.
// The numbers themselves lie in the type's own record.
class EventWallet {
public:
    using ModifierResult = engagement::ModifiersApplier::ModifierApplyResult;
    struct Account {
        uint32_t& Balance;
        uint32_t& EarnedTotal;
        uint32_t* SpentTotal = nullptr;  // null if the record doesn't keep it
    };
    struct Owner {
        std::function<Account()> GetAccount;
        Action Save;
        std::function<void(uint32_t value, const IncomeSource&)> ReportIncome;
        // Returns nothing if the game has no modifiers at all.
        std::function<std::optional<std::vector<engagement::ModifierData>>()> GetModifiers;
    };

    EventWallet(const IncomeRules& rules, Owner owner) : _rules(rules), _owner(std::move(owner)) {}

    Event<> Changed;

    uint32_t Balance() const { return _owner.GetAccount().Balance; }
    uint32_t EarnedTotal() const { return _owner.GetAccount().EarnedTotal; }
    uint32_t SpentTotal() const;

    void Add(uint32_t value, const IncomeSource& source, bool save = true);
    // The event's starting amount. It is the first thing that a wallet gets, so one that has earned has had it.
    void AddInitial(uint32_t value, const IncomeSource& source);
    bool TrySpend(uint32_t value, bool save = true);
    void Set(uint32_t value, bool save = true);

    // Credits and saves what a finished level of the main game is worth.
    void Earn(float baseValue, const LevelIncome& level, int mode);
    // The same for an amount that neither the level nor a modifier changes.
    void EarnFlat(uint32_t value, const IncomeSource& source);
    // Works out what Earn would give for a level that is about to be lost, and credits nothing.
    void Estimate(float baseValue, const LevelIncome& level);
    uint32_t LastIncome() const { return _lastIncome; }
    uint32_t LastPreLoseIncome() const { return _lastPreLoseIncome; }
    const std::optional<ModifierResult>& LastModifierResult() const { return _lastModifierResult; }
    // The win screen calls this once it has taken the income, so that it is offered only once.
    void ForgetLastIncome();

private:
    uint32_t IncomeOf(float baseValue, const LevelIncome& level);
    void Commit(bool save);

    const IncomeRules& _rules;
    Owner _owner;
    uint32_t _lastIncome = 0, _lastPreLoseIncome = 0;
    std::optional<ModifierResult> _lastModifierResult;
};

}  // namespace vellicor::events
