#pragma once

namespace vellicor::adapters {

// The kinds of goal that this game counts. The balance knows them by these names.
enum class TodaysGoalsEvents {
    tg_any_lvls,
    tg_regular_lvls,
    tg_dc_lvls,
    tg_liveops_lvls,
    tg_puzzle_pcs,
    tg_use_hints,
    tg_lvls_nohints,
};

}  // namespace vellicor::adapters
