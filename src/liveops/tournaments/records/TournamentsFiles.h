#pragma once

#include <functional>

#include "liveops/tournaments/records/TournamentsStoredRecords.h"
#include "storage/local/LocalStorage.h"
#include "storage/serializer/SerializationFacade.h"

// The module's record files. Two wrappers of one file don't share their record: each keeps the one that it has read.
namespace vellicor::tournaments {

struct TournamentsPaths {
    static constexpr const char* Folder = "com.talvenor.tournaments";
    static std::string Directory();

    struct FileNames {
        static constexpr char PersistentData[] = "persistent_data";
        static constexpr char CachedResources[] = "cached_resources";
        static constexpr char LastRequest[] = "last_request";
        static constexpr char UserToken[] = "user_token";
        static constexpr char UiData[] = "ui_data";
        static constexpr char SavedGameResults[] = "saved_game_results";
        static constexpr char SavedExtraScores[] = "saved_extra_scores";
        static constexpr char ExtraScoreNotes[] = "extra_score_notes";
        static constexpr char EventsProgress[] = "events_progress";
        static constexpr char TournamentsResponse[] = "tournaments_response";
        static constexpr char TournamentInfo[] = "tournament_info";
        static constexpr char MigrationData[] = "migration_data";
        static constexpr char PirkData[] = "pirk_data";
    };
};

// A file whose record needs nothing but reading and writing.
template <class Record, const char* FileName>
class TournamentsFile final : public storage::LazyDataWrapper<Record> {
    using storage::LazyDataWrapper<Record>::Create;

public:
    static std::shared_ptr<TournamentsFile> Create(storage::LocalStorage& storage) {
        return storage.CreateDataWrapper<TournamentsFile>(TournamentsPaths::Directory(), FileName);
    }
};

using CommonPersistentDataWrapper = TournamentsFile<CommonPersistentData, TournamentsPaths::FileNames::PersistentData>;
using LastRequestDataWrapper = TournamentsFile<LastRequestData, TournamentsPaths::FileNames::LastRequest>;
using UserTokenDataWrapper = TournamentsFile<UserTokenData, TournamentsPaths::FileNames::UserToken>;
using TournamentsUiDataWrapper = TournamentsFile<TournamentsUiData, TournamentsPaths::FileNames::UiData>;
using TournamentsSavedGameResultsDataWrapper =
    TournamentsFile<TournamentsSavedGameResultsData, TournamentsPaths::FileNames::SavedGameResults>;
using TournamentsSavedExtraScoresDataWrapper =
    TournamentsFile<TournamentsSavedExtraScoresData, TournamentsPaths::FileNames::SavedExtraScores>;
using ExtraScoreNotesDataWrapper = TournamentsFile<ExtraScoreNotesData, TournamentsPaths::FileNames::ExtraScoreNotes>;
using TournamentsResponseDataWrapper =
    TournamentsFile<TournamentsResponseData, TournamentsPaths::FileNames::TournamentsResponse>;
using TournamentInfoDataWrapper = TournamentsFile<TournamentInfoData, TournamentsPaths::FileNames::TournamentInfo>;
using TournamentsMigrationDataWrapper =
    TournamentsFile<ApiMigration::TournamentsMigrationData, TournamentsPaths::FileNames::MigrationData>;

class CachedResourcesDataWrapper final : public storage::LazyDataWrapper<CachedResourcesData> {
    using LazyDataWrapper::Create;

public:
    static std::shared_ptr<CachedResourcesDataWrapper> Create(storage::LocalStorage& storage);

    // Neither of these writes the file.
    void Add(const std::string& resourceId);
    void Remove(const std::string& resourceId);
};

class TournamentsEventProgressDataWrapper final : public storage::LazyDataWrapper<TournamentsEventProgressData> {
public:
    // Returns the progress that an older version kept for a tournament, or null.
    using GetEventProgressData = std::function<std::shared_ptr<TournamentsEventProgressData>(const std::string& id)>;

    // The id and the provider replace those of all earlier wrappers: they decide the next new record of any of them.
    static std::shared_ptr<TournamentsEventProgressDataWrapper> Create(
        storage::LocalStorage& storage, std::string waitedUuid = {},
        GetEventProgressData fromLegacyProgressProvider = {});

    // Takes over the fields that older versions had, and keeps the newer ones. It doesn't write the file.
    void Set(const TournamentsEventProgressData& dataToSet);

private:
    struct LegacySource;
    std::shared_ptr<TournamentsEventProgressData> Create() override;
};

const storage::SerializationFacade& TournamentsSerializerFacade();

}  // namespace vellicor::tournaments
