#pragma once

#include <algorithm>
#include <cstdint>
#include <utility>

#include "liveops/events/core/records/EventRecords.h"

// What a level of the main game is worth in an event's currency.
namespace vellicor::events {

struct IncomeRules {
    bool IgnoresNegativeCoefficient = false;  // and pays the base value; otherwise such a level pays 0
    bool ForcesOneOnZeroBase = true;          // a level that asks for at least 1 gets it even if the base value is 0
    bool ReportsZero = true;                  // an income of 0 is credited and reported like any other
};

// Scales and rounds the balance's base value as the level asks.
uint32_t ComputeIncome(const IncomeRules& rules, float baseValue, const LevelIncome& level);

// Returns the first row of a payment table that matches, or null.
template <class Table, class Predicate>
auto* FindPaymentRow(const Table& table, Predicate matches) {
    auto found = std::ranges::find_if(table, matches);
    return found == table.end() ? nullptr : &*found;
}

// The row that pays where no other does: the first for mode 0, or else the first of all. Null for an empty table.
template <class Table>
auto* FindDefaultPayment(const Table& table) {
    auto* row = FindPaymentRow(table, [](const auto& row) { return row.Mode == 0; });
    return row || table.empty() ? row : &table.front();
}

// Chooses the row of a table of {Mode, Difficulty, …} for a won level.
template <class Table>
auto* FindPayment(const Table& table, int mode, int difficulty) {
    auto* exact = FindPaymentRow(table, [&](const auto& row) {
        return std::cmp_equal(row.Mode, mode) && std::cmp_equal(row.Difficulty, difficulty);
    });
    return exact ? exact : FindDefaultPayment(table);
}

// The same for rows that also name a GameResult, whose value 0 is a win. Only a win is paid without a row of its mode.
template <class Table, class Result>
auto* FindPayment(const Table& table, int mode, int difficulty, Result result) {
    auto ofMode = [&](const auto& row) { return row.Mode == mode && row.GameResult == result; };
    auto* row = FindPaymentRow(table, [&](const auto& row) { return ofMode(row) && row.Difficulty == difficulty; });
    if (!row) row = FindPaymentRow(table, ofMode);
    return row || result != Result{} ? row : FindDefaultPayment(table);
}

}  // namespace vellicor::events
