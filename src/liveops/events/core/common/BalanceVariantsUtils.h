#pragma once

#include <cstdint>
#include <map>
#include <optional>
#include <string>

#include "liveops/events/core/records/MasterConfig.h"
#include "storage/Bytes.h"

namespace vellicor::events {

class SubControllerPackages;

// A package may hold a table that says which of its balances belongs to which A/B variant of the game. Each function
// returns nothing if it fails, and gives the reason in `error`.
struct BalanceVariantsUtils {
    using Table = std::map<uint32_t, uint32_t>;
    static constexpr const char* SaveName = "variants_table";

    // Index 0 always selects variant 0, which is also the one to use after a failure.
    static std::optional<uint32_t> TrySelectBalanceVariant(const SubControllerPackages& packages,
                                                           const std::optional<MasterConfigEventPackage>& package,
                                                           uint32_t variantIndex, std::string& error);
    static std::optional<Table> TryExtractVariantsTable(const SubControllerPackages& packages,
                                                        const MasterConfigEventPackage& package, std::string& error);
    static std::optional<storage::Bytes> TryPackVariantsTable(const Table& table, std::string& error);
};

}  // namespace vellicor::events
