/*
 * Ties the cached resources and event progress records to their files and lists record types for
 * the serializer. The factories ask LocalStorage for a wrapper, whose methods then work on the
 * record behind Data(). For event progress, the factory also leaves an id and a provider in
 * application-wide shared state, where the private Create override picks them up to start a new
 * record from older progress.
 */
#include "liveops/tournaments/records/TournamentsFiles.h"

#include <algorithm>

#include "core/utils/ApplicationUtils.h"
#include "engine/Application.h"

namespace vellicor::tournaments {

std::string TournamentsPaths::Directory() {
    return ApplicationUtils::OpsSaveDirectory() + "/" + Folder;
}

std::shared_ptr<CachedResourcesDataWrapper> CachedResourcesDataWrapper::Create(storage::LocalStorage& storage) {
    return storage.CreateDataWrapper<CachedResourcesDataWrapper>(TournamentsPaths::Directory(),
                                                                 TournamentsPaths::FileNames::CachedResources);
}

void CachedResourcesDataWrapper::Add(const std::string& resourceId) {
    std::vector<std::string>& ids = Data()->CachedResources;
    if (std::ranges::find(ids, resourceId) == ids.end()) ids.push_back(resourceId);
}

void CachedResourcesDataWrapper::Remove(const std::string& resourceId) {
    if (resourceId.empty()) return;
    std::vector<std::string>& ids = Data()->CachedResources;
    // One erase is enough for ids stored through Add, which keeps them unique.
    if (auto found = std::ranges::find(ids, resourceId); found != ids.end()) ids.erase(found);
}

struct TournamentsEventProgressDataWrapper::LegacySource {
    std::string WaitedUuid;
    GetEventProgressData Provider;
};

std::shared_ptr<TournamentsEventProgressDataWrapper> TournamentsEventProgressDataWrapper::Create(
    storage::LocalStorage& storage, std::string waitedUuid, GetEventProgressData fromLegacyProgressProvider) {
    // CreateDataWrapper gets only the directory and file name, so the arguments travel through
    // shared state. They go in first, so that a record created at any later point finds them.
    App().Shared<LegacySource>() = {std::move(waitedUuid), std::move(fromLegacyProgressProvider)};
    return storage.CreateDataWrapper<TournamentsEventProgressDataWrapper>(TournamentsPaths::Directory(),
                                                                          TournamentsPaths::FileNames::EventsProgress);
}

std::shared_ptr<TournamentsEventProgressData> TournamentsEventProgressDataWrapper::Create() {
    // A copy, so a provider that makes another wrapper can't replace the function while it runs.
    const LegacySource source = App().Shared<LegacySource>();
    // Calling an empty std::function would throw. With both arguments left at their defaults, the
    // record comes from LazyDataWrapper::Create, as it does when the provider returns null.
    auto legacy = source.Provider && !source.WaitedUuid.empty() ? source.Provider(source.WaitedUuid) : nullptr;
    return legacy ? legacy : LazyDataWrapper::Create();
}

// The lists and CustomValues are replaced whole, not merged: a key that dataToSet lacks is gone
// afterwards.
void TournamentsEventProgressDataWrapper::Set(const TournamentsEventProgressData& dataToSet) {
    TournamentsEventProgressData& data = *Data();
    data.SeenPlayerRanks = dataToSet.SeenPlayerRanks;
    data.SeenPlayerScores = dataToSet.SeenPlayerScores;
    data.VisitedTournamentScreen = dataToSet.VisitedTournamentScreen;
    data.VisitedLeaderboards = dataToSet.VisitedLeaderboards;
    data.InitialGamesToCalibrate = dataToSet.InitialGamesToCalibrate;
    data.CalibrationEventSend = dataToSet.CalibrationEventSend;
    data.NewTournamentEventSend = dataToSet.NewTournamentEventSend;
    data.FinishEventSend = dataToSet.FinishEventSend;
    data.CustomValues = dataToSet.CustomValues;
    data.TournamentId = dataToSet.TournamentId;
}

const storage::SerializationFacade& TournamentsSerializerFacade() {
    static const auto facade = storage::SerializationFacade::Of<
        CachedResourcesData, CommonPersistentData, LastRequestData, SavedGameInfoData, TournamentInfoData,
        TournamentsEventProgressData, ApiMigration::TournamentsMigrationData, TournamentsRequestData,
        TournamentsResponseData, TournamentsResponseTournamentData, TournamentsSavedGameResultsData,
        TournamentsSavedExtraScoresData, TournamentsUiData, UserTokenData, TournamentsPirkData>(
        "TournamentsSerializerFacade");
    return facade;
}

}  // namespace vellicor::tournaments
