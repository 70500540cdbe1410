/*
 * Turns the balance package into typed content, all or nothing for its three required files. They
 * are read together, decoded, and then checked for entries; the first failure is reported, ends
 * the work and leaves no content. Rewards are read apart and last, and come out as null when they
 * can't be used.
 */
#include "liveops/goals/progress/TodaysGoalsBalanceContent.h"

#include "liveops/goals/TodaysGoalsAnalytics.h"
#include "liveops/goals/content/TodaysGoalsResourcesManager.h"
#include "liveops/goals/records/TodaysGoalsSerializers.h"

namespace vellicor::goals {

namespace {

using ContentType = TodaysGoalsAnalytics::ContentType;

// The decoder's own error text goes into the report. Callers touch the record only after true.
template <class Record>
bool TryDecodeResource(const storage::SerializationFacade& serializer, storage::ByteView bytes, ContentType type,
                       const std::string& name, std::shared_ptr<Record>& record) {
    std::string error;
    if (serializer.TryDeserialize(bytes, record, &error)) return true;
    TodaysGoalsAnalytics::SendExceptionPackageNoData(type, name + " failed to deserialize. " + error);
    return false;
}

bool HasEntries(size_t count, ContentType type, const char* complaint) {
    if (count == 0) TodaysGoalsAnalytics::SendExceptionPackageNoData(type, complaint);
    return count > 0;
}

std::shared_ptr<TodaysGoalsRewardsContentModel> LoadRewards(const TodaysGoalsResourcesManager& resources) {
    const auto bytes = resources.GetBalancePackageFileBytes(BalancePackageFiles::Rewards);
    std::shared_ptr<TodaysGoalsRewardsContentModel> rewards;
    // A missing or empty rewards file is passed over without a report here; one that can't be
    // decoded or has no entries is reported. Both give null.
    const bool isUsable =
        bytes && !bytes->empty() &&
        TryDecodeResource(TodaysGoalsBackendSerializer(), *bytes, ContentType::rewards, "Rewards", rewards) &&
        HasEntries(rewards->Content.size(), ContentType::rewards, "Rewards content is null");
    return isUsable ? rewards : nullptr;
}

}  // namespace

std::optional<TodaysGoalsBalanceContent> TodaysGoalsBalanceContent::Load(const TodaysGoalsResourcesManager& resources) {
    using File = BalancePackageFiles;
    // The order given here fixes what files[0], files[1] and files[2] are below. The result is
    // complete or empty, so no other length has to be checked.
    const auto files = resources.GetBalancePackageFilesBytes({File::Balance, File::Sequence, File::Settings});
    if (files.empty()) {
        TodaysGoalsAnalytics::SendDataException(
            "package_balance", TodaysGoalsAnalytics::ExceptionReason::read_exception, resources.BalanceFilePath(),
            "Exception while reading balance file, return null or short array");
        return std::nullopt;
    }
    std::shared_ptr<TodaysGoalsBalance> balance;
    std::shared_ptr<TodaysGoalsTasks> tasks;
    std::shared_ptr<TodaysGoalsSettingsModel> settings;
    // All three are decoded before any entries are counted, because the counts are read through
    // the pointers. A broken sequence file gives one report, and the settings file isn't decoded.
    const bool isUsable =
        TryDecodeResource(TodaysGoalsBalanceSerializer(), files[0], ContentType::balance, "Balance file", balance) &&
        TryDecodeResource(TodaysGoalsModuleDataSerializer(), files[1], ContentType::sequence, "Sequence file", tasks) &&
        TryDecodeResource(TodaysGoalsBalanceSerializer(), files[2], ContentType::settings, "Settings file", settings) &&
        HasEntries(balance->Segments.size(), ContentType::balance, "Balance file is empty - parse value is null") &&
        HasEntries(tasks->Tasks.size(), ContentType::sequence, "Sequence file is empty - parse value is null") &&
        HasEntries(settings->Content.size(), ContentType::settings, "Settings file is empty - parse value is null");
    if (!isUsable) return std::nullopt;
    return TodaysGoalsBalanceContent{std::move(balance->Segments), std::move(tasks->Tasks),
                                     TodaysGoalsSettingsLoader::LoadSettings(settings->Content),
                                     LoadRewards(resources)};
}

}  // namespace vellicor::goals
