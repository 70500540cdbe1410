#pragma once

#include <optional>

#include "core/data/IDataProvider.h"
#include "liveops/tournaments/records/TournamentsFiles.h"

namespace vellicor::tournaments {

// Moves the JSON values that older versions kept in the preferences into record files, once. A key is deleted only
// after its record was written, and also if its value was of no use.
class TournamentsMigrateToLocalStorageCommand {
public:
    TournamentsMigrateToLocalStorageCommand(IDataProvider& dataProvider, storage::LocalStorage& storage)
        : _dataProvider(dataProvider), _storage(storage) {}

    void Execute();

private:
    void MoveUser();
    void MoveUiFlags();
    void MoveCachedResources();
    void MoveLastExchange();
    void MoveSavedGames();

    template <class T>
    std::optional<T> Take(const std::string& key);  // empty if the key is missing or unreadable
    void DeleteTakenKeys();

    IDataProvider& _dataProvider;
    storage::LocalStorage& _storage;
    std::vector<std::string> _takenKeys;
};

}  // namespace vellicor::tournaments
