/*
 * Maps an A/B variant index to a balance variant through a table stored in the event's package,
 * and packs such a table into bytes. Selection extracts the table afresh on each call and then
 * looks up the index.
 */
#include "liveops/events/core/common/BalanceVariantsUtils.h"

#include "liveops/events/core/delivery/SubControllerPackages.h"
#include "storage/serializer/BareDictionary.h"

namespace vellicor::events {

std::optional<uint32_t> BalanceVariantsUtils::TrySelectBalanceVariant(
    const SubControllerPackages& packages, const std::optional<MasterConfigEventPackage>& package,
    uint32_t variantIndex, std::string& error) {
    // Index 0 needs neither package nor table, so it succeeds even when both are absent.
    if (variantIndex == 0) return 0;
    if (!package) {
        error = "package is null";
        return std::nullopt;
    }
    const std::optional<Table> table = TryExtractVariantsTable(packages, *package, error);
    if (!table) return std::nullopt;
    // With a table of {1: 4, 2: 6}, index 2 gives 6, and index 3 falls through to the error.
    if (const auto found = table->find(variantIndex); found != table->end()) return found->second;
    error = "variant not found in table";
    return std::nullopt;
}

std::optional<BalanceVariantsUtils::Table> BalanceVariantsUtils::TryExtractVariantsTable(
    const SubControllerPackages& packages, const MasterConfigEventPackage& package, std::string& error) {
    const std::optional<storage::Bytes> bytes = packages.GetKivResourceBytes(package, SaveName);
    // An absent resource and an empty one count as the same failure.
    if (!bytes || bytes->empty()) {
        error = "variants table bytes are null or empty";
        return std::nullopt;
    }
    Table table;
    size_t offset = 0;
    if (!storage::TryDeserializeDictionary(*bytes, offset, table, &error)) return std::nullopt;
    return table;
}

std::optional<storage::Bytes> BalanceVariantsUtils::TryPackVariantsTable(const Table& table, std::string& error) {
    // Refused here because an empty table could select nothing for any index but 0.
    if (table.empty()) {
        error = "variants table is empty";
        return std::nullopt;
    }
    storage::Bytes bytes;
    storage::SerializeDictionary(bytes, table);
    return bytes;
}

}  // namespace vellicor::events
