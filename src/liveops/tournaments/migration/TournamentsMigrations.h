#pragma once

#include "liveops/tournaments/TournamentsHost.h"
#include "liveops/tournaments/records/LegacyTournaments.h"
#include "liveops/tournaments/records/TournamentsFiles.h"

// Brings what older versions have left into today's records. A value that can't be read is dropped.
namespace vellicor::tournaments {

// Runs each migration that this installation still needs, and stores the module's version. Call it before anything
// else reads the records.
void MigrateStoredData(IDataProvider& preferences, storage::LocalStorage& storage, CommonPersistentDataWrapper& common);

// Takes over the data of a host that used to run tournaments itself.
void ImportFromHost(const TournamentsMigrationData& migrationData, storage::LocalStorage& storage);

// Returns null if the host has no old progress of that tournament.
std::shared_ptr<TournamentsEventProgressData> ExtractLegacyProgress(const GetLegacyProgress& legacyGetter,
                                                                    const std::string& uuid);

}  // namespace vellicor::tournaments
